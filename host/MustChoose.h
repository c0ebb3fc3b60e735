// How the host keeps a player at a choice that has to be made.
#pragma once

#include "host/YesNoDialog.h"

namespace mustChoose {

/// Whether the device's back key works.
inline void setHardExitEnabled(bool enabled) {
    HostRef::named("CCCommonUtilsForLua").call("setHardExitEnabled", enabled);
}
/// The dialog shows whatever else wants the window.
inline void setEnforceShow(const YesNoDialog& dialog) { dialog.call("setEnforceShow", true); }

}  // namespace mustChoose
