// A section of a mail: a heading over rows that are stacked downwards. Its top is at its own origin.
#pragma once

#include <string>

#include "MailCommonBg_ui.h"

class MailCommonBg : public Layer {
public:
    static std::shared_ptr<MailCommonBg> create(const std::string& title, const std::string& leftCaption = {},
                                                const std::string& rightCaption = {});

    void appendChild(const NodePtr& row, float height);
    /// A row, if there is one, at its own height.
    void append(const NodePtr& row) {
        if (row) appendChild(row, row->getContentSize().height);
    }
    float getTotalHeight() const;
    /// The background behind the rows.
    void showBg();

    std::shared_ptr<MailCommonBg_ui> ui;

private:
    /// Where the next row's top comes: 0 or negative.
    float height_ = 0;
};
