// The growth fund: bought once, it pays out as the castle grows.
#pragma once

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "game/utility/RewardEntry.h"
#include "host/Notification.h"
#include "host/Value.h"

/// Rewards of the fund were claimed.
constexpr Notification kGrowthFundChanged{"GrowthFund.getRewardKey"};

/// What the fund pays at one level of the castle.
struct GrowthFundLevel {
    explicit GrowthFundLevel(const Dictionary& record);

    /// The server's; it is sent back with the claim.
    int type = 0;
    int lv = 0;
    std::vector<RewardEntry> reward;
};

class GrowthFundController : public Controller<GrowthFundController> {
public:
    struct Fund {
        std::vector<GrowthFundLevel> confArr;
        /// The gift pack whose purchase buys the fund.
        std::string exchangeId;
        bool isBuy = false;
        /// The levels whose rewards were claimed.
        std::set<int> accepted;
        std::string limitLv;

        bool isClaimed(const GrowthFundLevel& level) const { return accepted.contains(level.lv); }
        /// Bought, within the castle's reach, and not claimed so far.
        bool canClaim(const GrowthFundLevel& level, int castleLevel) const {
            return isBuy && level.lv <= castleLevel && !isClaimed(level);
        }
    };

    void initData(const Dictionary& login);
    /// The fund was bought.
    void setGoldItemBuy() {
        if (data_) data_->isBuy = true;
    }
    /// The store has taken the payment of a pack.
    void onPayFinished(const std::string& packId);

    static bool getSwitchKey();
    /// It can be bought, or still has something to pay out.
    bool checkEnableState() const;
    /// Nothing before the login data.
    const std::optional<Fund>& getDataInfo() const { return data_; }

    /// Claims the rewards of a level.
    void getRewardData(const GrowthFundLevel& level);

private:
    void getRewardDataCallBack(const Dictionary& reply);

    std::optional<Fund> data_;
};

inline GrowthFundController& growthFund() { return GrowthFundController::getInstance(); }
