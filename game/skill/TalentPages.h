// The lord's two talent pages: when the second one is offered, and using the other one for gold.
#pragma once

#include <functional>

#include "engine/Object.h"
#include "host/Value.h"

namespace talentPages {

/// The SVIP level from which there are two.
int neededSvip();
bool isVersionNewEnough();
bool areTwoOffered();
/// Only an active VIP lets the lord use the other one.
bool canSwitch();

/// Asks for the price and then for the page. Refused while the duel is on, which the other page may lack, and for a page
/// without a talent. `done` hears of a successful reply, with "gold" when the page is in use now; tie it.
void askToUse(const Object* screen, int page, std::function<void(const Dictionary&)> done = {});

}  // namespace talentPages
