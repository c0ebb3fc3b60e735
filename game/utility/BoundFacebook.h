// The Facebook account that is bound to the player's city. The device remembers it, and may remember another player's.
#pragma once

#include <string>

/// Empty without one.
std::string boundFacebookId();
std::string boundFacebookName();
void setBoundFacebook(const std::string& id, const std::string& name);
