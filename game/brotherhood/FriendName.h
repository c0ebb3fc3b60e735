// How players are named in the friend list and in its popup.
#pragma once

#include <string>

#include "host/FriendsController.h"

/// "(ABC)Name #12".
inline std::string fullName(const FriendInfo& player, bool hasAlliance) {
    const std::string alliance = hasAlliance ? "(" + player.abbr() + ")" : "";
    return alliance + player.name() + " #" + std::to_string(player.serverId());
}
