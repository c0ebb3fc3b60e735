// Host events and login steps of the civilizations' fortress.
#include "CommonLib/Events.h"
#include "game/CivFortress/CivFortressController.h"
#include "game/Login.h"

namespace {

CivFortressController& fortress() { return CivFortressController::getInstance(); }

const EventRows events{
    {"onCivFortressEvent", [](const Value& data, std::string_view key) { fortress().fireCommonEvent(key, data); }},
};

const LoginRows steps{
    {LoginStep::CivFortressSettings, [](const Dictionary& config) { fortress().initConfigData(config); }},
    {LoginStep::CivFortressState, [](const Dictionary&) { fortress().initDataEnd(); }},
};

}  // namespace
