// The host's rich text. "<s 22>" sets the size and "<c ff0000ff>" the colour (red, green, blue, opacity) of what
// follows; "<h words@1>" is a link with the parameter "1".
#pragma once

#include <cstdio>
#include <functional>
#include <string>

#include "engine/Node.h"
#include "host/HostObject.h"

class ZKHyperlinkText {
public:
    /// A node as high as its text, wrapped at `width`.
    static NodePtr create(std::string_view text, float width, bool first = false, bool second = false) {
        return host().call<NodePtr>("create", text, Array{width, 0}, first, second);
    }
    /// `function` gets the parameter of a tapped link; tie it to its screen.
    static void SetHyperlinkTextClickLuaCallback(const NodePtr& node, std::function<void(std::string)> function) {
        host().call("SetHyperlinkTextClickLuaCallback", node, callback(std::move(function)));
    }

    /// The mark that gives this colour to what follows it.
    static std::string colorMark(Color3 color) {
        char mark[sizeof "<c rrggbbff>"];
        std::snprintf(mark, sizeof mark, "<c %02x%02x%02xff>", color.r, color.g, color.b);
        return mark;
    }

private:
    static HostRef host() { return HostRef::named("ZKHyperlinkText"); }
};
