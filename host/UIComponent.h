// The host's main screen.
#pragma once

#include "host/HostObject.h"

class UIComponent {
public:
    /// Which of its parts the main screen shows beside a popup.
    static void showPopupView(int kind) { host().call("showPopupView", kind); }
    /// What its return button does.
    static void onPopupReturnClick(int event) { host().call("onPopupReturnClick", Value(), event); }
    static void onMailClick() { host().call("onMailClick"); }
    static void onChatBtnClick() { host().call("onChatBtnClick"); }
    /// Leads to a target of the main screen and points at it.
    static void onMoveAndPlay(int target) { host().call("onMoveAndPlay", target); }
    /// Looks again at what the tutorial shows.
    static void CheckGuideUIShow() { host().call("CheckGuideUIShow"); }

private:
    static HostRef host() { return HostRef::named("UIComponent"); }
};
