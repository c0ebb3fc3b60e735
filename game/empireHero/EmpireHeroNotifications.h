// What the hero hall tells: whoever shows its heroes reads them again.
#pragma once

#include "host/Notification.h"

// The player's heroes grow.
constexpr Notification MSG_HERO_COMPOSE{"MSG_HERO_COMPOSE"};
constexpr Notification MSG_HERO_LEVELUP{"MSG_HERO_LEVELUP"};
constexpr Notification MSG_HERO_STARUP{"MSG_HERO_STARUP"};
constexpr Notification MSG_HERO_QUAUP{"MSG_HERO_QUAUP"};
/// A new quality has been celebrated; "x;y": the point of the window from which its skill flies to its slot.
constexpr Notification MSG_HERO_SHOWRANKUP{"MSG_HERO_SHOWRANKUP"};

/// Other heroes were picked for the march, or for an office.
constexpr Notification MSG_HERO_BATTLE_SELECT{"MSG_HERO_BATTLE_SELECT"};
/// Energy was bought.
constexpr Notification MSG_REF_HERO_ENERGY{"MSG_REF_HERO_ENERGY"};
