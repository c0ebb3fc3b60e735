// The order of a login, and what features do at each of its steps.
#pragma once

#include <initializer_list>

#include "host/Value.h"

/// Every step in the order in which they run: one that builds on another stands below it.
enum class LoginStep {
    BeforeGame,  ///< Moment: the game is about to be entered.
    CityFigures,
    ItemCatalogue,
    ShownScreens,

    LoginData,  ///< Moment: the player's data, a dictionary with a key or more for each feature.
    CityParts,
    HeroRecords,
    Heroes,
    HeroPrisoners,
    HighTech,
    HeroSettings,
    Recall,
    MagicMirror,
    Announcements,
    AccountBinding,
    GrowthManual,
    NewArmy,
    NewbeeCastle,
    NeutralLand,
    ServerMerge,
    Expedition,
    Arena,
    ResourceBattle,
    DailyActivities,
    DragonWorldCup,
    Dragons,
    DragonSkills,
    GrowthFund,
    GoldVow,
    FriendRecall,
    Carnival,
    CrossThrone,

    ConfigData,  ///< Moment: its configuration part, groups of settings by name.
    DragonSettings,
    GiftPackSettings,
    GoldenEggSettings,
    CivilizationSettings,
    HeroHallSettings,
    ForgeSettings,
    CivFortressSettings,

    DataEnd,  ///< Moment: all data has arrived, and the first requests go out.
    BankOffers,
    MonsterProgress,
    EffectNumbers,
    FeatureSwitches,
    MainScreenEntries,
    CivFortressState,
    HeroHall,
    HeroOffices,
    Chapters,
    LoginSlogan,

    End,
};

struct LoginRow {
    LoginStep step;
    /// The host's data, empty at moments that bring none. It is large: read your keys, never convert it whole.
    void (*run)(const Dictionary& data);
};

namespace login {
void add(std::initializer_list<LoginRow> rows);
/// The steps between this moment and the next.
void run(LoginStep moment, const Dictionary& data = {});
}  // namespace login

/// Registers a feature's steps: `const LoginRows steps{{LoginStep::Arena, [](const Dictionary& login) {...}}};`
struct LoginRows {
    LoginRows(std::initializer_list<LoginRow> rows) { login::add(rows); }
};
