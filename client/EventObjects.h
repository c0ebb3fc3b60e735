// The parts of a host event that plain text can't write: nodes of the main screen, scenes and the host's records.
#pragma once

#include <string_view>

#include "host/Value.h"

/// The event's data with the host's objects put in. A plain id stands for the record of that id.
Value withHostObjects(std::string_view event, const Value& data);

/// Whether either table of the feature layer takes the event.
bool isHandled(std::string_view event);
