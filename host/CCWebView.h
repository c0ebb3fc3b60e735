// The host's browser inside the game.
#pragma once

#include <string_view>

#include "engine/Browser.h"
#include "engine/Node.h"
#include "host/HostObject.h"

/// Hidden until it is shown. It lies over everything, and goes with `parent`.
class CCWebView : public HostRef {
public:
    using HostRef::HostRef;

    static CCWebView create(Vec2 origin, Size size, Node* parent) {
        return HostRef::named("CCWebView")
            .call<CCWebView>("create", Array{origin.x, origin.y}, Array{size.width, size.height}, ref(parent));
    }
    void loadUrl(std::string_view address) const {
        if (browser::isWebAddress(address)) call("loadUrl", address);
    }
    void setVisible(bool isVisible) const { call("setVisible", isVisible ? 1 : 0); }
};
