// Round pictures of players.
#pragma once

#include <string_view>

#include "engine/Node.h"
#include "host/HostObject.h"

class PicCircleSprite {
public:
    /// Version -1 and no uid show the named picture alone.
    static NodePtr create(std::string_view picture, int version = -1, std::string_view playerUid = {}) {
        return HostRef::named("PicCircleSprite").call<NodePtr>("create", picture, version, playerUid);
    }
};
