// The ranking of an event about gold, with what its places win.
#pragma once

#include <string>

/// Filled by the commands that begin with `event`. `title` is a text id; `endTime` is counted down to, in seconds.
void openEventRanking(const std::string& title, const std::string& event, double endTime = 0);
