/*
 * Reads one record of a gift pack into typed fields and answers two questions from them: how long
 * the offer still runs and whether another record makes the same offer. Missing texts get defaults
 * where the constructor names one.
 */
#include "game/controller/GiftPack.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Format.h"

namespace {

// No array gives nothing, while an empty array gives an empty list; the two stay distinct.
std::optional<std::vector<std::string>> optionsOf(const Value& list) {
    if (!list.isArray()) return std::nullopt;
    std::vector<std::string> options;
    for (const Value& option : list.array()) options.push_back(option.text());
    return options;
}

}  // namespace

// `time` is computed from `type`, so `type` must stay declared before it in the class. Packs of
// other types get 0 and so have no repeating period. `bought` needs the text "1"; a number doesn't
// count.
GiftPack::GiftPack(const Dictionary& record)
    : id(record.text("id")),
      type(record.text("type")),
      show_type(record.text("show_type")),
      group(record.text("group", "0")),
      group_type(record.text("group_type")),
      group_rate(record.text("group_rate", "0")),
      rate(record.text("rate")),
      refresh(record.text("refresh")),
      popup(tonumber(record["popup"])),
      popup_image(record.text("popup_image", "1")),
      md5(record.text("md5")),
      price(tonumber(record["price"])),
      oldprice(record.text("price", "0")),
      name(record.text("name")),
      time(type == kShopPack ? tonumber(record["time"]) : 0),
      count(tonumber(record["count"])),
      bought(record["bought"].isText() && record.text("bought") == "1"),
      end(changeTime(secondsOf(record["end"]))),
      start(record.text("start")),
      item(record.text("item")),
      equipment(record.text("equipment")),
      options(optionsOf(record["options"])),
      buyMore(tonumber(record["sales"]) == 1),
      m_slogan(record.text("slogan")),
      m_bestSeller(record.text("spend", "0")),
      m_sellCount(record.text("num", "0")),
      m_speedGiftType(record.text("speedgift", "-1")),
      m_sortorder(tonumber(record["sort_order"])),
      m_info(record.text("info")),
      m_stamp(record.text("stamp")),
      gift_show(record.text("gift_show")),
      only_once(record.text("only_once", "1")),
      para1(record.text("para1")),
      para2(record.text("para2")),
      para3(record.text("para3")),
      para4(record.text("para4")),
      para5(record.text("para5")),
      para6(record.text("para6")),
      para7(record.text("para7")),
      gold_doller(record.text("gold_doller")),
      dollar(record.text("dollar")),
      product_id(record.text("product_id")),
      name_doller(record.text("name_doller")),
      gift(record.text("gift")),
      percent(record.text("percent")),
      send_mail(record.has("send_mail") && !(record["send_mail"] == Value(false))),
      buyTimes(record.integer("buyTimes")) {}

double GiftPack::secondsLeft(double now) const {
    const double left = end - now;
    // Minutes are no exact share of an hour.
    const double period = std::round(time * SEC_OF_HOUR);
    // With time 2 the period is 7200 seconds: 10000 left show as 2800, and 100 past the end as
    // 7100, since the countdown starts again. Without a period it stops at 0.
    return std::max(0.0, period > 0 ? left - period * std::floor(left / period) : left);
}

// Name, pictures, slogan and end are not compared, so a record that differs only in those counts
// as the same offer.
bool GiftPack::isSameOffer(const GiftPack& other) const {
    return id == other.id && dollar == other.dollar && product_id == other.product_id && item == other.item &&
           equipment == other.equipment && gold_doller == other.gold_doller && options == other.options &&
           bought == other.bought;
}
