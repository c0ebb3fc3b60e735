/*
 * Tells whether the lucky day for advanced research is on with time left.
 */
#include "game/controller/LuckyDays.h"

#include "host/CLuckdayController.h"

bool isInHighTechLuckyDay() {
    constexpr int kAdvancedResearch = 9;
    return CLuckdayController::checkLuckyDayType(kAdvancedResearch) && CLuckdayController::getRemainTimes() > 0;
}
