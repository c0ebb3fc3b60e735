// The story chapters that lead a new player through the game.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class ChapterController : public Controller<ChapterController> {
public:
    /// How far a task is.
    enum TaskState : int { Open = 0, Complete = 1, Claimed = 2 };

    void sendGetChapterList();
    /// Takes in what the server says of the current chapter.
    void praseData(const Dictionary& params);
    /// The server has changed the state of a task.
    void parsePushTask(const Dictionary& push);
    void openChapterView();

    /// Accounts from before the chapters have none. Each counts as one until its first tasks have come.
    bool isOldAccount() const { return isOldAccount_; }
    void setIsOldAccount(bool isOld);
    bool isChapterOpen() const;
    /// The last chapter's story is told, so the chapters end. They come back when its reward is refused.
    void endChapters();
    /// The current chapter's configuration row; empty before the first reply.
    const Dictionary& getChapterBase() const { return m_base; }

    // Claims. A claimed task counts as such from the press on, and again as complete when the server refuses.
    void claim(const std::string& taskId, bool isListed = false);
    static bool isClaiming(const std::string& taskId);
    void onClaimRefused(const std::string& taskId);

    void completeTask(const std::string& taskId) { updateTask(taskId, Claimed); }
    void updateTask(const std::string& taskId, int state);
    /// -1 for a task that is not in the list.
    int getTaskState(const std::string& taskId) const;

    struct Progress {
        int done = 0;
        int all = 0;
    };
    Progress getProgress() const;
    /// A task's reward waits, or all of them are done.
    bool hasRewardTask() const;
    /// The task that stands for the chapter as a whole.
    const std::string& getBaseTaskId() const { return m_base_taskid; }

    /// The configuration row of a chapter; empty when there is none.
    static Dictionary getCHapterData(int index);
    static Dictionary getFirstChapterData();
    /// What the chapter brings as a whole, once the host knows it.
    void setReward(const Array& rewards) { m_rwdData = rewards; }
    /// Tells the host which chapter the player is in; 0 for none.
    static void postChapterId(int index);

    /// A chapter reply has been taken in.
    bool init = false;
    /// Nothing to show has arrived yet.
    bool m_isNeedRefresh = true;
    std::optional<int> index;
    /// The configuration row of the current chapter.
    Dictionary m_base;
    Array m_rwdData;
    /// The chapter's tasks in their order, without the one that stands for the chapter as a whole.
    std::vector<Dictionary> task_list;

private:
    std::string m_base_taskid;
    bool isOldAccount_ = true;
    bool hasEnded_ = false;
    bool rewardRefused_ = false;
};

inline ChapterController& chapters() { return ChapterController::getInstance(); }
