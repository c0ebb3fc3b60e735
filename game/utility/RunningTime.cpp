/*
 * Works out remaining and total seconds from a status or an item's pair of times, and draws them
 * as a bar with a countdown and a glowing head. A source without data gives a RunningTime of
 * zeros, whose share is 0, so the bar is then empty.
 */
#include "game/utility/RunningTime.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/Particles.h"
#include "host/ToolController.h"
#include "host/WorldController.h"

RunningTime RunningTime::ofStatus(int statusType) {
    const Dictionary status = ToolController::statusItems().dictionary(std::to_string(statusType));
    if (status.empty()) return {};
    const double end = status.number("endTime");
    return {(end - WorldController::getTime()) / kMilliseconds, (end - status.number("startTime")) / kMilliseconds,
            secondsOf(end)};
}

RunningTime RunningTime::ofItems(int itemType) {
    const Array times = ToolController::durationItem(itemType);
    // Start and end, in that order and already in seconds; without both there is nothing to
    // measure.
    if (times.size() != 2) return {};
    return {times[1].number() - getTimeStamp(), times[1].number() - times[0].number()};
}

// A total below one second counts as one, which avoids dividing by zero. 30 left of 120 gives
// 0.25.
double RunningTime::share() const { return left <= 0 ? 0 : std::min(1.0, left / std::max(1.0, total)); }

TimeBar::TimeBar(ProgressBar* fill, Node* right, Label* text, Label* shadow)
    : fill_(fill), right_(right), text_(text), shadow_(shadow) {
    auto head = Node::create();
    for (const char* name : {"Loading_1", "Loading_2", "Loading_3"}) {
        addParticle(*head, name);
    }
    head_ = head.get();
    fill_->getParent()->addChild(head, 1);
}

void TimeBar::show(const RunningTime& time) const {
    constexpr double kFull = 0.99;
    const double share = time.share();
    const std::string text = getLang("105805", format_time(time.left));
    text_->setString(text);
    shadow_->setString(text);
    fill_->setPercentage(static_cast<float>(100 * share));
    right_->setVisible(share > kFull);
    const float width = fill_->getContentSize().width;
    // Counts from the middle of the fill: at a width of 200 and a share of 0.25, the head stands
    // 50 left of it.
    head_->setPosition(fill_->getPosition() + Vec2{width * (static_cast<float>(share) - 0.5F), 0});
}
