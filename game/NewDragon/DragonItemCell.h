// An item that a dragon gets or brings home.
#pragma once

#include "DragonItemCell_ui.h"
#include "engine/ScrollView.h"
#include "game/utility/LibaoCommonFunc.h"

class DragonItemCell : public TableViewCell {
public:
    struct Row {
        RewardEntry item;
        bool isNamed = false;
        bool isSelected = false;
    };

    static std::shared_ptr<DragonItemCell> create(int idx);
    void refreshCell(const Row& row, int idx);

    std::shared_ptr<DragonItemCell_ui> ui;
};
