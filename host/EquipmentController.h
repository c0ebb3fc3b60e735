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

/// Pieces of a suit that are forged from the same materials.
class EquipGroupInfo : public HostRef {
public:
    using HostRef::HostRef;
    bool isMaterialCntOkToForge() const { return call<bool>("isMaterialCntOkToForge"); }
    bool isResourceCntOkToForge() const { return call<bool>("isResourceCntOkToForge"); }
};

namespace host {

/// Features use the class of this name in game/controller, which adds to it.
class EquipmentController {
public:
    /// Empty for an id that the host does not know.
    static EquipInfo getEquipInfoById(const ItemId& id) {
        return object().call<EquipInfo>("getEquipInfoById", id);
    }
    /// Empty for a group that the host does not know.
    static EquipGroupInfo getBaseEquipmentInfoByGroupId(int groupId) {
        return object().call<EquipGroupInfo>("getBaseEquipmentInfoByGroupId", groupId);
    }
    /// The group that is being forged; 0 for none.
    static int getCurForgingGroupId() { return object().call<int>("getCurForgingGroupId"); }

private:
    static HostRef object() { return HostRef::named("EquipmentController"); }
};

}  // namespace host
