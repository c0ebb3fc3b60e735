// What the raising of stars tells.
#pragma once

#include "host/Notification.h"

/// The building queue is what keeps a star from being started.
constexpr Notification kFlashQueueRow{"msg_build_cell"};
/// The lucky day began or ended.
constexpr Notification kLuckyDayChanged{"LuckdayActivityEffectNotify"};
