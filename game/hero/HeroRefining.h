// What refining a hero's attributes costs as his slots stand, and what they can hold.
#pragma once

#include <map>
#include <string>

#include "game/hero/HeroInfo.h"

/// The counts behind the costs.
struct RefineCosts {
    explicit RefineCosts(const NewHeroInfo& hero);
    bool operator==(const RefineCosts&) const = default;

    int slots = 0;
    int open = 0;
    int locked = 0;
    int unlocked = 0;
    /// Slots that can still grow; none once all values that could be saved are at their highest.
    int growing = 0;
    bool isAtTop = false;
    bool isRolledAtTop = false;
    /// The item that pays for new values, and what one refine takes.
    std::string fragment;
    int fragments = 0;
    /// Gold for new kinds.
    int gold = 0;
};

/// Part `part` of entry `place` of "1;5|2;10", both from 0; empty for none.
std::string refineEntry(const NewHeroInfo& hero, std::string_view field, std::size_t place, std::size_t part = 1);

/// The rows of the kinds that a hero's slots can hold, by id.
std::map<int, Dictionary> refineKinds(const std::string& heroId);
