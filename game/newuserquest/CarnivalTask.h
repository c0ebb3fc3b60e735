// A task of the newcomers' carnival: its configuration with what the server last said of it.
#pragma once

#include <memory>
#include <string>

#include "host/Value.h"

struct CarnivalTask {
    enum State : int {
        Unknown = -1,   ///< the server never told of it
        Untouched = 0,  ///< the tasks that follow it wait
        Begun = 1,
        Complete = 2,
        Claimed = 3,
    };

    explicit CarnivalTask(const Dictionary& row);
    void take(const Dictionary& sent);

    std::string id;
    int day = 0;
    /// Text id; it takes the target, the progress and the target again.
    std::string dialog, value;
    /// Where its button leads: a place, or a step of the tutorial.
    std::string gotype, go1, guide;
    /// The task that comes before it; empty for none.
    std::string predecessor;

    std::string progress = "0";
    int state = Unknown;
    /// "goods,200201,5" with "|" between the entries.
    std::string rewards;
    double order = 0;
};

using CarnivalTaskPtr = std::shared_ptr<CarnivalTask>;
