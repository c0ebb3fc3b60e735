// Host events and login steps of the player's items.
#include "CommonLib/Events.h"
#include "CommonLib/Lifecycle.h"
#include "game/utility/navigation.h"
#include "host/ToolController.h"

namespace {

const EventRow events[] = {
    {"fireToolEvent", [](const Value& data, std::string_view key) { ToolController::fireToolEvent(key, data); }},
    {"toolUseBtnClick", withData<[](const Dictionary& data) { onStoreBagItemClick(data.integer("itemId")); }>},
    {"toolAllUseBtnClick", ignoringData<[] {}>},
    {"getUsePower", ignoringData<[] {}>},
    {"jumpToTarget", withData<[](const Dictionary& data) { jumpToTarget(data["goType"], data["goItemId"]); }>},
};
const EventRows eventRows(EventTable::first(), events);

const LifecycleRow steps[] = {
    {Moment::BeforeGame, 20, [](const Dictionary&) { ToolController::initInLua(); }},
    {Moment::Purge, 220, [](const Dictionary&) { ToolController::purge(); }},
};
const LifecycleRows stepRows(steps);

}  // namespace
