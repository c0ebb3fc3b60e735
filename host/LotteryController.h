// The lottery.
#pragma once

#include "host/HostObject.h"

class LotteryController {
public:
    static bool isLotteryOn() { return host().call<bool>("isLotteryOn"); }
    /// What the next draw costs; 0 for a free one.
    static int getLotteryCost1() { return host().call<int>("getLotteryCost1"); }
    /// Which of its two forms runs: 2 for the later one.
    static int type() { return host().get<HostRef>("lotteryInfo").get<int>("type"); }

private:
    static HostRef host() { return HostRef::named("LotteryController"); }
};
