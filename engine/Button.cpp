/*
 * Keeps one look per control state and shows the current one, falling back to the normal look for
 * whatever is missing. Setters and state changes go through apply(), which updates the label's
 * text and colour, while draw() picks the background frame anew each time. A highlight also
 * enlarges the button for as long as it lasts.
 */
#include <algorithm>

#include "engine/Caption.h"
#include "engine/Control.h"
#include "engine/Sprite.h"
#include "engine/StandIns.h"

namespace {

constexpr float kTouchZoom = 1.1f;
constexpr float kZoomSeconds = 0.05f;
constexpr int kZoomAction = 0x5a6f;
constexpr float kTitleMargin = 8;

}  // namespace

Button::Button() {
    auto label = Label::create();
    makeCaption(*label);
    label->setShrinkToFit(true);
    label_ = label.get();
    addChild(label, 1);
}

std::shared_ptr<Button> Button::create(std::string title, float fontSize, std::string_view frameName, Size size) {
    auto button = std::make_shared<Button>();
    button->setTitle(std::move(title));
    button->setTitleSize(fontSize);
    if (!frameName.empty()) button->setFrameForState(frameName, ControlState::Normal);
    button->setContentSize(size);
    return button;
}

void Button::setTitle(std::string title) {
    // The other states give up their own titles, so that the new one shows in all of them.
    for (int state = 1; state < kControlStates; ++state) looks_[state].hasTitle = false;
    setTitleForState(std::move(title), ControlState::Normal);
}

void Button::setTitleForState(std::string title, ControlState state) {
    Look& look = looks_[static_cast<int>(state)];
    look.title = std::move(title);
    look.hasTitle = true;
    apply();
}

const std::string& Button::getTitle() const {
    const Look& look = looks_[static_cast<int>(getState())];
    return look.hasTitle ? look.title : looks_[0].title;
}

void Button::setTitleColorForState(Color3 color, ControlState state) {
    Look& look = looks_[static_cast<int>(state)];
    look.color = color;
    look.hasColor = true;
    apply();
}

void Button::setTitleSize(float size) { label_->setFontSize(size); }

void Button::setFrameForState(std::string_view frameName, ControlState state) {
    looks_[static_cast<int>(state)].frame = SpriteFrameCache::getInstance().get(frameName);
    apply();
}

void Button::setContentSize(Size size) {
    Control::setContentSize(size);
    // The title keeps a margin on both sides: a width of 100 leaves it 84. Below 17 the width
    // stays at 1, so it never reaches zero or less.
    label_->setDimensions({std::max(size.width - 2 * kTitleMargin, 1.0f), size.height});
    label_->setPosition(size.width / 2, size.height / 2);
}

void Button::stateChanged() {
    apply();
    // This runs on every change of state, but only a change of the wanted zoom may go on;
    // otherwise restScale_ could be taken from a button already enlarged.
    if (zoomed_ == (zoom_ && isHighlighted())) return;
    zoomed_ = !zoomed_;
    stopActionByTag(kZoomAction);
    if (zoomed_) {
        // The scale at rest is remembered because it need not be 1: a button at 0.8 grows to 0.88
        // and goes back to 0.8.
        restScale_ = {getScaleX(), getScaleY()};
        auto grow = actions::scaleTo(kZoomSeconds, restScale_.x * kTouchZoom, restScale_.y * kTouchZoom);
        grow->tag = kZoomAction;
        runAction(grow);
    } else {
        // Set at once and exactly, even when the release came halfway through the growth, which
        // was stopped above.
        setScale(restScale_.x, restScale_.y);
    }
}

void Button::apply() {
    const Look& normal = looks_[0];
    const Look& look = looks_[static_cast<int>(getState())];
    const std::string& title = getTitle();
    if (label_->getString() != title) label_->setString(title);
    label_->setColor(look.hasColor ? look.color : normal.hasColor ? normal.color : Color3{});
}

void Button::draw(Canvas& canvas, const Paint& paint) {
    const SpriteFramePtr& own = looks_[static_cast<int>(getState())].frame;
    const SpriteFramePtr& frame = own ? own : looks_[0].frame;
    if (!hasBackground_ || !frame) return;
    // Without a look of its own a disabled button is drawn grey, so that a player can tell it.
    const bool gray = !isEnabled() && !own;
    const Rect area{0, 0, getContentSize().width, getContentSize().height};
    // A frame without a texture is drawn by drawFrame only if there is no title; with one, the
    // plain shape goes under the label.
    if (frame->texture || getTitle().empty()) drawFrame(canvas, paint, *frame, area, StandIn::Button, gray);
    else standIns::drawShape(canvas, paint, *frame, area, StandIn::Button, gray);
}
