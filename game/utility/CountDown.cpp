#include "game/utility/CountDown.h"

#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Label.h"

void countDown(Label* label, EndTime end, const std::string& textId, const std::function<void()>& over) {
    label->unscheduleAll();
    if (end.seconds <= 0) return;
    const double left = end.seconds - end.now();
    label->setString(textId.empty() ? format_time(left) : getLang(textId, format_time(left)));
    const auto untilNext = static_cast<float>(left - std::floor(left));
    if (left > 0) label->scheduleOnce([=] { countDown(label, end, textId, over); }, untilNext);
    else if (over) label->scheduleOnce(over, 0);
}
