/*
 * Lays out a row of dots centred on the node and moves one marker along it; a new count rebuilds
 * the row and puts the marker back on page 0.
 */
#include "game/utility/PageDots.h"

#include <algorithm>

#include "engine/Sprite.h"

void PageDots::setCount(int pages) {
    count_ = std::max(1, pages);
    removeAllChildren();
    for (int i = 0; i < count_; ++i) {
        const auto dot = Sprite::create("Gold_02_gold_new.png");
        dot->setPosition(placeOf(i), 0);
        addChild(dot);
    }
    const auto marker = Sprite::create("Gold_01_gold_new.png");
    marker_ = marker.get();
    addChild(marker, 1);
    show(0);
}

void PageDots::show(int page) {
    if (marker_ && page >= 0) marker_->setPosition(placeOf(page), 0);
}

float PageDots::placeOf(int page) const {
    constexpr float kGap = 30;
    // Three pages stand at -30, 0 and 30.
    return (static_cast<float>(page) - static_cast<float>(count_ - 1) / 2) * kGap;
}
