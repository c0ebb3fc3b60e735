// A shelf of up to three books. A tap on one opens it.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "HighTechBookCell_ui.h"
#include "engine/ScrollView.h"

class HighTechBookCell : public TableViewCell {
public:
    using Shelf = std::vector<std::string>;

    static std::shared_ptr<HighTechBookCell> create();
    /// The books on their shelves, with an empty one at the end.
    static std::vector<Shelf> split(const std::vector<std::string>& bookIds);

    void refreshCell(const Shelf& shelf);

    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float, float) override { setWhite(); }
    void onTouchCancelled(float, float) override { setWhite(); }
    void onTap(float x, float y) override;

    std::shared_ptr<HighTechBookCell_ui> ui;

private:
    static constexpr std::size_t kBooks = 3;
    struct Slot {
        Sprite* book;
        Label* label;
        Node* proNode;
        ProgressBar* pro;
        Node* touchNode;
    };

    std::array<Slot, kBooks> slots() const;
    /// The place of the book at a point, or `kBooks`.
    std::size_t bookAt(float x, float y) const;
    void setWhite();

    Shelf shelf_;
};
