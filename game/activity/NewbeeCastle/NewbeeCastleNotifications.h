// What the newcomers' castle tells.
#pragma once

#include "host/Notification.h"

/// Its levels arrived.
constexpr Notification kNewbeeCastleLevels{"getNewBeeCasterLevelNotify"};
