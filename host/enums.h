// Numbers that are shared with the host and the server.
#pragma once

class Value;

/// The number of a member, from the number or from the member's name; -1 for neither. `get<ServerType>(...)` and other
/// typed reading of host objects use it.
int enumNumber(const Value& value);

/// Where a sprite frame is looked for.
enum CCLoadSpriteType : int {
    CCLoadSpriteType_DEFAULT = 0,
    CCLoadSpriteType_RESOURCE = 1,
    CCLoadSpriteType_GOODS = 2,
    CCLoadSpriteType_EQUIP = 3,
    CCLoadSpriteType_SCIENCE = 4,
    CCLoadSpriteType_QUEST = 5,
    CCLoadSpriteType_HEAD_ICON = 6,
    CCLoadSpriteType_COUNTRY_ICON = 7,
};

/// Kinds of resources and currencies; those below `WorldResource_Max` are the base kinds.
namespace WorldResourceType {
enum Kind : int {
    Wood = 0,
    Stone = 1,  ///< mithril
    Iron = 2,
    Food = 3,
    Silver = 4,  ///< steel
    Gold = 5,    ///< the paid currency
    Chip = 6,    ///< copper
    Diamond = 7,  ///< dragon ore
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

enum QueueType : int {
    TYPE_BUILDING = 0,
    TYPE_SCIENCE = 1,
    TYPE_HOSPITAL = 2,
    TYPE_MARCH = 3,
    TYPE_FORGE = 4,
    TYPE_MATE = 5,  ///< the material workshop
    TYPE_HIGHTECH = 6,
    TYPE_NEWARMY = 17,
    TYPE_NEWARMY_CURE = 18,
};

/// Servers from `SERVER_BATTLE_FIELD` on are places that players of several kingdoms visit.
enum ServerType : int {
    SERVER_NORMAL = 0,
    SERVER_TEST = 1,
    SERVER_INNER_TEST = 2,
    SERVER_BATTLE_FIELD = 3,
    SERVER_DRAGON_BATTLE = 4,
    SERVER_DRAGON_BATTLE_GLOBAL = 5,
    SERVER_ARENA = 6,
    SERVER_ARENA_TEST = 7,
    SERVER_NEUTRAL_LAND = 8,
    SERVER_NEUTRAL_LAND_TEST = 9,
    SERVER_DESPOT = 10,
    SERVER_EMPIRE = 11,
};

/// Where the event of the neutral land stands.
enum NeutralLandState : int {
    NeutralLandInit = 0,
    NeutralLandPreFight = 1,
    NeutralLandFight = 2,
    NeutralLandPreCarry = 3,
    NeutralLandCarry = 4,
};

/// Where an event stands.
enum ActivityStage : int {
    ActivityStage_Comming = 0,
    ActivityStage_Running = 1,
    ActivityStage_Preparing = 2,
};

/// What a box on a progress bar offers.
enum BoxState : int {
    BOX_UN_COMPLETE = 0,
    BOX_COMPLETE = 1,
    BOX_GET_REWARD = 2,
};

constexpr int SCENE_ID_MAIN = 1;
constexpr int SCENE_ID_WORLD = 11;

/// The queue id that stands for no queue.
constexpr int QID_MAX = 32767;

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

/// What skins there are for. Below `AVATAR_ITEM_IDS` a number is such a type and no item.
enum AvatarType : int {
    AvatarType_Castle = 100,
    AvatarType_March,
    AvatarType_ChatBg,
    AvatarType_Nameplate,
    AvatarType_CastleEffect,
    AvatarType_Wings,
    AvatarType_Ground,
    AvatarType_MAX,
};
constexpr int AVATAR_ITEM_IDS = 200;

/// Steps of a player that the advertising services are told of.
enum TriggerEventPromotionType : int { eTriggerEventPromotion_ClickOnGift = 0 };
