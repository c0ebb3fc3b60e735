// The group purchase for gold: what everybody's purchases and a coupon take off a price.
#pragma once

#include <optional>
#include <string>
#include <vector>

struct ShopItemInfo;

class GoldGroupBuyController {
public:
    /// From so many purchases on, everybody pays so much less, in percent.
    struct Tier {
        double count = 0;
        double rate = 0;
    };
    struct Coupon {
        std::string itemId;
        double value = 0;  ///< what it takes off, in percent
        int num = 0;       ///< how many the player has
    };

    /// What the rules name: a level, and a number of days.
    struct LevelDay {
        std::string m_showLevel, m_showDay;
    };

    static LevelDay getLevelDayInfo();
    /// From the lowest count up; a good has five at most.
    static std::vector<Tier> tiersOf(const ShopItemInfo& good);
    /// What so many of them cost by now.
    static double priceOf(const ShopItemInfo& good, int count, double couponValue = 0);
    /// The coupons that the player holds; nothing when there are none at all in the game.
    static std::optional<std::vector<Coupon>> getCouponData();
};
