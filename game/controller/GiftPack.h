// A gift pack as the server offers it, read once when it arrives.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "host/Value.h"

struct GiftPack {
    GiftPack() = default;
    explicit GiftPack(const Dictionary& record);

    std::string id;
    std::string type;  ///< `kPopupGold`, `kShopPack`, `kMonthlyCard`, `kSubscription` or another one
    /// Where it is shown; empty for the main shop.
    std::string show_type;
    std::string group;
    /// Packs of a group never join the popup's list by themselves.
    std::string group_type;
    std::string group_rate;
    std::string rate;
    std::string refresh;
    /// The higher, the sooner it pops up.
    double popup = 0;
    /// Names its art. "close" keeps a shop pack out of every list, "hide" a gold pack out of the popup's.
    std::string popup_image = "1";
    std::string md5;
    double price = 0;
    std::string oldprice = "0";  ///< the same as it was written
    std::string name;  ///< text id
    /// The hours after which its sale starts over; 0 for one that just ends.
    double time = 0;
    double count = 0;
    bool bought = false;
    /// On the host's clock, in seconds; 0 when the server names none.
    double end = 0;
    std::string start;
    std::string item;
    std::string equipment;
    /// Contents of which the player chooses one.
    std::optional<std::vector<std::string>> options;
    bool buyMore = false;
    std::string m_slogan;  ///< text id
    std::string m_bestSeller;
    std::string m_sellCount;
    std::string m_speedGiftType = "-1";
    double m_sortorder = 0;
    std::string m_info;
    std::string m_stamp;
    std::string gift_show;
    std::string only_once = "1";
    std::string para1, para2;
    /// How many of its contents shine in each colour.
    std::string para3;
    /// Its tab in the shop.
    std::string para4;
    std::string para5;
    /// Skins that show on its art.
    std::string para6;
    /// Whom it is for, by VIP level.
    std::string para7;
    std::string gold_doller;
    std::string dollar;
    std::string product_id;
    std::string name_doller;
    std::string gift;
    std::string percent;
    bool send_mail = false;
    int buyTimes = 0;

    static constexpr char kPopupGold[] = "1";
    static constexpr char kShopPack[] = "3";
    static constexpr char kMonthlyCard[] = "5";
    static constexpr char kSubscription[] = "300";

    bool isClosed() const { return popup_image == "close"; }
    /// Of its sale, or of the current period of it.
    double secondsLeft(double now) const;
    /// The same offer at the same price, and as much on sale.
    bool isSameOffer(const GiftPack& other) const;
};

/// Lists hand out the catalogue's own records; a change on the server brings new ones.
using GiftPackPtr = std::shared_ptr<const GiftPack>;
using GiftPacks = std::vector<GiftPackPtr>;
