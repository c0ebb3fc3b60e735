/*
 * Decides from where a touch begins and ends whether it closes the dialog. Subclasses name the
 * panel and the rule through watchOutside; until then no point counts as outside and nothing
 * closes.
 */
#include "game/utility/PanelPopup.h"

#include <algorithm>

#include "CommonLib/NodeHelpers.h"
#include "engine/Control.h"
#include "engine/Director.h"

namespace {

/// A finger may leave the panel with the slider that it moves.
bool movesSlider(const Touch& touch) {
    return std::ranges::any_of(Director::getInstance().touches().claimers(touch.id),
                               [](const NodePtr& node) { return dynamic_cast<const Slider*>(node.get()); });
}

}  // namespace

void PanelPopup::watchOutside(const Node* panel, Closes closes, float reach) {
    panel_ = panel;
    closes_ = closes;
    reach_ = reach;
    // Only this rule needs touches that began on a child, such as a button.
    setFollowsChildTouches(closes == Closes::ReleasedOutside);
}

bool PanelPopup::isOutside(Vec2 at) const { return panel_ && !isTouchInside(panel_, at.x, at.y); }

bool PanelPopup::touchBegan(const Touch& touch) {
    // A finger on a slider is turned away before the base class sees it.
    const bool claims = !movesSlider(touch) && PopupBaseView::touchBegan(touch);
    if (claims && closes_ == Closes::AtPressOutside && isOutside(touch.start)) touchedOutside();
    return claims;
}

void PanelPopup::touchEnded(const Touch& touch) {
    const bool pressed = isOutside(touch.start), released = isOutside(touch.location);
    // A dialog that closes at the press ignores the release, so touchedOutside runs once for a
    // touch.
    const bool closes = closes_ == Closes::ReleasedOutside  ? released
                        : closes_ == Closes::PressedOutside ? pressed
                        : closes_ == Closes::AtPressOutside ? false
                                                            : pressed && released;
    // The verdict is already taken, so what the base class does to the panel cannot change it.
    PopupBaseView::touchEnded(touch);
    if (closes && touch.isWithin(reach_)) touchedOutside();
}
