// What the hunt for lost heirlooms asks of the server.
#pragma once

#include "CommonLib/PostedReply.h"

/// The ranking: the reply.
constexpr Notification kTreasureRanking{"MSG_GET_TREASURE_RANK_LIST"};
/// What the places win: the reply.
constexpr Notification kTreasurePrizes{"MSG_GET_TREASURE_REWARD_CONFIG"};

class GetTreasureRankDataCmd : public PostedReply {
public:
    GetTreasureRankDataCmd() : PostedReply("collectActivity.rank", kTreasureRanking) {}
};

class GetTreasureRewardConfigCmd : public PostedReply {
public:
    GetTreasureRewardConfigCmd() : PostedReply("collectActivity.rankconfigs", kTreasurePrizes) {}
};
