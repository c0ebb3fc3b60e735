// The game's event log. Features report through `postEventLog` of CommonLib/Analytics.h.
#pragma once

#include <string>
#include <string_view>

#include "host/HostObject.h"

class LogController {
public:
    static void postEventLog(std::string_view key) { host().call("postEventLog", key); }
    static void postEventLogWithJstr(std::string_view operation, std::string_view key, std::string_view json) {
        host().call("postEventLogWithJstr", operation, key, json);
    }
    /// A gift pack was shown: its id.
    static void postSingleLibaoShowLog(int packId) { host().call("postSingleLibaoShowLog", packId); }

private:
    static HostRef host() { return HostRef::named("LogController"); }
};
