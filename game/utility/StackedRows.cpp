/*
 * Measures all rows before placing any, because y counts up from the bottom and the first row's
 * top is the total height.
 */
#include "game/utility/StackedRows.h"

#include "engine/ScrollView.h"

void stackRows(ScrollView& view, const std::vector<NodePtr>& rows, float gap) {
    const Size area = view.getViewSize();
    // Starting at -gap cancels the gap after the last row: heights 50 and 30 with gap 10 give 90.
    float height = rows.empty() ? 0 : -gap;
    for (const NodePtr& row : rows) height += row->getContentSize().height + gap;
    view.getContainer()->removeAllChildren();
    view.setScrollSize({area.width, height});
    float top = height;
    for (const NodePtr& row : rows) {
        const Size size = row->getContentSize();
        row->setPosition((area.width - size.width) / 2, top - size.height);
        view.getContainer()->addChild(row);
        top -= size.height + gap;
    }
    view.setContentOffset({0, area.height - height});
}
