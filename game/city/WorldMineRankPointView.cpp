/*
 * Shows milestones as a strip of steps, each with a bar that fills from the previous threshold to
 * its own. Claiming sends a command with the step's index and changes nothing here; the owner
 * builds a new strip from updated milestones.
 */
#include "game/city/WorldMineRankPointView.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "WorldMineRankPointCell_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/command/WorldMineCommand.h"
#include "game/utility/Particles.h"

double WorldMineMilestone::progress() const {
    if (isReached()) return 1;
    // From 100 to 300, a score of 150 gives 50 / 200 = 0.25. Thresholds that do not rise give 0
    // instead of a division by zero.
    const double length = buttonReward - buttonRewardMin;
    return length > 0 ? std::clamp((myScore - buttonRewardMin) / length, 0.0, 1.0) : 0;
}

class WorldMineRankPointCell : public Layer {
public:
    void refreshCell(const WorldMineMilestone& milestone) {
        m_rewardId = milestone.buttonIndex;
        ui->m_curPointLbl->setString(CC_ITOA(milestone.buttonReward));
        ui->m_progress->setScaleX(static_cast<float>(milestone.progress()));
        ui->m_rewardSp->setVisible(!milestone.isGet);
        ui->m_rewardEmptySp->setVisible(milestone.isGet);
        // Clears the old effects first, or each refresh would pile up more. Only a reward that is
        // reached and not yet claimed glows.
        ui->node_particle->removeAllChildren();
        if (milestone.isGet || !milestone.isReached()) return;
        for (const char* effect : {"Feedback_2", "Feedback_3", "Feedback_4", "Feedback_1"}) {
            addParticle(*ui->node_particle, effect);
        }
    }
    void onClickGetReward() { std::make_shared<WorldMineGetRewardCommand>(m_rewardId)->send(); }

    std::shared_ptr<WorldMineRankPointCell_ui> ui;

private:
    int m_rewardId = 0;
};

std::shared_ptr<WorldMineRankPointView> WorldMineRankPointView::create(
    const std::vector<WorldMineMilestone>& milestones) {
    auto strip = std::make_shared<WorldMineRankPointView>();
    if (!WorldMineRankPointView_ui::create(*strip)) return nullptr;
    strip->ui->setTableViewDataSource<WorldMineRankPointCell>(strip->ui->m_stepList, milestones);
    return strip;
}
