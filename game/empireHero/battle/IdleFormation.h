// The heroes of the idle battle by their places, 1 to 6.
#pragma once

#include "game/empireHero/HeroPicks.h"

/// As the player has left it: the one that is on its way to the server, otherwise the server's.
HeroPicks idleFormation();
void saveIdleFormation(const HeroPicks& formation);
