// What the despot's throne tells.
#pragma once

#include "host/Notification.h"

/// What the player's wall is on the despot server: the reply.
constexpr Notification kDespotDefense{"crossthrone.defense"};
