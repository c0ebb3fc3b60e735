/*
 * Turns the settings table and a good's discount text into tiers, prices and the coupons that the
 * player can use. priceOf builds on tiersOf, so the tiers on show and the price asked come from
 * the same reading. The only thing kept between calls is the coupon table, read at the first
 * getCouponData.
 */
#include "game/activity/GoldGroupBuy/GoldGroupBuyController.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "CommonLib/Format.h"
#include "CommonLib/Tables.h"
#include "game/controller/ShopItemController.h"
#include "host/CommonConfig.h"
#include "host/ToolController.h"

namespace {

constexpr char kSettings[] = "99038";

/// What each coupon takes off, by its item.
std::map<std::string, double> readCoupons() {
    std::map<std::string, double> values;
    for (const auto& fields : splitRows(fieldOf(kSettings, "k1"), "|", ";")) {
        double value = 0;
        // A later row for the same coupon replaces the earlier one; if its value is unreadable,
        // the coupon drops out altogether.
        if (fields.size() < 2 || !spellsNumber(fields[1], value)) values.erase(fields[0]);
        else values[fields[0]] = value;
    }
    return values;
}

}  // namespace

GoldGroupBuyController::LevelDay GoldGroupBuyController::getLevelDayInfo() {
    return {fieldOf(kSettings, "k2"), fieldOf(kSettings, "k3")};
}

std::vector<GoldGroupBuyController::Tier> GoldGroupBuyController::tiersOf(const ShopItemInfo& good) {
    constexpr std::size_t kMost = 5;
    std::vector<Tier> tiers;
    for (const auto& fields : splitRows(good.m_discount, "|", ";")) {
        Tier tier;
        if (fields.size() == 2 && spellsNumber(fields[0], tier.count) && spellsNumber(fields[1], tier.rate))
            tiers.push_back(tier);
    }
    // Sorted before the cut, so the five lowest counts stay.
    std::ranges::stable_sort(tiers, {}, &Tier::count);
    if (tiers.size() > kMost) tiers.resize(kMost);
    return tiers;
}

double GoldGroupBuyController::priceOf(const ShopItemInfo& good, int count, double couponValue) {
    double rate = 0;
    for (const Tier& tier : tiersOf(good)) {
        // The tiers ascend, so the last one reached wins.
        if (good.m_now_upperlimit.value_or(0) >= tier.count) rate = tier.rate;
    }
    // The coupon works on the price already reduced: 1000 with 10 and then 20 percent off gives
    // 720, not 700.
    return std::floor(portion(portion(good.m_value1 * count, 100 - rate), 100 - couponValue));
}

std::optional<std::vector<GoldGroupBuyController::Coupon>> GoldGroupBuyController::getCouponData() {
    static const std::map<std::string, double> values = readCoupons();
    // Nothing means that the game has no coupons; an empty list, that the player holds none.
    if (values.empty()) return {};
    std::vector<Coupon> coupons;
    for (const auto& [id, value] : values) {
        if (const int held = ToolController::getToolInfoForLua(id).getCNT(); held > 0)
            coupons.push_back({id, value, held});
    }
    return coupons;
}
