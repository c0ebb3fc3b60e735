// What both forms of the event centre do while they are on the screen.
#pragma once

#include "host/PopupBaseView.h"

class ActivityCenterScreen : public PopupBaseView {
public:
    /// Whoever leaves the centre has seen the events that run.
    void onEnter() override;
};
