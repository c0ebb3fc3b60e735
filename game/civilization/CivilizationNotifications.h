// What the civilizations tell.
#pragma once

#include "host/Notification.h"

/// A group reached a level: which.
constexpr Notification kCivilizationRose{"Civilization_group_level_up"};
