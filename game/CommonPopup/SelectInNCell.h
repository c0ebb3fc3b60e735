// A reward to choose from, with a box to tick; open, it shows what the reward holds.
#pragma once

#include "SelectInNCell_ui.h"
#include "engine/ScrollView.h"
#include "game/CommonPopup/SelectInNView.h"

class SelectInNViewBigCell : public TableViewCell {
public:
    struct Row {
        const BoxChoice* choice;
        SelectInNView* box;
    };

    static std::shared_ptr<SelectInNViewBigCell> create();
    void refreshCell(const Row& row);
    static Size sizeOf(const Row& row);

    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override { return touch.isWithin(20); }
    void onTap(float x, float y) override;

    std::shared_ptr<SelectInNCell_ui> ui;

private:
    Row row_{};
    Node* lines_ = nullptr;
};
