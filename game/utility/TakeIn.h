// What the player has after a request. Rewards are taken in by `createTableFlyReward` (CommonLib/Display.h).
#pragma once

#include <string_view>

#include "host/Value.h"

/// He has as much gold now as the reply tells under `key`, and "city_resources_update" says so. Without it he keeps what
/// he has.
void takeGold(const Dictionary& reply, std::string_view key = "gold");
/// The main screen shows the reply's "gold", and nothing else happens.
void showGold(const Dictionary& reply);
/// How many he holds now of the item "itemId": "count".
void takeCount(const Dictionary& item);
