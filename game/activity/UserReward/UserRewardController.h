// The weekly reward for players who pay.
#pragma once

#include <string_view>

#include "host/Value.h"

class UserRewardController {
public:
    static UserRewardController& getInstance();

    void fireCommonEvent(std::string_view newKey, const Value& data);
    void purge() { *this = {}; }

    /// This week's record.
    Dictionary info;

private:
    void getDataInfo();
};
