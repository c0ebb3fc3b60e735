// Texts and pictures one below the other: in the middle of their area when they fit, scrolling when they don't.
#pragma once

#include <memory>

#include "engine/Label.h"

class ScrollColumn : public Node {
public:
    static std::shared_ptr<ScrollColumn> create() { return std::make_shared<ScrollColumn>(); }

    /// Puts `node` below what there is. Its x counts from the column's middle line.
    void add(const NodePtr& node, float gapBelow = 0);
    void addGap(float height) { height_ += height; }
    float height() const { return height_; }
    /// The column becomes a child of `area`, with its top in view. A short one rests where `rest` says.
    void showIn(Node& area, VAlign rest = VAlign::Center);

private:
    float height_ = 0;
};
