// The player's dragons as the host keeps them.
#pragma once

#include <string>
#include <string_view>

#include "host/HostObject.h"
#include "host/ItemId.h"

class DragonInfo : public HostRef {
public:
    using HostRef::HostRef;
    std::string getUuid() const { return call<std::string>("getUuid"); }
};

class DragonController {
public:
    /// Empty when no dragon is active.
    static DragonInfo getActiveDragonInfo() { return host().call<DragonInfo>("getActiveDragonInfo"); }
    /// Asks whether a name is free; the answer is posted as "msg_nickname_checked".
    static void checkDragonNickName(std::string_view name) { host().call("checkDragonNickName", name); }
    /// Renames a dragon; "msg_nickname_changed" tells the end.
    static void dragonChangeNickName(const ItemId& dragon, std::string_view name, bool announce) {
        host().call("dragonChangeNickName", dragon, name, announce);
    }

private:
    static HostRef host() { return HostRef::named("DragonController"); }
};
