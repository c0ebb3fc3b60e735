// The game's event log. Features report through `postEventLog` of CommonLib/Analytics.h.
#pragma once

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
    /// How long the player stays somewhere: a clock starts under a name, and is reported when he leaves.
    static void recordTime(std::string_view clock) { host().call("recordTime", clock); }
    static void postCostTime(std::string_view event, std::string_view place, std::string_view clock) {
        host().call("postCostTime", event, place, clock);
    }
    /// Logs in with the game account that the player has chosen.
    static void beginConnect(std::string_view gameId) { host().call("beginConnect", gameId); }

private:
    static HostRef host() { return HostRef::named("LogController"); }
};
