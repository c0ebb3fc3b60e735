// Marches of the player over the local world map.
#pragma once

#include <string>

class LocalHost;

/// Sends troops to a tile, `most` of them unless that is 0. They gather or fight there, and come home with what they got.
void sendMarch(LocalHost& host, int toIndex, int most = 0);
/// Sends scouts, who tell what they saw.
void sendScouts(LocalHost& host, int toIndex);
/// Turns a march round, wherever it is.
void callMarchBack(LocalHost& host, const std::string& uuid);
