// What the skins tell.
#pragma once

#include "host/Notification.h"

/// A skin was chosen: its position.
constexpr Notification MSG_AVATARCELL_TOUCHED{"MSG_AVATARCELL_TOUCHED"};
/// A kind of skin was chosen: its type.
constexpr Notification MSG_AVATARTAGCELL_TOUCHED{"MSG_AVATARTAGCELL_TOUCHED"};
/// A skin's time is to be read again: its type.
constexpr Notification kStatusTimeChanged{"msg.item.status.time.change"};
