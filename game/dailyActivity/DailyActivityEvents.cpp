// Host events and login steps of the daily events.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/Login.h"
#include "game/dailyActivity/DailyActivityManager.h"

namespace {

const EventRow events[] = {
    {"openDailyActivityView", opensFull<"DailyActivityView">},
};
const EventRows eventRows(EventTable::first(), events);

const LoginRow steps[] = {
    {LoginStep::DailyActivities, [](const Dictionary&) { DailyActivityManager::getInstance().initConfig(); }},
};
const LoginRows stepRows(steps);

}  // namespace
