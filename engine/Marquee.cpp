#include <algorithm>

#include "engine/Label.h"
#include "engine/Text.h"

namespace {

constexpr float kPointsPerSecond = 50;
/// As far as it would run in the time in which its beginning, and then its end, can be read.
constexpr float kRest = 2.5f * kPointsPerSecond;

}  // namespace

Marquee::Marquee() {
    setAnchorPoint(0.5f, 0.5f);
    setClipping(true);
    auto label = Label::create();
    label_ = label.get();
    addChild(label);
    schedule([this](float dt) { run(dt); });
}

std::shared_ptr<Marquee> Marquee::create(std::string text, float fontSize, Size area) {
    auto marquee = std::make_shared<Marquee>();
    marquee->setFontSize(fontSize);
    marquee->setContentSize(area);
    marquee->setString(std::move(text));
    return marquee;
}

void Marquee::setString(std::string text) {
    // Who writes the same again leaves it running.
    if (text == getString()) return;
    label_->setString(std::move(text));
    restart();
}

const std::string& Marquee::getString() const { return label_->getString(); }

void Marquee::setStyle(int style) {
    style_ = style;
    restart();
}

void Marquee::setFontSize(float size) {
    label_->setFontSize(size);
    restart();
}

void Marquee::setContentSize(Size size) {
    Node::setContentSize(size);
    restart();
}

void Marquee::restart() {
    offset_ = 0;
    run(0);
}

/// A text that fits stands still; a longer one rests at its beginning, runs to its end, rests there and begins again.
void Marquee::run(float dt) {
    const Size area = getContentSize(), text = label_->getContentSize();
    Vec2 at{area.width / 2, area.height / 2};
    const bool upward = style_ == Up;
    const float room = upward ? area.height : area.width, length = upward ? text.height : text.width;
    if (length > room + 0.5f) {
        const float way = length - room;
        offset_ += kPointsPerSecond * dt;
        if (offset_ > way + 2 * kRest) offset_ = 0;
        const float moved = std::clamp(offset_ - kRest, 0.0f, way);
        if (upward) {
            at.y = area.height - text.height / 2 + moved;
        } else {
            // On a mirrored screen the player sees the node's left at the right, and the text is turned back there.
            const Transform shown = nodeToWorld();
            const bool isMirrored = shown.a * shown.d < shown.b * shown.c;
            const bool fromRight = isMirrored ? !readsFromRight(label_->getString()) : style_ == Right;
            at.x = fromRight ? area.width - text.width / 2 + moved : text.width / 2 - moved;
        }
    }
    label_->setPosition(at);
}
