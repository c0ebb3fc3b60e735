// What figures of events in the city are made of.
#pragma once

#include <string_view>

#include "engine/Node.h"

/// The angel of the downloaded pack, looking to the left; nothing while the pack isn't there.
NodePtr createAngel();
/// A square above the figure's foot that takes its touches.
Node* addFigureArea(Node& figure, float side, float y);
/// A picture that stands at that height; nothing when there is none.
NodePtr addFigurePicture(Node& figure, std::string_view frame, float y, float scale);
