// The lucky bag.
#pragma once

class ActivityTYController {
public:
    static ActivityTYController& getInstance();

    void openActivityThreeYearPopupView();
};
