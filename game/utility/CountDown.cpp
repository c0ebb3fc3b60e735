#include "game/utility/CountDown.h"

#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Label.h"

namespace {

/// Stays with a label, as it may be filled anew by what its end has set off.
struct ToldEnd : Node {
    static constexpr int kTag = 5717;
    double seconds = 0;
};

double& toldEnd(Label& label) {
    if (!label.getChildByTag(ToldEnd::kTag)) label.addChild(std::make_shared<ToldEnd>(), 0, ToldEnd::kTag);
    return static_cast<ToldEnd*>(label.getChildByTag(ToldEnd::kTag))->seconds;
}

}  // namespace

void countDown(Label* label, EndTime end, const std::string& textId, const std::function<void()>& over) {
    label->unscheduleAll();
    if (end.seconds <= 0) return label->removeChildByTag(ToldEnd::kTag);
    const double left = end.seconds - end.now();
    if (over && left <= 0 && toldEnd(*label) == end.seconds) return;
    label->setString(textId.empty() ? format_time(left) : getLang(textId, format_time(left)));
    const auto untilNext = static_cast<float>(left - std::floor(left));
    if (left > 0) label->scheduleOnce([=] { countDown(label, end, textId, over); }, untilNext);
    else if (over) label->scheduleOnce([=] { toldEnd(*label) = end.seconds, over(); }, 0);
}
