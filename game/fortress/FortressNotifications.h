// What the fortress tells.
#pragma once

#include "host/Notification.h"

/// Its points arrived.
constexpr Notification kFortressPoints{"msg_fortress_point_data_back"};
