#include "engine/Sprite.h"

#include <algorithm>

#include "engine/Mirror.h"
#include "engine/StandIns.h"

namespace {

// A source of 90 by 60 gives borders of 30 and 20; fractions are cut off.
Insets thirds(const Rect& source) {
    const auto across = static_cast<std::uint16_t>(source.width / 3),
               down = static_cast<std::uint16_t>(source.height / 3);
    return {across, down, across, down};
}

// The frame remembers one look, for the kind it was last drawn as, which spares working through
// its name at each draw. The pointer may be kept because standIns never frees its looks.
const StandInLook& lookOf(const SpriteFrame& frame, StandIn as) {
    if (!frame.look || frame.lookKind != as) {
        frame.look = &standIns::lookOf(frame.name, as);
        frame.lookKind = as;
    }
    return *frame.look;
}

Rect wholeOf(const Texture& texture) { return {0, 0, float(texture.width), float(texture.height)}; }

}  // namespace

void standIns::drawShape(Canvas& canvas, const Paint& paint, const SpriteFrame& frame, Rect area, StandIn as,
                         bool gray) {
    // The leading :: picks the remembering lookOf above; without it the name would mean
    // standIns::lookOf, which takes other arguments.
    const StandInLook& look = ::lookOf(frame, as == StandIn::None ? frame.standIn : as);
    if (look.shape)
        canvas.stretched(paint.transform, area, *look.shape, wholeOf(*look.shape), look.insets, paint.color, gray);
}

void drawFrame(Canvas& canvas, const Paint& paint, const SpriteFrame& frame, Rect area, StandIn as, bool gray) {
    if (frame.texture) {
        const bool stretches =
            as == StandIn::Panel || as == StandIn::Button || as == StandIn::Bar || as == StandIn::Field;
        canvas.stretched(paint.transform, area, *frame.texture, frame.source,
                         stretches ? thirds(frame.source) : Insets{}, paint.color, gray);
        return;
    }
    standIns::drawShape(canvas, paint, frame, area, as, gray);
    const StandInLook& look = lookOf(frame, as == StandIn::None ? frame.standIn : as);
    if (!look.sign) return;
    const Rect sign = wholeOf(*look.sign);
    // Fits the sign into the area without distorting it. A sign of 64 by 64 with signSize 0.5 in
    // an area of 120 by 60 gets min(1.875, 0.9375) * 0.5, so it is drawn 30 wide and starts at x =
    // 45.
    const float scale = std::min(area.width / sign.width, area.height / sign.height) * look.signSize;
    const Size size = sign.size() * scale;
    const Rect middle{area.x + (area.width - size.width) / 2, area.y + (area.height - size.height) / 2, size.width,
                      size.height};
    // A source that starts at the right edge and has a negative width is read from right to left,
    // which mirrors the arrow.
    const bool pointsBack = look.pointsAside && mirror::isTurnedBack(paint.transform);
    canvas.picture(paint.transform, middle, *look.sign,
                   pointsBack ? Rect{sign.width, 0, -sign.width, sign.height} : sign, paint.color, gray);
}

Sprite::Sprite() { setAnchorPoint(0.5f, 0.5f); }

std::shared_ptr<Sprite> Sprite::create(std::string_view frameName) {
    return create(SpriteFrameCache::getInstance().get(frameName));
}

std::shared_ptr<Sprite> Sprite::create(SpriteFramePtr frame) {
    auto sprite = std::make_shared<Sprite>();
    sprite->setFrame(std::move(frame));
    return sprite;
}

void Sprite::setFrame(SpriteFramePtr frame) {
    frame_ = std::move(frame);
    // Without a frame the old size stays, and draw shows nothing.
    if (frame_) setContentSize(frame_->size);
}

void Sprite::setFrame(std::string_view frameName) { setFrame(SpriteFrameCache::getInstance().get(frameName)); }

