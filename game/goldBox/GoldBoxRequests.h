// What the gold wheel asks of the server, and what it tells when the answer is there.
#pragma once

#include <string>
#include <vector>

#include "CommonLib/LuaCommandBase.h"
#include "game/utility/PrizeWheel.h"
#include "host/Notification.h"

/// How things stand: the reply.
constexpr Notification kGoldBoxInfo{"goldbox_get_wheelInfo"};
/// The prizes of a spin: the reply.
constexpr Notification kGoldBoxResult{"goldbox_get_wheelResult"};
/// A score box was opened: its score.
constexpr Notification kGoldBoxScoreReward{"goldbox_get_scoreReward"};

std::vector<WheelPrize> goldBoxPrizes(const Dictionary& reply);

class GoldBoxInfoCmd : public LuaCommandBase {
public:
    GoldBoxInfoCmd() : LuaCommandBase("goldwheel.info") {}

protected:
    void onReply(const Dictionary& params) override;
};

/// Takes in the prizes and the gold that is left, whether or not the wheel is still open.
class GoldBoxUseItemCmd : public LuaCommandBase {
public:
    GoldBoxUseItemCmd(const std::string& wheelId, int wheelNum);

protected:
    void onReply(const Dictionary& params) override;
};

class GoldBoxGetScoreRewardCmd : public LuaCommandBase {
public:
    explicit GoldBoxGetScoreRewardCmd(int score);

protected:
    void onReply(const Dictionary& params) override;
};
