// What the arena tells.
#pragma once

#include "host/Notification.h"

/// Its state is new.
constexpr Notification kArenaEntered{"msg_arena_enter"};
/// The troops that the player keeps ready for it have arrived.
constexpr Notification kArenaTroop{"msg_arena_troop"};
