// The travelling merchant: one set of offers for both of his screens, new at each reset. What he sells stands in
// `merchant` of `GlobalData`, by kinds.
#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

#include "host/MerchantTools.h"
#include "host/ResourceType.h"
#include "local/Deeds.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"

namespace {

enum ToolType : int { kResource, kItem };

// One number names either a resource or an item, both for goods and for prices. Whatever lies
// below the limit is read as a resource, so an item's id must not be smaller.
bool isResourceKind(int id) { return id < WorldResourceType::WorldResource_Max; }

// Answers the requests for offers, new offers and purchases out of one list. beginDay() has to run
// first, because until then there are no offers and no best one.
class Merchant {
public:
    explicit Merchant(LocalHost& host) : host_(host) {}

    // The best offer is chosen here and kept for the day, while refresh() changes only the list.
    // The turns are not set back, so a new day goes on in the goods where the last one stopped.
    void beginDay() {
        refreshes_ = 0;
        unpack();
        best_ = bestOf(offers_);
    }

    /// An offer lies there once: its goods and its price.
    Value tell() const {
        Array list;
        // Copies are handed out, so whoever gets the reply cannot change the merchant's own list.
        for (const Dictionary& offer : offers_) list.add(offer.copy());
        return Dictionary{{"hotItem", list}, {"bestItem", best_}, {"goldCost", cost()}, {"endTime", hotStoreEnd()}};
    }

    Value refresh(bool isHotStore) {
        if (isHotStore && isHotStoreOver()) return refusal("105801");
        // Nothing is changed before the payment succeeds. The price is the one before the count
        // goes up, so the `goldCost` in the reply is already that of the next time.
        if (const Value no = host_.player().spend({.gold = cost()})) return no;
        ++refreshes_;
        unpack();
        Dictionary reply = tell().dictionary();
        reply.set("remainGold", host_.player().gold());
        return reply;
    }

    Value buy(const Dictionary& params) {
        // The buyer names the offer by its terms, and all of them must fit one that lies there
        // now. An offer that was replaced in the meantime is therefore refused and not sold at
        // other terms. The price is then taken from the stored offer.
        const auto offer = std::find_if(offers_.begin(), offers_.end(), [&](const Dictionary& other) {
            return std::all_of(std::begin(kTerms), std::end(kTerms),
                               [&](const char* term) { return other.integer(term) == params.integer(term); });
        });
        if (offer == offers_.end() || params.integer("num") != 1) return refusal("merchant_gone");
        const int currency = offer->integer("priceType"), item = offer->integer("itemId");
        const double price = offer->number("price"), count = offer->number("itemNum");
        // The currency can be a resource or an item, and is paid from the matching store.
        const Price cost = isResourceKind(currency) ? Price{.resources = {{currency, price}}}
                                                    : Price{.items = {{std::to_string(currency), price}}};
        if (const Value no = host_.player().spend(cost)) return no;
        if (offer->integer("type") == kResource) host_.player().addResource(item, count);
        else host_.player().addItem(std::to_string(item), count);
        host_.deeds().tell({Did::BoughtItem, std::to_string(item), count});
        *offer = next(offer->integer("kind"));
        const Dictionary totals = host_.player().totals();
        // `hotItem` is the offer that took the place of the sold one, not the goods just bought.
        // HostGoods::settle() puts it where the old one lay.
        return Dictionary{{"hotItem", offer->copy()},
                          {"remainGold", host_.player().gold()},
                          {"remainCrystal", totals["longJing"]},
                          {"resource", totals}};
    }

private:
    static constexpr const char* kTerms[] = {"itemId", "itemNum", "price", "priceType"};

    Dictionary shop() const { return host_.object("GlobalData")->data.dictionary("merchant"); }
    double hotStoreEnd() const { return shop().number("hotStoreEnd"); }
    bool isHotStoreOver() const { return hotStoreEnd() <= host_.worldTime() * 1000; }
    /// The first time each day is free.
    double cost() const {
        const Array costs = shop().array("refreshCosts");
        // Beyond the end of the list the last price stays. With prices 0, 50 and 100 the first
        // refresh is free, the second costs 50, and the third and all later ones cost 100.
        return costs.empty() ? 0 : costs[std::min(refreshes_, costs.size() - 1)].number();
    }

