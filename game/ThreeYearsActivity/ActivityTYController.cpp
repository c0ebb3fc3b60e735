#include "game/ThreeYearsActivity/ActivityTYController.h"

#include "CommonLib/Openers.h"

void ActivityTYController::openActivityThreeYearPopupView() { openDialog("ActivityThreeYearPopupView"); }
