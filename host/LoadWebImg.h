// A picture that comes from a web address.
#pragma once

#include <string_view>

#include "engine/Node.h"
#include "host/HostObject.h"

class LoadWebImg {
public:
    /// Empty until the picture has arrived.
    static NodePtr create(std::string_view address) {
        const HostRef host = HostRef::named("LoadWebImg");
        NodePtr picture = host.call<NodePtr>("create");
        if (picture) host.call("setLoadURL", picture, address);
        return picture;
    }
};
