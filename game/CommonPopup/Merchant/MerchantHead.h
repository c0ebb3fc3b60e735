// What the travelling merchant's two screens have in common: the day's best offer, the price of other goods, the clocks.
#pragma once

#include "game/CommonPopup/Merchant/MerchantOffer.h"

class Button;
class MerchantStock;

/// The members that the sub-layout `MerchantGoods` gives to a screen or a row.
class MerchantGoods {
public:
    template <class Ui>
    explicit MerchantGoods(const Ui& ui) : icon_(ui.m_picNode1), name_(ui.m_bestName), price_(ui) {}

    /// A press on the picture tells what it is; a resource is smaller.
    void show(const MerchantOffer& offer, const std::string& title, float size, float resourceSize,
              bool hasTip = true) const;

private:
    Node* icon_;
    Label* name_;
    MerchantPrice price_;
};

/// Those of the sub-layout `MerchantHead`: `MerchantHead(*ui).show()`.
class MerchantHead {
public:
    template <class Ui>
    explicit MerchantHead(const Ui& ui)
        : best_(ui.m_itemNode1),
          goods_(ui),
          refresh_(ui.m_btnRefresh),
          refreshTitle_(ui.m_lblTitleRefresh),
          refreshIcon_(ui.m_sprRefresh),
          refreshPrice_(ui.m_lblRefresh),
          restock_(ui.m_timeLeftText),
          hasTimeTitle_(requires { ui.m_timeTitleText; }) {
        if constexpr (requires { ui.m_tipsNode; }) tips_ = ui.m_tipsNode;
    }

    using Number = std::string (*)(const Value&);
    /// Everything, after an answer. The two screens write numbers differently: the count of the best offer, and what other
    /// goods cost.
    void show(const std::optional<MerchantOffer>& best, Number count, Number cost) const;
    void showTime() const;

private:
    void showRefresh(const MerchantStock& stock, Number cost) const;

    Node* best_;
    /// What he says when there is none: only at the older stall.
    Node* tips_ = nullptr;
    MerchantGoods goods_;
    Button* refresh_;
    Label* refreshTitle_;
    Node* refreshIcon_;
    Label* refreshPrice_;
    Label* restock_;
    /// The time stands alone behind a title.
    bool hasTimeTitle_;
};
