// What the server tells of the neutral land's score: the ranking, and the rewards for it.
#pragma once

#include "CommonLib/LuaCommandBase.h"
#include "host/Notification.h"

constexpr Notification NOTICE_WORLD_MINE_SCORE_RANK{"NOTICE_WORLD_MINE_SCORE_RANK"};
constexpr Notification NOTICE_WORLD_MINE_REWARD_RANK{"NOTICE_WORLD_MINE_REWARD_RANK"};
constexpr Notification NOTICE_WORLD_MINE_SELF_REWARD_RANK{"NOTICE_WORLD_MINE_SELF_REWARD_RANK"};
/// A milestone's reward was taken in: its "index", and the "reward".
constexpr Notification NOTICE_WORLD_MINE_GET_REWARD{"NOTICE_WORLD_MINE_GET_REWARD"};

/// Posts the answer.
class WorldMineCommand : public LuaCommandBase {
public:
    WorldMineCommand(std::string name, Notification notice) : LuaCommandBase(std::move(name)), notice_(notice) {}

protected:
    void onReply(const Dictionary& reply) override;

private:
    Notification notice_;
};

class WorldMineScoreRankCommand : public WorldMineCommand {
public:
    WorldMineScoreRankCommand() : WorldMineCommand("neutral.rank", NOTICE_WORLD_MINE_SCORE_RANK) {}
};

class WorldMineRewardRankCommand : public WorldMineCommand {
public:
    WorldMineRewardRankCommand() : WorldMineCommand("neutral.award.show", NOTICE_WORLD_MINE_REWARD_RANK) {}
};

class WorldMineSelfRewardRankCommand : public WorldMineCommand {
public:
    WorldMineSelfRewardRankCommand()
        : WorldMineCommand("neutral.score.reward.show", NOTICE_WORLD_MINE_SELF_REWARD_RANK) {}
};

/// Claims the reward of one of the player's milestones.
class WorldMineGetRewardCommand : public WorldMineCommand {
public:
    explicit WorldMineGetRewardCommand(int index)
        : WorldMineCommand("neutral.score.reward.receive", NOTICE_WORLD_MINE_GET_REWARD) {
        putParam("index", index);
    }

private:
    void onReply(const Dictionary& reply) override;
};
