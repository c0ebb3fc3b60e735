// The dialogs of the throne wars: what lies behind stays in view, and a tap beside the frame closes them.
#pragma once

#include <cmath>

#include "game/utility/PanelPopup.h"

class ThroneDialog : public PanelPopup {
protected:
    void standOver(const Node* frame) {
        constexpr float kTap = 20;
        setModelLayerDisplay(false);
        // A finger that went exactly that far still taps.
        watchOutside(frame, Closes::ReleasedOutside, std::nextafter(kTap, kAnyDistance));
    }
};
