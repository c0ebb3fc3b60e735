// What the event of the torn painting asks of the server.
#pragma once

#include <string>

#include "CommonLib/PostedReply.h"
#include "host/GCMRewardController.h"

/// How the board stands: the reply.
constexpr Notification kPuzzleInfo{"MSG_GET_PUZZLE_PLAYER_DATA"};
/// A piece was laid: the reply, which tells whether it was the last one; and then the piece's item id.
constexpr Notification kPuzzleAnswered{"MSG_PUZZLE_ALL_READY"};
constexpr Notification kPuzzleLaidDown{"MSG_PUZZLE_LAY_DOWN"};
/// What a whole painting brings, and how many wait to be claimed: the reply.
constexpr Notification kPuzzleRewards{"MSG_GET_PUZZLE_REWARD_DATA"};
/// One was claimed: the reply.
constexpr Notification kPuzzleClaimed{"MSG_GET_PUZZLE_REWARD"};

class GetPuzzlePlayerInfoCommand : public PostedReply {
public:
    GetPuzzlePlayerInfoCommand() : PostedReply("puzzleActivity.getActivityInfo", kPuzzleInfo) {}
};

class GetPuzzlePlacePieceCommand : public LuaCommandBase {
public:
    explicit GetPuzzlePlacePieceCommand(const std::string& piece) : LuaCommandBase("puzzleActivity.plance") {
        putParam("itemId", piece);
    }

protected:
    void onReply(const Dictionary& params) override {
        CCSafeNotificationCenter::postNotification(kPuzzleAnswered, params);
        CCSafeNotificationCenter::postNotification(kPuzzleLaidDown, getData()["itemId"]);
    }
};

class GetPuzzleRewardInfoCommand : public PostedReply {
public:
    GetPuzzleRewardInfoCommand() : PostedReply("puzzleActivity.getRewardInfo", kPuzzleRewards) {}
};

/// The player gets the reward also when its screen has closed meanwhile.
class GetPuzzleRewardCommand : public PostedReply {
public:
    GetPuzzleRewardCommand() : PostedReply("puzzleActivity.getReward", kPuzzleClaimed) {}

protected:
    void onReply(const Dictionary& params) override {
        if (const Array award = params.array("award"); !award.empty()) GCMRewardController::retReward2(award, true);
        PostedReply::onReply(params);
    }
};
