// What the story chapters ask of the game server. Their answers go to the `ChapterController`.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"

/// The tasks of the current chapter.
class ChapterRefreshCommand : public StrictCommand {
public:
    ChapterRefreshCommand() : StrictCommand("story.task.info") {}
    bool handleReceive(const Dictionary& reply) override;

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;
};

/// A task's reward. `ChapterController::claim` sends it. What the player has just read in a list doesn't fly in.
class ChapterTaskGetRewardCommand : public StrictCommand {
public:
    ChapterTaskGetRewardCommand(const std::string& taskId, bool isListed)
        : StrictCommand("story.task.reward"), isListed_(isListed) {
        putParam("id", Value(taskId).integer());
    }

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;

    bool isListed_;
};
