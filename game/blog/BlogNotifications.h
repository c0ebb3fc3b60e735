// What the news tell.
#pragma once

#include "host/Notification.h"

/// There are others, or they were read.
constexpr Notification kNewsChanged{"blogView_refresh"};
/// Their screen opened.
constexpr Notification kNewsOpened{"blogView_isOpen"};
