// Host events and login steps of the daily events.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/Login.h"
#include "game/dailyActivity/DailyActivityManager.h"

namespace {

const EventRows events{
    {"openDailyActivityView", opensFull<"DailyActivityView">},
};

const LoginRows steps{
    {LoginStep::DailyActivities, [](const Dictionary&) { dailyActivities().initConfig(); }},
};

}  // namespace
