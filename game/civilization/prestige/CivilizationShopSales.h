// What the civilizations sell for their score, for every screen that sells it.
#pragma once

#include <memory>
#include <string>

#include "engine/Node.h"
#include "game/controller/ShopItemController.h"
#include "game/utility/ShopItemPurchase.h"

class Label;
class ScreenBinding;
class TableView;

/// Keeps a screen's goods and score up to date and lets the player buy: a child of that screen.
class CivilizationShopSales : public Node {
public:
    /// Where the screen shows them.
    struct Places {
        ScreenBinding& ui;
        TableView* goods;
        Label* score;
        /// What the day's count fills; without it the count stands alone.
        std::string countText = "5530251";
    };
    static std::shared_ptr<CivilizationShopSales> create(const Places& places);
    explicit CivilizationShopSales(const Places& places) : places_(places) {}

    void onEnter() override;
    /// Asks how many of it the player wants.
    void ask(const std::string& shopId) { purchase_->ask(shopId); }
    /// How many were bought today, of how many.
    std::string countOf(const ShopItemInfo& good) const;

private:
    void refresh();
    void showScore();

    Places places_;
    std::shared_ptr<ShopItemController> shop_ = std::make_shared<ShopItemController>();
    std::shared_ptr<ShopItemPurchase> purchase_;
};
