/*
 * Stacks nodes downwards from the column's origin, with height_ as the running depth, then wraps
 * the column in a scroll view. Nodes are added before showIn, which measures height_ once.
 */
#include "game/utility/ScrollColumn.h"

#include <algorithm>

#include "engine/ScrollView.h"

void ScrollColumn::add(const NodePtr& node, float gapBelow) {
    const float height = node->getContentSize().height * node->getScaleY();
    // Puts the node's top edge at -height_ whatever its anchor: at depth 100, a node 40 high
    // anchored at 0.5 gets y -120.
    node->setPositionY(-height_ - height * (1 - node->getAnchorPoint().y));
    addChild(node);
    height_ += height + gapBelow;
}

void ScrollColumn::showIn(Node& area, VAlign rest) {
    const Size size = area.getContentSize();
    const float content = std::max(height_, size.height);
    const auto scroll = ScrollView::create(size);
    scroll->setDirection(Direction::Vertical);
    scroll->setBounceable(false);
    scroll->setScrollSize({size.width, content});
    setPosition(size.width / 2, rest == VAlign::Top ? content : (content + height_) / 2);
    scroll->getContainer()->addChild(ref(this));
    scroll->setContentOffset({0, size.height - content});
    area.addChild(scroll);
}
