// The milestones of the player's own score: a strip of steps, each with a reward to claim.
#pragma once

#include <memory>
#include <vector>

#include "WorldMineRankPointView_ui.h"

struct WorldMineMilestone {
    /// Its position, counted from 0.
    int buttonIndex = 0;
    double buttonReward = 0;
    /// The threshold before it.
    double buttonRewardMin = 0;
    bool isGet = false;
    double myScore = 0;

    bool isReached() const { return myScore >= buttonReward; }
    /// How far the player is from the last threshold to this one, up to 1.
    double progress() const;
};

class WorldMineRankPointView : public Layer {
public:
    static std::shared_ptr<WorldMineRankPointView> create(const std::vector<WorldMineMilestone>& milestones);

    std::shared_ptr<WorldMineRankPointView_ui> ui;
};
