/*
 * While help is on, swaps clearly red or green colours for orange or blue and keeps their alpha.
 */
#include "engine/ColorVision.h"

namespace {

constexpr int kStrong = 60;
constexpr Color3 kForRed{255, 172, 64}, kForGreen{122, 190, 255};

bool helped = false;

}  // namespace

void colorVision::setHelped(bool isHelped) { helped = isHelped; }

Color4 colorVision::shown(Color4 color) {
    if (!helped) return color;
    const int red = color.r, green = color.g, blue = color.b;
    const auto as = [&](Color3 other) { return Color4{other.r, other.g, other.b, color.a}; };
    // The lead must be more than 60: red 200 over green 140 stays, 201 changes.
    if (red > green + kStrong && red > blue + kStrong) return as(kForRed);
    if (green > red + kStrong && green > blue + kStrong) return as(kForGreen);
    return color;
}
