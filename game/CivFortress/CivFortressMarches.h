// Troops to a fortress and back: the same rules for its tile and for its screen.
#pragma once

#include "game/CivFortress/CivFortress.h"

/// Troops of the player stand there, or are on their way.
bool hasTroopsAt(int tileIndex);
/// Lets the player choose troops for a fortress; 0 soldiers for any number.
void openStationing(CivFortressRelation relation, int tileIndex, int soldiers = 0);
/// Marches against it, after the question whether the peace may end.
bool attackFortress(const CivFortress& fortress, int tileIndex);
/// Nobody can be sent against a fortress that isn't finished. The player is told.
bool isTooEarly(const CivFortress& fortress);

enum class Recall : std::uint8_t {
    Nobody,
    AtOnce,  ///< they stood there and come home
    ByItem,  ///< they are on their way: an item calls them back
};
/// Calls the player's troops home. `march` gets what the item dialog has to know, when one is needed.
Recall recallTroops(int tileIndex, Dictionary& march);
