// The look of art that is not there: quiet shapes that tell a button from a panel, a bar or an icon.
#pragma once

#include <initializer_list>
#include <string_view>

#include "engine/Canvas.h"
#include "engine/Node.h"
#include "engine/Texture.h"

/// A shape that stretches over its area, and a sign that keeps its proportions in the middle of it. Either may be missing.
struct StandInLook {
    const Texture* shape = nullptr;
    Insets insets;
    const Texture* sign = nullptr;
    float signSize = 0;        ///< share of the area that it fills, as far as its proportions let it
    bool pointsAside = false;  ///< left or right, which is the other way round on a screen that reads from the right
};

namespace standIns {

/// True when the name has one of the words. Short ones have to stand by themselves ("di" in "list_di2", not in
/// "audio"), or only to end a word of the name when they are marked with "*" ("listbg2" has "*bg").
bool hasWord(std::string_view name, std::initializer_list<std::string_view> words);

/// Told from the words of a picture's name.
StandIn kindOf(std::string_view name);
Size sizeOf(std::string_view name, StandIn kind);

/// Painted when it is first asked for and kept; the reference stays valid.
const StandInLook& lookOf(std::string_view name, StandIn kind);

/// Draws a frame without its sign, for what has a text in its place.
void drawShape(Canvas& canvas, const Paint& paint, const SpriteFrame& frame, Rect area, StandIn as, bool gray);

/// A soft light and a person, for effects and figures.
const Texture& glow();
const Texture& figure();

}  // namespace standIns
