#include "game/goldBox/GoldBoxRequests.h"

#include "CommonLib/Display.h"
#include "game/utility/TakeIn.h"
#include "host/CCSafeNotificationCenter.h"

std::vector<WheelPrize> goldBoxPrizes(const Dictionary& reply) {
    std::vector<WheelPrize> prizes;
    for (const Value& entry : reply.array("items"))
        prizes.push_back({entry.dictionary().text("id"), entry.dictionary().integer("count")});
    return prizes;
}

void GoldBoxInfoCmd::onReply(const Dictionary& params) {
    CCSafeNotificationCenter::postNotification(kGoldBoxInfo, params);
}

GoldBoxUseItemCmd::GoldBoxUseItemCmd(const std::string& wheelId, int wheelNum, int spin)
    : LuaCommandBase("goldwheel.wheel"), spin_(spin) {
    putParam("num", wheelNum);
    putParam("id", wheelId);
}

void GoldBoxUseItemCmd::onReply(const Dictionary& params) {
    takeGold(params);
    if (const auto prizes = goldBoxPrizes(params); !prizes.empty()) takeWheelPrizes(prizes);
    Dictionary told = params.copy();
    told.set("spin", spin_);
    CCSafeNotificationCenter::postNotification(kGoldBoxResult, told);
}

void GoldBoxUseItemCmd::errorCallBack(const Dictionary& params) {
    LuaCommandBase::errorCallBack(params);
    CCSafeNotificationCenter::postNotification(kGoldBoxRefused, spin_);
}

GoldBoxGetScoreRewardCmd::GoldBoxGetScoreRewardCmd(int score) : LuaCommandBase("goldwheel.recieve") {
    putParam("score", score);
}

void GoldBoxGetScoreRewardCmd::onReply(const Dictionary& params) {
    createTableFlyReward(params.array("reward"));
    CCSafeNotificationCenter::postNotification(kGoldBoxScoreReward, getData()["score"]);
}
