// The entry of the main screen for the hero roulette. The host has one of its own, so ours waits for a call.
#pragma once

void resetHeroRouletteNode();
