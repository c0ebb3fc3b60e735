// What the screens of the neutral land tell each other.
#pragma once

#include "host/Notification.h"

/// Replies, with their parameters: how a land stands, and who stands in a watch tower.
constexpr Notification kNeutralSelectInfo{"nuetralselect_info_callback"};
constexpr Notification kNeutralTowerData{"neutraltower_get_data"};
/// A member of a tower's garrison was touched.
constexpr Notification kNeutralTowerCellTouched{"neutraltower_cell_touched"};
