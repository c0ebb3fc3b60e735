// Whether the host opens popups now.
#pragma once

#include "host/HostObject.h"

inline bool getCanPopPushView() { return HostRef::named("PopupViewController").call<bool>("getCanPopPushView"); }
