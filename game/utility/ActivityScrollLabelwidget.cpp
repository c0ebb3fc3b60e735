/*
 * Wraps a text to the width of an area and hands the label to a ScrollColumn, which is shown in a
 * widget of that area's size.
 */
#include "game/utility/ActivityScrollLabelwidget.h"

#include "game/utility/ScrollColumn.h"

std::shared_ptr<ActivityScrollLabelwidget> ActivityScrollLabelwidget::create(const std::string& text, Size area,
                                                                             HAlign align) {
    constexpr float kFontSize = 18, kMargin = 20;
    auto widget = std::make_shared<ActivityScrollLabelwidget>();
    widget->setContentSize(area);
    const auto label = Label::create(text, kFontSize);
    label->setColor({147, 122, 92});
    // Only the width is fixed, less the margin: an area 300 wide wraps at 280.
    label->setDimensions({area.width - kMargin, 0});
    label->setAlignment(align, VAlign::Top);
    const auto column = ScrollColumn::create();
    column->add(label);
    column->showIn(*widget);
    return widget;
}
