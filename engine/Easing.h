// Eased forms that few screens need, beside those of `engine/Action.h`.
#pragma once

#include "engine/Action.h"

namespace actions {

/// Draws back a little before it goes.
ActionPtr easeBackIn(ActionPtr inner);
/// Almost there at once, then ever slower.
ActionPtr easeExponentialOut(ActionPtr inner);

}  // namespace actions
