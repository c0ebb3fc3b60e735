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
void useItemToTarget(const std::string& playerUid, const std::string& itemId);

}  // namespace TriggerEventUtils
