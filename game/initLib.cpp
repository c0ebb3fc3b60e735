/*
 * Asks for each starting controller once, which brings it into being; the order of the calls is
 * the order of creation, so a new one goes after those it needs.
 */
#include "game/initLib.h"

#include "game/CivFortress/CivFortressController.h"
#include "game/LiBao/GoldVow/GoldVowController.h"
#include "game/LiBao/GrowthFundController.h"
#include "game/WorldMapView/LuaWorldController.h"
#include "game/activity/ActivityPage/ActivityPageController.h"
#include "game/activity/NewRecall/NewRecallController.h"
#include "game/civilization/CivilizationController.h"

void initLib() {
    LuaWorldController::getInstance();
    growthFund();
    goldVow();
    newRecall();
    civilizations();
    fortresses();
    activityPages();
}
