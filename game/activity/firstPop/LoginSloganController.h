// The advert cards that a player sees after the login.
#pragma once

#include "host/Value.h"

class LoginSloganController {
public:
    static LoginSloganController& getInstance();

    void sendGetData();
    /// Shows the cards now, or as soon as they have arrived.
    void showEnterView();
    void purge() { *this = {}; }

private:
    void show();

    Array cards_;
    bool hasData_ = false;
    bool showWhenReady_ = false;
};
