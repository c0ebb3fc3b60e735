// One item of the list that shows what a new level of the castle brings.
#pragma once

#include <functional>
#include <optional>

#include "NewbeeCastlePopupCell_ui.h"
#include "engine/ScrollView.h"
#include "game/utility/LibaoCommonFunc.h"

class NewbeeCastlePopupCell : public TableViewCell {
public:
    struct Row {
        ItemData item;
        /// Shows the item's description at a point of the window, or hides it.
        std::function<void(bool show, const Row& row, Vec2 at)> touchFunc;
        /// Only presses inside this node count.
        const Node* parent = nullptr;
    };

    static std::shared_ptr<NewbeeCastlePopupCell> create(int idx);
    void refreshCell(const Row& row, int idx);

    bool onTouchBegan(float x, float y) override;
    void touchMoved(const Touch& touch) override {
        if (touch.dragged) hideTip(touch.location);
    }
    void onTouchEnded(float x, float y) override { hideTip({x, y}); }
    void onTouchCancelled(float x, float y) override { hideTip({x, y}); }

    std::shared_ptr<NewbeeCastlePopupCell_ui> ui;

private:
    void hideTip(Vec2 at);

    Row row_;
    /// The row whose description shows.
    std::optional<Row> shown_;
};
