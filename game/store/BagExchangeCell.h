// One offer that is paid with an item from the bag.
#pragma once

#include <string>

#include "BagExchangeCell_ui.h"
#include "engine/ScrollView.h"

class BagExchangeCell : public TableViewCell {
public:
    struct Row {
        std::string sellId;
        /// What it is paid with.
        int currency;
        int goods;
        int price;
        /// How many of it may be bought a day; 0 for any number.
        int dailyLimit;
        int todayBuy;
    };

    static Size size();
    static std::shared_ptr<BagExchangeCell> create();
    void refreshCell(const Row& row);

    void onClickBuyBtn();
    void onClickBuyGrayBtn();

    std::shared_ptr<BagExchangeCell_ui> ui;

private:
    int purse() const;
    bool isSoldOut() const { return row_.dailyLimit != 0 && row_.todayBuy >= row_.dailyLimit; }

    Row row_{};
};
