// Host events and login steps of the growth manual.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/Login.h"
#include "game/manual/ManualManager.h"

namespace {

// The answers go out as words, not as booleans.
const char* truth(bool value) { return value ? "true" : "false"; }

const EventRows events{
    {"open_Manual", opensFull<"ManualMainView">},
    {"isManualVisible", withData<[](Dictionary data) { data.set("manual", truth(manual().isManualVisible())); }>},
    {"isManualShowInMainCity",
     withData<[](Dictionary data) { data.set("manual", truth(manual().isManualShowInMainCity())); }>},
};

// Until this step has first run, the manager knows no opening level, and both queries above answer
// "false".
const LoginRows steps{
    {LoginStep::GrowthManual, [](const Dictionary& login) { manual().initConfig(login); }},
};

}  // namespace
