// The barter event for whoever asks about it from outside; its screen needs none of this.
#pragma once

#include <string_view>

#include "host/Notification.h"
#include "host/Value.h"

class ResExchangeResController {
public:
    static constexpr Notification getLevelNotifyKey{"getNewBeeCasterLevelNotify"};
    static constexpr Notification getRewardNotifyKey{"getNewBeeCasterRewardNotify"};

    /// No event concerns it.
    void fireCommonEvent(std::string_view, const Value&) {}
    static bool getFunOpen();
};
