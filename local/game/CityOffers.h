// What features offer at the buildings of the city: `menus` of the host's `ImperialScene`, by building type.
#pragma once

#include <string>
#include <vector>

#include "host/Value.h"

class LocalHost;

/// What there is now: an offer with "while" ({"EVENT/KEY": FIELD}) only stands as long as that event answers true in that
/// field, one with "player" as long as the player's record holds those values.
std::vector<Dictionary> standingOffers(LocalHost& host, const Array& offers);
std::vector<Dictionary> offersAt(LocalHost& host, const std::string& buildingType);
/// Opens it. The result is the event's data with what the feature wrote into it.
Dictionary openOffer(LocalHost& host, const Dictionary& offer, const std::string& itemId = {});
