// Helpers of the dragon screens.
#pragma once

#include <string>

#include "engine/Node.h"

/// A dragon as it moves, fitted to a width; nothing when its art is not there.
NodePtr getDragonTexture(const std::string& baseId, const std::string& actionName, float width);
