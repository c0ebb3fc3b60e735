// What a new player gets on each of the first seven days that he comes.
#pragma once

#include <vector>

#include "game/utility/RewardEntry.h"

/// Without what the host tells incompletely.
std::vector<RewardEntry> newPlayerSupplies(int day);
void showNewPlayerRules();
