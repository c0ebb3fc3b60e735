// The game server's monthly cards and subscriptions: bought for a number of days, they pay once a day.
#pragma once

#include <string>

class LocalHost;

namespace monthlyCards {

/// Whether a pack is sold as a card: never for good, but only while none of it is running.
bool isCard(const std::string& packType);
bool isRunning(LocalHost& host, const std::string& packId);
/// It has been paid for. `option` is the daily reward that the player chose, counted from 0.
void start(LocalHost& host, const std::string& packId, int option);

}  // namespace monthlyCards
