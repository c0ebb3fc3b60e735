// Host events and login steps of the player's items.
#include "CommonLib/Controller.h"
#include "CommonLib/Events.h"
#include "game/Login.h"
#include "game/utility/navigation.h"
#include "host/ToolController.h"

namespace {

// Each row ties an event name to its handler. Most handlers receive the data as a dictionary
// through withData, while fireToolEvent gets the raw value and the key, and hands them on in
// reverse order: the key first.
const EventRows events{
    {"fireToolEvent", [](const Value& data, std::string_view key) { ToolController::fireToolEvent(key, data); }},
    {"toolUseBtnClick", withData<[](const Dictionary& data) { onStoreBagItemClick(data.integer("itemId")); }>},
    {"toolAllUseBtnClick", ignoringData<[] {}>},
    {"getUsePower", ignoringData<[] {}>},
    {"jumpToTarget", withData<[](const Dictionary& data) { jumpToTarget(data["goType"], data["goItemId"]); }>},
};

const LoginRows steps{
    {LoginStep::ItemCatalogue, [](const Dictionary&) { ToolController::initInLua(); }},
};
const AtPurge forget(&ToolController::purge);

}  // namespace
