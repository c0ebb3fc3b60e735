// What the entries of the main screen are drawn from.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/Label.h"
#include "engine/Node.h"

namespace hudParts {

constexpr Size kEntry{90, 80};
constexpr Vec2 kMiddle{kEntry.width / 2, kEntry.height / 2};

/// A picture whose longer side measures `size`, whatever the host's art measures; nothing when the host lacks it.
NodePtr addPicture(Node& to, std::string_view frame, float size, Vec2 at = kMiddle);
/// A picture at a share of what its art measures; nothing when the host lacks it.
NodePtr addScaled(Node& to, std::string_view frame, float scale, Vec2 at = kMiddle);
/// An event's picture on its ground; without a frame the other one, from common sheets. False when there is neither.
bool addEventPicture(Node& to, const std::string& frame, std::string_view otherwise, int sheets);
/// The entries on the top edge are small.
constexpr float kTopEdgeScale = 0.6f;
/// With its middle there; `name` is that of its ground.
void placeOnTopEdge(Node& entry, Vec2 at, float side, std::string_view name);
/// What a frame's art measures when it is stretched.
Size stretched(std::string_view frame, float widthScale);
/// A strip with a line of text, across the foot of an entry; as large as its art unless it has a size.
struct Strip {
    NodePtr node;
    std::shared_ptr<Label> label;
};
Strip addStrip(Node& to, std::string_view frame, Vec2 at, const std::string& text = {}, Size size = {},
               float fontSize = 16);
/// A green mark with a number in it, hidden at first.
Strip addBadge(Node& to, Vec2 at, float scale, float fontSize);

}  // namespace hudParts
