/*
 * Lowers a dialog by the room that its list leaves free, then scrolls the list to its first row.
 * The way from the panel down to the list is walked recursively: each node on it shrinks by the
 * same amount, and what stands above or behind the list follows.
 */
#include "game/utility/FitPanel.h"

#include <algorithm>

#include "engine/ScrollView.h"

namespace {

bool holds(const Node& node, const Node* part) {
    while (part && part != &node) part = part->getParent();
    return part != nullptr;
}

/// What stands above the part comes down, what lies behind it shrinks too.
void lowerPanel(Node& panel, Node& part, float by) {
    if (by <= 0) return;
    const Vec2 foot = panel.convertToNodeSpace(part.nodeToWorld().apply({0, 0}));
    const float top = foot.y + part.getContentSize().height;
    for (const NodePtr& child : panel.getChildren()) {
        const Rect before = child->getBoundingBox();
        // With the list from 100 to 700 and `by` 200, a background from 0 to 800 shrinks to 600, a
        // title at 720 moves to 520, and a button at 20 stays.
        const bool isBehind = before.y <= foot.y && before.y + before.height >= top;
        if (holds(*child, &part)) {
            if (child.get() != &part) lowerPanel(*child, part, by);
            else part.setContentSize({part.getContentSize().width, part.getContentSize().height - by});
        } else if (isBehind) {
            child->setContentSize({child->getContentSize().width, child->getContentSize().height - by});
        } else {
            if (before.y >= foot.y) child->setPositionY(child->getPositionY() - by);
            continue;
        }
        // A child that shrank keeps its foot where it was.
        child->setPositionY(child->getPositionY() + before.y - child->getBoundingBox().y);
    }
    panel.setContentSize({panel.getContentSize().width, panel.getContentSize().height - by});
}

}  // namespace

void fitPanel(Node& panel, ScrollView& list, float least) {
    const float rows = list.getScrollSize().height;
    if (rows <= 0 && least <= 0) return;
    // More rows than fit give a negative amount, which leaves the panel as it is.
    lowerPanel(panel, list, list.getViewSize().height - std::max(rows, least));
    list.setContentOffset(list.minContainerOffset());
}
