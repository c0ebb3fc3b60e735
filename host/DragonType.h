// Numbers that dragons' records share with the host.
#pragma once

enum class DragonState {
    UnActive = 0,
    Hatching = 1,
    Hatched = 2,  ///< the egg waits to be broken
    Normal = 3,
};

/// What can be done with a dragon to win its friendship.
enum class DragonIntimacyType { Greet = 0, Chat = 1, HandShake = 2, Fondle = 3 };
constexpr int kDragonIntimacyTypes = 4;

enum class DragonExploreState {
    Resting = 0,
    Exploring = 1,
    Rewarding = 2,  ///< back, and its reward waits
};

enum class DragonSkillState { NotObtain = 0, Idle = 1, Using = 2 };

/// Effects on the player's dragons.
namespace DragonEffectNum {
enum : int {
    GreetIntimacy = 481,  ///< more friendship
    ChatIntimacy = 482,
    HandShakeIntimacy = 483,
    FondleIntimacy = 484,
    IntimacyDecrease = 485,
    PowerEnhance = 487,  ///< in percent
    CritDamageEnhance = 488,
    CritRateEnhance = 489,
    GreetCd = 490,
    ChatCd = 491,
    HandShakeCd = 492,
    FondleCd = 493,
    ExploreLimit = 494,   ///< less friendship is needed for a journey
    LevelUpItems = 2381,  ///< fewer items are needed for a level, in percent
};
}

/// The kinds of soldiers that a dragon may attack first.
enum class SoilderDetailType { Infantry, Pikeman, Cavalry, CavalryArcher, Archer, Crossbowman, Catapult, BatteringRam };
