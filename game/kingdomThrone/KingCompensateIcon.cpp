// The bell of the king's rewards on the main screen: it shows in the city while some wait.
#include <vector>

#include "CommonLib/Analytics.h"
#include "game/utility/HudIcon.h"
#include "game/utility/UiCompoentParts.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameSettings.h"
#include "host/KingRewardPopUpView.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"

namespace {

class KingCompensateIcon : public HudIcon {
public:
    KingCompensateIcon() {
        NodePtr bell = Node::create();
        bell->setPosition(hudParts::kMiddle.x, hudParts::kMiddle.y - 10);
        hudParts::addScaled(*bell, "Btn_shoucang.png", 1, {});
        hudParts::addScaled(*bell, "princessIcon.png", 0.8f, {1, 10});
        // Each round starts by turning to exactly 0, so that small errors of the relative turns
        // below don't add up while it repeats.
        std::vector<ActionPtr> swings{actions::rotateTo(0.01f, 0)};
        // The turns are relative and add up to nothing: the bell stands at 15, -15, 7, -7 and then
        // 0 degrees. Changed numbers should still have the sum 0, or it rests askew for the two
        // seconds.
        for (const float degrees : {15.0f, -30.0f, 22.0f, -14.0f, 7.0f})
            swings.push_back(actions::rotateBy(0.1f, degrees));
        swings.push_back(actions::delay(2));
        bell->runAction(actions::repeatForever(actions::sequence(std::move(swings))));
        addChild(std::move(bell));
    }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, MSG_BATTLE_COMPENSATE, [this] { refresh(); });
        // The count may have changed before the icon began to listen, so it is read once here.
        refresh();
    }
    // The scene passed in isn't needed, as refresh() asks for itself whether this is the city.
    void onSceneChanged(int) override { refresh(); }
    void touchEvent() override {
        postEventLog("kingReward");
        PopupViewController::addPopupView(KingRewardPopUpView::create());
    }

private:
    void refresh() { setVisible(isInCity() && GlobalData::kingCompensateCount() > 0); }
};

const HudIconRows icons{{"m_kingCompensateNode", IconPlace::KingCompensate, makesIcon<KingCompensateIcon>}};

}  // namespace
