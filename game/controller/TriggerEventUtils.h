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

/// Asks for the progress of the monster hunt.
void triggerMonsterProGet();
/// The shares with which a player calls friends back; "activity_callback" tells their state and when the next is free.
enum CallFriends : int { CallByRecall = 50, CallByWeiBo = 51, CallByWeiXin = 52 };
void askForShare(CallFriends kind);
/// Tells the server what was shared.
void triggerShare(const std::string& action);
void useItemToTarget(const std::string& playerUid, const std::string& itemId);

}  // namespace TriggerEventUtils
