// The host's page about the player's accounts.
#pragma once

#include "host/PopupViewController.h"

class SetAccountView {
public:
    static void show() {
        PopupViewController::addPopupInView(HostRef::named("SetAccountView").call<NodePtr>("create"));
    }
};
