// Where the login keys of this device lead: one of the player's accounts, on one of the game's servers.
#pragma once

#include <string>

#include "host/Value.h"

/// The one that is played already, where the game knows no other.
std::string storedAccount();
/// What changes for the player there, as `Game::changeServer` takes it.
Dictionary storedPlace();
/// False for an account that the game doesn't know.
bool storeAccount(const std::string& uid);
/// The game begins where it ended. Battles between servers are over by then: whoever left it there begins at home.
/// Nothing on a device that remembers nobody.
Dictionary placeAtStart();
