// The goods of one of the server's shops. Each screen that sells has a controller of its own.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Object.h"
#include "host/Notification.h"
#include "host/SellItemInfo.h"

class Node;

/// One of the goods, with what only some shops know.
struct ShopItemInfo : SellItemInfo {
    ShopItemInfo() = default;
    explicit ShopItemInfo(const Dictionary& data);

    /// Of a group purchase: the discounts by count ("count;rate|count;rate"), and the count so far.
    std::string m_discount;
    std::optional<double> m_now_upperlimit;
    /// Of the civilizations' shop: the level of prestige that a buyer needs.
    std::optional<int> m_prestige_level;
};

class ShopItemController : public Object {
public:
    /// The goods arrived. Every shop posts the same.
    static constexpr Notification m_getShopItemnotifyKey{"getShopItemNotify"};
    /// A purchase was taken in.
    static constexpr Notification m_buyShopItemNotifyKey{"buyShopItemNotify"};

    /// Asks for the goods of a sale type. Those of the same type stay until the answer.
    void getSellItem(const std::string& saleType);
    const std::vector<ShopItemInfo>& getShopItemInfo() const { return items_; }
    /// Nothing for one that isn't on offer now.
    const ShopItemInfo* find(std::string_view id) const;
    /// Buys `count` of one. The player gets it even if the shop has closed meanwhile.
    void buyShopItem(const std::string& id, int count, const Dictionary& more = {});
    /// Takes in a list of goods, of which other shops' are left out.
    void retGetSellItems(const Array& list);
    /// Takes in what a purchase has brought and cost.
    void retGetShopItemInfo(const Dictionary& reply);

private:
    std::string saleType_;
    std::vector<ShopItemInfo> items_;
};
