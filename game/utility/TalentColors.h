// The colours of the three trees of talents: a tab's texts while its tree is shown and otherwise, and the tree's ground.
#pragma once

#include <array>

#include "engine/Geometry.h"

struct TalentColors {
    Color3 shown, other, ground;
};

constexpr std::array<TalentColors, 3> kTalentColors{{{{225, 52, 52}, {102, 52, 50}, {255, 124, 59}},
                                                     {{0, 182, 227}, {47, 91, 96}, {59, 222, 255}},
                                                     {{157, 227, 0}, {74, 106, 25}, {98, 255, 59}}}};
