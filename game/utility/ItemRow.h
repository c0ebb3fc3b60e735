// What the rows of all item lists do alike: show an item, and offer to use it or to buy it.
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "host/GameController.h"
#include "host/Notification.h"
#include "host/ToolController.h"

class Button;
class Label;

/// The host has the lists of items show that they wait.
constexpr Notification kAddWaitInterface{"addWaitInterface"};

/// The members that the sub-layout `ItemRow` gives to a row: `const ItemRow row(*ui); row.show(tool);`
class ItemRow {
public:
    template <class Ui>
    explicit ItemRow(const Ui& ui)
        : picNode(ui.m_picNode),
          buyNode(ui.m_buyNode),
          useBtn(ui.m_useBtn),
          buyBtn(ui.m_buyBtn),
          nameLabel(ui.m_nameLabel),
          desLabel(ui.m_desLabel),
          numLabel(ui.m_numLabel),
          priceLabel(ui.m_inBtnGoldNum),
          buyLabel(ui.m_btnMsgLabel) {}

    /// Icon, texts, count and price.
    void show(const ToolInfo& tool, float iconSize = 80) const;
    /// At most one of the buttons shows; what doesn't show takes no taps.
    void offerUse() const { offer(true, false); }
    void offerBuy() const { offer(false, true); }
    void offerNothing() const { offer(false, false); }

    Node* picNode;
    Node* buyNode;
    Button *useBtn, *buyBtn;
    Label *nameLabel, *desLabel, *numLabel, *priceLabel, *buyLabel;

private:
    void offer(bool use, bool buy) const;
};

/// How many of something the player can pay for, at least one.
int affordable(double purse, double price);
/// What one costs: an amount of a `WorldResourceType`, or of an item.
struct UnitPrice {
    int amount;
    ItemId currency;
};
/// Lets the player choose how many to buy for gold. `buy` is tied to its row by the caller.
void askToBuy(const ToolInfo& tool, const Node* picNode, int most, const std::function<void(int count)>& buy);
/// The host's own way of using several of an item at once.
void openHostCountPicker(int itemId, std::string_view opFrom = "0");
