// An endless carousel: pages that fill their view one at a time, with the first following the last.
#pragma once

#include "game/utility/TableViewExt.h"

/// With more than one item, a copy of the last one stands before the first and a copy of the first after the last:
/// items are counted without these copies, positions with them.
class TableViewCircle : public TableViewExt {
public:
    struct Param : TableViewExt::Param {
        /// The page that is shown now: at the start, after a drag and after a step.
        std::function<void(TableViewCell* cell, int item)> cellMoveEvent;
        std::function<void(TableViewCell& cell, int item)> cellTouchedEvent;
    };

    static std::shared_ptr<TableViewCircle> create(Param param);
    static TableViewCircle* addTo(Node& place, Param param, std::string_view name = {}) {
        return put<TableViewCircle>(place, std::move(param), name);
    }

    /// Asks the count again and goes back to item 0.
    void reloadData() override;
    void resetListByNumChange(int num) override;

    /// Shows an item. -1 and the count lead over the ends. `isAnim` true means at once, without a glide.
    void moveNextCell(int cellIndex, bool isAnim = false);
    /// Off, the player can neither drag nor tap, and a drag under way is over; `moveNextCell` still works.
    void setTableTouchEnabled(bool enabled);
    int getItemCount() const { return items_; }
    /// The player's finger is on it.
    bool isHeld() const { return phase_ == Phase::Pressed; }
    /// The item that a cell shows.
    int itemOf(const TableViewCell& cell) const { return itemAt(cell.getIdx()); }

    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch& touch) override;
    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float x, float y) override;
    void onExit() override;
    void onCleanup() override { rest(); }

private:
    enum class Phase : std::uint8_t { Idle, Pressed, Settling };

    bool isHorizontal() const { return getDirection() == Direction::Horizontal; }
    float pageLength() const { return isHorizontal() ? pageSize_.width : pageSize_.height; }
    int itemAt(int position) const;
    Vec2 offsetOf(int position) const;
    int positions() const { return items_ > 1 ? items_ + 2 : items_; }
    void reInit();
    void drag(Vec2 at);
    void release(Vec2 at);
    void settleLater(int position, float delay);
    void settle(int position);
    /// Back to the page that was told last, at once.
    void rest();
    void tap(Vec2 world);

    std::function<int()> askCount_;
    std::function<void(TableViewCell*, int)> moved_;
    std::function<void(TableViewCell&, int)> touched_;
    Size pageSize_;
    int items_ = 0;
    int shown_ = 0;  ///< position
    Phase phase_ = Phase::Idle;
    int finger_ = 0;
    Vec2 pressedAt_;
    Vec2 pressedOffset_;
    bool hasMoved_ = false;
    bool onButton_ = false;
};
