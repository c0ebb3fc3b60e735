// A dragon's skill as a picture that tells when it is touched.
#pragma once

#include <string>

#include "engine/Node.h"
#include "host/Notification.h"

/// Which skill: its row, or its uuid for a node that shows the slot's lock.
constexpr Notification DRAGON_SKILL_NODE_TOUCHED{"dragon_skill_node_touched"};

/// The uuids of the skill and of its dragon are needed to show whether the dragon can use it yet.
NodePtr createDragonSkillNode(const std::string& skillId, const std::string& skillUuid = {},
                              const std::string& dragonUuid = {}, bool lock = false);
