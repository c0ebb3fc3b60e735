// The weekly reward for players who pay.
#pragma once

#include <string_view>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class UserRewardController : public Controller<UserRewardController> {
public:
    void fireCommonEvent(std::string_view newKey, const Value& data);

    /// This week's record.
    Dictionary info;

private:
    void getDataInfo();
};
