#include "game/ImperialScene/TapArea.h"

#include "CommonLib/Format.h"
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

bool TapArea::onTouchBegan(float x, float y) {
    startTouchPt_ = {x, y};
    return isTouchInside(this, x, y);
}

void TapArea::onTouchEnded(float x, float y) {
    if (isTouchInside(this, x, y) && isTap(startTouchPt_, {x, y})) tapped_();
}

bool isTap(Vec2 began, Vec2 ended) {
    constexpr float kMove = 10;
    return ccpDistance(began, ended) < kMove;
}
