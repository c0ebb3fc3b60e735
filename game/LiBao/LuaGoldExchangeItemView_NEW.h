// An amount of gold as a row of the gold shop, and which amounts it offers.
#pragma once

#include <memory>

#include "LuaGoldExchangeItemView_NEW_ui.h"
#include "engine/Node.h"
#include "game/controller/GiftPack.h"

/// The plain gold packs, the cheapest first. Some channels have a top-up page of their own: `kTopUp` leads there.
GiftPacks goldPackList();

class LuaGoldExchangeItemView_NEW : public Layer {
public:
    static constexpr char kTopUp[] = "-1";
    static constexpr Size kSize{640, 118};

    static std::shared_ptr<LuaGoldExchangeItemView_NEW> create(GiftPackPtr pack);

    void onClickGreenBtn() { doPay(); }
    void onClickBlueBtn() { doPay(); }

    std::shared_ptr<LuaGoldExchangeItemView_NEW_ui> ui;

private:
    void refresh();
    void showTopUp();
    void doPay();

    GiftPackPtr plain_;
    /// What the row sells: the plain pack, or an offer of the same price.
    GiftPackPtr itemData_;
};