    void unpack() {
        offers_.clear();
        for (const auto& [kind, goods] : shop().dictionary("goods")) {
            const int most = shop().dictionary("offered").integer(kind);
            // Laid out one at a time, so that next() sees those already there and avoids the same
            // item twice.
            for (int i = 0; i < most; ++i) offers_.push_back(next(Value(kind).integer()));
        }
    }

    /// The goods of a kind come in turn; what lies there already is passed over.
    Dictionary next(int kind) {
        const Array goods = shop().dictionary("goods").array(std::to_string(kind));
        // A reference, so the place in the row is kept between calls. It only ever grows, and the
        // remainder below leads it back to the start.
        std::size_t& turn = turns_[kind];
        Dictionary offer;
        // Tries each of the goods at most once. With A, B and C in the row and A already on offer,
        // A is passed over and B is taken. If all of them lie there, the last one tried is offered
        // a second time.
        for (std::size_t tries = 0; tries < goods.size(); ++tries) {
            // A copy, since the fields added below must not end up in the shop's own goods.
            offer = goods[turn++ % goods.size()].dictionary().copy();
            // When buy() asks, the sold offer still stands in the list, so its item is passed over
            // as long as the kind has another that is not on offer.
            const auto isSame = [&](const Dictionary& other) { return other["itemId"] == offer["itemId"]; };
            if (std::none_of(offers_.begin(), offers_.end(), isSame)) break;
        }
        offer.set("kind", kind);
        offer.set("num", 1);
        if (!offer.has("price_hot")) offer.set("price_hot", 0);
        if (!offer.has("type")) offer.set("type", isResourceKind(offer.integer("itemId")) ? kResource : kItem);
        return offer;
    }

    /// Where the player saves most, and at least half; on some days there is none.
    static Dictionary bestOf(const std::vector<Dictionary>& offers) {
        const auto saved = [](const Dictionary& offer) {
            // The saved share of the older price: 40 instead of 100 saves 0.6. Without an older
            // price nothing counts as saved, which also avoids dividing by zero.
            return offer.number("price_hot") > 0 ? 1 - offer.number("price") / offer.number("price_hot") : 0;
        };
        const auto best = std::max_element(offers.begin(), offers.end(), [&](const Dictionary& a, const Dictionary& b) {
            return saved(a) < saved(b);
        });
        constexpr double kLeast = 0.5;
        // The check for the end comes first, because an empty list has no best offer to look at. A
        // best saving of 0.4 is below the limit and gives an empty record.
        if (best == offers.end() || saved(*best) < kLeast) return {};
        Dictionary record = best->copy();
        // Item and number in one text, which HostGoods::take() splits again.
        record.set("goodsId", best->text("itemId") + ";" + best->text("itemNum"));
        return record;
    }

    LocalHost& host_;
    std::vector<Dictionary> offers_;
    Dictionary best_;
    std::size_t refreshes_ = 0;
    // The kind itself is the index, so the kinds in the data must lie between 0 and 4.
    std::size_t turns_[5] = {};
};

/// What the host itself keeps of the offers, and buys for the older screen.
class HostGoods {
public:
    explicit HostGoods(LocalHost& host) : host_(host) {}

    // Replaces all that was kept. An empty reply works too: it leaves no offers and a best one
    // with item and counts at 0.
    void take(const Dictionary& reply) const {
        Array offers;
        for (const Dictionary& offer : reply.array("hotItem").records()) offers.add(recordOf(offer));
        kept().set("m_toolMerchantInfos", offers);
        Dictionary best = recordOf(reply.dictionary("bestItem"));
        const auto goods = split(best.text("goodsId"), ';');
        // "2001;5" gives the item 2001 and the count 5. Anything that does not split into two
        // parts gives zeros.
        best.set("itemId", goods.size() == 2 ? Value(goods[0]).integer() : 0);
        for (const char* count : {"itemNum", "num"}) best.set(count, goods.size() == 2 ? Value(goods[1]).integer() : 0);
        if (!best.has("type")) best.set("type", isResourceKind(best.integer("itemId")) ? kResource : kItem);
        kept().set("merchantBestTool", best);
    }