void Sprite::draw(Canvas& canvas, const Paint& paint) {
    if (!frame_) return;
    const Rect area{0, 0, getContentSize().width, getContentSize().height};
    if (frame_->texture && flippedX_) {
        const Rect& source = frame_->source;
        canvas.picture(paint.transform, area, *frame_->texture,
                       {source.x + source.width, source.y, -source.width, source.height}, paint.color, gray_);
        return;
    }
    drawFrame(canvas, paint, *frame_, area, StandIn::None, gray_);
}

Scale9Sprite::Scale9Sprite() { setAnchorPoint(0.5f, 0.5f); }

std::shared_ptr<Scale9Sprite> Scale9Sprite::create(std::string_view frameName, Size size) {
    auto sprite = std::make_shared<Scale9Sprite>();
    sprite->setFrame(frameName);
    // setFrame has already given the frame's own size; one positive side is enough to replace it.
    if (size.width > 0 || size.height > 0) sprite->setContentSize(size);
    return sprite;
}

void Scale9Sprite::setFrame(std::string_view frameName) {
    setFrame(SpriteFrameCache::getInstance().get(frameName));
    // Only a node without a size takes the frame's, so changing the frame later leaves the layout
    // alone.
    if (getContentSize() == Size{}) setContentSize(frame_->size);
}

void Scale9Sprite::setInsets(float left, float top, float right, float bottom) {
    // Limited before the cast, which is undefined for floats that don't fit 16 bits.
    const auto pixels = [](float width) { return static_cast<std::uint16_t>(std::clamp(width, 0.0f, 65535.0f)); };
    insets_ = {pixels(left), pixels(top), pixels(right), pixels(bottom)};
    hasInsets_ = true;
}

void Scale9Sprite::draw(Canvas& canvas, const Paint& paint) {
    if (!frame_) return;
    const Rect area{0, 0, getContentSize().width, getContentSize().height};
    if (frame_->texture && hasInsets_) {
        canvas.stretched(paint.transform, area, *frame_->texture, frame_->source, insets_, paint.color, gray_);
        return;
    }
    // A name that hints at no use is drawn as a panel, so that it has borders to keep.
    const bool plain = frame_->standIn == StandIn::None || frame_->standIn == StandIn::Picture;
    drawFrame(canvas, paint, *frame_, area, plain ? StandIn::Panel : frame_->standIn, gray_);
}

ProgressBar::ProgressBar() { setAnchorPoint(0.5f, 0.5f); }

std::shared_ptr<ProgressBar> ProgressBar::create(std::string_view frameName, Size size) {
    auto bar = std::make_shared<ProgressBar>();
    bar->setFrame(frameName);
    if (size.width > 0 || size.height > 0) bar->setContentSize(size);
    return bar;
}

void ProgressBar::setFrame(std::string_view frameName) {
    frame_ = SpriteFrameCache::getInstance().get(frameName);
    if (getContentSize() == Size{}) setContentSize(frame_->size);
}

void ProgressBar::setPercentage(float percentage) {
    // Also catches what is no number.
    percentage_ = percentage > 0 ? std::min(percentage, 100.0f) : 0;
}

void ProgressBar::draw(Canvas& canvas, const Paint& paint) {
    if (!frame_ || percentage_ <= 0) return;
    const Size size = getContentSize();
    const float share = percentage_ / 100, width = size.width * share;
    const Rect area{fromRight_ ? size.width - width : 0, 0, width, size.height};
    if (!frame_->texture) {
        drawFrame(canvas, paint, *frame_, area, StandIn::Bar);
        return;
    }
    Rect source = frame_->source;
    // Must come before the width shrinks. Of a source 100 wide, 25 percent from the right starts
    // at 75 and is 25 wide.
    if (fromRight_) source.x += source.width * (1 - share);
    source.width *= share;
    canvas.picture(paint.transform, area, *frame_->texture, source, paint.color);
}
