// What the rows of daily tasks and the popup about one show alike.
#pragma once

#include "game/Tavern/DailyTaskInfo.h"

class Label;
class Node;
class ProgressBar;

struct DailyTaskLook {
    Label *name, *description, *progress;
    ProgressBar* bar;
    Node* picture;

    void show(const DailyTaskInfo& task) const;
};
