// What the merging of kingdoms tells.
#pragma once

#include "host/Notification.h"

/// Its data arrived.
constexpr Notification kMergeServerInfo{"mergeserver.info.back"};
