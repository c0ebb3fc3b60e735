/*
 * Makes the scroll area at least as high as the view, so a short text still starts at the top and
 * can't be dragged.
 */
#include "game/utility/ScrolledText.h"

#include <algorithm>

#include "engine/Label.h"
#include "engine/ScrollView.h"

void showScrolled(ScrollView& view, Label& text) {
    const Size area = view.getViewSize();
    const float height = std::max(area.height, text.getContentSize().height);
    view.setScrollSize({area.width, height});
    text.setPosition(0, height);
    view.setContentOffset(view.minContainerOffset());
    view.setDragEnabled(height > area.height);
}
