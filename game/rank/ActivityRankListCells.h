// The rows of an event's ranking: players, and what their places win.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "ActivityRankListRankCell_ui.h"
#include "ActivityRankListRewardCell_ui.h"
#include "engine/ScrollView.h"
#include "game/utility/RewardEntry.h"

class ActivityRankListRankCell : public TableViewCell {
public:
    struct Row {
        std::string name;
        std::string value;
        bool isHidden;
        bool isOwn;
        /// The number of his kingdom, where it matters.
        std::string kingdom = {};
    };

    static std::shared_ptr<ActivityRankListRankCell> create(int idx);
    void refreshCell(const Row& row, int idx);

    std::shared_ptr<ActivityRankListRankCell_ui> ui;
};

class ActivityRankListRewardCell : public TableViewCell {
public:
    struct Row {
        /// The places that the next rows are for; empty for a reward.
        std::string title;
        RewardEntry reward = {};
        /// Shows or hides what an item is, at a point of the window.
        std::function<void(bool isPressed, const RewardEntry& reward, Vec2 at)> touchFunc = {};
        const Node* parent = nullptr;
    };

    static std::shared_ptr<ActivityRankListRewardCell> create(int idx);
    void refreshCell(const Row& row, int idx);

    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float x, float y) override { release({x, y}); }
    void onTouchCancelled(float x, float y) override { release({x, y}); }

    std::shared_ptr<ActivityRankListRewardCell_ui> ui;

private:
    void release(Vec2 at) const { row_.touchFunc(false, row_.reward, at); }

    Row row_;
    Vec2 pressedAt_;
};
