// The Facebook account that is bound to the player's city. The device remembers it, and may remember another player's.
#pragma once

#include <string>

/// Empty without one.
std::string boundFacebookId();
std::string boundFacebookName();
/// There is one, and the player is logged in at Facebook.
bool isFacebookInUse();
/// `player` is the uid of the game account that it is bound to, when that isn't the present one.
void setBoundFacebook(const std::string& id, const std::string& name, const std::string& player = {});
