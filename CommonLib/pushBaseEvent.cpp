#include "CommonLib/pushBaseEvent.h"

#include <string>

#include "CommonLib/Events.h"
#include "CommonLib/debug.h"
#include "engine/Log.h"

void onPushBaseEvent(std::string_view eventID, const Value& data) {
    // Pushes may carry account data: outside debug mode their name is enough.
    const std::string title = "onPushBaseEvent: " + std::string(eventID);
    if (debug::isOn()) {
        debug::dump(data, title);
    } else {
        logging::line(title);
    }
    if (const EventHandler handle = EventTable::pushes().find(eventID)) handle(data, {});
}
