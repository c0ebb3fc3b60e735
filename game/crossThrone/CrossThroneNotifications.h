// What the throne wars tell: each carries the server's reply.
#pragma once

#include "host/Notification.h"

/// The wars' areas, times and holders have arrived; without an object.
constexpr Notification kThroneData{"crossThrone.data"};
/// Who holds the throne of a battle server.
constexpr Notification kThroneHolder{"crossThrone.honor"};
/// Who has received which gifts, and that another one was given.
constexpr Notification kThroneGifts{"crossThrone.gift"};
constexpr Notification kThroneGiftGiven{"crossthrone.sendGift"};
/// The past holders of a throne.
constexpr Notification kThroneHistory{"crossThrone.kingList"};
/// What the player's wall is on the despot server.
constexpr Notification kDespotDefense{"crossthrone.defense"};
