// The panel of the running events on the main screen. The host draws it.
#include "CommonLib/Config.h"
#include "CommonLib/Openers.h"
#include "game/utility/HudIcon.h"
#include "host/ActivityBox.h"
#include "host/ActivityController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"

namespace {

// Marks the host's panel among the children, so that touchEvent can find it again.
constexpr int kPanelTag = 999;

class ActivityPanelIcon : public HudIcon {
public:
    void onEnter() override {
        CCSafeNotificationCenter::observe(this, {GOLDEXCHANGE_LIST_CHANGE, MSG_ACTIVITY_INIT, MSG_REPAY_INFO_INIT},
                                          [this] { refresh(); });
        setVisible(false);
        // The notifications tell only of later changes, so what is already known is drawn at once.
        refresh();
    }

    void touchEvent() override {
        // With several pages a tap opens the list. With one it goes to the host's panel, and
        // without a panel nothing happens.
        if (host::ActivityController::getSortedActivityPageIds().size() > 1) openDialog("ActivityPageView");
        else if (Node* panel = getChildByTag(kPanelTag)) ActivityBox_v2::onTouchFunc(panel);
    }

private:
    void refresh() {
        // With this switch on no panel is made here, and the icon stays hidden as onEnter left it.
        if (isFunOpenByKey("ActivityPageList_New")) return;
        // The old panel goes first, so that no two share the tag.
        removeAllChildren();
        setVisible(false);
        if (host::ActivityController::getSortedActivityPageIds().empty()) return;
        const NodePtr panel = ActivityBox_v2::create();
        if (!panel) return;
        panel->setPosition(getContentSize().width / 2, 0);
        addChild(panel, 0, kPanelTag);
        setVisible(true);
    }
};

const HudIconRows icons{{"m_activityPanelNode", IconPlace::ActivityPanel, makesIcon<ActivityPanelIcon>}};

}  // namespace
