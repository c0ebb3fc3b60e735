/*
 * Reads picks from text, and keeps one hero per slot in a map whose slot order decides the order
 * of the written lists.
 */
#include "game/empireHero/HeroPicks.h"

#include "CommonLib/Tables.h"
#include "host/Value.h"

std::vector<HeroPick> readPicks(std::string_view slotList) {
    std::vector<HeroPick> picks;
    for (const auto& parts : splitRows(slotList, "|", ";")) {
        if (parts.size() >= 2) picks.push_back({Value(parts[0]).integer(), Value(parts[1]).integer()});
    }
    return picks;
}

int HeroPicks::at(int slot) const { return valueIn(heroes_, slot); }

void HeroPicks::set(int slot, int hero) {
    // An empty slot has no entry at all, so empty() and the comparison of two picks need no care
    // for zeros.
    if (hero > 0) heroes_[slot] = hero;
    else heroes_.erase(slot);
}

int HeroPicks::slotOf(int hero) const {
    for (const auto& [slot, picked] : heroes_) {
        if (picked == hero) return slot;
    }
    return 0;
}

std::string HeroPicks::heroList() const {
    std::string list;
    for (const auto& [slot, hero] : heroes_) list += (list.empty() ? "" : ";") + std::to_string(hero);
    return list;
}

std::string HeroPicks::slotList() const {
    std::string list;
    for (const auto& [slot, hero] : heroes_) {
        // Hero 5 in slot 1 and hero 7 in slot 2 give "5;1|7;2".
        list += (list.empty() ? "" : "|") + std::to_string(hero) + ";" + std::to_string(slot);
    }
    return list;
}
