// A row of the equipment catalogue: a piece with its attributes, which leads to the forge, or the header of a section.
#pragma once

#include <memory>
#include <string>

#include "NewEquipListCell_ui.h"
#include "engine/ScrollView.h"
#include "game/controller/EquipmentController.h"

struct CatalogueEntry {
    enum class Header { None, OutOfReach, InReach };

    /// Nothing for a header.
    CatalogueRowPtr piece;
    Header header = Header::None;

    /// How many lines its attributes take.
    int labelNum() const;
    /// How large its row is: it grows with each line after the fifth.
    Size size() const;
};

class NewEquipListCell : public TableViewCell {
public:
    void refreshCell(const CatalogueEntry& entry);

    bool onTouchBegan(float x, float y) override { return !equipId_.empty() && isPointInside({x, y}); }
    bool isTap(const Touch& touch) const override { return touch.stayedWithin(10); }
    void onTap(float x, float y) override;

    std::shared_ptr<NewEquipListCell_ui> ui;

private:
    void showLines(const CatalogueEntry& entry, int quality);

    std::string equipId_;
};
