// What is sold for the score of the neutral land, for every screen that sells it.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "game/utility/ShopPurchase.h"

class Button;
class Label;

/// The members of a row, whatever its layout looks like: `NeutralShopRow(*ui).show(good);`
class NeutralShopRow {
public:
    template <class Ui>
    explicit NeutralShopRow(const Ui& ui)
        : iconNode(ui.m_iconNode),
          buyCountBg(ui.m_buyCountBg),
          itemName(ui.m_itemName),
          itemPrice(ui.m_itemPrice),
          expTxt(ui.m_expTxt),
          buyTxt(ui.m_buyTxt),
          buyCountTxt(ui.m_buyCountTxt),
          btnGet(ui.m_btnGet) {}

    void show(const SellItemInfo& good) const;

private:
    Node *iconNode, *buyCountBg;
    Label *itemName, *itemPrice, *expTxt, *buyTxt, *buyCountTxt;
    Button* btnGet;
};

/// Keeps a screen's goods, score and countdown up to date and lets the player buy: a child of that screen.
class NeutralShopSales : public Node {
public:
    using Goods = std::vector<std::shared_ptr<SellItemInfo>>;

    /// `show` fills the screen's list; it is asked again whenever something has changed.
    static std::shared_ptr<NeutralShopSales> create(Label* score, Label* time, std::function<void(const Goods&)> show);

    void onEnter() override;
    void buy(const std::string& sellId, Vec2 from) { purchase_->ask(sellId, from); }

private:
    void refresh();
    void refreshAll();
    void update();

    Label* score_ = nullptr;
    Label* time_ = nullptr;
    std::function<void(const Goods&)> show_;
    std::shared_ptr<ShopPurchase> purchase_;
    /// When the purchase counts start anew, in seconds.
    double nextReset_ = 0;
};
