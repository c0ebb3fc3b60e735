// Small event mechanics that the server triggers, and those that the client reports to it.
#pragma once

#include <string>

#include "host/Value.h"

namespace TriggerEventUtils {

/// An action of the server, told apart by its "type".
void handleEvent(const Dictionary& push);
/// How many share a city of the world map, and until when.
void handleOverLap(const Dictionary& push);
/// The status of a city of the world map.
void handleWorldCityAvatar(const Dictionary& push);

// Reports to the server. False when nothing was sent.

/// Asks for the progress of the monster hunt.
bool triggerMonsterProGet();
bool useItemToTarget(const std::string& playerUid, const std::string& itemId);
/// The board of golden eggs: "msg_egg_data_back" brings it. Eggs are counted from 0.
bool startRefreshEggData();
bool startGetEggData();
bool startBreakEgg(int index);
/// Exchanges a set of collected characters for its reward.
bool startCharacterExchange(const std::string& itemParameter);
/// Makes a wish at the wishing tree.
bool wish(const std::string& tableId);
/// Tells the server what was shared.
bool triggerShare(const std::string& action);
/// The shares with which a player calls friends back; "activity_callback" tells their state and when the next is free.
enum CallFriends : int { CallByRecall = 50, CallByWeiBo = 51, CallByWeiXin = 52 };
void askForShare(CallFriends kind);

}  // namespace TriggerEventUtils
