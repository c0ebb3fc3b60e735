// What the world map shows where something is being built.
#pragma once

#include <string_view>

#include "engine/Node.h"
#include "host/HostObject.h"

class AAreaBuildCCB {
public:
    static NodePtr create(std::string_view layout) {
        const HostRef host = HostRef::named("AAreaBuildCCB");
        const auto node = host.call<NodePtr>("create");
        if (node) host.call("setCCBName", node, layout);
        return node;
    }
};
