// A popup with a challenge's outcome: a tap beside it and the back key close it as its button does, so that the replay
// under it hears of it.
#pragma once

#include "CommonLib/NodeHelpers.h"
#include "game/ecs/HeroConst.h"
#include "host/AsksBeforeBack.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PopupBaseView.h"

class BattleResultPopup : public PopupBaseView, public AsksBeforeBack {
public:
    bool onTouchBegan(float, float) override { return true; }
    void onTap(float x, float y) override {
        if (!isTouchInside(panel, x, y)) onClose();
    }
    bool takesBack() override {
        onClose();
        return true;
    }

protected:
    virtual void onClose() = 0;

    const Node* panel = nullptr;
};
