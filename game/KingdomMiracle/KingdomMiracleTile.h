// What can be done at the miracle on the world map.
#pragma once

#include "engine/Node.h"

NodePtr createKingdomMiracleTile(int cityIndex);
