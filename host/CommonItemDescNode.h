// A small panel with an item's name and description.
#pragma once

#include <string_view>

#include "engine/Node.h"
#include "host/HostObject.h"

// Static calls on the host object of the same name: the node from create() goes back in as the
// first argument of each setter, as nothing is kept here between calls.
class CommonItemDescNode {
public:
    static NodePtr create() { return host().call<NodePtr>("create", "", "", false); }
    static void setItemNameAndContent(Node* panel, std::string_view name, std::string_view text) {
        host().call("setItemNameAndContent", ref(panel), name, text);
    }
    static void setContentColor(Node* panel, Color3 color) {
        host().call("setContentColor", ref(panel), color.r, color.g, color.b);
    }

private:
    static HostRef host() { return HostRef::named("CommonItemDescNode"); }
};
