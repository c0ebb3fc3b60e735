// The colours of texts, by what they say. Layouts write their names: color="muted".
#pragma once

#include <string_view>

#include "engine/Geometry.h"

namespace colors {

constexpr Color3 kHeading{255, 232, 190};
constexpr Color3 kText{240, 226, 198};
constexpr Color3 kMuted{205, 191, 166};
constexpr Color3 kGood{143, 226, 112};
constexpr Color3 kLacking{255, 138, 112};  ///< too little, too late, or refused
constexpr Color3 kPrice{255, 210, 87};     ///< also what a thing is worth
constexpr Color3 kInk{58, 36, 20};         ///< on parchment and other light grounds

constexpr Color3 kWhite{255, 255, 255}, kRed{255, 0, 0}, kGreen{0, 255, 0};

struct Named {
    std::string_view name;
    Color3 color;
};
constexpr Named kNamed[] = {{"heading", kHeading}, {"text", kText},   {"muted", kMuted}, {"good", kGood},
                            {"lacking", kLacking}, {"price", kPrice}, {"ink", kInk}};

}  // namespace colors
