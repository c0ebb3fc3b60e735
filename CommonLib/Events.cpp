/*
 * Holds the two event tables, each built at first use, so that static rows in other files can
 * register in whatever order they are initialised.
 */
#include "CommonLib/Events.h"

#include "engine/Log.h"

EventTable& EventTable::events() {
    static EventTable table;
    return table;
}

EventTable& EventTable::pushes() {
    static EventTable table;
    return table;
}

void EventTable::add(std::initializer_list<EventRow> rows) {
    for (const EventRow& row : rows) {
        // The first handler stays; a second one only brings the warning.
        if (!rows_.emplace(row.event, row.handle).second) {
            logging::warn("two handlers for the event " + std::string(row.event));
        }
    }
}
