// The packs that make a day lucky, on the page of the lucky day; once one is bought, what it gives.
#pragma once

#include "engine/Node.h"

/// Nothing when there is neither an offer nor a running effect.
NodePtr createLuckyDayPayCell();
