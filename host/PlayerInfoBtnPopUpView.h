// The host's popup of what can be done about another player.
#pragma once

#include <string_view>

#include "host/HostObject.h"
#include "host/PopupViewController.h"

class PlayerInfoBtnPopUpView {
public:
    static void show(std::string_view name, std::string_view uid) {
        const auto popup = host().call<NodePtr>("create");
        if (!popup) return;
        host().call("InitCommonBtns", popup, name, uid);
        PopupViewController::addPopupView(popup, false);
    }

private:
    static HostRef host() { return HostRef::named("PlayerInfoBtnPopUpView"); }
};
