// A row of the achievements: the current step of a chain with its stars, its progress and its rewards.
#pragma once

#include <cmath>
#include <memory>
#include <string>

#include "AchieveNodeViewCell_ui.h"
#include "engine/Node.h"
#include "host/AchievementController.h"
#include "host/GameController.h"

class AchieveNodeViewCell : public Layer {
public:
    static constexpr float kFolded = 250, kUnfolded = 395;
    static std::shared_ptr<AchieveNodeViewCell> create();
    static Size sizeOf(const std::string& groupId) {
        const AchievementInfo info = AchievementController::info(groupId);
        return info ? Size{634, info.getOpen() ? kUnfolded : kFolded} : Size{};
    }

    void refreshCell(const std::string& groupId);
    void onRewardClick();
    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override { return std::fabs(touch.way().y) < 30; }
    void onTap(float x, float y) override;

    std::shared_ptr<AchieveNodeViewCell_ui> ui;

private:
    AchievementInfo info() const { return AchievementController::info(groupId_); }
    void showRewards(const AchievementInfo& info);
    void showProgress(const AchievementInfo& info);
    void resetStarNode(const AchievementInfo& info);
    void showTime();

    std::string groupId_;
    /// Over the reward button.
    WaitInterface waiting_;
};
