// The heart that fills with a dragon's friendship, from the bottom up.
#pragma once

#include "engine/Node.h"

class DragonHeart : public Node {
public:
    /// Put into the middle of the foot of `frame`, which has the empty heart's size.
    static DragonHeart* addTo(Node& frame);

    void show(double friendship, double limit);

private:
    Node* edge_ = nullptr;
};
