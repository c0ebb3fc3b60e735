// A material in the forge's picker: a tap lays it in, or asks how many.
#pragma once

#include <memory>

#include "NewEquipmentSelCell_ui.h"
#include "engine/ScrollView.h"

class EquipmentSelCell : public TableViewCell {
public:
    struct Data {
        int itemId = 0;
        /// What the player has free, what the slot needs, and how many lie in it of a counted material.
        int free = 0;
        int need = 1;
        int chosen = 0;
        bool isCounted = false;
    };

    void setData(const Data& data);

    void onMoreClick();
    bool onTouchBegan(float x, float y) override { return ui->m_touchNode->isPointInside({x, y}); }
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override;

    std::shared_ptr<NewEquipmentSelCell_ui> ui;

private:
    bool isEnough() const { return data_.free >= data_.need; }
    void askCount() const;

    Data data_;
};
