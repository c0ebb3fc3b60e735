// What the screens of the neutral land tell each other.
#pragma once

#include "host/Notification.h"

/// A reply, with its parameters: who stands in a watch tower.
constexpr Notification kNeutralTowerData{"neutraltower_get_data"};
/// A member of a tower's garrison was touched.
constexpr Notification kNeutralTowerCellTouched{"neutraltower_cell_touched"};
