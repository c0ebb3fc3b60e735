// A heart that fills with a dragon's friendship.
#pragma once

#include "engine/Node.h"

class DragonHeart : public Node {
public:
    static constexpr Size kSize{240, 204};

    static std::shared_ptr<DragonHeart> create();
    /// Empty for a limit of 0.
    void show(double friendship, double limit);

private:
    Node* clipNode_ = nullptr;
    Node* surface_ = nullptr;
};
