// What the travelling merchant sells, as all of his lists show it.
#pragma once

#include <limits>
#include <optional>
#include <string>

#include "engine/Node.h"
#include "game/utility/RewardEntry.h"
#include "host/MerchantTools.h"

class Label;

struct MerchantOffer {
    enum Type : int { Resource, Item, Equipment };

    MerchantOffer() = default;
    /// As the server sends it.
    explicit MerchantOffer(const Dictionary& record);
    /// As the host keeps it.
    explicit MerchantOffer(const MerchantToolInfo& record);
    /// The day's best offer in a reply; nothing when it names no goods.
    static std::optional<MerchantOffer> best(const Dictionary& record);
    /// What the player has agreed to buy, as the purchase dialog tells it; nothing when that isn't whole.
    static std::optional<MerchantOffer> agreed(const Dictionary& answer);

    bool isResource() const { return type == Resource; }
    RewardEntry goods() const;
    std::string name() const;
    std::string description() const;
    /// With their count, as the newer screen and the older one write it.
    std::string title() const;
    std::string nameAndCount() const;
    /// Tells that they were bought.
    void tellBought() const;
    /// Draws goods as large as `size`; a resource lies on a white ground.
    void showGoods(Node& place, float size, float resourceSize) const;
    /// A press on `pressed` tells what they are, unless it is a resource, until the finger has moved that far.
    void showTip(Node& pressed, float reach = std::numeric_limits<float>::infinity()) const;
    /// `priceHot`, or what an item costs by itself: the older stall shows that, too.
    int fullPrice() const;

    bool operator==(const MerchantOffer&) const = default;
    /// The same goods for the same price: what a purchase is about.
    bool isSoldAs(const MerchantOffer& other) const;
    /// The same goods, whatever they cost.
    bool holdsWhat(const MerchantOffer& other) const;

    /// The host's own record of an item tells about it, not the configuration.
    bool isHosts = false;
    int type = Item;
    /// An item, a piece of equipment, or a `WorldResourceType`.
    int itemId = 0;
    int itemNum = 0;
    /// How often it can still be bought.
    int num = 0;
    int color = 0;
    int price = 0;
    /// A `WorldResourceType` or an item.
    int priceType = WorldResourceType::Gold;
    /// Before the discount; 0 for none.
    int priceHot = 0;
    /// Where it stands while the hot store is open; below 0 nowhere.
    int kind = -1;
    /// In the list when the player agreed to it.
    std::size_t place = 0;
    /// Its row turns over when it is shown next.
    bool canPlay = true;
};

/// The members that the sub-layout `MerchantPrice` gives to a screen: `MerchantPrice(*ui).show(offer)`.
class MerchantPrice {
public:
    template <class Ui>
    explicit MerchantPrice(const Ui& ui)
        : icon_(ui.m_bestItemIconNode),
          now_(ui.m_bestNowPrice),
          origin_(ui.m_NodeBestOriginPrice),
          originPrice_(ui.m_bestOriginPrice),
          originLine_(ui.m_originLine) {}

    void show(const MerchantOffer& offer) const;

private:
    Node* icon_;
    Label* now_;
    Node* origin_;
    Label* originPrice_;
    Node* originLine_;
};

/// The frame that shows what an offer is paid with.
std::string currencyIcon(int priceType);
/// At the older stall an item that is paid with lies in a frame.
void frameCurrency(Node& place, int priceType);
/// Whether the player has as much of a `WorldResourceType` or an item; he is told when he has not.
bool canPay(int price, int priceType = WorldResourceType::Gold);
