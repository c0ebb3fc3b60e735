// One pack of a hero's fragments.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "HeroBuyFragmentCell_ui.h"
#include "engine/ScrollView.h"

/// A size in which a hero's fragments are sold.
struct FragmentPack {
    /// 1 and up; the server knows the pack by it.
    int number = 0;
    std::string heroId;
    std::string itemId;
    int pieces = 0;
    int price = 0;
    /// Without the discount.
    int fullPrice = 0;
    bool isLimited = false;
    int limit = 0;
    int bought = 0;
    /// How many pieces the hero still asks for.
    int missing = 0;

    bool isSoldOut() const { return isLimited && bought >= limit; }
};

class HeroBuyFragmentCell : public TableViewCell {
public:
    struct Row {
        FragmentPack pack;
        /// Several packs are being bought.
        std::function<void(const FragmentPack& pack, int count)> bought;
    };

    void refreshCell(const Row& row);

    void onClickBuyBtn();
    void onClickBuyGrayBtn() const;

    std::shared_ptr<HeroBuyFragmentCell_ui> ui;

private:
    void showPrices() const;
    void buyOne() const;
    void buySeveral();

    Row row_;
};
