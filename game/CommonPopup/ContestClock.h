// What the contest about resource fields counts down to.
#pragma once

#include <optional>
#include <string>

#include "host/ActivityController.h"

struct ContestClock {
    std::string caption;
    std::string time;

    /// Nothing when the host doesn't say how long a round is: what is shown stays.
    static std::optional<ContestClock> of(const ActivityObj& event);
};
