// The VIP levels as markers on a line, which is filled up to the player's own; a tap on one leads to its page.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/Node.h"

class VipLevelStrip : public Node {
public:
    struct Levels {
        int count = 0;
        int reached = 0;
        bool areSvip = false;
    };
    static std::shared_ptr<VipLevelStrip> create(Size size, const Levels& levels,
                                                 std::function<void(int level)> tapped);

    /// Marks the level that is looked at; 0 for none of them.
    void choose(int level);

private:
    std::vector<Node*> markers_;
    NodePtr ring_;
};
