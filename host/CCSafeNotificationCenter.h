// The host's notification centre: named messages between the host and the features.
#pragma once

#include <functional>
#include <string_view>

#include "engine/Object.h"
#include "host/Value.h"

class CCSafeNotificationCenter {
public:
    /// Calls `handler` with the object posted whenever `name` is. An observer that is gone is never called.
    static void registerScriptObserver(Object* observer, std::function<void(const Value& object)> handler,
                                       std::string_view name);
    static void unregisterScriptObserver(Object* observer, std::string_view name);
    static void postNotification(std::string_view name, const Value& object = {});
};
