// Kinds of buildings and what goes on at them, by the numbers of the host and the server.
#pragma once

/// Building types. A building's id is its type times 1000 plus its number.
enum BuildingType : int {
    FUN_BUILD_NORMAL = 0,  ///< the state of a building on which no work goes on
    FUN_BUILD_MAIN = 400000,
    FUN_BUILD_TAVERN = 401000,
    FUN_BUILD_STABLE = 402000,
    FUN_BUILD_SCIENCE = 403000,
    FUN_BUILD_CELLAR = 404000,
    FUN_BUILD_SMITHY = 407000,
    FUN_BUILD_BARRACK = 410000,
    FUN_BUILD_HOSPITAL = 411000,
    FUN_BUILD_STONE = 412000,
    FUN_BUILD_WOOD = 413000,
    FUN_BUILD_IRON = 414000,
    FUN_BUILD_FOOD = 415000,
    FUN_BUILD_FORT = 416000,
    FUN_BUILD_WATCHTOWER = 417000,
    FUN_BUILD_ARROWTOWER = 418000,
    FUN_BUILD_WALL = 419000,
    FUN_BUILD_WONDER = 422000,
    FUN_BUILD_BARRACK1 = 423000,
    FUN_BUILD_BARRACK2 = 424000,
    FUN_BUILD_BARRACK3 = 425000,
    FUN_BUILD_BARRACK4 = 426000,
    FUN_BUILD_TRAINFIELD = 427000,
    FUN_BUILD_SACRIFICE = 428000,
    FUN_BUILD_FORGE = 429000,
    FUN_BUILD_WORKSHOP = 430000,
    FUN_BUILD_HIGHTECH = 436000,
    FUN_BUILD_NEWARMY = 450000,
    FUN_BUILD_NEWARMY_CURE = 451000,
    FUN_BUILD_NEWARMY_IMPROVE = 452000,
    FUN_BUILD_HEROHALL = 454000,
};
/// What goes on at a building.
enum BuildingState : int { BUILDING_IDLE = 0, BUILDING_IS_BUILT = 3, BUILDING_IS_UPGRADED = 4 };
constexpr int FUN_BUILD_MAIN_CITY_ID = 400000000;
constexpr int FUN_BUILD_HALLOFHERO_ID = 453000000;

/// Special buildings, each unlocked by itself.
enum SpecialBuilding : int {
    SPE_BUILD_EXCHANGE_UI = 9990001,
    SPE_BUILD_PRESTIGE = 9990002,
    SPE_BUILD_QIJI = 9990015,
};
