// A light that lies over a button.
#pragma once

#include "engine/Node.h"
#include "host/HostObject.h"

class ButtonLightEffect {
public:
    static NodePtr create(Size size, Color3 color) {
        return HostRef::named("ButtonLightEffect")
            .call<NodePtr>("create", Array{size.width, size.height}, Array{int(color.r), int(color.g), int(color.b)});
    }
};

/// The host puts one of its own over the button.
inline void addButtonLight(Node* button) { HostRef::named("LuaController").call("addButtonLight", ref(button)); }
