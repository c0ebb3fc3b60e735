// A box that a score opens, with the way to it.
#pragma once

#include <memory>
#include <string>

#include "ConsumeActivityPointCell_ui.h"
#include "engine/ScrollView.h"

class GoldBoxHeadCell : public TableViewCell {
public:
    enum class Status { Locked, Claimable, Claimed };
    struct Row {
        int score = 0;
        std::string reward;
        /// The score of the box before.
        int lastScore = 0;
        int curScore = 0;
        Status status = Status::Locked;
    };

    void refreshCell(const Row& row);

    std::shared_ptr<ConsumeActivityPointCell_ui> ui;
};
