// Nodes of different heights in a scroll view, one below the other.
#pragma once

#include <vector>

#include "engine/Node.h"

class ScrollView;

/// In place of what was there, with the first one in view. They are anchored at their bottom left.
void stackRows(ScrollView& view, const std::vector<NodePtr>& rows, float gap = 0);
