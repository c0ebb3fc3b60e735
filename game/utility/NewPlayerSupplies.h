// What a new player gets on each of the first seven days that he comes.
#pragma once

#include <vector>

#include "game/utility/RewardEntry.h"

/// What the host tells incompletely has no type, and keeps its place.
std::vector<RewardEntry> newPlayerSupplies(int day);
void showNewPlayerRules();
