// What the lord's and the dragons' own skills ask of a dragon.
#pragma once

#include <string>
#include <string_view>

#include "host/HostObject.h"

class DragonRecord : public HostRef {
public:
    using HostRef::HostRef;

    static DragonRecord active() { return host().call<DragonRecord>("getActiveDragonInfo"); }
    static DragonRecord byUuid(std::string_view uuid) { return host().call<DragonRecord>("getDragonInfoByUuid", uuid); }
    static DragonRecord ofKind(std::string_view kind) { return host().call<DragonRecord>("getDragonInfoByDragonBaseId", kind); }

    std::string getUuid() const { return call<std::string>("getUuid"); }
    /// Text id of its kind's name, and the name that the player gave.
    std::string getName() const { return call<std::string>("getName"); }
    std::string getNickName() const { return call<std::string>("getNickName"); }
    bool isGrown() const { return call<int>("getState") == 3; }
    bool getInMarch() const { return call<bool>("getInMarch"); }
    double getIntimacy() const { return call<double>("getIntimacy"); }
    double getIntimacyTopLimit() const { return call<double>("getIntimacyTopLimit"); }
    void setIntimacy(double friendship) const { call("setIntimacy", friendship); }

private:
    static HostRef host() { return HostRef::named("DragonController"); }
};
