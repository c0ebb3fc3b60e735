// What the pages of the hunt for heirlooms share: the heirloom's picture, and the rows of the ranking.
#pragma once

#include <memory>
#include <string>

#include "TreasureCollectRankCell_ui.h"
#include "engine/ScrollView.h"

constexpr char kTreasureEvent[] = "58002";

/// Shows the heirloom that this event is about.
void showTreasure(Sprite& picture);

struct TreasureRankRow {
    /// With the short name of his alliance before it.
    std::string name;
    int count = 0;
};

class TreasureCollectRankCell : public TableViewCell {
public:
    static std::shared_ptr<TreasureCollectRankCell> create();
    void refreshCell(const TreasureRankRow& row, int idx);

    std::shared_ptr<TreasureCollectRankCell_ui> ui;
};
