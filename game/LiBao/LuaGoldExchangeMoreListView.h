// Everything that a gift pack holds, with its prices and the button to buy it.
#pragma once

#include <memory>

#include "Lua_GoldExchangeMoreListView_ui.h"
#include "game/LiBao/LibaoGroupShowView.h"
#include "game/controller/GiftPack.h"
#include "game/utility/PanelPopup.h"

class LuaGoldExchangeMoreListView : public PanelPopup {
public:
    /// `isSmallType`: opened from a small banner, which the event log tells apart.
    static std::shared_ptr<LuaGoldExchangeMoreListView> create(GiftPackPtr pack, bool isSmallType = false);

    void onEnter() override;
    void initViewData();
    void onClickCostBtn();
    void onTouchGroupMoreBtn();

    std::shared_ptr<Lua_GoldExchangeMoreListView_ui> ui;

private:
    void touchedOutside() override;
    void addWayToOptions();
    void showContents();

    GiftPackPtr pack_;
    bool isSmallType_ = false;
    std::unique_ptr<PackContents> contents_;
};
