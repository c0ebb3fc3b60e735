// The host's popup with one text.
#pragma once

#include <string_view>

#include "host/PopupViewController.h"

class TipsView {
public:
    static void show(std::string_view text) {
        PopupViewController::addPopupView(HostRef::named("TipsView").call<NodePtr>("create", text, 0));
    }
};
