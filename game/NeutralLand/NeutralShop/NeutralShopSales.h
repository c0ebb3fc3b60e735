// What is sold for the score of the neutral land, for every screen that sells it.
#pragma once

#include <memory>
#include <string>

#include "game/utility/ShopPurchase.h"

class Label;
class ScreenBinding;
class TableView;

/// Keeps a screen's goods, score and countdown up to date and lets the player buy: a child of that screen.
class NeutralShopSales : public Node {
public:
    /// Where the screen shows them.
    struct Places {
        ScreenBinding& ui;
        TableView* goods;
        Label* score;
        Label* time;
    };
    static std::shared_ptr<NeutralShopSales> create(const Places& places);
    explicit NeutralShopSales(const Places& places) : places_(places) {}

    void onEnter() override;
    void buy(const std::string& sellId, Vec2 from) { purchase_->ask(sellId, from); }

private:
    void refresh();
    /// The first of the goods tells it for all.
    void showTime(const std::shared_ptr<SellItemInfo>& good);

    Places places_;
    std::shared_ptr<ShopPurchase> purchase_;
};
