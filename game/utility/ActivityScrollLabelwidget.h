// A block of text: in the middle of its area when it fits, scrolling when it doesn't.
#pragma once

#include <memory>
#include <string>

#include "engine/Label.h"

class ActivityScrollLabelwidget : public Node {
public:
    static std::shared_ptr<ActivityScrollLabelwidget> create(const std::string& text, Size area,
                                                             HAlign align = HAlign::Center);
};
