/*
 * Writes an event's countdown into a label, coloured by stage, and tells whether the event is
 * over.
 */
#include "game/utility/EventTime.h"

#include "engine/Label.h"
#include "host/GameClock.h"

void showEventTime(Label& label, const ActivityObj& event) {
    constexpr Color3 kComing{255, 150, 0}, kPreparing{155, 150, 146};
    label.setString(event.getGameTickStr());
    const auto now = event.getCurActivityStageAndLeftTime();
    // Without a stage only the text is new; the label keeps its colour.
    if (!now) return;
    label.setColor(now->stage == ActivityStage_Running   ? kRunningEvent
                   : now->stage == ActivityStage_Comming ? kComing
                                                         : kPreparing);
}

// The second of the end itself counts as over.
bool hasEnded(const ActivityObj& event) { return !event || (event.endTime() > 0 && event.endTime() <= getWorldTime()); }
