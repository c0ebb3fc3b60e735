// What the hunt for lost heirlooms asks of the server.
#pragma once

#include "CommonLib/LuaCommandBase.h"
#include "host/CCSafeNotificationCenter.h"

/// The ranking: the reply.
constexpr Notification kTreasureRanking{"MSG_GET_TREASURE_RANK_LIST"};
/// What the places win: the reply.
constexpr Notification kTreasurePrizes{"MSG_GET_TREASURE_REWARD_CONFIG"};

class GetTreasureRankDataCmd : public LuaCommandBase {
public:
    GetTreasureRankDataCmd() : LuaCommandBase("collectActivity.rank") {}

protected:
    void onReply(const Dictionary& params) override {
        CCSafeNotificationCenter::postNotification(kTreasureRanking, params);
    }
};

class GetTreasureRewardConfigCmd : public LuaCommandBase {
public:
    GetTreasureRewardConfigCmd() : LuaCommandBase("collectActivity.rankconfigs") {}

protected:
    void onReply(const Dictionary& params) override {
        CCSafeNotificationCenter::postNotification(kTreasurePrizes, params);
    }
};
