// What the screens of the neutral land tell each other.
#pragma once

#include "host/Notification.h"

/// Replies, with their parameters: who stands in a watch tower, and in the miracle.
constexpr Notification kNeutralTowerData{"neutraltower_get_data"};
constexpr Notification kMiracleData{"miracle_get_data"};
/// A member of a garrison was touched, or was sent home.
constexpr Notification kMiracleCellTouched{"miracle_cell_touched"};
constexpr Notification kNeutralTowerCellTouched{"neutraltower_cell_touched"};
constexpr Notification kMemberSentHome{"MIRACLE_repatriate"};
