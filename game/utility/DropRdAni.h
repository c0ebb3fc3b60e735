// A shower of coins or resources for a reward that was just collected. It ends by itself.
#pragma once

#include <memory>
#include <string_view>

#include "engine/Node.h"

class DropRdAni : public Node {
public:
    /// For the rewards that fall, a `RewardTypeConfig`; others fall without a look and a sound.
    static std::shared_ptr<DropRdAni> create(int rewardType);

    void onEnter() override;

private:
    void drop(Vec2 at);
    void dropPicture(Vec2 from);

    int rewardType_ = -1;
    std::string_view animation_;
    std::string_view sound_;
    bool started_ = false;
};
