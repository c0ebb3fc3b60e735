/*
 * Works out the price of refining from a hero's slots and the list fields of his row. RefineCosts
 * is a snapshot: it counts the slots once when constructed, and a later change needs a new one,
 * which can be compared with the old.
 */
#include "game/hero/HeroRefining.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Tables.h"

namespace {

std::vector<std::string> entries(const NewHeroInfo& hero, std::string_view field) {
    return splitString(hero.field(field), "|");
}

/// The amount for so many slots, of "1;20|2;40".
int amountFor(const NewHeroInfo& hero, std::string_view field, int count) {
    for (const std::string& entry : entries(hero, field)) {
        const auto parts = splitString(entry, ";");
        // The fallback of -1 keeps an unreadable number from matching a count of 0.
        if (parts.size() > 1 && Value(parts[0]).integer(-1) == count) return Value(parts[1]).integer();
    }
    return 0;
}

bool isFull(const RefineSlot& slot) { return slot.value >= slot.maxvalue; }
bool areFull(const std::vector<RefineSlot>& slots) {
    // all_of() is true for an empty list, so a hero without slots is ruled out first.
    return !slots.empty() && std::all_of(slots.begin(), slots.end(), isFull);
}

}  // namespace

RefineCosts::RefineCosts(const NewHeroInfo& hero) {
    for (const std::string& entry : entries(hero, "refine_num")) slots += splitString(entry, ";").size() > 1;
    open = static_cast<int>(hero.propertyList.size());
    locked = static_cast<int>(std::count_if(hero.propertyList.begin(), hero.propertyList.end(),
                                            [](const RefineSlot& slot) { return slot.isLock; }));
    unlocked = open - locked;
    isAtTop = areFull(hero.propertyList);
    isRolledAtTop = areFull(hero.canbackrefinepropertylist);
    // Left at 0 otherwise, which makes the fragment price 0 as well. With 4 slots open, 1 of them
    // full and a "refine_card" of 5, growing is 3 and the price 15.
    if (!isRolledAtTop)
        growing = open - static_cast<int>(std::count_if(hero.propertyList.begin(), hero.propertyList.end(), isFull));
    fragment = splitString(hero.field("need_pieces"), ";").front();
    fragments = hero.fieldNumber("refine_card") * growing;
    // With 4 slots open and 1 locked, this adds the entry for 3 of the first list to the entry for
    // 1 of the second.
    gold = amountFor(hero, "refine_effect", unlocked) + amountFor(hero, "refine_effect_lock", locked);
}

std::string refineEntry(const NewHeroInfo& hero, std::string_view field, std::size_t place, std::size_t part) {
    return pieceAt(splitString(pieceAt(entries(hero, field), place), ";"), part);
}

std::map<int, Dictionary> refineKinds(const std::string& heroId) {
    std::map<int, Dictionary> kinds;
    for (const auto& [id, value] : getGroupByKey("general_random_effect").records()) {
        if (value.text("general_id") == heroId) kinds[Value(id).integer()] = value;
    }
    return kinds;
}
