// A reward of a chapter: an icon in the row of the task screen, or a line of the summary.
#pragma once

#include <functional>
#include <string>

#include "ChapterRewardCell_ui.h"
#include "ChapterRewardCell_v2_ui.h"
#include "engine/ScrollView.h"
#include "game/utility/RewardEntry.h"

/// Shows what an item is while the finger is on its icon.
class ChapterRewardCell : public TableViewCell {
public:
    struct Row {
        RewardEntry reward;
        /// True with the place in the window on a press, false on the release.
        std::function<void(bool isPressed, const RewardEntry& reward, Vec2 at)> touchFunc;
        /// A press counts only inside it.
        const Node* parent;
    };

    static std::shared_ptr<ChapterRewardCell> create(int idx);
    void refreshCell(const Row& row, int idx);

    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float x, float y) override { onTouchEnded(x, y); }

    std::shared_ptr<ChapterRewardCell_ui> ui;

private:
    Row row_;
};

class ChapterRewardCellV2 : public TableViewCell {
public:
    static std::shared_ptr<ChapterRewardCellV2> create(int idx);
    void refreshCell(const RewardEntry& reward, int idx);
    /// Shows what the item is, until the next press anywhere.
    void showDescription();

    std::shared_ptr<ChapterRewardCell_v2_ui> ui;

private:
    RewardEntry reward_;
};
