#include "game/utility/PanelPopup.h"

#include <cmath>

#include "CommonLib/NodeHelpers.h"
#include "engine/UnderFinger.h"

void PanelPopup::watchOutside(const Node* panel, Closes closes, float reach) {
    panel_ = panel;
    closes_ = closes;
    reach_ = reach;
}

bool PanelPopup::isOutside(Vec2 at) const { return panel_ && !isTouchInside(panel_, at.x, at.y); }

bool PanelPopup::touchBegan(const Touch& touch) {
    const bool claims = PopupBaseView::touchBegan(touch);
    // The second half of a double tap belongs to what opened this.
    if (claims && closes_ == Closes::AtPressOutside && isOutside(touch.start) &&
        !underFinger::isMeantForAnother(touch, *this))
        touchedOutside();
    return claims;
}

void PanelPopup::touchEnded(const Touch& touch) {
    const bool pressed = isOutside(touch.start), released = isOutside(touch.location);
    const bool closes = closes_ == Closes::ReleasedOutside  ? released
                        : closes_ == Closes::PressedOutside ? pressed
                        : closes_ == Closes::AtPressOutside ? false
                                                            : pressed && released;
    PopupBaseView::touchEnded(touch);
    if (closes && std::hypot(touch.way().x, touch.way().y) < reach_) touchedOutside();
}
