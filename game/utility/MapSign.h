// Names and marks on the world map, for the buildings of the neutral land.
#pragma once

#include <memory>
#include <string>

#include "engine/Label.h"
#include "engine/Node.h"

/// A building's picture over `tiles` tiles, standing `below` its tile's middle, in a node of its own. `spare` stands in for
/// a frame that is missing.
NodePtr createBuilding(const std::string& frame, const std::string& spare, int tiles, float below = 0);
/// A text on the layer of the labels; nothing without that layer.
std::shared_ptr<Label> addMapLabel(const std::string& text, Vec2 place, int tileIndex);
/// The strip behind it, as a part of the building and as high as its lines.
void addLabelStrip(Node& building, Vec2 place, int lines = 1);
