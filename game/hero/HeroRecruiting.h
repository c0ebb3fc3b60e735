// What it takes to win a hero, and the ways to get what is missing.
#pragma once

#include <string>

class NewHeroInfo;

/// The pieces that a hero is put together from.
struct HeroFragments {
    std::string itemId;
    int owned = 0;
    int needed = 2000;

    bool enough() const { return !itemId.empty() && owned >= needed; }
};

/// Without an item for a hero who needs none.
HeroFragments fragmentsOf(const NewHeroInfo& hero);

/// The prestige level at which a civilization lets him go: 0 asks for none, but saying nothing asks for the first.
int prestigeNeeded(const NewHeroInfo& hero);

/// A prestige level as a player knows it.
std::string prestigeName(int level);

/// Opens the prestige of the civilizations, the shop, the ways to the fragments or their sale.
void showWhatHeroNeeds(const std::string& heroId, bool isOfCivilization, const std::string& fragmentId);
