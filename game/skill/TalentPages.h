// The lord's two talent pages: when the second one is offered, and the question before the other one is used for gold.
#pragma once

#include <functional>

#include "engine/Object.h"

namespace talentPages {

/// The SVIP level from which there are two.
int neededSvip();
bool isVersionNewEnough();
bool areTwoOffered();

/// Asks whether the page is worth its price, which only a page with a talent is. `use` sends for it.
void askToUse(const Object* screen, int page, std::function<void()> use);

}  // namespace talentPages
