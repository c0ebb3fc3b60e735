// What the game server adds to a player's first purchase, and each day to the first of the day's packs.
#pragma once

#include <string>

#include "host/Value.h"

class LocalHost;

/// The gift that comes along with this pack; empty for any later purchase. To be asked before the pack is marked as sold.
Array firstPurchaseGift(LocalHost& host, const std::string& pack);
