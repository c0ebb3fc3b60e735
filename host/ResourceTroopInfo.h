// The host's picture of a part of a march: its dragon, its hero, or soldiers of a kind.
#pragma once

#include "engine/Node.h"
#include "host/HostObject.h"

class ResourceTroopInfo {
public:
    /// The march's own record of it, with the "type" that it is: "dragon", "newGeneral" or "soldier". Nothing for another.
    static NodePtr create(const Dictionary& entry) {
        return HostRef::named("ResourceTroopInfo").call<NodePtr>("create", entry);
    }
};
