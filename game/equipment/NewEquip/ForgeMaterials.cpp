/*
 * Keeps account of a forging's materials: slots_ says what lies in the slots, m_tmpMates what is
 * free beside them. setRecipe comes first, and recount then takes the content of the slots off the
 * player's counts. Afterwards a slot changes only between giveBack and take, so free and laid-in
 * amounts still add up to the last count.
 */
#include "game/equipment/NewEquip/ForgeMaterials.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "host/CommonConfig.h"
#include "host/CommonText.h"
#include "host/FunBuildController.h"
#include "host/ToolController.h"

namespace {

constexpr int kCountedType = 999;
constexpr int kColors = 6;

/// How good a share of a counted material is: the place of its range in the host's list.
int rangeLevel(double share) {
    // Both bounds belong to a range, and malformed ranges aren't counted. With "0;0.5|0.5;1", a
    // share of 0.5 gives 0, 0.8 gives 1, and 1.2, beyond the last range, gives 2.
    int level = 0;
    for (const std::string& range :
         CCCommonUtilsForLua::splitString(host::EquipmentController::equipmentCombineK3(), "|")) {
        const auto bounds = CCCommonUtilsForLua::splitString(range, ";");
        if (bounds.size() != 2) continue;
        if (tonumber(bounds[0]) <= share && share <= tonumber(bounds[1])) break;
        ++level;
    }
    return level;
}

}  // namespace

void ForgeMaterials::setRecipe(const EquipInfo& definition) {
    slots_.clear();
    const Dictionary needs = definition.mateMap();
    for (const Value& id : definition.mateVec()) {
        // asTexts writes into exactly kSlots places, so further materials of a recipe must not get
        // a slot.
        if (slots_.size() == kSlots) break;
        slots_.push_back({.material = id.integer(),
                          .need = needs.integer(id.text()),
                          .isCounted = ToolController::getToolInfoByIdForLua(id.integer()).type2() == kCountedType});
    }
}

int ForgeMaterials::free(int itemId) const { return valueIn(m_tmpMates, itemId); }

void ForgeMaterials::recount() {
    m_tmpMates.clear();
    for (const Value& id : ToolController::mateTools())
        m_tmpMates[id.integer()] = ToolController::getToolInfoByIdForLua(id.integer()).getCNT();
    for (const Slot& slot : slots_) {
        // mateTools may lack a counted material. The contains check also keeps a second slot of
        // the same material from undoing what the first has taken.
        if (slot.isCounted && !m_tmpMates.contains(slot.material))
            m_tmpMates[slot.material] = ToolController::getToolInfoByIdForLua(slot.material).getCNT();
        take(slot);
    }
}

void ForgeMaterials::layOut() {
    // Everything goes back before any slot is filled, so an earlier slot can use what lay in a
    // later one.
    for (Slot& slot : slots_) {
        giveBack(slot);
        slot.chosen = 0;
    }
    if (isForNewcomer()) return;
    for (Slot& slot : slots_) layOut(slot);
}

void ForgeMaterials::layOut(Slot& slot) {
    if (slot.isCounted) {
        // A part of the need is laid in as well: free 3 and need 5 give 3.
        if (const int most = std::min(free(slot.material), slot.need); most > 0) slot.chosen = most;
    } else {
        // Goes from the best colour down: material 200123 tries 200125 first and 200120 last. The
        // minimum of 1 keeps a need of 0 from picking a variant the player has run out of.
        for (int color = kColors - 1; color >= 0; --color) {
            const int variant = familyOf(slot.material) + color;
            if (!m_tmpMates.contains(variant) || free(variant) < std::max(1, slot.need)) continue;
            slot.chosen = variant;
            break;
        }
    }
    take(slot);
}

std::optional<std::size_t> ForgeMaterials::layOutFamilyOf(int itemId) {
    const auto slot =
        std::ranges::find_if(slots_, [&](const Slot& s) { return familyOf(s.material) == familyOf(itemId); });
    if (slot == slots_.end()) return {};
    if (!isForNewcomer()) {
        // The old choice goes back first, and in again when there is nothing better.
        giveBack(*slot);
        layOut(*slot);
    }
    return slot - slots_.begin();
}

bool ForgeMaterials::choose(std::size_t index, int itemId, int count) {
    if (index >= slots_.size()) return false;
    Slot& slot = slots_[index];
    Slot wanted = slot;
    wanted.chosen = slot.isCounted ? count : itemId;
    const bool fits = slot.isCounted ? itemId == slot.material : familyOf(itemId) == familyOf(slot.material);
    // The slot's own content counts as free for the new choice: with 2 free and 3 laid in, 5 can
    // be chosen. If that fails, take puts the old content back in, so the account stays balanced.
    giveBack(slot);
    const bool isThere = fits && free(wanted.itemId()) >= wanted.count();
    if (isThere) slot = wanted;
    take(slot);
    return isThere;
}

bool ForgeMaterials::isComplete() const {
    // One unit is enough for a counted slot, whatever its need, and a recipe without slots is
    // complete at once.
    return std::ranges::all_of(slots_, [](const Slot& slot) { return slot.chosen > 0; });
}

std::vector<std::string> ForgeMaterials::asTexts() const {
    std::vector<std::string> texts(kSlots, "0");
    for (std::size_t i = 0; i < slots_.size(); ++i) texts[i] = std::to_string(slots_[i].chosen);
    return texts;
}

bool ForgeMaterials::admitStone() const {
    constexpr int kGoodColor = 4, kGoodLevel = 5;
    return std::ranges::all_of(slots_, [](const Slot& slot) {
        // 30 of 40 is judged as 0.75; a need of 0 passes before it could become a divisor.
        if (slot.isCounted)
            return slot.need <= 0 || rangeLevel(static_cast<double>(slot.chosen) / slot.need) >= kGoodLevel;
        const std::string color = fieldOf(slot.chosen, "color");
        return color.empty() || tonumber(color) >= kGoodColor;
    });
}

bool ForgeMaterials::isForNewcomer() {
    return FunBuildController::getMainCityLv() <= host::EquipmentController::newcomersLevel();
}

std::vector<int> ForgeMaterials::variantsOf(const Slot& slot) {
    if (slot.isCounted) return {slot.material};
    constexpr int kIdsOfFamily = 10;
    const Dictionary known = ToolController::toolInfos();
    std::vector<int> variants;
    for (int id = familyOf(slot.material); id < familyOf(slot.material) + kIdsOfFamily; ++id) {
        if (known.has(std::to_string(id))) variants.push_back(id);
    }
    return variants;
}
