// An item that a dragon gets or brings home.
#pragma once

#include <functional>

#include "DragonItemCell_ui.h"
#include "engine/ScrollView.h"
#include "game/utility/RewardEntry.h"

class DragonItemCell : public TableViewCell {
public:
    struct Row {
        RewardEntry item;
        /// For one that can be picked: it has its name below.
        std::function<void()> picked = {};
        bool isSelected = false;
    };

    static std::shared_ptr<DragonItemCell> create();
    void refreshCell(const Row& row);

    bool onTouchBegan(float x, float y) override { return row_.picked && isPointInside({x, y}); }
    bool isTap(const Touch& touch) const override { return touch.stayedWithin(Touch::kScrolls); }
    void onTap(float, float) override;

    std::shared_ptr<DragonItemCell_ui> ui;

private:
    Row row_;
};
