/*
 * Holds the merchant's offers, the price of other goods and the end of the hot store as the
 * server's replies give them, and sends the requests for them. takeList() replaces the whole list
 * and replace() swaps a single offer after a purchase; both go through takeNews() for the fields
 * that a reply may leave out. The offers are shared pointers, so overwriting one in place also
 * changes it for a cell that holds it. An offer passed in from outside is matched to the list by
 * its place first, then by what it sells.
 */
#include "game/CommonPopup/Merchant/MerchantStock.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Openers.h"
#include "game/CommonPopup/Merchant/NewMerchantCommand.h"
#include "host/GameClock.h"

namespace {

/// Where an offer stands in the list.
int orderOf(const MerchantOffer& offer) {
    // Resources have fixed numbers, so wood comes before food and an unknown resource, at 404,
    // after stone.
    if (!offer.isResource()) return MerchantTools::orderNum(offer.itemId);
    switch (offer.itemId) {
        case WorldResourceType::Wood: return 400;
        case WorldResourceType::Food: return 401;
        case WorldResourceType::Iron: return 402;
        case WorldResourceType::Stone: return 403;
        default: return 404;
    }
}

constexpr char kGoods[] = "merchant's goods";

}  // namespace

bool MerchantStock::isHotStoreOpen() const { return secondsOfHotStore() > 0; }

double MerchantStock::secondsOfHotStore() const {
    // The end is kept in milliseconds and the clock counts seconds: an end of 5,000,000 at a clock
    // of 4,990 leaves 10. An end that has passed, or that no reply has named yet, gives 0.
    return isFunOpenByKey("hotstore") ? std::max(0.0, hotStoreEnd_ / 1000 - getTimeStamp()) : 0;
}

void MerchantStock::askAnew() { std::make_shared<NewMerchantInfoCmd>()->send(); }

void MerchantStock::refresh(bool isHotStore) {
    std::shared_ptr<LuaCommandBase> request;
    if (isHotStore) request = std::make_shared<NewMerchantV3RefreshCmd>();
    else request = std::make_shared<NewMerchantRefreshCmd>();
    request->send({.about = kGoods});
}

void MerchantStock::askToBuy(const MerchantOffer& offer, Notification agreed) const {
    // The search goes by address, not by content, so that two offers that are alike keep their own
    // index. The caller must therefore pass the listed object itself; a copy would yield the index
    // past the end.
    const auto entry = std::ranges::find(offers_, &offer, &OfferPtr::get);
    openDialog("StoreBuyConfirmDialogForLua", {Dictionary{{"itemId", offer.itemId},
                                                          {"maxNum", offer.itemNum},
                                                          {"messagePosted", agreed.text()},
                                                          {"singlePoint", offer.price},
                                                          {"moneyIcon", currencyIcon(offer.priceType)},
                                                          {"isShowSelect", 0},
                                                          {"isNeedStore", 0},
                                                          {"index", static_cast<int>(entry - offers_.begin())},
                                                          {"priceType", offer.priceType}}});
}

void MerchantStock::buy(MerchantOffer offer) const {
    // The offer comes by value because its type is overwritten with the listed one's. If nothing
    // in the list matches, it goes out as the caller gave it.
    if (const OfferPtr listed = find(offer)) offer.type = listed->type;
    // The choice follows the store that the last reply belonged to, even if the event has run out
    // since.
    if (isHotStore_) std::make_shared<NewMerchantV3BuyCmd>(offer)->send();
    else std::make_shared<NewMerchantV2BuyCmd>(offer)->send();
}

MerchantStock::OfferPtr MerchantStock::find(const MerchantOffer& offer) const {
    // Two may be alike.
    if (offer.place < offers_.size() && offers_[offer.place]->isSoldAs(offer)) return offers_[offer.place];
    // The place is out of range or now holds something else, so the first offer sold on the same
    // terms is taken. Callers must expect null when there is none.
    const auto found =
        std::find_if(offers_.begin(), offers_.end(), [&](const OfferPtr& other) { return other->isSoldAs(offer); });
    return found == offers_.end() ? nullptr : *found;
}

void MerchantStock::takeList(const Dictionary& reply) {
    offers_.clear();
    for (const Dictionary& record : reply.array("hotItem").records())
        offers_.push_back(std::make_shared<MerchantOffer>(record));
    // A stable sort keeps offers with the same number in the order in which the server sent them.
    std::stable_sort(offers_.begin(), offers_.end(),
                     [](const OfferPtr& a, const OfferPtr& b) { return orderOf(*a) < orderOf(*b); });
    refreshCost_ = std::max(0, reply.integer("goldCost"));
    isKnown_ = true;
    takeNews(reply);
}

/// Not every answer names these anew.
void MerchantStock::takeNews(const Dictionary& reply) {
    // A best offer without a list beside it is ignored, and the earlier one stays.
    if (reply.has("bestItem") && reply.has("hotItem")) best_ = MerchantOffer::best(reply.dictionary("bestItem"));
    if (reply.has("endTime")) hotStoreEnd_ = reply.number("endTime");
    // Worked out at every reply, with or without a new end time, so that an event that has run out
    // is noticed at the next answer.
    isHotStore_ = isHotStoreOpen();
}

/// Puts the offer that the reply brings in the bought one's place, among the same kind.
void MerchantStock::replace(const MerchantOffer& bought, const Dictionary& reply) {
    takeNews(reply);
    // The lookup has to come before the overwrite, while the list still holds what was bought. The
    // news above is taken even if no offer gets replaced.
    const OfferPtr place = find(bought);
    const Dictionary offer = reply.dictionary("hotItem");
    constexpr const char* kFields[] = {"color", "itemId", "itemNum", "num", "price", "priceType", "price_hot", "type"};
    const bool isWhole =
        std::all_of(std::begin(kFields), std::end(kFields), [&](const char* field) { return offer.has(field); });
    if (!place || !isWhole) return;
    // Clears the pending animation of the whole list, so that rows not yet shown don't turn up
    // along with the new offer.
    for (const OfferPtr& other : offers_) other->canPlay = false;
    // The assignment below overwrites the whole object, so the kind is saved and put back;
    // otherwise the offer could move to another row of the hot store.
    const int kind = place->kind;
    *place = MerchantOffer(offer);
    place->kind = kind;
}
