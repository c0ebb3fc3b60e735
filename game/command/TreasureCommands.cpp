/*
 * Takes the answers about the shared mine into the player's state. A dig's reply goes into gold,
 * bag and mine first; only then is the city told to refresh, and the screen's callback runs last,
 * so both find the new values.
 */
#include "game/command/TreasureCommands.h"

#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/SocialController.h"
#include "host/ToolController.h"

void FBMineDigCmd::onReply(const Dictionary& reply) {
    // The reply nests the new total as "gold" inside "gold". It replaces the player's gold and
    // isn't added to it.
    const Dictionary gold = reply.dictionary("gold");
    if (gold.has("gold")) GlobalData::playerInfo().setGold(gold.number("gold"));
    if (reply.has("goods")) ToolController::pushAddTool(reply.dictionary("goods"));
    // Reset before the two parses below, so that it can't wipe what they read from the reply.
    SocialController::setMiner(0);
    SocialController::parseCollect(reply);
    if (reply.has("userMine")) SocialController::parse(reply.dictionary("userMine"));
    CCSafeNotificationCenter::postNotification(MSG_CITY_RESOURCES_UPDATE);
    success_(reply);
}

void FBMineDigCmd::errorCallBack(const Dictionary& reply) {
    flyRefusalUnlessHostDoes(reply);
    // Called without a check, as `success_` is: an empty function would throw.
    failure_();
}

FBMineHelpCmd::FBMineHelpCmd(int server, const std::string& gUid, const std::string& fbName,
                             std::function<void()> success)
    : StrictCommand("mine.help"), success_(std::move(success)) {
    putParam("server", server);
    putParam("gUid", gUid);
    putParam("fbName", fbName);
}

void FBMineHelpCmd::onReply(const Dictionary&) { success_(); }

FBMineCallHelpCmd::FBMineCallHelpCmd(const std::string& uids, const std::string& servers, const std::string& fbName)
    : LuaCommandBase("mine.callHelp") {
    putParam("uid", uids);
    putParam("servers", servers);
    putParam("fbName", fbName);
}

DataRecordCmd::DataRecordCmd(OpenPanelType type, const Array& param, const Array& data) : LuaCommandBase("stat.log") {
    putParam("type", int{type});
    if (!param.empty()) putParam("param", param);
    if (!data.empty()) putParam("data", data);
}
