/*
 * Chooses a progress bar by server type, has the screen table build it and hangs it under the
 * host's m_luaNode. The bar is also kept in m_monsterProNode, which is how the next call finds it
 * and takes it down.
 */
#include "game/UIComponent/UIComponent.h"

#include "CommonLib/Screens.h"
#include "engine/Node.h"
#include "host/ServerInfo.h"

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

void initInLua(const HostRef& hud) {
    const auto place = hud.get<NodePtr>("m_luaNode");
    const NodePtr bar = Screens::getInstance().create(barOfServer());
    // Comes before the old bar is removed: if the new one can't be built, the earlier one stays.
    if (!place || !bar) return;
    // The host builds its main screen once, but tells of it at every login.
    if (const auto earlier = hud.get<NodePtr>("m_monsterProNode")) earlier->removeFromParent();
    hud.set("m_monsterProNode", bar);
    place->addChild(bar);
}
