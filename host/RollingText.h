// Texts that roll through one line, one after the other.
#pragma once

#include "engine/Node.h"
#include "host/HostObject.h"

class RollingText {
public:
    static NodePtr createForLua(const Array& texts, float width, Color3 color) {
        return HostRef::named("RollingText").call<NodePtr>("createForLua", texts, width, color.r, color.g, color.b);
    }
};
