// Purchases from the host's shop: the question how many, and what comes of it.
#pragma once

#include <functional>
#include <string>

#include "engine/Geometry.h"
#include "engine/Node.h"
#include "host/ItemId.h"
#include "host/Notification.h"
#include "host/SellItemInfo.h"
#include "host/StoreBuyConfirmDialog.h"

/// Stands in the screen that sells: `addChild(purchase)`.
class ShopPurchase : public Node {
public:
    struct Terms {
        double price = 0;
        ItemId currency = 0;
        /// How many the player may still buy, and how much of the currency he has.
        double left = 0;
        double purse = 0;
        /// What the question says below the good's description.
        std::string note = {};
        /// What the row calls the good, where that is more than its plain name.
        std::string name = {};

        /// How many he may buy and can pay for.
        int most() const;
    };
    using TermsOf = std::function<Terms(const SellItemInfo& good)>;
    /// What a purchase takes and brings, once it has come, also when the screen has closed. Its answer goes with `changed`.
    using Bought = Value (*)(const SellItemInfo& good, double count);

    /// `changed` is posted after a purchase, and when the goods aren't those that a question showed.
    ShopPurchase(TermsOf termsOf, Notification changed, Bought bought = nullptr)
        : termsOf_(std::move(termsOf)), changed_(changed), bought_(bought) {}

    /// Asks how many. `from` is where a bought item starts to fly, in the window.
    void ask(const std::string& sellId, Vec2 from);
    /// Takes back a question that is still open.
    void closeQuestion() const { question_.closeSelf(); }
    void onEnter() override;

private:
    /// What the question showed of a good.
    struct Shown {
        std::string sellId;
        std::string item;
        double price = 0;
        ItemId currency = 0;
        Vec2 from;
    };
    void pay(const Shown& shown, int count);

    TermsOf termsOf_;
    Notification changed_;
    Bought bought_;
    /// The one that was agreed to may stay open until the host has answered, or the screen has left.
    StoreBuyConfirmDialog question_, agreed_;
};
