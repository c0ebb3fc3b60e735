// Nodes whose art is downloaded when it is first shown.
#pragma once

#include <string_view>

#include "engine/Node.h"
#include "host/HostObject.h"

class ZKDDNodeBase {
public:
    /// A pack is complete.
    static bool IsDownOk(std::string_view pack) { return HostRef::named("ZKDDNodeBase").call<bool>("IsDownOk", pack); }
    /// `look` names the picture and what stands in for it; `download` names the pack.
    static NodePtr createDDNode(std::string_view kind, const Dictionary& look, const Dictionary& download) {
        return HostRef::named("ZKDDNodeBase").call<NodePtr>("createDDNode", kind, look, download);
    }
};
