// Labels of the world map that are drawn together.
#pragma once

#include <string_view>

#include "engine/Node.h"
#include "host/HostObject.h"

class CCLabelBatch {
public:
    /// The label is on the layer already.
    static NodePtr create(std::string_view text, const NodePtr& layer) {
        return HostRef::named("CCLabelBatch").call<NodePtr>("create", text, layer);
    }
};
