// Players who never sleep: the curious presses everything, the impatient presses twice, drags, meets refusals and closes
// too early, the next player logs in after somebody else. They go over every registered screen in the default game.
#pragma once

#include <string>

/// `only` chooses features by a part of their folder's name. Each finding comes with a session that shows it.
/// False when there was any.
bool runSleeplessPlayers(const std::string& only);
