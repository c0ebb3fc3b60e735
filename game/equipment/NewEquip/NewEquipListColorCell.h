// A colour in the bar above a suit's pieces.
#pragma once

#include <memory>

#include "NewEquipListColorCell_ui.h"
#include "engine/ScrollView.h"

class NewEquipListColorCell : public TableViewCell {
public:
    /// A `colorState`.
    void refreshCell(int color);
    void onColorBtnClick();
    void onEnter() override;

    std::shared_ptr<NewEquipListColorCell_ui> ui;

private:
    void setSelected(int color);

    int color_ = 0;
    Node* mark_ = nullptr;
};
