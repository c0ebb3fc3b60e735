// A dialog that a touch beside its panel closes.
#pragma once

#include <limits>

#include "host/PopupBaseView.h"

class PanelPopup : public PopupBaseView {
public:
    bool onTouchBegan(float, float) override { return panel_ != nullptr; }
    bool touchBegan(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;

protected:
    /// Which touches close it.
    enum class Closes {
        PressedAndReleasedOutside,
        ReleasedOutside,  ///< wherever it began
        PressedOutside,   ///< wherever it ends
        AtPressOutside,   ///< at once
    };
    static constexpr float kAnyDistance = std::numeric_limits<float>::infinity();

    /// From now on touches count. Buttons and lists on the panel get theirs first. The finger ends less than `reach`
    /// from where it pressed.
    void watchOutside(const Node* panel, Closes closes = Closes::PressedAndReleasedOutside, float reach = kAnyDistance);
    /// What such a touch does.
    virtual void touchedOutside() { closeSelf(); }

private:
    bool isOutside(Vec2 at) const;

    const Node* panel_ = nullptr;
    Closes closes_ = Closes::PressedAndReleasedOutside;
    float reach_ = kAnyDistance;
};