    void buy(const Dictionary& params, const Value& done) const {
        host_.postNotification(SHOW_CUR_WAITE);
        // The callback takes its own copy of this object and the parameters, because the reply may
        // come after the caller has finished.
        host_.server().send("hot.item.v2.buy", params, [*this, params, done](const Dictionary& reply) {
            if (!host_.tellRefusal(reply)) {
                // The list is brought up to date before `done` is called, so whoever reads it
                // there finds the new offer. After a refusal neither happens, but the waiting
                // notice is taken away in both cases.
                settle(params, reply.dictionary("hotItem"));
                done();
            }
            host_.postNotification(DEL_CUR_WAITE);
        });
    }

private:
    Dictionary kept() const { return host_.object("ToolController")->data; }
    static Dictionary recordOf(const Dictionary& offer) {
        Dictionary record = offer.copy();
        record.set("priceHot", offer.integer("price_hot"));
        return record;
    }

    void settle(const Dictionary& bought, const Dictionary& next) const {
        const int item = bought.integer("itemId");
        Array offers;
        bool isReplaced = false;
        for (const Dictionary& record : kept().array("m_toolMerchantInfos").records()) {
            // Only the first offer that fits is exchanged, and it keeps its place in the row. A
            // second one with the same item and number stays.
            const bool isIt = !isReplaced && record.integer("itemId") == item &&
                              record.integer("itemNum") == bought.integer("itemNum");
            offers.add(isIt ? recordOf(next) : record);
            isReplaced |= isIt;
        }
        kept().set("m_toolMerchantInfos", offers);
    }

    LocalHost& host_;
};

}  // namespace

static void addMerchant(LocalHost& host) {
    const HostGoods goods(host);
    const auto tools = host.object("ToolController");
    tools->order("retMerchantItems", [goods](const Dictionary& reply) { goods.take(reply); });
    tools->order("buyMerchantTool", [goods](const std::string& item, int count, int price, int currency,
                                            const Value& done) {
        goods.buy({{"itemId", item}, {"itemNum", count}, {"price", price}, {"priceType", currency}, {"num", 1}}, done);
    });
    tools->order("setMerchante_animation", [](bool) {});
    tools->data.set("m_merchantCurrIndex", 0);
    // Fills the fields with empty offers, so they exist before the first reply comes.
    goods.take({});
    // The next player has not asked yet.
    host.server().afterLogin([goods] { goods.take({}); });
    tools->offer("getMerchanteCostTip",
                 [&host] { return host.object("GlobalData")->data.dictionary("merchant").integer("costTip"); });
    // Up to here the host's own side is set up in any case. The merchant who answers the requests
    // is added only with sample data.
    if (!host.hasSampleData()) return;
    const auto merchant = std::make_shared<Merchant>(host);
    const auto isUnpacked = std::make_shared<bool>(false);
    // His goods are known only when every object stands.
    const auto present = [merchant, isUnpacked]() -> Merchant& {
        // The first request of a day unpacks the goods, and later ones find the flag set. Each
        // handler goes through here, so none of them meets a merchant who has not begun his day.
        if (!std::exchange(*isUnpacked, true)) merchant->beginDay();
        return *merchant;
    };
    // The new day only lowers the flag. The offers change with the next request, not at the reset
    // itself.
    host.player().eachDay([isUnpacked] { *isUnpacked = false; });
    host.server().handle("hot.item.v2.get", [present](const Dictionary&) { return present().tell(); });
    // Both commands lead to the same refresh; the flag decides whether the end of the hot store is
    // checked.
    for (const auto& [command, isHotStore] : {std::pair{"hot.item.refresh", false}, {"hot.item.refreshV3", true}})
        host.server().handle(
            command, [present, isHotStore = isHotStore](const Dictionary&) { return present().refresh(isHotStore); });
    // Those of the hot store are sold for as long as they lie there.
    for (const char* command : {"hot.item.v2.buy", "hot.item.v3.buy"})
        host.server().handle(command, [present](const Dictionary& params) { return present().buy(params); });
}

static const LocalPart part(addMerchant);
