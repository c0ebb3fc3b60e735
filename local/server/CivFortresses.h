// Fortresses on the local world map: what marches do there.
#pragma once

#include "host/Value.h"

class LocalHost;

/// The player's troops guard his own fortress and his allies', and plunder others. False when none stands there.
bool arriveAtFortress(LocalHost& host, const Dictionary& march);
void leaveFortress(LocalHost& host, const Dictionary& march);
