// The player's gold after a request.
#pragma once

#include "host/Value.h"

/// Takes what the reply says under "gold"; without it the gold stays as it is.
void takeGold(const Dictionary& reply);
