// A piece of the world map as the player's skins would look on it.
#pragma once

#include "engine/Node.h"
#include "host/HostObject.h"

class VirtualWorld {
public:
    /// Shows these skins, by their items; nothing when the host can't.
    static NodePtr createForLua(const Array& itemIds) { return host().call<NodePtr>("createForLua", itemIds); }
    /// The view comes nearer, as through a lens.
    static void showLensStretching(Node* world, float scale, float delay) {
        host().call("showLensStretching", ref(world), scale, delay);
    }

private:
    static HostRef host() { return HostRef::named("VirtualWorld"); }
};
