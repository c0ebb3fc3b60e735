// What the war of kingdoms tells.
#pragma once

#include "host/Notification.h"

/// The ranking: the reply.
constexpr Notification kKingdomWarRanking{"refresh.kingdomwar.info"};
