// What the screens of the miracle tell each other.
#pragma once

#include "host/Notification.h"

/// A reply, with its parameters: who stands in the miracle.
constexpr Notification kMiracleData{"miracle_get_data"};
/// A member of its garrison was touched.
constexpr Notification kMiracleCellTouched{"miracle_cell_touched"};
