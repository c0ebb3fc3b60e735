// Host events and login steps of the civilizations' fortress.
#include "CommonLib/Events.h"
#include "game/CivFortress/CivFortressController.h"
#include "game/Login.h"

namespace {

CivFortressController& fortress() { return CivFortressController::getInstance(); }

const EventRow events[] = {
    {"onCivFortressEvent", [](const Value& data, std::string_view key) { fortress().fireCommonEvent(key, data); }},
};
const EventRows eventRows(EventTable::second(), events);

const LoginRow steps[] = {
    {LoginStep::CivFortressSettings, [](const Dictionary& config) { fortress().initConfigData(config); }},
    {LoginStep::CivFortressState, [](const Dictionary&) { fortress().initDataEnd(); }},
};
const LoginRows stepRows(steps);

}  // namespace
