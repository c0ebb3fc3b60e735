// The dark layer that the host draws behind a dialog.
#pragma once

#include "host/HostObject.h"
#include "host/PopupBaseView.h"

inline void placeModelLayer(PopupBaseView& popup, float x, float y) {
    HostRef::named("PopupBaseView").call("setModelLayerPosition", ref(&popup), x, y);
}
/// Lower by half of what the window offers beyond the layout's design height.
inline void lowerModelLayer(PopupBaseView& popup) { placeModelLayer(popup, 0, -popup.getExtendHeight() / 2); }
