// The growth fund: bought once, it pays out as the castle grows.
#pragma once

#include <string>
#include <string_view>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class GrowthFundController : public Controller<GrowthFundController> {
public:
    void initData(const Dictionary& login);
    /// The store has taken the payment of a pack.
    void onPayFinished(const std::string& packId);

    /// It can be bought, or still has something to pay out.
    bool checkEnableState() const;
    bool isBuy() const { return isBuy_; }
    /// The server's record of the fund.
    const Dictionary& data() const { return data_; }

    /// Posted when a reward was claimed.
    static constexpr std::string_view getRewardKey = "GrowthFund.getRewardKey";

private:
    Dictionary data_;
    bool isBuy_ = false;
};
