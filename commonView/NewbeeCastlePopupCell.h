// A row of the rewards that a castle's new level brings.
#pragma once

#include <functional>
#include <optional>

#include "NewbeeCastlePopupCell_ui.h"
#include "game/utility/RewardEntry.h"

/// Its tip shows while a finger rests on it.
class NewbeeCastlePopupCell : public Layer {
public:
    struct Row {
        RewardEntry reward;
        /// Shows the row's tip at that point of the window, or hides it. Without it presses go on to others.
        std::function<void(bool shows, const Row& row, Vec2 at)> touchFunc;
        /// Presses outside this node don't count.
        Node* parent = nullptr;
    };

    static std::shared_ptr<NewbeeCastlePopupCell> create();
    void refreshCell(const Row& row);

    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float x, float y) override { hideTip({x, y}); }
    void onTouchCancelled(float x, float y) override { hideTip({x, y}); }

    std::shared_ptr<NewbeeCastlePopupCell_ui> ui;

private:
    void hideTip(Vec2 at);

    Row row_;
    /// Whose tip shows: the cell may get another row under the finger.
    std::optional<Row> pressed_;
    Vec2 pressedAt_;
};
