// What the screens about the skills in a dragon's slots read of a skill alike.
#pragma once

#include <optional>
#include <string>

#include "host/DragonController.h"

namespace dragonSkills {

int quality(const std::string& skillId);
/// Its name and its level.
std::string title(const std::string& skillId, int level);
std::string description(const std::string& skillId, int level);
/// The numbers of its description at that level.
Array numbers(const std::string& skillId, int level);
/// The experience that leads a skill of this quality on from that level; nothing at the last one.
std::optional<double> toNextLevel(int quality, int level);
/// The share of its worth that a skill passes on to the one that eats it.
double eatRatio();
/// It is in no slot, and not bound to a kind of dragon: another one can eat it.
bool isFood(const DragonSkillObject& skill);
/// The dragon is old enough for the slot that the skill is in.
bool isAwake(const DragonObject& dragon, const DragonSkillObject& skill);

}  // namespace dragonSkills
