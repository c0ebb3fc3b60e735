// Lists of prizes under their titles, as configuration writes them: "ITEM;COUNT|ITEM;COUNT".
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ScrollView.h"

class PrizeCell_ui;

struct PrizeRow {
    std::string title = {};
    std::string item = {};
    std::string count = {};
    /// What is said below them all.
    std::string closing = {};
};

struct PrizeSection {
    std::string title, prizes;
};
/// Nothing as long as a section has no prizes.
std::vector<PrizeRow> prizeRows(const std::vector<PrizeSection>& sections);

/// For lists whose cells have the layout PrizeCell.
class PrizeCell : public TableViewCell {
public:
    static std::shared_ptr<PrizeCell> create(int idx);
    void refreshCell(const PrizeRow& row, int idx);

    std::shared_ptr<PrizeCell_ui> ui;
};
