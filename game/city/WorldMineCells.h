// The rows of the neutral land's score lists.
#pragma once

#include <cmath>
#include <memory>
#include <string>

#include "WorldMineRewardCell_Lua_ui.h"
#include "WorldMineScoreCell_Lua_ui.h"
#include "game/utility/RewardEntry.h"
#include "host/Notification.h"

/// A group's title was tapped; the object is its number, counted from 1.
constexpr Notification kWorldMineGroupTapped{"world.mine.reward.switch"};

/// One place of the ranking.
class WorldMineScoreCell : public Layer {
public:
    struct Row {
        std::string name;
        std::string score;
    };

    static std::shared_ptr<WorldMineScoreCell> create();
    void refreshCell(const Row& row, int index);

    std::shared_ptr<WorldMineScoreCell_Lua_ui> ui;
};

/// The title of a group, the line above some rewards, or one of these.
class WorldMineRewardCell : public Layer {
public:
    struct Row {
        /// A title's group, counted from 1; 0 for other rows.
        int group = 0;
        bool isOpen = false;
        /// Of a title and of a line above rewards; rewards have none.
        std::string text = {};
        RewardEntry reward = {};
    };

    static std::shared_ptr<WorldMineRewardCell> create();
    void refreshCell(const Row& row);

    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override {
        return std::fabs(touch.way().x) <= 18 && std::fabs(touch.way().y) <= 18;
    }
    void onTap(float, float) override;

    std::shared_ptr<WorldMineRewardCell_Lua_ui> ui;

private:
    void showReward(const RewardEntry& reward);

    int m_titleIndex = -1;
};
