// The subscription's entry on the main screen: it shows in the city until the card is bought.
#include "CommonLib/Config.h"
#include "CommonLib/Openers.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/HudIcon.h"
#include "game/utility/Particles.h"
#include "game/utility/UiCompoentParts.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/FunBuildController.h"
#include "host/MonthCardRecord.h"
#include "host/Notifications.h"

namespace {

// True when the window is open, the catalogue has the subscription pack, and its card record
// exists and isn't bought. Without a record the icon stays hidden.
bool canBuy() {
    constexpr char kSubscription[] = "300";
    if (!isFunOpenByKey("subscribe_window")) return false;
    const auto pack = packs().hasItemByType(kSubscription);
    if (!pack) return false;
    const MonthCardRecord card(GlobalDataCtr::getMonthCardInfoList()[pack->id]);
    return card && !card.getBuy();
}

// The icon only decides whether it is seen; a tap opens the subscription's dialog. Its visibility
// is worked out from scratch each time, so no state has to be kept in step.
class SubscriptionIcon : public HudIcon {
public:
    SubscriptionIcon() {
        NodePtr picture = Node::create();
        picture->setPosition(hudParts::kMiddle);
        picture->setScale(0.9f);
        hudParts::addScaled(*picture, "subscribeIcon.png", 1, {});
        for (const char* effect : {"England_0", "England_1", "England_2"}) addParticle(*picture, effect, {});
        addChild(std::move(picture));
    }

    void onEnter() override {
        // A purchase or a new catalogue can change the answer while the icon stands there. The
        // direct refresh after it sets the first state, which no notice would bring.
        CCSafeNotificationCenter::observe(this, GOLDEXCHANGE_LIST_CHANGE, [this] { refresh(); });
        refresh();
    }
    void onSceneChanged(int) override { refresh(); }
    void touchEvent() override { openDialog("LuaSubscribeView"); }

private:
    void refresh() {
        // The city check comes first, so outside it the catalogue and the card aren't looked up.
        setVisible(isInCity() && isFunOpenByKey("subscribe") &&
                   !FunBuildController::checkSpeBuildLock(SPE_BUILD_EXCHANGE_UI) && canBuy());
    }
};

const HudIconRows icons{{"m_subscribeNode", IconPlace::Subscription, makesIcon<SubscriptionIcon>}};

}  // namespace
