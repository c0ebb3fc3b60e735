// What a press shows while the finger rests: an item's name, and what it does.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/Geometry.h"

class Node;

struct ItemTip {
    std::string name;
    std::string text;
    enum class Place : std::uint8_t {
        AtFinger,
        InMiddle,     ///< in the middle of the popup, as high as the finger
        AbovePressed  ///< above what is pressed
    };
    Place place = Place::AtFinger;
    std::optional<Color3> color = {};
    /// How far the finger may go before it ends; nothing when it may go anywhere on what is pressed.
    std::optional<float> reach = 20;
    /// How high it stands above the middle of what is pressed.
    float lift = 50;
    /// How high one in the middle stands above the finger.
    float above = 0;
    /// How wide the middle of the popup is that it keeps to; 0 for nearly all of it.
    float room = 0;
};

/// The name and the description of an item's configuration, in the middle of the popup.
ItemTip goodsTip(const std::string& itemId);
/// Presses on `pressed` show it, and no longer what they showed before; without a tip they show nothing. Lists under it go on
/// scrolling.
void setItemTip(Node& pressed, std::optional<ItemTip> tip);
