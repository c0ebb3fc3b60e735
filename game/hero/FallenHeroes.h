// Fallen heroes come home when their time is over and the server is asked.
#pragma once

/// From now on each is asked about, wherever the player is, and again after a pause when that failed.
void watchFallenHeroes();
