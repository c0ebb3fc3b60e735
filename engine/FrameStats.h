// How many frames a second are drawn, in a corner of the window: for whoever looks for what slows the game down.
#pragma once

namespace frameStats {

bool areShown();
void show(bool isShown);

}  // namespace frameStats
