// The look of art that is not there: quiet shapes that tell a button from a panel, a bar or an icon.
#pragma once

#include <string_view>

#include "engine/Canvas.h"
#include "engine/Texture.h"

/// A shape that stretches over its area, and a sign that keeps its proportions in the middle of it. Either may be missing.
struct StandInLook {
    const Texture* shape = nullptr;
    Insets insets;
    const Texture* sign = nullptr;
    float signSize = 0;  ///< share of the shorter side
};

namespace standIns {

/// Told from the words of a picture's name.
StandIn kindOf(std::string_view name);
Size sizeOf(StandIn kind);

/// Painted when it is first asked for and kept; the reference stays valid.
const StandInLook& lookOf(std::string_view name, StandIn kind);

/// A soft light and a person, for effects and figures.
const Texture& glow();
const Texture& figure();

}  // namespace standIns
