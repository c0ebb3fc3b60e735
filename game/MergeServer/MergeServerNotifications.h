// What the merging of kingdoms tells.
#pragma once

#include "host/Notification.h"

/// The server has said how the application stands.
constexpr Notification kMergeServerChanged{"mergeserver_refresh_view"};
