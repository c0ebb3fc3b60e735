// What the screens of the dragon world cup share.
#pragma once

#include <string>

#include "engine/Node.h"

/// The picture of an alliance's flag, the usual one for an empty icon; and that of its country.
void showAllianceFlag(Node& place, const std::string& icon, float scale = 1);
void showCountryFlag(Node& place, const std::string& country, float scale = 1);
/// The downloaded pictures of the tournament are there.
bool hasWorldCupPack();

/// A place in a ranking; whoever has none comes after all others.
std::string worldCupPlace(int rank);

/// Ranks in the alliance from which members may do things. Tells the player when his is too low. Nobody without an
/// alliance is refused as an officer: the server knows better.
bool mayLeadWorldCup();
bool mayActAsWorldCupOfficer();

/// The id of the player's alliance; empty without one.
std::string ownWorldCupAlliance();
