// What the story chapters ask of the game server. Their answers go to the `ChapterController`.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"

/// The tasks of the current chapter.
class ChapterRefreshCommand : public LuaCommandBase {
public:
    ChapterRefreshCommand() : LuaCommandBase("story.task.info") {}

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;
};

/// A task's reward. `ChapterController::claim` sends it. What the player has just read in a list isn't named again.
class ChapterTaskGetRewardCommand : public LuaCommandBase {
public:
    ChapterTaskGetRewardCommand(const std::string& taskId, bool isListed)
        : LuaCommandBase("story.task.reward"), isListed_(isListed) {
        putParam("id", Value(taskId).integer());
    }

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;

    bool isListed_;
};
