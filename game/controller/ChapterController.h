// The story chapters that lead a new player through the game.
#pragma once

#include <optional>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class ChapterController : public Controller<ChapterController> {
public:
    void sendGetChapterList();
    /// The server has changed the state of a task.
    void parsePushTask(const Dictionary& push);
    void openChapterView();

    /// Accounts from before the chapters have none. Each counts as one until its first tasks have come.
    bool isOldAccount() const { return isOldAccount_; }
    void setIsOldAccount(bool isOld);
    bool isChapterOpen() const;
    /// The current chapter's configuration row; empty before the first reply.
    const Dictionary& getChapterBase() const { return m_base; }

    struct Progress {
        int done = 0;
        int all = 0;
    };
    Progress getProgress() const;
    /// A task's reward waits, or all of them are done.
    bool hasRewardTask() const;

    /// The configuration row of a chapter; empty when there is none.
    static Dictionary getCHapterData(int index);

    /// A chapter reply has been taken in.
    bool init = false;
    std::optional<int> index;
    /// The configuration row of the current chapter.
    Dictionary m_base;
    /// The chapter's tasks, without the one that stands for the chapter as a whole.
    std::vector<Dictionary> task_list;

private:
    void praseData(const Dictionary& reply);

    bool isOldAccount_ = true;
};
