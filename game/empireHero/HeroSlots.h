// Slots that heroes are put into: of marches, of the garrison and of the offices.
#pragma once

#include <functional>

#include "game/empireHero/EmpireHeroManager.h"

/// Lets the player choose a hero for a slot; those in the other slots of `picks` are not offered. `chosen` gets one whom
/// he owns; tie it to its screen.
void chooseHero(EmpireHeroSelectType use, const HeroPicks& picks, int slot, std::function<void(int heroId)> chosen);

/// A locked slot asks whether to go to the research that opens the next one.
void offerSlotResearch(EmpireHeroSelectType use);
