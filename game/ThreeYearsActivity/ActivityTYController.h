// The lucky bag.
#pragma once

#include "CommonLib/Controller.h"

class ActivityTYController : public Controller<ActivityTYController> {
public:
    void openActivityThreeYearPopupView();
};
