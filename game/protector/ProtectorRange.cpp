/*
 * Fills the node on construction with a diamond of blue tile pictures.
 */
#include "game/protector/ProtectorRange.h"

#include "game/utility/TileDiamond.h"

ProtectorRange::ProtectorRange(int range) { addTileDiamond(*this, range, "ArrowTower_blue.png"); }
