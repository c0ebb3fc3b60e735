// The weekly reward for players who pay.
#pragma once

#include <string_view>

#include "CommonLib/Config.h"
#include "CommonLib/Controller.h"
#include "host/Value.h"

class UserRewardController : public Controller<UserRewardController> {
public:
    void fireCommonEvent(std::string_view newKey, const Value& data);

    static bool getFunOpen() { return isFunOpenByKey("pay_user_reward"); }

    /// This week's record.
    Dictionary info;

private:
    void getDataInfo();
};
