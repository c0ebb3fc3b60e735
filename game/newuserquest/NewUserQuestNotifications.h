// What the newcomers' carnival tells.
#pragma once

#include "host/Notification.h"

/// Its tasks changed.
constexpr Notification MSG_carnival_data{"MSG_carnival_data"};
