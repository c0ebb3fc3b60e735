// A dialog that a touch beside its panel closes.
#pragma once

#include <limits>

#include "engine/FollowsDrags.h"
#include "host/PopupBaseView.h"

class PanelPopup : public PopupBaseView, public FollowsDrags {
public:
    bool onTouchBegan(float, float) override { return panel_ != nullptr; }
    bool touchBegan(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;

protected:
    /// Which touches close it.
    enum class Closes {
        PressedAndReleasedOutside,
        ReleasedOutside,  ///< wherever it began, also on a button or a list
        PressedOutside,   ///< wherever it ends
        AtPressOutside,   ///< at once
    };
    static constexpr float kAnyDistance = std::numeric_limits<float>::infinity(), kLessThan20 = 19.99F;

    /// From now on touches count whose finger ends within `reach` of where it pressed.
    void watchOutside(const Node* panel, Closes closes = Closes::PressedAndReleasedOutside, float reach = kAnyDistance);
    /// What such a touch does.
    virtual void touchedOutside() { closeSelf(); }

private:
    bool isOutside(Vec2 at) const;

    const Node* panel_ = nullptr;
    Closes closes_ = Closes::PressedAndReleasedOutside;
    float reach_ = kAnyDistance;
};
