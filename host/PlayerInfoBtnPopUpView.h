// The host's popup of what can be done about another player.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "host/HostObject.h"
#include "host/PopupViewController.h"

class PlayerInfoBtnPopUpView {
public:
    /// What the popup needs to offer flowers to that player.
    struct Flowers {
        std::string pic;
        int picVer;
        double received;
    };

    static void show(std::string_view name, std::string_view uid, const std::optional<Flowers>& flowers = {}) {
        const auto popup = host().call<NodePtr>("create");
        if (!popup) return;
        if (flowers) host().call("setFlowerBtn", popup, flowers->pic, flowers->picVer, flowers->received);
        host().call("InitCommonBtns", popup, name, uid);
        PopupViewController::addPopupView(popup, false);
    }

private:
    static HostRef host() { return HostRef::named("PlayerInfoBtnPopUpView"); }
};
