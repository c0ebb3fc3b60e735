// What a new player gets on each of the first seven days that he comes.
#pragma once

#include <optional>
#include <vector>

#include "game/utility/RewardEntry.h"

/// Nothing for a day that the host doesn't know. What it tells incompletely has no type, and keeps its place.
std::optional<std::vector<RewardEntry>> newPlayerSupplies(int day);
void showNewPlayerRules();
