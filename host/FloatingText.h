// Texts that rise from a place on a screen and fade.
#pragma once

#include <string_view>

#include "engine/Node.h"
#include "host/HostObject.h"

namespace CCCommonUtilsForLua {

/// How the host lets a text rise: its own numbers.
enum class Rising : int { Gain = 2, Loss = 3 };

inline void flyUiResText(std::string_view text, Node& from, Vec2 offset, Color3 color, Rising way = Rising::Gain) {
    constexpr int kFont = 23;
    HostRef::named("CCCommonUtilsForLua")
        .call("flyUiResText", text, ref(&from), Array{offset.x, offset.y}, Array{color.r, color.g, color.b},
              static_cast<int>(way), kFont);
}

}  // namespace CCCommonUtilsForLua
