// The host's skeleton animations.
#pragma once

#include "host/HostObject.h"

class ZKSkeletonAnimation {
public:
    /// A skeleton node (engine/Effects.h), or nothing.
    static std::shared_ptr<Node> create(std::string_view dataFile, std::string_view atlasFile) {
        return HostRef::named("ZKSkeletonAnimation").call<std::shared_ptr<Node>>("create", dataFile, atlasFile);
    }
};
