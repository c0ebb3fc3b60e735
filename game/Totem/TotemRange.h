// The area that a totem reaches.
#pragma once

#include "engine/Node.h"

/// Placed with its origin on the totem's tile.
class TotemRange : public Node {
public:
    explicit TotemRange(int range);
};
