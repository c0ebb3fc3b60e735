// The client in a window: mouse and keyboard in, frames out.
#pragma once

#include "client/Game.h"

/// Runs until the player closes the window; answers the exit status. Greeted, he sees the day's popups first.
int runWindow(const Game::Device& device, bool isGreeted = false);
