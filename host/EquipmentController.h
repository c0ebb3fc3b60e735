// Equipment as the host knows it.
#pragma once

#include <string>

#include "host/HostObject.h"
#include "host/ItemId.h"

class EquipInfo : public HostRef {
public:
    using HostRef::HostRef;
    std::string getName() const { return call<std::string>("getName"); }
    int color() const { return get<int>("color"); }
};

namespace host {

/// Features use the class of this name in game/controller, which adds to it.
class EquipmentController {
public:
    /// Empty for an id that the host does not know.
    static EquipInfo getEquipInfoById(const ItemId& id) {
        return HostRef::named("EquipmentController").call<EquipInfo>("getEquipInfoById", id);
    }
};

}  // namespace host
