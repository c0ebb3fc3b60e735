// The entry of the main screen on an arena's server. The host has one of its own, so ours waits for a call.
#pragma once

void resetArenaNode();
