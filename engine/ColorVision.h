// For players who can't tell red from green: texts that say something by these two say it by orange and blue.
#pragma once

#include "engine/Geometry.h"

namespace colorVision {

void setHelped(bool isHelped);
/// As which a text's colour is drawn.
Color4 shown(Color4 color);

}  // namespace colorVision
