// What the empire heroes tell.
#pragma once

#include "host/Notification.h"

/// Another hero was chosen for battle.
constexpr Notification MSG_HERO_BATTLE_SELECT{"MSG_HERO_BATTLE_SELECT"};
/// Their energy changed.
constexpr Notification MSG_REF_HERO_ENERGY{"MSG_REF_HERO_ENERGY"};
