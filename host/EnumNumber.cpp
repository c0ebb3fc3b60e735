/*
 * Turns a value from the host or the server into the number of an enum member, whether it came as
 * a number or as the member's name. The entry point sorts the two forms: text that doesn't spell a
 * number is looked up in a table of names, and everything else goes through the value's own
 * integer conversion. Both paths fall back to -1, so a caller sees one result for an unknown name
 * and for a value without a number. The table is built on the first lookup and doesn't change
 * afterwards, so calls need no setup and no order.
 */
#include "host/EnumNumber.h"

#include <unordered_map>

#include "host/ActivityStage.h"
#include "host/AvatarType.h"
#include "host/BuildingType.h"
#include "host/MailType.h"
#include "host/MarchInfo.h"
#include "host/PromotionType.h"
#include "host/QuestController.h"
#include "host/QueueType.h"
#include "host/ResourceType.h"
#include "host/SceneId.h"
#include "host/ServerType.h"
#include "host/SpriteType.h"
#include "host/Value.h"
#include "host/WorldCityType.h"

namespace {

// Looks a name up in one flat table that many enums share. The caller doesn't say which enum it
// expects, so a name that belongs to a different enum still gives that enum's number instead of
// -1. Matching is exact, with case: "Tile_allianceArea" starts with a capital, "tile_Cannon" does
// not.
int numberOf(std::string_view name) {
    using enum WorldCityType;
    // The keys are the spellings that arrive as text, so renaming an enumerator in C++ must leave
    // its key as it is. The numbers come from the enum headers, and renumbering a member there
    // carries over here. Keys have to be unique across all the enums: a repeated one compiles, but
    // just one of the two entries is kept. That is why "Wood" and "R_WOOD" are separate entries,
    // each with its own enumerator. Members of scoped enums, such as Throne or QuestState::ACCEPT,
    // need the int cast because they don't convert by themselves. The string_view keys point at
    // literals, which live as long as the program.
    static const std::unordered_map<std::string_view, int> kNumbers = {
        {"CCLoadSpriteType_DEFAULT", CCLoadSpriteType_DEFAULT},
        {"CCLoadSpriteType_RESOURCE", CCLoadSpriteType_RESOURCE},
        {"CCLoadSpriteType_GOODS", CCLoadSpriteType_GOODS},
        {"CCLoadSpriteType_EQUIP", CCLoadSpriteType_EQUIP},
        {"CCLoadSpriteType_SCIENCE", CCLoadSpriteType_SCIENCE},
        {"CCLoadSpriteType_QUEST", CCLoadSpriteType_QUEST},
        {"CCLoadSpriteType_HEAD_ICON", CCLoadSpriteType_HEAD_ICON},
        {"CCLoadSpriteType_COUNTRY_ICON", CCLoadSpriteType_COUNTRY_ICON},
        {"Wood", WorldResourceType::Wood},
        {"Stone", WorldResourceType::Stone},
        {"Iron", WorldResourceType::Iron},
        {"Food", WorldResourceType::Food},
        {"Silver", WorldResourceType::Silver},
        {"Gold", WorldResourceType::Gold},
        {"Chip", WorldResourceType::Chip},
        {"Diamond", WorldResourceType::Diamond},
        {"LongJing", WorldResourceType::LongJing},
        {"YinBi", WorldResourceType::YinBi},
        {"WorldResource_Max", WorldResourceType::WorldResource_Max},
        {"DragonFood", WorldResourceType::DragonFood},
        {"Sandstone", WorldResourceType::Sandstone},
        {"Carbite", WorldResourceType::Carbite},
        {"Marble", WorldResourceType::Marble},
        {"Granite", WorldResourceType::Granite},
        {"Limestone", WorldResourceType::Limestone},
        {"DragonGold", WorldResourceType::DragonGold},
        {"svipPoint", WorldResourceType::svipPoint},
        {"newNeutralScore", WorldResourceType::newNeutralScore},
        {"R_WOOD", R_WOOD},
        {"R_STONE", R_STONE},
        {"R_IRON", R_IRON},
        {"R_FOOD", R_FOOD},
        {"R_SILVER", R_SILVER},
        {"R_GOLD", R_GOLD},
        {"R_EXP", R_EXP},
        {"R_GOODS", R_GOODS},
        {"R_GENERAL", R_GENERAL},
        {"R_YINBI", R_YINBI},
        {"R_POWER", R_POWER},
        {"R_CHIP", R_CHIP},
        {"R_DIAMOND", R_DIAMOND},
        {"R_WIN_POINT", R_WIN_POINT},
        {"R_EQUIP", R_EQUIP},
        {"R_EFFECT", R_EFFECT},
        {"R_CRYSTAL", R_CRYSTAL},
        {"R_DRAGON_RING", R_DRAGON_RING},
        {"R_DRAGON_MODEL", R_DRAGON_MODEL},
        {"R_SANDSTONE", R_SANDSTONE},
        {"R_CARBITE", R_CARBITE},
        {"R_MARBLE", R_MARBLE},
        {"R_GRANITE", R_GRANITE},
        {"R_LIMESTONE", R_LIMESTONE},
        {"TYPE_BUILDING", TYPE_BUILDING},
        {"TYPE_SCIENCE", TYPE_SCIENCE},
        {"TYPE_HOSPITAL", TYPE_HOSPITAL},
        {"TYPE_MARCH", TYPE_MARCH},
        {"TYPE_FORGE", TYPE_FORGE},
        {"TYPE_MATE", TYPE_MATE},
        {"TYPE_HIGHTECH", TYPE_HIGHTECH},
        {"TYPE_NEWARMY", TYPE_NEWARMY},
        {"TYPE_NEWARMY_CURE", TYPE_NEWARMY_CURE},
        {"PlayerNone", PlayerNone},
        {"PlayerSelf", PlayerSelf},
        {"PlayerAlliance", PlayerAlliance},
        {"PlayerOther", PlayerOther},
        {"SERVER_NORMAL", SERVER_NORMAL},
        {"SERVER_TEST", SERVER_TEST},
        {"SERVER_INNER_TEST", SERVER_INNER_TEST},
        {"SERVER_BATTLE_FIELD", SERVER_BATTLE_FIELD},
        {"SERVER_DRAGON_BATTLE", SERVER_DRAGON_BATTLE},
        {"SERVER_DRAGON_BATTLE_GLOBAL", SERVER_DRAGON_BATTLE_GLOBAL},
        {"SERVER_ARENA", SERVER_ARENA},
        {"SERVER_ARENA_TEST", SERVER_ARENA_TEST},
        {"SERVER_NEUTRAL_LAND", SERVER_NEUTRAL_LAND},
        {"SERVER_NEUTRAL_LAND_TEST", SERVER_NEUTRAL_LAND_TEST},
        {"SERVER_DESPOT", SERVER_DESPOT},
        {"SERVER_EMPIRE", SERVER_EMPIRE},
        {"NeutralLandInit", NeutralLandInit},
        {"NeutralLandPreFight", NeutralLandPreFight},
        {"NeutralLandFight", NeutralLandFight},
        {"NeutralLandPreCarry", NeutralLandPreCarry},
        {"NeutralLandCarry", NeutralLandCarry},
        {"ACCEPT", int(QuestState::ACCEPT)},
        {"COMPLETE", int(QuestState::COMPLETE)},
        {"SCENE_ID_MAIN", SCENE_ID_MAIN},
        {"SCENE_ID_WORLD", SCENE_ID_WORLD},
        {"ActivityStage_Comming", ActivityStage_Comming},
        {"ActivityStage_Running", ActivityStage_Running},
        {"ActivityStage_Preparing", ActivityStage_Preparing},
        {"BOX_UN_COMPLETE", BOX_UN_COMPLETE},
        {"BOX_COMPLETE", BOX_COMPLETE},
        {"BOX_GET_REWARD", BOX_GET_REWARD},
        {"FUN_BUILD_NORMAL", FUN_BUILD_NORMAL},
        {"FUN_BUILD_MAIN", FUN_BUILD_MAIN},
        {"FUN_BUILD_STABLE", FUN_BUILD_STABLE},
        {"FUN_BUILD_BARRACK", FUN_BUILD_BARRACK},
        {"FUN_BUILD_HOSPITAL", FUN_BUILD_HOSPITAL},
        {"FUN_BUILD_STONE", FUN_BUILD_STONE},
        {"FUN_BUILD_WOOD", FUN_BUILD_WOOD},
        {"FUN_BUILD_IRON", FUN_BUILD_IRON},
        {"FUN_BUILD_FOOD", FUN_BUILD_FOOD},
        {"FUN_BUILD_FORT", FUN_BUILD_FORT},
        {"FUN_BUILD_FORGE", FUN_BUILD_FORGE},
        {"FUN_BUILD_WORKSHOP", FUN_BUILD_WORKSHOP},
        {"FUN_BUILD_HIGHTECH", FUN_BUILD_HIGHTECH},
        {"FUN_BUILD_NEWARMY", FUN_BUILD_NEWARMY},
        {"FUN_BUILD_NEWARMY_CURE", FUN_BUILD_NEWARMY_CURE},
        {"FUN_BUILD_NEWARMY_IMPROVE", FUN_BUILD_NEWARMY_IMPROVE},
        {"FUN_BUILD_HEROHALL", FUN_BUILD_HEROHALL},
        {"Throne", int(Throne)},
        {"Trebuchet", int(Trebuchet)},
        {"Barbarian", int(Barbarian)},
        {"Tile_allianceArea", int(Tile_allianceArea)},
        {"tile_flagsbuilding", int(tile_flagsbuilding)},
        {"tile_Cannon", int(tile_Cannon)},
        {"MAIL_DETECT", MAIL_DETECT},
        {"KingdomMiracle", int(KingdomMiracle)},
        {"KingdomAttBuilding", int(KingdomAttBuilding)},
        {"KingdomDefBuilding", int(KingdomDefBuilding)},
        {"NeutralLand_Resource", int(NeutralLand_Resource)},
        {"NeutralLand_Tower", int(NeutralLand_Tower)},
        {"DEFENSOR", int(DEFENSOR)},
        {"NewResourceBattleTile", int(NewResourceBattleTile)},
        {"Civilization_castle", int(Civilization_castle)},
        {"LuaNewTile", int(LuaNewTile)},
        {"StateMarch", StateMarch},
        {"StateOccupy", StateOccupy},
        {"StateReturn", StateReturn},
        {"SPE_BUILD_EXCHANGE_UI", SPE_BUILD_EXCHANGE_UI},
        {"SPE_BUILD_PRESTIGE", SPE_BUILD_PRESTIGE},
        {"SPE_BUILD_QIJI", SPE_BUILD_QIJI},
        {"AvatarType_Castle", AvatarType_Castle},
        {"AvatarType_March", AvatarType_March},
        {"AvatarType_ChatBg", AvatarType_ChatBg},
        {"AvatarType_Nameplate", AvatarType_Nameplate},
        {"AvatarType_CastleEffect", AvatarType_CastleEffect},
        {"AvatarType_Wings", AvatarType_Wings},
        {"AvatarType_Ground", AvatarType_Ground},
        {"AvatarType_MAX", AvatarType_MAX},
        {"eTriggerEventPromotion_ClickOnGift", eTriggerEventPromotion_ClickOnGift},
        {"eTriggerEventPromotion_Share", eTriggerEventPromotion_Share},
        {"eSocialShareTrigger_DragonBattle", eSocialShareTrigger_DragonBattle},
    };
    // A name that isn't in the table gives -1, the same fallback that the numeric path uses. A new
    // member that may arrive by name therefore needs an entry above, or it reads as unknown.
    return valueIn(kNumbers, name, -1);
}

}  // namespace

// For example, the text "Throne" spells no number, so it goes to the table and gives int(Throne);
// the text "3" does spell one and skips the table, as does a value that isn't text. A member whose
// real number is -1 could not be told from a failure.
int enumNumber(const Value& value) {
    // Needed as the output argument of the check below; the result is not taken from it.
    double number = 0;
    // The order matters: the text is read once the value is known to be text. Digits sent as text
    // must not count as a name, since the table has no such keys and the answer would be -1.
    const bool isName = value.isText() && !spellsNumber(value.text(), number);
    return isName ? numberOf(value.text()) : value.integer(-1);
}
