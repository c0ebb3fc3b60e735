// An item that a civilization takes: to be donated, to be bought for it, or to be found.
#pragma once

#include <memory>
#include <string>

#include "CivilizationDonateCell_ui.h"
#include "engine/Node.h"
#include "game/utility/ItemRow.h"

class CivilizationDonateCell : public Layer {
public:
    struct Row {
        int itemId = 0;
        /// Prestige for one of them.
        double points = 0;
        /// The shop's offer of it; empty for none.
        std::string shopId;
    };

    void refreshCell(const Row& row);

    void onClickUseBtn();
    void onClickBuyBtn();
    void onClickMoreBtn();

    std::shared_ptr<CivilizationDonateCell_ui> ui;

private:
    ToolInfo tool() const { return ToolController::getToolInfoForLua(row_.itemId); }
    /// The prestige that the player may still earn by donations, and how many of the item that takes.
    static double allowance();
    int needed() const;
    /// False, with a word to the player, when his civilization takes no more.
    bool checkCanUse() const;

    Row row_;
};
