// What the screens of gift packs tell each other.
#pragma once

#include "host/Notification.h"

/// The server has told the packs of a place that a screen asked for.
constexpr Notification kGroupPacksArrived{"get_group_exchagne_key"};
