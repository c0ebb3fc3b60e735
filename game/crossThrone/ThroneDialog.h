// The dialogs of the throne wars: what lies behind stays in view, and a tap beside the frame closes them.
#pragma once

#include "game/utility/PanelPopup.h"

class ThroneDialog : public PanelPopup {
protected:
    void standOver(const Node* frame) {
        setModelLayerDisplay(false);
        watchOutside(frame, Closes::ReleasedOutside, 20);
    }
};
