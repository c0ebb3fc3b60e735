// How the host keeps a player at a choice that has to be made.
#pragma once

#include "host/PopupBaseView.h"
#include "host/YesNoDialog.h"

namespace mustChoose {

/// Whether the device's back key works.
inline void setHardExitEnabled(bool enabled) {
    HostRef::named("CCCommonUtilsForLua").call("setHardExitEnabled", enabled);
}
/// The dialog shows whatever else wants the window.
inline void setEnforceShow(const YesNoDialog& dialog) { dialog.call("setEnforceShow", true); }

/// The screen holds the player until it closes itself. The way back, "close all popups" and jumps leave it where it is,
/// and what is opened later comes up below it: only its own dialogs and the questions that its buttons ask stand above.
/// Say it before the screen is shown, and say "false" before it closes together with all others.
inline void setHoldsPlayer(PopupBaseView& screen, bool holds = true) {
    HostRef::named("PopupBaseView").call("setHoldsPlayer", ref(&screen), holds);
}
/// A dialog that a screen which holds the player opens above itself. Say it before the dialog is shown.
inline void setAboveHolder(PopupBaseView& dialog) {
    HostRef::named("PopupBaseView").call("setAboveHolder", ref(&dialog));
}

}  // namespace mustChoose
