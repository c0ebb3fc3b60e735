// What the idle battles tell their screens.
#pragma once

#include "host/Notification.h"

/// What has been earned, or what the player owns of it, has changed.
constexpr Notification MSG_REF_AUTOBATTLE_REWARD{"MSG_REF_AUTOBATTLE_REWARD"};
/// Another stage, or others are finished.
constexpr Notification MSG_REF_AUTOBATTLE_VIEW{"MSG_REF_AUTOBATTLE_VIEW"};
/// The formation has changed: the red dots may be wrong.
constexpr Notification MSG_REF_AUTOBATTLE_TIP{"MSG_REF_AUTOBATTLE_TIP"};
/// The player picked a chapter to look at; its id.
constexpr Notification MSG_REF_CHOOSECHAPTER{"MSG_REF_CHOOSECHAPTER"};
