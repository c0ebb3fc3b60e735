/*
 * Holds the table of what can be prayed for and finds a row by its resource type. Callers get
 * pointers into this constant table, so they may keep them and must not delete them.
 */
#include "game/sacrifice/Wish.h"

#include <algorithm>

#include "game/utility/soundConst.h"
#include "host/ResourceType.h"

// The names cross: Stone uses the pool's "silver" properties, and Silver its "steel" ones.
const Wish kWishes[5] = {
    {WorldResourceType::Wood, "wood", "goldwood", "WOOD", "lWood", "The-fountain_icon1.png",
     Music_Sfx_city_harvest_wood, "m_woodIcon"},
    {WorldResourceType::Food, "food", "goldfood", "FOOD", "lFood", "The-fountain_icon2.png",
     Music_Sfx_city_harvest_farm, "m_foodIcon"},
    {WorldResourceType::Iron, "iron", "goldiron", "IRON", "lIron", "The-fountain_icon3.png",
     Music_Sfx_city_harvest_iron, "m_ironIcon"},
    {WorldResourceType::Stone, "silver", "goldsilver", "STONE", "lStone", "The-fountain_icon4.png",
     Music_Sfx_city_harvest_mithril, "m_stoneIcon"},
    {WorldResourceType::Silver, "steel", "goldsteel", "SILVER", "lMoney", "The-fountain_icon5.png",
     Music_Sfx_city_harvest_mithril, nullptr},
};

const Wish* Wish::of(int resource) {
    const auto found = std::find_if(std::begin(kWishes), std::end(kWishes),
                                    [&](const Wish& wish) { return wish.resource == resource; });
    // Null for an unlisted type, so callers must check.
    return found == std::end(kWishes) ? nullptr : found;
}
