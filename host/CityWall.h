// The city's wall and the fire that eats it. Moments are milliseconds of the world clock.
#pragma once

#include <string>
#include <string_view>

#include "host/HostObject.h"

class CityWall {
public:
    /// Wall points at the moment from which the fire's loss is counted.
    static double cityDefenseVal() { return host().get<double>("cityDefenseVal"); }
    static void setCityDefenseVal(double points) { host().set("cityDefenseVal", points); }
    static double cityStartFireStamp() { return host().get<double>("cityStartFireStamp"); }
    static void setCityStartFireStamp(double moment) { host().set("cityStartFireStamp", moment); }
    /// When the fire goes out.
    static double cityFireStamp() { return host().get<double>("cityFireStamp"); }
    static void setCityFireStamp(double moment) { host().set("cityFireStamp", moment); }
    /// The last free repair, and the minutes until the next one.
    static double cityLastUpdateDefenseStamp() { return host().get<double>("cityLastUpdateDefenseStamp"); }
    static void setCityLastUpdateDefenseStamp(double moment) { host().set("cityLastUpdateDefenseStamp", moment); }
    static double cityUpdateDefenseDelayMin() { return host().get<double>("cityUpdateDefenseDelayMin"); }
    /// The host names the kinds of land.
    static bool isOnNeutralLand() { return host().get<std::string>("cityTileCountry") == "NEUTRALLY"; }
    /// A setting of the world about fires, such as "fire_0".
    static Value fire(std::string_view name) { return host().get<HostRef>("worldConfig").get(name); }

private:
    static HostRef host() { return HostRef::named("GlobalData"); }
};
