#include "game/utility/EventTime.h"

#include <map>
#include <string>

#include "CommonLib/Controller.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "host/GameClock.h"

namespace {

/// A list that stays open over the end of what an event told (a battle, a round) has its next times fetched. By the
/// event's id: when that may be asked for; 0 as long as there is something to tell.
std::map<std::string, double> nextQuestion;

void follow(const ActivityObj& event, bool hasTime) {
    constexpr double kPause = 30;
    const double now = Director::getInstance().now();
    if (hasTime) {
        nextQuestion[event.id()] = 0;
    } else if (const auto known = nextQuestion.find(event.id()); known != nextQuestion.end() && now >= known->second) {
        known->second = now + kPause;
        event.requestActivityDetail();
    }
}

const AtPurge forget([] { nextQuestion.clear(); });

}  // namespace

void showEventTime(Label& label, const ActivityObj& event) {
    constexpr Color3 kComing{255, 150, 0}, kPreparing{155, 150, 146};
    const std::string time = event.getGameTickStr();
    follow(event, !time.empty());
    label.setString(time);
    const auto now = event.getCurActivityStageAndLeftTime();
    if (!now) return;
    label.setColor(now->stage == ActivityStage_Running   ? kRunningEvent
                   : now->stage == ActivityStage_Comming ? kComing
                                                         : kPreparing);
}

bool hasEnded(const ActivityObj& event) { return !event || (event.endTime() > 0 && event.endTime() <= getWorldTime()); }
