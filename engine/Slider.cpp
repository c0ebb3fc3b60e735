/*
 * Keeps a number between two bounds and lets a drag change it. A touch goes through Control and
 * follow, which turns the place into a value; setValue limits and rounds it, and draw places the
 * thumb by what is stored. minimum_ is the left end even when it is the larger one.
 */
#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/Control.h"
#include "engine/Sprite.h"

Slider::Slider() { setFrames("slider_track", "slider_progress", "slider_thumb"); }

std::shared_ptr<Slider> Slider::create(Size size) {
    auto slider = std::make_shared<Slider>();
    slider->setContentSize(size);
    return slider;
}

void Slider::setRange(double minimum, double maximum) {
    minimum_ = std::isfinite(minimum) ? minimum : 0;
    maximum_ = std::isfinite(maximum) ? maximum : minimum_;
    setValue(value_, true);
}

// Steps count from minimum_. In 0 to 11 with steps of 4, 10.5 rounds to 12, which the second clamp
// brings back to 11.
void Slider::setValue(double value, bool silent) {
    if (std::isnan(value)) value = minimum_;
    const auto [low, high] = std::minmax(minimum_, maximum_);
    value = std::clamp(value, low, high);
    // The bounds themselves can always be reached, also when they lie between two steps.
    if (step_ > 0 && value != minimum_ && value != maximum_) {
        value = std::clamp(minimum_ + std::round((value - minimum_) / step_) * step_, low, high);
    }
    value_ = value;
    if (!silent) send(kValueChanged);
}

int Slider::value() const {
    constexpr double kLowest = std::numeric_limits<int>::min(), kHighest = std::numeric_limits<int>::max();
    // Clamped first, as casting a double beyond the range of int is undefined.
    return static_cast<int>(std::clamp(std::round(value_), kLowest, kHighest));
}

void Slider::setFrames(std::string_view track, std::string_view progress, std::string_view thumb) {
    SpriteFrameCache& cache = SpriteFrameCache::getInstance();
    track_ = cache.get(track);
    progress_ = cache.get(progress);
    thumb_ = cache.get(thumb);
}

bool Slider::onTouchBegan(float x, float y) {
    if (!Control::onTouchBegan(x, y)) return false;
    follow(x, y);
    return true;
}

void Slider::onTouchMoved(float x, float y) {
    Control::onTouchMoved(x, y);
    follow(x, y);
}

void Slider::onTouchEnded(float x, float y) {
    // Comes first, so that the value is up to date when Control handles the release.
    follow(x, y);
    Control::onTouchEnded(x, y);
}

void Slider::follow(float x, float y) {
    if (!isEnabled()) return;
    const Size size = getContentSize();
    const float travel = size.width - size.height;
    if (travel <= 0) return;
    // The thumb is as wide as the slider is high, and stays inside it.
    const double share = std::clamp((convertToNodeSpace({x, y}).x - size.height / 2) / travel, 0.0f, 1.0f);
    const double before = value_;
    // At 300 by 40 the travel is 260, and x = 150 gives (150 - 20) / 260 = 0.5. The far end takes
    // maximum_ itself, which a rounding error in the sum could miss. Set silently, so that a drag
    // within one step sends nothing.
    setValue(share == 1 ? maximum_ : minimum_ + (maximum_ - minimum_) * share, true);
    if (value_ != before) send(kValueChanged);
}

void Slider::draw(Canvas& canvas, const Paint& paint) {
    const Size size = getContentSize();
    const float thumb = size.height;
    // Equal bounds would divide by zero.
    const float share = maximum_ == minimum_ ? 0 : static_cast<float>((value_ - minimum_) / (maximum_ - minimum_));
    const float at = thumb / 2 + share * std::fmax(size.width - thumb, 0);
    const Rect bar{0, size.height * 0.3f, size.width, size.height * 0.4f};
    drawFrame(canvas, paint, *track_, bar, StandIn::Bar);
    drawFrame(canvas, paint, *progress_, {bar.x, bar.y, at, bar.height}, StandIn::Button);
    drawFrame(canvas, paint, *thumb_, {at - thumb / 2, 0, thumb, thumb}, StandIn::Button);
}
