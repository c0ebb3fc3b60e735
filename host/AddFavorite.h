// The host's editor of a marked position.
#pragma once

#include <string_view>

#include "engine/Node.h"
#include "host/HostObject.h"

class AddFavorite {
public:
    static NodePtr create(int tileIndex, std::string_view name, int kind) {
        return HostRef::named("AddFavorite").call<NodePtr>("create", tileIndex, name, kind, false);
    }
};
