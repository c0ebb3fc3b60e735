// Lists of prizes under their titles, as configuration writes them: "ITEM;COUNT|ITEM;COUNT".
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ScrollView.h"
#include "game/utility/PanelPopup.h"
#include "host/Value.h"

class PrizeCell_ui;

struct PrizeRow {
    std::string title = {};
    std::string item = {};
    std::string count = {};
    /// What is said below them all.
    std::string closing = {};
};

struct PrizeSection {
    std::string title;
    /// A field of the configuration.
    Value prizes;
};
/// Nothing when one of the fields is missing.
std::vector<PrizeRow> prizeRows(const std::vector<PrizeSection>& sections);

/// For lists whose cells have the layout PrizeCell.
class PrizeCell : public TableViewCell {
public:
    static std::shared_ptr<PrizeCell> create(int idx);
    void refreshCell(const PrizeRow& row, int idx);

    std::shared_ptr<PrizeCell_ui> ui;
};

/// A popup with such a list.
class PrizesPopup : public PanelPopup {
public:
    Size cellSizeForTable(TableView* list, int idx) const {
        constexpr float kPrize = 100, kLine = 40;
        return {list->getContentSize().width, rows_[static_cast<std::size_t>(idx)].item.empty() ? kLine : kPrize};
    }

protected:
    std::vector<PrizeRow> rows_;
};
