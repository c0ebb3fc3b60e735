/*
 * Turns one stored string into a map of counts and writes the whole map back after each addition.
 * An object keeps the counts it read when it was made; it does not read the store again.
 */
#include "game/activity/firstPop/ShownCounts.h"

#include "CommonLib/Tables.h"
#include "game/controller/GlobalDataControoller.h"
#include "host/KeyValueStore.h"

ShownCounts ShownCounts::kept(const std::string& storeKey) {
    ShownCounts counts;
    counts.storeKey_ = storeKey;
    for (const auto& parts : splitRows(KeyValueStore::text(storeKey), "|", ";")) {
        // "a;2|b;1|" gives a = 2 and b = 1; a row without a count or with an empty key is skipped.
        if (parts.size() >= 2 && !parts[0].empty()) counts.counts_[parts[0]] = Value(parts[1]).integer();
    }
    return counts;
}

ShownCounts ShownCounts::ofToday(const std::string& storeKey, const std::string& timeKey) {
    const std::string reset = numberText(GlobalDataCtr::getTomorrowTime());
    // The time of the next reset stands for the day. When it differs from the stored one, the old
    // counts are emptied before kept() reads them.
    if (KeyValueStore::text(timeKey) != reset) {
        KeyValueStore::set(timeKey, reset);
        KeyValueStore::set(storeKey, "");
    }
    return kept(storeKey);
}

int ShownCounts::of(const std::string& key) const { return valueIn(counts_, key); }

int ShownCounts::total() const {
    int total = 0;
    for (const auto& [key, count] : counts_) total += count;
    return total;
}

void ShownCounts::add(const std::string& key) {
    ++counts_[key];
    std::string text;
    // Keys that know() added with a 0 are written too.
    for (const auto& [each, count] : counts_) text += each + ";" + std::to_string(count) + "|";
    KeyValueStore::set(storeKey_, text);
}
