#include "game/activity/ndays/NDaysQuestController.h"

NDaysQuestController& NDaysQuestController::getInstance() {
    static NDaysQuestController controller;
    return controller;
}
