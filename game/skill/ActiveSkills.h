// The skills that the player can use, whoever has them: his lord, his dragons or his heroes.
#pragma once

#include <string>
#include <vector>

#include "game/skill/SkillType.h"

namespace activeSkills {

enum class State : std::uint8_t { Unknown, NotLearned, Ready, Active, Resting };

struct Status {
    State state = State::Unknown;
    /// Until the effect or the rest is over.
    double seconds = 0;
    /// Switched on, and to be ended by the same button.
    bool isOn = false;
};
Status statusOf(const std::string& skillId);
inline bool isObtained(const std::string& skillId) { return statusOf(skillId).state > State::NotLearned; }

std::string nameOf(const std::string& skillId);
std::string descriptionOf(const std::string& skillId);
/// Its frame, or one that stands in for it.
std::string pictureOf(const std::string& skillId);

/// The lord's in their order, then the dragons' and the heroes'; what the player has comes first.
std::vector<std::string> all();
/// Rows of the lord's active skills by their order.
std::vector<std::string> ofLord();

}  // namespace activeSkills
