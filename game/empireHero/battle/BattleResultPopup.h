// A popup with a challenge's outcome: a touch beside it and the back key close it as its button does, so that the replay
// under it hears of it.
#pragma once

#include "game/ecs/HeroConst.h"
#include "game/utility/PanelPopup.h"
#include "host/AsksBeforeBack.h"
#include "host/CCSafeNotificationCenter.h"

class BattleResultPopup : public PanelPopup, public AsksBeforeBack {
public:
    bool takesBack() override {
        onClose();
        return true;
    }

protected:
    virtual void onClose() = 0;
    void touchedOutside() override { onClose(); }
};
