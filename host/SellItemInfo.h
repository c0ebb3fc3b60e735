// One offer of the shops that the feature layer draws.
#pragma once

#include <string>

#include "host/Value.h"

struct SellItemInfo {
    SellItemInfo() = default;
    /// Numbers come as texts; what is missing or no number counts as 0.
    explicit SellItemInfo(const Dictionary& data);

    /// How many more the player may buy; below 0 when he has more than the limit allows.
    double getBuyCount() const;
    void resetDayChange() { m_todayBuy = 0; }

    std::string m_id;
    std::string m_item_id;
    std::string m_page;
    double m_onsale = 0;
    /// The shop that it belongs to.
    std::string m_sale_type;
    /// In milliseconds; 0 for no limit.
    double m_beginTime = 0;
    double m_endTime = 0;
    double m_total_times = 0;
    double m_serverTotalBuy = 0;
    /// Limits of the player, in total and a day; 0 for none.
    double m_buy_times = 0;
    double m_totalBuy = 0;
    double m_buy_times_daily = 0;
    double m_todayBuy = 0;
    std::string m_sale;
    /// Currencies of both prices: 1 gold, 2 alliance contribution, 3 kingdom contribution, 4 honour, 5 SVIP points.
    double m_value1_type = 0;
    double m_value2_type = 0;
    double m_value1 = 0;
    double m_value2 = 0;
    /// The same before a discount.
    double m_value1_a = 0;
    double m_value2_a = 0;
    double m_level = 0;
    double m_castle_level = 0;
    double m_register = 0;
    double m_price = 0;
    double m_display = 0;
    /// An item that is paid with, and how many one purchase costs.
    double m_value_item = 0;
    double m_value_item_num = 0;
    /// Days after which the shop starts anew, and the limit until then.
    double m_times_refresh = 0;
    double m_buy_times_refresh_count = 0;
    /// In the SVIP store: 0 an item, 1 a buff; the store's level from which it shows; the experience that it gives.
    double m_type2 = 0;
    std::string m_svip_shop_level;
    double m_exp = 0;
};
