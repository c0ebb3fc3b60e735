/*
 * Makes a square touch area centred on its position, which calls the given function when both the
 * start of the touch and the tap lie inside it.
 */
#include "game/ImperialScene/TapArea.h"

#include "CommonLib/NodeHelpers.h"

std::shared_ptr<TapArea> TapArea::create(float side, bool swallows, std::function<void()> tapped) {
    auto area = std::make_shared<TapArea>();
    area->setContentSize(side, side);
    area->setAnchorPoint(0.5f, 0.5f);
    area->setTouchEnabled(true);
    area->setSwallowsTouches(swallows);
    area->tapped_ = std::move(tapped);
    return area;
}

bool TapArea::onTouchBegan(float x, float y) { return isTouchInside(this, x, y); }

void TapArea::onTap(float x, float y) {
    // The function is called unchecked, so create must be given one.
    if (isTouchInside(this, x, y)) tapped_();
}
