/*
 * Logs each server push, whatever the debug switch, then runs the handler found for its id.
 */
#include "CommonLib/pushBaseEvent.h"

#include <string>

#include "CommonLib/Events.h"
#include "CommonLib/debug.h"

void onPushBaseEvent(std::string_view eventID, const Value& data) {
    debug::dump(data, "onPushBaseEvent: " + std::string(eventID));
    if (const EventHandler handle = EventTable::pushes().find(eventID)) handle(data, {});
}
