#include "game/UIComponent/UIComponent.h"

#include "CommonLib/Screens.h"
#include "engine/Director.h"
#include "game/utility/gameConst.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/Notifications.h"
#include "host/ServerInfo.h"
#include "host/WorldController.h"

namespace {

std::string_view barOfServer() {
    switch (GlobalData::serverType()) {
        case SERVER_NEUTRAL_LAND:
        case SERVER_NEUTRAL_LAND_TEST: return "MiraclePro";
        case SERVER_ARENA:
        case SERVER_ARENA_TEST: return "ArenaPro";
        default: return "MonsterPro";
    }
}

}  // namespace

void HudProgressBar::place(const NodePtr& content, Node& main) {
    const bool isTablet = CCCommonUtilsForLua::isIosAndroidPad();
    setContentSize(isTablet ? Size{800, 50} : Size{280, 25});
    setAnchorPoint(0.5f, 0.5f);
    setPosition(Director::getInstance().getWinSize().width / 2, isTablet ? -350 : -196);
    main.setScale(isTablet ? 2 : 0.7f);
    content->setAnchorPoint(0.5f, 0.5f);
    content->setPosition(getContentSize().width / 2, getContentSize().height / 2);
    addChild(content);
}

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
    CCSafeNotificationCenter::observe(this, MSG_SCENE_CHANGED, [this] { onSceneChanged(); });
    CCSafeNotificationCenter::observe(this, MSG_QUEUE_REMOVE, [this] { refreshSelf(); });
}

void initInLua(const HostRef& hud) {
    const auto place = hud.get<NodePtr>("m_luaNode");
    const NodePtr bar = Screens::getInstance().create(barOfServer());
    if (!place || !bar) return;
    // The host builds its main screen once, but tells of it at every login.
    if (const auto earlier = hud.get<NodePtr>("m_monsterProNode")) earlier->removeFromParent();
    hud.set("m_monsterProNode", bar);
    place->addChild(bar);
}
