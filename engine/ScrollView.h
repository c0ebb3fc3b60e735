// Content larger than its view: free scrolling, and lists that keep only the cells in view.
#pragma once

#include <functional>
#include <vector>

#include "engine/Node.h"

enum class Direction : std::uint8_t { Horizontal, Vertical, Both };
enum class FillOrder : std::uint8_t { TopDown, BottomUp };

/// Shows a part of its container. The content offset is the container's position: (0, 0) shows its bottom left.
class ScrollView : public Node {
public:
    ScrollView();
    static std::shared_ptr<ScrollView> create(Size viewSize);

    Node* getContainer() const { return container_; }
    /// The size of the whole content, not of the view.
    Size getScrollSize() const { return container_->getContentSize(); }
    void setScrollSize(Size size);
    Size getViewSize() const { return Node::getContentSize(); }
    virtual void setViewSize(Size size);
    using Node::setContentSize;
    void setContentSize(Size size) override { setViewSize(size); }
    void setDirection(Direction direction) { direction_ = direction; }
    Direction getDirection() const { return direction_; }
    Vec2 getContentOffset() const { return container_->getPosition(); }
    /// Taken as given, also beyond the ends, unless the view doesn't bounce.
    void setContentOffset(Vec2 offset, bool animated = false);
    void setContentOffsetInDuration(Vec2 offset, float seconds);
    /// With content shorter than the view the lowest offset lies above the highest.
    Vec2 minContainerOffset() const;
    Vec2 maxContainerOffset() const;
    /// The nearest offset that leaves no gap; content shorter than the view rests where it starts.
    virtual Vec2 limited(Vec2 offset) const;
    void setBounceable(bool bounceable) { bounceable_ = bounceable; }
    /// Whether the player may drag. Buttons and taps inside go on working.
    void setDragEnabled(bool enabled) { dragEnabled_ = enabled; }
    bool isDragging() const { return dragging_; }

    std::function<void()> scrolled;

    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch& touch) override;
    void onExit() override;

protected:
    virtual void didScroll() {
        if (scrolled) scrolled();
    }
    virtual void tapped(Vec2) {}
    void prepare() override;
    /// Ends whatever moves the content by itself.
    void stopMoving();

private:
    bool movesAlong(bool horizontal) const {
        return direction_ == Direction::Both || (direction_ == Direction::Horizontal) == horizontal;
    }
    void moveTo(Vec2 offset);
    void startTicking();
    void tick(float dt);
    void glide(float dt);

    Node* container_;
    Direction direction_ = Direction::Both;
    Vec2 velocity_;
    Vec2 reported_;  ///< offset that was last told to didScroll
    Vec2 sampled_;   ///< offset at the last frame of a drag
    int timer_ = 0;
    int touch_ = -1;
    bool bounceable_ = true;
    bool dragEnabled_ = true;
    bool dragging_ = false;
    bool gliding_ = false;
    bool tapPossible_ = false;
};

/// One row of a table view; reused for another row when it leaves the view.
class TableViewCell : public Node {
public:
    static std::shared_ptr<TableViewCell> create() { return std::make_shared<TableViewCell>(); }

    int getIdx() const { return idx_; }
    void setIdx(int idx) { idx_ = idx; }

private:
    int idx_ = -1;
};

/// A list of any length that holds only the cells in view. It asks `source` for what it shows.
class TableView : public ScrollView {
public:
    struct Source {
        std::function<int()> count;
        std::function<Size(int idx)> size;
        /// Fills a cell for the row: take one with dequeueCell first, make a new one when there is none.
        std::function<std::shared_ptr<TableViewCell>(int idx)> cell;
        std::function<void(TableViewCell&)> touched;
        std::function<void(TableViewCell&)> willRecycle;
    };

    TableView();
    static std::shared_ptr<TableView> create(Size viewSize, Direction direction = Direction::Vertical);

    Source source;
    /// Every cell has this size when `source.size` is not given: the quick way for long lists.
    void setCellSize(Size size) { cellSize_ = size; }

    void setVerticalFillOrder(FillOrder order);
    FillOrder getVerticalFillOrder() const { return order_; }
    /// Asks everything again and starts at the first cell.
    void reloadData();
    /// Asks everything again and stays where it is.
    void refreshData();
    std::shared_ptr<TableViewCell> dequeueCell();
    /// The cell that shows the row now, or nothing.
    TableViewCell* cellAtIndex(int idx) const;
    int getCellCount() const { return count_; }
    /// The cells in view, by row.
    const std::vector<std::shared_ptr<TableViewCell>>& getCellsInView() const { return used_; }
    /// Scrolls so that the row is in view.
    void showCell(int idx, bool animated = false);
    void setViewSize(Size size) override;
    Vec2 limited(Vec2 offset) const override;

protected:
    void didScroll() override;
    void tapped(Vec2 world) override;

private:
    bool isHorizontal() const { return getDirection() == Direction::Horizontal; }
    /// How far the view lies from the first cell, along the list.
    float scrolledBy() const;
    Vec2 offsetFor(float scrolledBy) const;
    float total() const;
    float startOf(int idx) const;
    float lengthOf(int idx) const;
    int indexAt(float along) const;
    void layOut(bool keepOffset);
    void updateCells();
    void place(TableViewCell& cell, int idx) const;
    void recycle(const std::shared_ptr<TableViewCell>& cell);

    FillOrder order_ = FillOrder::TopDown;
    Size cellSize_;
    int count_ = 0;
    std::vector<float> ends_;
    std::vector<std::shared_ptr<TableViewCell>> used_;
    std::vector<std::shared_ptr<TableViewCell>> free_;
    bool loaded_ = false;
    bool updating_ = false;
};
