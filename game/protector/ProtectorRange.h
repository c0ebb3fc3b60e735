// The border of the area that a guardian protects.
#pragma once

#include "engine/Node.h"

/// Placed with its origin on the guardian's tile.
class ProtectorRange : public Node {
public:
    explicit ProtectorRange(int range);
};
