// Spends an item from the bag on what the shop sells for it.
#pragma once

#include "BagExchangeView_ui.h"
#include "game/utility/ItemRow.h"
#include "host/ItemId.h"
#include "host/PopupBaseView.h"

class BagExchangeView : public PopupBaseView {
public:
    static std::shared_ptr<BagExchangeView> create(const ItemId& itemId);

    /// Where to get more of the item.
    void onClickChangeWay();
    void onEnter() override;

    std::shared_ptr<BagExchangeView_ui> ui;

private:
    void getSellData();

    Value itemId_;
    Waiting waiting_;
};
