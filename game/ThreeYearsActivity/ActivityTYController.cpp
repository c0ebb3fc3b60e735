#include "game/ThreeYearsActivity/ActivityTYController.h"

#include "CommonLib/Openers.h"

ActivityTYController& ActivityTYController::getInstance() {
    static ActivityTYController controller;
    return controller;
}

void ActivityTYController::openActivityThreeYearPopupView() {
    openDialog("ActivityThreeYearPopupView");
}
