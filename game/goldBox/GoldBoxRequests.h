// What the gold wheel asks of the server, and what it tells when the answer is there.
#pragma once

#include <string>
#include <vector>

#include "CommonLib/LuaCommandBase.h"
#include "game/utility/PrizeWheel.h"
#include "host/Notification.h"

/// How things stand: the reply.
constexpr Notification kGoldBoxInfo{"goldbox_get_wheelInfo"};
/// The prizes of a spin: the reply, with the "spin" that it belongs to.
constexpr Notification kGoldBoxResult{"goldbox_get_wheelResult"};
/// The server refused a spin: its number.
constexpr Notification kGoldBoxRefused{"goldbox_refused"};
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
    GoldBoxUseItemCmd(const std::string& wheelId, int wheelNum, int spin);

protected:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;

private:
    int spin_;
};

class GoldBoxGetScoreRewardCmd : public LuaCommandBase {
public:
    explicit GoldBoxGetScoreRewardCmd(int score);

protected:
    void onReply(const Dictionary& params) override;
};
