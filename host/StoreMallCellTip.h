// The host's tip for an item that holds others.
#pragma once

#include <string_view>

#include "engine/Node.h"
#include "host/HostObject.h"

class StoreMallCellTip {
public:
    static NodePtr create(std::string_view para, std::string_view name) {
        return HostRef::named("StoreMallCellTip").call<NodePtr>("create", para, name);
    }
};
