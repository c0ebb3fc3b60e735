// Purchases from a shop that the server keeps (`ShopItemController`): the question how many, and what it showed is bought.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "engine/Node.h"
#include "game/controller/ShopItemController.h"

/// Stands in the screen that sells: `addChild(purchase)`.
class ShopItemPurchase : public Node {
public:
    struct Terms {
        double price = 0;
        /// The picture of what is paid with, and how much of it the player has.
        std::string moneyIcon = {};
        double purse = 0;
        /// How many the question offers.
        int most = 0;
    };
    using TermsOf = std::function<Terms(const ShopItemInfo& good)>;

    /// `chosen` is told by the question how many.
    ShopItemPurchase(std::shared_ptr<ShopItemController> shop, Notification chosen, TermsOf termsOf)
        : shop_(std::move(shop)), chosen_(chosen), termsOf_(std::move(termsOf)) {}

    void ask(const std::string& shopId);
    void onEnter() override;

private:
    void buy(const std::string& shopId, int count);

    std::shared_ptr<ShopItemController> shop_;
    Notification chosen_;
    TermsOf termsOf_;
    /// What the question showed.
    struct {
        std::string id, item;
        double price = 0;
    } asked_;
};
