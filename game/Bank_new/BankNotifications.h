// What the gold bank tells its screens.
#pragma once

#include "host/Notification.h"

/// The bank's offers and the player's deposits have arrived, or the deposits alone: the reply, whose "cmd" tells which.
constexpr Notification MSG_REFRESH_BANK_LIST{"MSG_REFRESH_BANK_LIST"};
/// Gold was laid in. The new deposit's key and end are still to be asked for.
constexpr Notification MSG_BANG_BUY{"MSG_BANG_BUY"};
/// The records of the player's operations have arrived.
constexpr Notification MSG_BANG_BUY_HISTORY{"MSG_BANG_BUY_HISTORY"};
/// A deposit is being taken out: its key.
constexpr Notification MSG_RELOAD_BANK_BAG{"MSG_RELOAD_BANK_BAG"};
