#include "game/utility/CountDown.h"

#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Label.h"

namespace {

/// Stays with a label, as it may be filled anew by what its end has set off.
struct ToldEnd : Node {
    static constexpr int kTag = 5717;
    double seconds = 0, toldAt = 0;
};

ToldEnd& toldEnd(Label& label) {
    if (!label.getChildByTag(ToldEnd::kTag)) label.addChild(std::make_shared<ToldEnd>(), 0, ToldEnd::kTag);
    return *static_cast<ToldEnd*>(label.getChildByTag(ToldEnd::kTag));
}

}  // namespace

void countDown(Label* label, EndTime end, const std::string& textId, const std::function<void()>& over) {
    label->unscheduleAll();
    if (end.seconds <= 0) return label->removeChildByTag(ToldEnd::kTag);
    const auto lookIn = [=](double seconds) {
        label->scheduleOnce([=] { countDown(label, end, textId, over); }, static_cast<float>(seconds));
    };
    // The clock counts whole seconds, and nobody knows when its next one begins.
    constexpr double kSoon = 0.1;
    const double left = end.seconds - end.now();
    if (over && left <= 0 && toldEnd(*label).seconds == end.seconds) {
        // Told while the clock stood at the end, when what comes next wasn't known yet: told once more after that second.
        if (toldEnd(*label).toldAt > end.seconds) return;
        if (left == 0) return lookIn(kSoon);
    }
    label->setString(textId.empty() ? format_time(left) : getLang(textId, format_time(left)));
    if (left > 0) {
        const double untilNext = left - std::floor(left);
        lookIn(untilNext > 0 ? untilNext : kSoon);
    } else if (over) {
        label->scheduleOnce(
            [=] {
                toldEnd(*label).seconds = end.seconds;
                toldEnd(*label).toldAt = end.now();
                over();
            },
            0);
    }
}
