// A gift pack as a card: its art, gold, discount and time left, and in its larger forms what it holds and costs.
#pragma once

#include <functional>
#include <memory>

#include "Lua_GoldAdCommonCellDown_ui.h"
#include "Lua_GoldAdCommonCellUp_ui.h"
#include "engine/ScrollView.h"
#include "game/LiBao/LibaoGroupShowView.h"
#include "game/controller/GiftPack.h"

/// What the sleepless players are told of screens that show a card alone.
constexpr char kSaleStays[] = "left open: a sale that is over stays until the screen opens anew";

class LibaoCommonView : public TableViewCell {
public:
    enum ShowType {
        kInBanner = 0,  ///< the art with a button on it
        kInCarousel = 1,
        kInList = 2,  ///< its contents don't scroll: a button shows them all
    };
    struct Param {
        /// Nothing: a card that says that packs will come.
        GiftPackPtr itemData;
        ShowType showType = kInBanner;
        Size viewSize{640, 570};
        bool m_canBuy = true;
        /// Asked before the lower button buys; it may say why not.
        std::function<bool(const GiftPack&)> m_buyCheck = {};
    };
    static std::shared_ptr<LibaoCommonView> create(Param param);

    void refresh();
    void refresh(GiftPackPtr itemData) { refresh(std::move(itemData), param_.m_canBuy); }
    void refresh(GiftPackPtr itemData, bool canBuy);
    /// How high the line with the gold and the button on the art stand.
    void setBuyNodePostionY(float infoY, float buyY);

    void onEnter() override;
    void onClickCostBtn();
    void onClickCommonCostBtn();
    void showBuyInfo();
    void onTouchMoreBtn();

    std::shared_ptr<Lua_GoldAdCommonCellUp_ui> ui;

private:
    bool initDownNodeInfo();
    void listen();
    void showPack(const GiftPack& pack);
    void showDownPart(const GiftPack& pack);
    void showArt(const GiftPack* pack);
    void update();
    /// Whether the pack is still sold as it stands here; if not, it is drawn anew.
    bool isAsShown();
    void openOptions();

    Param param_;
    std::shared_ptr<Lua_GoldAdCommonCellDown_ui> down_;
    std::unique_ptr<PackContents> contents_;
};
