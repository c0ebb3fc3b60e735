// The story chapters that lead a new player through the game.
#pragma once

#include <optional>
#include <vector>

#include "host/Value.h"

class ChapterController {
public:
    static ChapterController& getInstance();

    void sendGetChapterList();
    /// The server has changed the state of a task.
    void parsePushTask(const Dictionary& push);
    void openChapterView();
    void purge() { *this = {}; }

    /// The configuration row of a chapter; empty when there is none.
    static Dictionary getCHapterData(int index);

    /// A chapter reply has been taken in.
    bool init = false;
    std::optional<int> index;
    /// The configuration row of the current chapter.
    Dictionary m_base;
    std::vector<Dictionary> task_list;

private:
    void praseData(const Dictionary& reply);
};
