/*
 * Turns a reply about a page into plain fields, so that screens needn't read dictionaries. The
 * constructors do the parsing once; afterwards the record answers which pack is next, how long it
 * waits and whether it can be bought. Remaining time is turned into a moment on the world clock,
 * so the answers change with time without another request.
 */
#include "game/LiBao/SevenDayPay/SevenDayRecord.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Tables.h"

namespace {

std::set<std::string> idsOf(const std::string& list) {
    std::set<std::string> ids;
    for (std::string& id : splitString(list, ";")) {
        // Empty pieces are left out, so an empty list gives an empty set and not one with an empty
        // id.
        if (!id.empty()) ids.insert(std::move(id));
    }
    return ids;
}

}  // namespace

SevenDayStage::SevenDayStage(const Dictionary& from)
    : record(from),
      id(from.text("id")),
      number(static_cast<int>(tonumber(from["stage"]))),
      name(from.text("name")),
      isHot(from.text("hot") == "1"),
      price(from.text("price")),
      dollar(from.text("dollar")),
      productId(from.text("product_id")),
      exchangeId(from.text("exchangeid")),
      gold(tonumber(from["gold_doller"])),
      percent(tonumber(from["percent"])) {
    if (gold > 0) contents.push_back({R_GOLD, int{R_GOLD}, gold});
    for (const auto& parts : splitRows(from.text("item"), "|", ";")) {
        // A piece needs an id and a count. From "7;2|9" comes two of item 7, while "9" is skipped
        // for want of a count.
        if (parts.size() > 1 && !parts[0].empty()) contents.push_back({R_GOODS, parts[0], tonumber(parts[1])});
    }
}

SevenDayPrize::SevenDayPrize(const Dictionary& record) : id(record.text("id")), hasBonus(record.has("buff")) {
    if (hasBonus && record["endTime"]) bonusEnd = changeTime(secondsOf(record["endTime"]));
}

SevenDayWinner::SevenDayWinner(const Dictionary& record)
    : prize(record.text("id")),
      time(record.text("time")),
      name(record.text("name")),
      alliance(record.text("alliancename")),
      role(record.text("rolename")) {}

SevenDayRecord::SevenDayRecord(const Dictionary& reply)
    : bought(static_cast<int>(tonumber(reply["curstage"]))),
      draws(static_cast<int>(tonumber(reply["drawcount"]))),
      hasDraw(reply.has("luckdrawcofig")),
      boxes(idsOf(reply.text("can_receive_reward"))),
      opened(idsOf(reply.text("receive_reward"))) {
    // With 60 seconds left at world time 1000 this is 1060, and at 1045 wait gives 15. Without a
    // countdown it stays 0, so there is nothing to wait for.
    if (const double seconds = tonumber(reply["countdown"]); seconds > 0) opensAt = getWorldTime() + seconds;
    for (const Dictionary& entry : reply.array("datas").records()) stages.emplace_back(entry);
    for (const Dictionary& entry : reply.array("luckdrawcofig").records()) prizes.emplace_back(entry);
    for (const Dictionary& entry : reply.array("drawhistory").records()) winners.emplace_back(entry);
}

double SevenDayRecord::wait() const { return std::max(0.0, opensAt - getWorldTime()); }

// With two packs bought, only the stage numbered 3 passes, and only once its wait is over and the
// record isn't marked as old.
bool SevenDayRecord::canBuy(const SevenDayStage& stage) const { return !isOld && isNext(stage) && wait() <= 0; }
