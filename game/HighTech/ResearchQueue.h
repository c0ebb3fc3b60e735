// The queue in which the advanced research runs, one research at a time.
#pragma once

#include <functional>
#include <string>

#include "game/controller/QueueController.h"

struct ResearchQueue {
    int qid = QID_MAX;
    QueueInfo info = {};

    /// Empty while nothing is researched. One whose time is up counts until the host removes it.
    static ResearchQueue running();

    explicit operator bool() const { return qid < QID_MAX; }
    /// In seconds.
    double left() const;
    /// How much of the research is done, 0 to 1.
    float progress() const;

    /// Asks whether to end the running research for gold, and does so; `ended` follows.
    static void askToFinish(const std::string& question, const std::function<void()>& ended = {});
};
