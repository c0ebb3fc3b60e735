// The version that runs, and whether a newer one can be had.
#pragma once

#include <string>

#include "host/HostObject.h"

class GameVersion {
public:
    /// As players read it: "3.12.15".
    static std::string getVersionName() {
        return HostRef::named("CCCommonUtilsForLua").call<std::string>("getVersionName");
    }
    /// Where the newest version is; empty or "null" for nowhere.
    static std::string downloadUrl() { return HostRef::named("GlobalData").get<std::string>("downloadUrl"); }
    /// Leads to the newest version.
    static void updateVersion() { HostRef::named("GameController").call("updateVersion"); }
};
