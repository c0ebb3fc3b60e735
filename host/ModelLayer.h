// The dark layer that the host draws behind a dialog.
#pragma once

#include "host/HostObject.h"
#include "host/PopupBaseView.h"

/// Lower by half of what the window offers beyond the layout's design height.
inline void lowerModelLayer(PopupBaseView& popup) {
    HostRef::named("PopupBaseView").call("setModelLayerPosition", ref(&popup), 0, -popup.getExtendHeight() / 2);
}
