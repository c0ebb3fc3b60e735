/*
 * Asks the server for a guardian at a point of the map. Once it agrees, one contract is taken off
 * the local count, and then the bag and the map are told to refresh.
 */
#include "game/command/WorldMonsterCreateCommand.h"

#include <algorithm>

#include "CommonLib/Lang.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/Notifications.h"
#include "host/ToolController.h"
#include "host/WorldController.h"

WorldMonsterCreateCommand::WorldMonsterCreateCommand(int pointIndex, int contractId)
    : FlyTextCommand("create.boss"), contractId_(contractId) {
    putParam("num", 1);
    putParam("pointIndex", pointIndex);
    if (const ToolInfo contract = ToolController::getToolInfoByIdForLua(contractId)) putParam("uuid", contract.uuid());
}

void WorldMonsterCreateCommand::onReply(const Dictionary&) {
    if (const ToolInfo contract = ToolController::getToolInfoByIdForLua(contractId_)) {
        // The reply isn't read, so the count is lowered here: 3 becomes 2, and 0 stays 0.
        contract.setCNT(std::max(0, contract.getCNT() - 1));
        CCSafeNotificationCenter::postNotification(MSG_REFREASH_TOOL_DATA, contractId_);
    }
    CCCommonUtilsForLua::flyHint(getLang("164447"));
    CCSafeNotificationCenter::postNotification(MSG_MAP_UPDATE);
}

void WorldMonsterCreateCommand::errorCallBack(const Dictionary& params) {
    constexpr char kStandsAlready[] = "152231";
    if (params.text("errorCode") != kStandsAlready) return FlyTextCommand::errorCallBack(params);
    // The place comes from the request's own "pointIndex", so the text can name the coordinates
    // without the refusal carrying them.
    const Dictionary point = WorldController::getPointByIndex(getData().integer("pointIndex")).dictionary();
    CCCommonUtilsForLua::flyText(getLang(kStandsAlready, "(" + point.text("x") + ", " + point.text("y") + ")"));
}
