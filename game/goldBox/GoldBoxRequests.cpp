/*
 * Sends the wheel's three requests and passes each answer on as a notification, so that a screen
 * only has to observe. Gold and prizes of a spin are taken in before its notification goes out, so
 * an observer already finds them booked.
 */
#include "game/goldBox/GoldBoxRequests.h"

#include "CommonLib/Display.h"
#include "game/utility/TakeIn.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/ToolController.h"

std::vector<WheelPrize> goldBoxPrizes(const Dictionary& reply) {
    std::vector<WheelPrize> prizes;
    for (const Dictionary& entry : reply.array("items").records())
        prizes.push_back({entry.text("id"), entry.integer("count")});
    return prizes;
}

void GoldBoxInfoCmd::onReply(const Dictionary& params) {
    CCSafeNotificationCenter::postNotification(kGoldBoxInfo, params);
}

GoldBoxUseItemCmd::GoldBoxUseItemCmd(const std::string& wheelId, int wheelNum) : LuaCommandBase("goldwheel.wheel") {
    putParam("num", wheelNum);
    putParam("id", wheelId);
}

void GoldBoxUseItemCmd::onReply(const Dictionary& params) {
    takeGold(params);
    std::vector<WheelPrize> prizes = goldBoxPrizes(params);
    // Prizes without a tool info are not taken in, but the notification below still carries the
    // whole reply.
    std::erase_if(prizes, [](const WheelPrize& won) { return !ToolController::getToolInfoByIdForLua(won.itemId); });
    if (!prizes.empty()) takeWheelPrizes(prizes);
    CCSafeNotificationCenter::postNotification(kGoldBoxResult, params);
}

GoldBoxGetScoreRewardCmd::GoldBoxGetScoreRewardCmd(int score) : LuaCommandBase("goldwheel.recieve") {
    putParam("score", score);
}

void GoldBoxGetScoreRewardCmd::onReply(const Dictionary& params) {
    createTableFlyReward(params.array("reward"));
    // The score is read from the command's own data, not from the reply.
    CCSafeNotificationCenter::postNotification(kGoldBoxScoreReward, getData()["score"]);
}
