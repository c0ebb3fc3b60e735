// Pictures that the dragons' screens share.
#pragma once

#include <memory>
#include <string>

class DragonObject;
class Node;
class Sprite;

/// A grown dragon at rest, which shows how fond it is of the player; nothing when its art is not there.
Node* addDragonModel(Node& area, const DragonObject& dragon, float width);
/// A kind's egg as it waits, at the foot of `area`; nothing when it has no picture.
Node* addDragonEgg(Node& area, const std::string& kind, float scale = 1.5F, float besideMiddle = 17);
/// A skill's icon on the round ground of its quality, in the middle of `parent`.
std::shared_ptr<Sprite> addDragonSkillPicture(Node& parent, const std::string& icon, int quality, float size);
/// The same as the skill's row tells it.
std::shared_ptr<Sprite> addDragonSkillPicture(Node& parent, const std::string& skillId, float size);
/// The same on a square ground.
std::shared_ptr<Sprite> addDragonSkillTile(Node& parent, const std::string& icon, int quality, float ground,
                                           float size);
/// How precious the skills in a dragon's slot may be; 0 for a slot that tells nothing.
int dragonSlotQuality(const DragonObject& dragon, int slot);
/// Precious slots shine.
void addSlotShine(Node& picture, int quality);
