// The advert cards that a player sees after the login.
#pragma once

#include "CommonLib/Controller.h"
#include "host/Value.h"

class LoginSloganController : public Controller<LoginSloganController> {
public:
    void sendGetData();
    /// Shows the cards now, or as soon as they have arrived.
    void showEnterView();

private:
    void show();

    Array cards_;
    bool hasData_ = false;
    bool showWhenReady_ = false;
};
