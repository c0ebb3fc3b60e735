// A reward of a chapter: an icon in the row of the task screen, or a line of the summary.
#pragma once

#include <functional>

#include "ChapterRewardCell_ui.h"
#include "ChapterRewardCell_v2_ui.h"
#include "engine/FollowsDrags.h"
#include "engine/ScrollView.h"
#include "game/utility/RewardEntry.h"

/// Shows what an item is while the finger is on its icon.
class ChapterRewardCell : public TableViewCell, public FollowsDrags {
public:
    struct Row {
        RewardEntry reward;
        /// True with the place in the window on a press, false on the release.
        std::function<void(bool isPressed, const RewardEntry& reward, Vec2 at)> touchFunc;
        /// A press counts only inside it.
        const Node* parent;
    };

    static std::shared_ptr<ChapterRewardCell> create();
    void refreshCell(const Row& row);

    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float x, float y) override { onTouchEnded(x, y); }
    /// Scrolled out of view, it no longer hears of the release.
    void onExit() override;

    std::shared_ptr<ChapterRewardCell_ui> ui;

private:
    Row row_;
    bool isPressed_ = false;
};

/// Tells what the item is once the finger that pressed it lets go, until the next press anywhere.
class ChapterRewardCellV2 : public TableViewCell, public FollowsDrags {
public:
    static std::shared_ptr<ChapterRewardCellV2> create();
    void refreshCell(const RewardEntry& reward);

    bool onTouchBegan(float x, float y) override { return isPointInside({x, y}); }
    void onTouchEnded(float x, float y) override;

    std::shared_ptr<ChapterRewardCell_v2_ui> ui;

private:
    RewardEntry reward_;
};
