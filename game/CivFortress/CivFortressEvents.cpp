// Host events and login steps of the civilizations' fortress.
#include "CommonLib/Events.h"
#include "game/CivFortress/CivFortressController.h"
#include "game/Login.h"

namespace {

// The event's own key goes along with its data, as fireCommonEvent takes both.
const EventRows events{
    {"onCivFortressEvent", [](const Value& data, std::string_view key) { fortresses().fireCommonEvent(key, data); }},
};

// The second step reads nothing from its dictionary: initDataEnd asks for the fortress by itself.
const LoginRows steps{
    {LoginStep::CivFortressSettings, [](const Dictionary& config) { fortresses().initConfigData(config); }},
    {LoginStep::CivFortressState, [](const Dictionary&) { fortresses().initDataEnd(); }},
};

}  // namespace
