/*
 * Builds a horizontal strip of numbered level markers on a line that is filled up to the level
 * reached. create() lays everything out once, sizes the scroll area to the content and chooses
 * where it starts. A tap only reports its level to the caller's function; the ring does not move
 * by itself. The owner calls choose() to place it, which relies on markers_ being in level order.
 */
#include "game/Vip/VipLevelStrip.h"

#include <algorithm>
#include <string>

#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"

namespace {

constexpr int kInView = 10;
constexpr Color3 kReached{255, 208, 111}, kAhead{143, 143, 143};

// The anchor at the left end, halfway up, makes `from` the start of the line and `y` its middle,
// so lines of different heights lie centred on each other.
void addLine(Node& to, const char* frame, float from, float width, float height, float y) {
    const auto line = Scale9Sprite::create(frame, {width, height});
    line->setAnchorPoint(0, 0.5F);
    line->setPosition(from, y);
    to.addChild(line);
}

}  // namespace

std::shared_ptr<VipLevelStrip> VipLevelStrip::create(Size size, const Levels& levels,
                                                     std::function<void(int level)> tapped) {
    constexpr float kLine = 22, kFill = 17;
    constexpr float kFont = 22;
    constexpr char kPlain[] = "Commond_VIP_20.png", kPassed[] = "Commond_VIP_18.png", kRing[] = "Commond_VIP_09.png";
    auto strip = std::make_shared<VipLevelStrip>();
    const auto area = ScrollView::create(size);
    area->setDirection(Direction::Horizontal);
    strip->addChild(area);
    Node& line = *area->getContainer();

    const Size marker = Sprite::create(kPassed)->getContentSize();
    // Spaces ten markers so that they just fit. With a width of 600 and markers of 60, `apart` is
    // 540 / 9 - 1 = 59: level 1 stands at 30, level 10 at 561 and ends at 591. Ten levels
    // therefore need no dragging, while an eleventh ends at 650 and does.
    const float edge = marker.width / 2, apart = (size.width - 2 * edge) / (kInView - 1) - 1, middle = size.height / 2;
    const auto placeOf = [=](int level) { return edge + apart * static_cast<float>(level - 1); };
    addLine(line, "Commond_VIP_06.png", edge, apart * static_cast<float>(levels.count - 1), kLine, middle);
    // At level 0 or 1 the fill would have no length and is left out. Above that it is capped at
    // the last marker.
    if (levels.reached > 1) {
        const int reached = std::min(levels.reached, levels.count);
        addLine(line, "Commond_VIP_07.png", edge, apart * static_cast<float>(reached - 1), kFill, middle);
    }
    for (int level = 1; level <= levels.count; ++level) {
        const bool isReached = level <= levels.reached;
        const auto button = Button::create("", kFont, "none", marker);
        button->setBackgroundVisible(false);
        button->setName("m_level" + std::to_string(level));
        button->setPosition(placeOf(level), middle);
        // Reached VIP levels keep the plain picture and differ only in the number's colour;
        // reached SVIP levels get a picture of their own.
        const auto picture = CCLoadSprite::createSprite(isReached && levels.areSvip ? kPassed : kPlain);
        if (picture) {
            picture->setPosition(marker.width / 2, marker.height / 2);
            button->addChild(picture);
        }
        const auto number = Label::create(std::to_string(level), kFont);
        number->setColor(isReached ? kReached : kAhead);
        number->setPosition(marker.width / 2, marker.height / 2);
        button->addChild(number);
        // The handler keeps copies of the function and the level, as both outlive neither create()
        // nor the loop.
        button->addHandler(kTouchUpInside, [tapped, level](Node*, int) { tapped(level); });
        // Plain pointers, valid because the line owns the buttons. Level n is at index n - 1,
        // which choose() relies on.
        strip->markers_.push_back(button.get());
        line.addChild(button);
    }
    strip->ring_ = CCLoadSprite::createSprite(kRing);
    if (strip->ring_) line.addChild(strip->ring_, 1);

    // Longer than its place, it begins where a high level stands.
    constexpr float kOn = 15;
    const float length = placeOf(levels.count) + edge;
    area->setScrollSize({std::max(size.width, length), size.height});
    area->setDragEnabled(length > size.width);
    // The ring is larger than the markers.
    area->setClipping(length > size.width);
    // From level 10 on the strip starts moved left by half its width and a little more, but not
    // past its end. With the sizes above, 20 levels are 1181 long and start at -315; 11 are 650
    // long and stop at -50.
    const float start = levels.reached >= kInView ? -(size.width / 2 + kOn) : 0;
    area->setContentOffset({std::max(start, std::min(0.0F, size.width - length)), 0});
    strip->choose(levels.reached);
    return strip;
}

// A level outside the markers hides the ring, which covers 0 as well as a reached level above the
// count.
void VipLevelStrip::choose(int level) {
    const bool isMarked = level >= 1 && level <= static_cast<int>(markers_.size());
    if (!ring_) return;
    ring_->setVisible(isMarked);
    if (isMarked) ring_->setPosition(markers_[level - 1]->getPosition());
}
