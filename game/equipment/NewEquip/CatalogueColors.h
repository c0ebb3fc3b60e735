// How the catalogue writes qualities and effects, and the choice of a colour.
#pragma once

#include <optional>
#include <string>

#include "engine/Geometry.h"
#include "host/Notification.h"

/// A colour of the bar was tapped: its `colorState`.
constexpr Notification kColorClicked{"NEWEQUIP_COLOR_CLICKED"};

/// For a quality of 0 to 5; nothing for any other.
std::optional<Color3> qualityColor(int quality);
/// With two decimals, between the effect's sign and its unit.
std::string effectValue(const std::string& effect, double value);
