// What the player has after a request. Rewards are taken in by `createTableFlyReward` (CommonLib/Display.h).
#pragma once

#include "host/Value.h"

/// His gold, which replies tell as "gold", "remainGold" or "goldRemain". Without it he keeps what he has.
void takeGold(const Dictionary& reply);
/// How many he holds now of the item "itemId": "count".
void takeCount(const Dictionary& item);
