// The active skills of the lord, the heroes and the dragons by their ids, and what one of the lord's does.
#pragma once

#include <string>
#include <string_view>

enum class SkillOwner : std::uint8_t { None, Lord, Hero, Dragon };
SkillOwner skillOwner(std::string_view skillId);

/// What follows when a lord's skill was used: its row's "type". From `World` on a skill is active.
enum class SkillType : int {
    World = 10,
    Battle = 11,
    Harvest = 12,
    Quiet = 13,
    Effect = 14,
    Traps = 15,
    Items = 18,
    MoreItems = 19,
    Stamina = 20,
    Help = 21,
    Feast = 23,
};
SkillType skillType(std::string_view skillId);

// Skills with rules of their own. The first two are switched on and off.
constexpr char kCallToBattle[] = "602700";
constexpr char kDuel[] = "603100";
constexpr char kCultivation[] = "612400";
constexpr char kSecondWind[] = "622300";
constexpr char kHelpingHand[] = "622700";
constexpr char kDragonBond[] = "622900";
inline bool isSwitched(std::string_view skillId) { return skillId == kCallToBattle || skillId == kDuel; }
/// There is a second way to use them, with an item.
inline bool hasItemUse(std::string_view skillId) {
    return skillId == kDuel || skillId == kCultivation || skillId == kHelpingHand;
}

/// What a talent or a lord's skill does, with its numbers.
std::string skillDescription(std::string_view skillId);
