// Host events that open the troop screens.
#include <algorithm>

#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"

namespace {

/// The host sends a list as a dictionary with the positions as keys.
Array inOrderOfKeys(const Dictionary& list) {
    std::vector<Dictionary::Entry> entries(list.begin(), list.end());
    std::stable_sort(entries.begin(), entries.end(),
                     [](const auto& a, const auto& b) { return Value(a.first).number() < Value(b.first).number(); });
    Array ordered;
    for (const auto& [key, value] : entries) ordered.add(value);
    return ordered;
}

const EventRows events{
    {"open_NewTroopsView", opensFull<"NewTroopsView">},
    {"open_SoldierInfoView", withData<[](const Dictionary& data) {
         openDialog("SoldierInfoView", {data["m_info"], data.integer("m_buildingId")});
     }>},
    {"open_SoldierMoreInfoView", withData<[](const Dictionary& data) {
         openDialog("SoldierMoreInfoView",
                    {data["m_info"], data.integer("m_buildingId"), inOrderOfKeys(data.dictionary("m_armyIds"))});
     }>},
};

}  // namespace
