// What a forged piece of each colour brings: the lines of the forge's descriptions.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/Geometry.h"

/// A title when it has no value.
struct ForgeLine {
    std::string dialog1;
    std::string dialog2 = {};
    Color3 ecolor;
    std::optional<Color3> ecolor2 = {};
};

struct ForgeProperties {
    std::vector<ForgeLine> lines = {};
    /// The lists of its random attributes don't match: `lines` ends there.
    bool isBroken = false;
    /// No variant of that colour is known.
    bool isUnknown = false;
    /// Takes no drawing, and has no random attributes to explain.
    bool isPlain = false;
    /// How many random attributes it gets.
    int randomCount = 0;
};

/// `color` from 1 (white) to 6 (golden); `drawingId` 0 for none.
ForgeProperties forgeProperties(int itemId, int color, int drawingId);
