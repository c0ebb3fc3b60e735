// The host's rich text. "<s 22>" sets the size and "<c ff0000ff>" the colour (red, green, blue, opacity) of what
// follows; "<h words@1>" is a link with the parameter "1".
#pragma once

#include <functional>
#include <string>

#include "engine/Node.h"
#include "host/HostObject.h"

class ZKHyperlinkText {
public:
    /// A node as high as its text, wrapped at `width`.
    static NodePtr create(std::string_view text, float width, bool first = false, bool second = false,
                          float height = 0) {
        return host().call<NodePtr>("create", text, Array{width, height}, first, second);
    }
    /// `function` gets the parameter of a tapped link; tie it to its screen.
    static void SetHyperlinkTextClickLuaCallback(const NodePtr& node, std::function<void(std::string)> function) {
        host().call("SetHyperlinkTextClickLuaCallback", node, callback(std::move(function)));
    }

private:
    static HostRef host() { return HostRef::named("ZKHyperlinkText"); }
};
