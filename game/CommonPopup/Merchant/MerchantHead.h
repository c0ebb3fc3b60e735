// What the travelling merchant's two screens have in common: the day's best offer, the price of other goods, the clocks.
#pragma once

#include "game/CommonPopup/Merchant/MerchantOffer.h"

class Button;

/// The members that the sub-layout `MerchantGoods` gives to a screen or a row.
class MerchantGoods {
public:
    template <class Ui>
    explicit MerchantGoods(const Ui& ui) : icon_(ui.m_picNode1), name_(ui.m_bestName), price_(ui) {}

    /// A resource is smaller.
    void show(const MerchantOffer& offer, const std::string& title, float size, float resourceSize) const;

private:
    Node* icon_;
    Label* name_;
    MerchantPrice price_;
};

/// Those of the sub-layout `MerchantHead`: `MerchantHead(*ui).showTime()`.
class MerchantHead {
public:
    template <class Ui>
    explicit MerchantHead(const Ui& ui)
        : best_(ui.m_itemNode1),
          goods_(ui),
          count_(ui.m_lblItemNum1),
          refresh_(ui.m_btnRefresh),
          refreshTitle_(ui.m_lblTitleRefresh),
          refreshIcon_(ui.m_sprRefresh),
          refreshPrice_(ui.m_lblRefresh),
          restock_(ui.m_timeLeftText),
          hasTimeTitle_(requires { ui.m_timeTitleText; }) {}

    /// Nothing on a day without one.
    void showBest(const std::optional<MerchantOffer>& best, const std::string& count, float size) const;
    /// What other goods cost: `price` as the screen writes it, empty when they are free.
    void showRefresh(const std::string& price) const;
    void showTime() const;

private:
    Node* best_;
    MerchantGoods goods_;
    Label* count_;
    Button* refresh_;
    Label* refreshTitle_;
    Node* refreshIcon_;
    Label* refreshPrice_;
    Label* restock_;
    /// The time stands alone behind a title.
    bool hasTimeTitle_;
};
