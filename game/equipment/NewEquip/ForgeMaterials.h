// The materials of one forging: what the recipe needs, what the player has free, and what lies in the slots.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "host/EquipmentController.h"

class ForgeMaterials {
public:
    static constexpr std::size_t kSlots = 4;

    struct Slot {
        /// The recipe's id of it.
        int material = 0;
        int need = 0;
        /// Chosen by count; the others by the variant, of which the whole need goes in.
        bool isCounted = false;
        /// The count, or the variant's item id. 0 for an empty slot.
        int chosen = 0;

        /// What lies in it, and how much of it.
        int itemId() const { return isCounted ? (chosen > 0 ? material : 0) : chosen; }
        int count() const { return isCounted ? chosen : chosen > 0 ? need : 0; }
    };

    void setRecipe(const EquipInfo& definition);

    /// Counts again what the player has free beside what lies in the slots.
    void recount();
    /// Fills the slots, each with the best colour of which there is enough.
    void layOut();
    /// Does that for the slot of a family alone, after `recount`, and says which it is.
    std::optional<std::size_t> layOutFamilyOf(int itemId);
    /// Lays a variant, or a count of a counted material, into a slot. False when the player hasn't got that much.
    bool choose(std::size_t slot, int itemId, int count);

    const std::vector<Slot>& slots() const { return slots_; }
    /// Below 0 when more lies in the slots than the player still has.
    int free(int itemId) const;
    bool isComplete() const;
    /// The ids or counts of all slots as the host takes them, "0" for an empty one.
    std::vector<std::string> asTexts() const;

    /// Every slot holds what a stone can make better.
    bool admitStone() const;
    /// The player is new here and lays everything in himself.
    static bool isForNewcomer();
    /// What can lie in a slot: the variants of its family, or the counted material alone.
    static std::vector<int> variantsOf(const Slot& slot);
    /// The ids of a family differ in their last digit.
    static int familyOf(int itemId) { return itemId / 10 * 10; }

private:
    void take(const Slot& slot) { m_tmpMates[slot.itemId()] -= slot.count(); }
    void giveBack(const Slot& slot) { m_tmpMates[slot.itemId()] += slot.count(); }
    void layOut(Slot& slot);

    std::vector<Slot> slots_;
    /// What is free, by item id.
    std::map<int, int> m_tmpMates;
};
