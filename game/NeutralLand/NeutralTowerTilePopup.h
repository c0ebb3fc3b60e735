// What can be done at a watch tower of the neutral land.
#pragma once

#include "engine/Node.h"

NodePtr createNeutralTowerTilePopup(int cityIndex);
