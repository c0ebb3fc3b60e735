// Kinds of resources and rewards, by the numbers of the host and the server.
#pragma once

/// Kinds of resources and currencies; those below `WorldResource_Max` are the base kinds.
namespace WorldResourceType {
enum Kind : int {
    Wood = 0,
    Stone = 1,  ///< mithril
    Iron = 2,
    Food = 3,
    Silver = 4,    ///< steel
    Gold = 5,      ///< the paid currency
    Chip = 6,      ///< copper
    Diamond = 7,   ///< dragon ore
    LongJing = 8,  ///< dragon crystal
    YinBi = 9,     ///< silver coins
    WorldResource_Max = 10,
    DragonFood = 20,
    Sandstone = 21,
    Carbite = 22,  ///< diamond
    Marble = 23,
    Granite = 24,
    Limestone = 25,
    DragonGold = 26,
    svipPoint = 27,
    newNeutralScore = 28,
};
}  // namespace WorldResourceType

/// Kinds of rewards. A resource has the number of its `WorldResourceType`.
enum RewardTypeConfig : int {
    R_WOOD = 0,
    R_STONE = 1,
    R_IRON = 2,
    R_FOOD = 3,
    R_SILVER = 4,
    R_GOLD = 5,
    R_EXP = 6,
    R_GOODS = 7,
    R_GENERAL = 8,
    R_YINBI = 9,
    R_POWER = 10,
    R_CHIP = 11,
    R_DIAMOND = 12,
    R_WIN_POINT = 13,
    R_EQUIP = 14,
    R_EFFECT = 15,
    R_CRYSTAL = 16,
    R_DRAGON_RING = 17,
    R_DRAGON_MODEL = 18,
    R_SANDSTONE = 21,
    R_CARBITE = 22,
    R_MARBLE = 23,
    R_GRANITE = 24,
    R_LIMESTONE = 25,
};
