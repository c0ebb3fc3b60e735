/*
 * Sizes and places a bar, moves it aside for marches, and has the subclass refresh it when the
 * scene changes or a queue is removed.
 */
#include "game/utility/HudProgressBar.h"

#include "engine/Director.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/Notifications.h"
#include "host/WorldController.h"

void HudProgressBar::place(const NodePtr& content, Node& main, float onPhone) {
    const bool isTablet = CCCommonUtilsForLua::isIosAndroidPad();
    setContentSize(isTablet ? Size{800, 50} : Size{280, 25});
    setAnchorPoint(0.5f, 0.5f);
    setPosition(Director::getInstance().getWinSize().width / 2, isTablet ? -350 : -196);
    main.setScale(isTablet ? 2 : onPhone);
    content->setAnchorPoint(0.5f, 0.5f);
    content->setPosition(getContentSize().width / 2, getContentSize().height / 2);
    addChild(content);
}

// Tablets move the bar with the first march, other devices only with the second. In a window 1000
// wide, one march puts it at 600 on a tablet and leaves it at 500 elsewhere; two put it at 620
// there.
void HudProgressBar::moveBesideMarches() {
    const int marches = WorldController::getCurrentMarchCount();
    float share = 0.5f;
    if (CCCommonUtilsForLua::isIosAndroidPad()) {
        if (marches > 0) share = 0.6f;
    } else if (marches > 1) {
        share = 0.62f;
    }
    setPositionX(Director::getInstance().getWinSize().width * share);
}

void HudProgressBar::onEnter() {
    // Goes through the virtual onSceneChanged, so a subclass can do more than refresh when the
    // scene changes.
    CCSafeNotificationCenter::observe(this, MSG_SCENE_CHANGED, [this] { onSceneChanged(); });
    CCSafeNotificationCenter::observe(this, MSG_QUEUE_REMOVE, [this] { refreshSelf(); });
}
