// A new password for the account's lock: it is typed twice, and a code proves who the player is.
#pragma once

#include <functional>
#include <string>

#include "host/Value.h"

/// Sends what was typed, unless "password1" and "password2" differ. `done` runs when the server has set it.
void sendNewLockPassword(std::string command, const Dictionary& input, std::function<void()> done);
