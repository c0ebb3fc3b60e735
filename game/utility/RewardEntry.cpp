/*
 * Parses reward records into entries and formats their counts. A record's value is either a plain
 * amount, which becomes the count and leaves `id` empty, or a dictionary that names an item, its
 * number and its rate.
 */
#include "game/utility/RewardEntry.h"

#include <cmath>

#include "CommonLib/Format.h"
#include "host/RewardData.h"

RewardEntry::RewardEntry(const Dictionary& record) : type(enumNumber(record["type"])), label(record.text("label")) {
    // Some servers tell only how many pieces of equipment come.
    if (type != R_GOODS && !(type == R_EQUIP && record["value"].isDictionary())) {
        count = record["value"];
        return;
    }
    const Dictionary item = record.dictionary("value");
    // What was paid out is told by other names than what is promised.
    id = item.has("id") ? item.text("id") : item.text("itemId");
    count = item.has("num") ? item["num"] : item["rewardAdd"];
    rate = tonumber(item["rate"]);
}

bool RewardEntry::isResource() const {
    constexpr int kResources = 10;
    // The limit also serves as the fallback for an id that is no number, so such an id isn't below
    // it: "9" is a resource, "10" and "abc" are not.
    return type == R_GOODS && !id.empty() && Value(id).integer(kResources) < kResources;
}

std::string RewardEntry::countText(std::string_view sign) const {
    // A count that can't be read becomes NaN, fails the test and gives an empty text instead of a
    // 0.
    return std::isfinite(count.number(std::nan(""))) ? std::string(sign) + CC_CMDITOA(count) : std::string();
}

std::string RewardEntry::amountText(std::string_view sign) const {
    return type == R_EFFECT ? std::string() : std::string(sign) + CC_CMDITOA(tonumber(count));
}

std::vector<RewardEntry> readRewards(const Array& records) {
    std::vector<RewardEntry> entries;
    for (const Dictionary& record : records.records()) entries.emplace_back(record);
    return entries;
}

std::vector<RewardEntry> rewardsOf(const Value& recordsOrId) {
    return readRewards(recordsOrId.isArray() ? recordsOrId.array() : GlobalData::getCachedRewardData(recordsOrId));
}
