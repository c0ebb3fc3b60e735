// The entry of the feature layer: the host starts it once and then tells it everything through these functions.
// Server pushes come through `onPushBaseEvent` (CommonLib/pushBaseEvent.h).
#pragma once

#include <string_view>

#include "host/Value.h"

/// Runs once, after the host has put its objects into `Host` and before it delivers any event.
void startFeatureLayer();

/// Passes a host event to its handler and then to the hook of a downloaded package. `data` is whatever belongs to
/// the event; answers are written into it. `newKey` selects one of several sub-events.
void onFireEvent(std::string_view eventID, const Value& data = {}, std::string_view newKey = {});
/// The same without the hook.
void onFireEvent2(std::string_view eventID, const Value& data = {}, std::string_view newKey = {});

/// Takes the hook `onFireDynamicEvent` from the plug-in "dynamicEvent" of a downloaded package: it sees every event
/// last. False, and no hook from then on, when the package has none or the host does not vouch for it.
using DynamicEventHook = void(std::string_view eventID, const Value& data);
bool takeDynamicEventHook(std::string_view package);
