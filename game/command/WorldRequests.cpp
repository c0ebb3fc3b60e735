/*
 * Posts the details that the server sends, and leads the map to the resource tile that a search
 * has found.
 */
#include "game/command/WorldRequests.h"

#include "CommonLib/Lang.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/WorldMapView.h"

void WorldDetailCommand::onReply(const Dictionary& params) {
    CCSafeNotificationCenter::postNotification(GET_WORLD_DETAIL_CMD_BACK, params);
}

void WorldMarchDetailUpdateCommand::onReply(const Dictionary& params) {
    CCSafeNotificationCenter::postNotification(GET_MARCH_DETAIL_UPDATE_COMMAND, params);
}

void ZKFindResTileCmd::onReply(const Dictionary& params) {
    constexpr int kNowhere = -1;
    if (!params.has("x") || !params.has("y")) return;
    const int x = params.integer("x");
    const int y = params.integer("y");
    // A -1 in either coordinate means that nothing was found. The player gets a hint, and the
    // search isn't counted.
    if (x == kNowhere || y == kNowhere) {
        CCCommonUtilsForLua::flyHint(getLang("113229"));
        return;
    }
    const WorldMapView map = WorldMapView::instance();
    // Without a map the result is dropped: no count, no notification.
    if (!map) return;
    const Dictionary point{{"x", x}, {"y", y}};
    map.gotoTileOfKingdom(point, GlobalData::playerInfo().currentServerId());
    WorldController::setResSearchCount(WorldController::resSearchCount() + 1);
    // Opened after the map has been sent there, and by index, which is worked out from the same
    // point.
    map.openTilePanel(WorldController::getIndexByPoint(point));
    CCSafeNotificationCenter::postNotification(MSG_SHOW_FIND_RESULT, params);
}
