// Labels in the host's bitmap fonts.
#pragma once

#include <string_view>

#include "engine/Node.h"
#include "host/HostObject.h"

class CCLabelZKBMFont {
public:
    // The text comes before the font; both are string views, so swapping them still compiles.
    static NodePtr create3(std::string_view text, std::string_view font, float size) {
        return HostRef::named("CCLabelZKBMFont").call<NodePtr>("create3", text, font, size);
    }
};
