// Fortresses on the local world map: what marches do there, and what hurries their construction.
#pragma once

#include "host/Value.h"

class LocalHost;

/// The player's troops guard his own fortress and his allies', and plunder others. False when none stands there.
bool arriveAtFortress(LocalHost& host, const Dictionary& march);
void leaveFortress(LocalHost& host, const Dictionary& march);
/// Items that shorten the construction of the player's fortress, used one by one.
void listFortressSpeedUps(LocalHost& host);
