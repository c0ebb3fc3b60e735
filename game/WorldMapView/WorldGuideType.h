// The kinds of tiles that the guide explains. The host names them by these numbers.
#pragma once

namespace WorldGuideType {
enum Kind : int {
    CityGuide = 0,
    FoodGuide = 1,
    WoodGuide = 2,
    IronGuide = 3,
    StoneGuide = 4,
    GoldGuide = 5,
    RelicGuide = 6,
    MonsterGuide = 7,
    BarbarianGuide = 8,
    RBFoodGuide = 9,
    RBWoodGuide = 10,
    RBIronGuide = 11,
    RBStoneGuide = 12,
    RBSpdToolGuide = 13,
    RBSpeToolGuide = 14,
    NewResBattle = 15,
};
}  // namespace WorldGuideType
