// The titled strips of items on the pages of events.
#pragma once

#include <memory>
#include <string>

#include "engine/Node.h"

class ActivityShowCellModel_ui;
class ActivityShowCellView_ui;
class ActivityShowCellView;

/// What a page puts into its strips. Cells are counted from 0.
class ActivityShowCellViewDelegate {
public:
    static constexpr float kCellWidth = 89;

    virtual ~ActivityShowCellViewDelegate() = default;
    virtual float cellWidth(const ActivityShowCellView&) const { return kCellWidth; }
    virtual int cellCount(const ActivityShowCellView&) const = 0;
    /// Nothing leaves a gap.
    virtual NodePtr createCellAtIdx(const ActivityShowCellView&, int idx) const = 0;
};

/// A row of cells around the strip's middle, below a title. It is as wide as a page and doesn't scroll.
class ActivityShowCellView : public Node {
public:
    static std::shared_ptr<ActivityShowCellView> create(const ActivityShowCellViewDelegate& delegate);

    void setTitle(const std::string& title);
    void reloadData();

    std::shared_ptr<ActivityShowCellView_ui> ui;

private:
    const ActivityShowCellViewDelegate* delegate_ = nullptr;
    float originMountY_ = 0;
    float originTitleY_ = 0;
};

/// The usual cell: an icon on a frame, with a count. It is placed by its origin.
class ActivityShowCellModel : public Node {
public:
    /// What is empty isn't drawn.
    struct Look {
        std::string icon = {};
        std::string count = {};
        std::string frame = {};
    };
    static std::shared_ptr<ActivityShowCellModel> create(const Look& look);
    /// For pictures that are larger than the usual ones.
    void setSprSize(float size);

    std::shared_ptr<ActivityShowCellModel_ui> ui;

protected:
    /// For cells that derive from it.
    bool build(const Look& look);
};

/// An item that can be won; a press tells what it is.
std::shared_ptr<ActivityShowCellModel> createRewardCell(const std::string& itemId, const std::string& frame);
