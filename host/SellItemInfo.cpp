/*
 * Copies one shop offer out of a dictionary into plain fields, once, in the constructor. The
 * catalogue in ToolController later writes new purchase counts into the same object, and
 * getBuyCount works from the fields as they stand at each call.
 */
#include "host/SellItemInfo.h"

#include <algorithm>

namespace {

/// Some numbers carry more behind a bar.
double firstNumber(const Dictionary& data, std::string_view key) {
    // Without a bar, find gives npos and substr keeps the whole text; "5|20" is cut to "5".
    const std::string text = data.text(key);
    return Value(text.substr(0, text.find('|'))).number();
}

}  // namespace

SellItemInfo::SellItemInfo(const Dictionary& data)
    : m_id(data.text("id")),
      m_item_id(data.text("item_id")),
      m_page(data.text("page")),
      m_onsale(data.number("onsale")),
      m_sale_type(data.text("sale_type")),
      m_beginTime(data.number("beginTime")),
      m_endTime(data.number("endTime")),
      m_total_times(data.number("total_times")),
      m_serverTotalBuy(data.number("serverTotalBuy")),
      m_buy_times(data.number("buy_times")),
      m_totalBuy(data.number("totalBuy")),
      m_buy_times_daily(firstNumber(data, "buy_times_daily")),
      m_todayBuy(data.number("todayBuy")),
      m_sale(data.text("sale")),
      m_value1_type(data.number("value1_type")),
      m_value2_type(data.number("value2_type")),
      m_value1(firstNumber(data, "value1")),
      m_value2(data.number("value2")),
      m_value1_a(data.number("value1_a")),
      m_value2_a(data.number("value2_a")),
      m_level(data.number("level")),
      m_castle_level(data.number("castle_level")),
      m_register(data.number("register")),
      m_price(data.number("price")),
      m_display(data.number("display")),
      m_value_item(data.number("value_item")),
      m_value_item_num(data.number("value_item_num")),
      m_times_refresh(data.number("times_refresh")),
      m_buy_times_refresh_count(data.number("buy_times_refresh_count")),
      m_type2(data.number("type2")),
      m_svip_shop_level(data.text("svip_shop_level")),
      m_exp(data.number("exp")) {}

// The tighter of the two limits decides: 10 in total with 4 bought leaves 6, 3 a day with 1 bought
// leaves 2, so the result is 2. With neither limit set, callers get 9999999 as an ordinary number.
double SellItemInfo::getBuyCount() const {
    constexpr double kNoLimit = 9999999;
    double count = kNoLimit;
    if (m_buy_times > 0) count = std::min(count, m_buy_times - m_totalBuy);
    if (m_buy_times_daily > 0) count = std::min(count, m_buy_times_daily - m_todayBuy);
    return count;
}
