// Where server pushes enter the feature layer.
#pragma once

#include <string_view>

#include "host/Value.h"

/// Hands a push to the feature that owns it; a push that no feature knows is ignored.
void onPushBaseEvent(std::string_view eventID, const Value& data);
