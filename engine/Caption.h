// What stands on a button: bold letters with a thin dark edge, readable on gold as on green.
#pragma once

#include "engine/Label.h"

inline void makeCaption(Label& label) {
    constexpr Color4 kEdge{42, 27, 18, 200};
    label.setFontName("bold");
    label.enableOutline(kEdge, 1);
}
