// What the parts of the friend list tell each other.
#pragma once

#include "host/Notification.h"

/// A section's title was tapped: its `FriendRelation` as a text.
constexpr Notification FRIEND_TITLE_TOUCHED{"FRIEND_TITLE_TOUCHED"};
