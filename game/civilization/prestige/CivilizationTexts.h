// Texts that several prestige screens show.
#pragma once

#include <string>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "game/civilization/CivilizationController.h"

/// How much of the period's prestige from actions the player has earned; empty without a civilization.
inline std::string prestigeFromActions() {
    const CivilizationController& controller = CivilizationController::getInstance();
    const int type = CivilizationController::getCivilizationType();
    if (type == 0) return {};
    const auto& earned = controller.getCivilizationBehaviorLimit();
    const auto own = earned.find(type);
    return getLang("5530227", CC_CMDITOA(own == earned.end() ? 0 : own->second),
                   CC_CMDITOA(controller.getActionLimit()));
}
