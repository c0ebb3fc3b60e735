// What the arena tells.
#pragma once

#include "host/Notification.h"

/// Its data arrived.
constexpr Notification kArenaEntered{"msg_arena_enter"};
