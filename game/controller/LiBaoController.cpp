// The catalogue of gift packs: what the host delivers, and look-ups in it.
#include "game/controller/LiBaoController.h"

#include <algorithm>
#include <array>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Tables.h"
#include "game/controller/GlobalDataControoller.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"

namespace {

const char* const kMainShop = "0";

/// Ids with commas between.
std::vector<std::string> ids(const Dictionary& from, std::string_view key) {
    // Empty pieces are dropped, so "7,,9" gives two ids and an empty text gives none. The refresh
    // of a place relies on that to tell an empty order from a filled one.
    std::vector<std::string> list = splitString(from.text(key), ",");
    std::erase(list, "");
    return list;
}

/// Packs of the main shop name no place.
std::string placeOf(const std::string& showType) { return showType == kMainShop ? std::string() : showType; }

std::string idOf(const Value& pack) { return pack.dictionary().text("id"); }

}  // namespace

// Spells out the places to be fetched after the first list: "3-5;8" becomes "3", "4", "5" and "8".
// Only a piece of exactly two numbers around a dash is a range; other pieces that are not empty
// are kept as written.
void LiBaoController::initConfigData(const Dictionary& config) {
    constexpr int kMostShowTypes = 10000;
    initShowTypeList_.clear();
    for (const std::string& piece : splitString(config.text("loading_show_type"), ";")) {
        const auto range = splitString(piece, "-");
        double first = 0;
        double last = 0;
        if (range.size() == 2 && spellsNumber(range[0], first) && spellsNumber(range[1], last)) {
            // The count bounds how much one piece can add, however wide its range; a range whose
            // end lies before its start adds nothing.
            for (int type = Value(first).integer(), count = 0; type <= last && count < kMostShowTypes;
                 ++type, ++count) {
                initShowTypeList_.push_back(std::to_string(type));
            }
        } else if (!piece.empty()) {
            initShowTypeList_.push_back(piece);
        }
    }
}

// Moves what must survive into a fresh object and then takes that object's place. A field not
// named here falls back to its default, so a new field is reset unless it is added to the moves.
// The catalogue and the table of places go, and updates of single packs are ignored until the next
// list arrives.
void LiBaoController::purge() {
    LiBaoController fresh;
    fresh.sortExchangeList_ = std::move(sortExchangeList_);
    fresh.initShowTypeList_ = std::move(initShowTypeList_);
    fresh.viewsNeedDelAfterPay_ = std::move(viewsNeedDelAfterPay_);
    fresh.isNeedRemoveMarkView_ = isNeedRemoveMarkView_;
    // The store's own sheet may cost the game its connection: the same player finds his payment still under way.
    fresh.payments_ = std::move(payments_);
    fresh.payObserver_ = std::move(payObserver_);
    *this = std::move(fresh);
}

void LiBaoController::put(const Dictionary& pack) {
    // An update puts a new record in place of the old one instead of changing it, so a caller that
    // still holds the former pointer keeps reading the former offer. A pack without an id is
    // dropped.
    if (const std::string id = pack.text("id"); !id.empty()) goldExchangeList_[id] = std::make_shared<GiftPack>(pack);
}

void LiBaoController::putAll(const Array& packs) {
    for (const Dictionary& pack : packs.records()) put(pack);
}

void LiBaoController::remove(const std::vector<std::string>& ids) {
    for (const std::string& id : ids) goldExchangeList_.erase(id);
}

void LiBaoController::insertNewLibao(const Array& packs) {
    sortExchangeList_.clear();
    // The order is kept apart from the records and may name ids that have none; the lists made
    // from it skip those.
    for (const Value& pack : packs) sortExchangeList_.push_back(idOf(pack));
    refreshLibaoItemData(packs);
}

void LiBaoController::refreshLibaoItemData(const Array& packs) {
    goldExchangeListInit_ = true;
    goldExchangeList_.clear();
    putAll(packs);
}

void LiBaoController::updateLibaoItemData(const Dictionary& pack, bool isDel) {
    if (!goldExchangeListInit_) return;
    if (isDel) {
        // The id stays in the stored order, where it does no harm once its record is gone.
        goldExchangeList_.erase(pack.text("itemId"));
    } else {
        put(pack);
    }
}

void LiBaoController::onNewRefreshExchangeData(const Dictionary& change) {
    goldExchangeListInit_ = true;
    // Removal comes before the updates, so a pack named in both is in the catalogue afterwards,
    // with its new contents.
    remove(ids(change, "deletes"));
    putAll(change.array("updates"));
    // An order that is sent empty clears the old one, and only a missing "orderIds" leaves it as
    // it was.
    if (change.has("orderIds")) sortExchangeList_ = ids(change, "orderIds");
}

void LiBaoController::onRefreshGroupExchangeData(const Dictionary& change) {
    // Has to be read before the flag is set on the next line; the fetches at the end depend on it.
    const bool isFirstList = !goldExchangeListInit_;
    goldExchangeListInit_ = true;
    const std::string showType = change.text("showType", kMainShop);
    const bool isMainShop = showType == kMainShop;
    // The look-up alone creates the entry: a new place starts as not yet arrived, and a known one
    // keeps its state and order.
    for (const Value& offered : change.array("showTypeList")) showTypeList_[offered.text()];

    // Marks the place as arrived together with its order. The main shop's order is also copied to
    // the list that the sorting reads, and that copy must come before the move.
    const auto setOrder = [&](std::vector<std::string> order) {
        if (isMainShop) sortExchangeList_ = order;
        showTypeList_[showType] = {true, std::move(order)};
    };
    if (change.has("exchange")) {
        // A full list replaces the place's packs, so those of its former order go first. With 1
        // and 2 before and 2 and 3 now, 1 disappears; removing after the new packs were put in
        // would take out 2 as well.
        remove(showTypeList_[showType].orderList);
        std::vector<std::string> order;
        for (const Value& pack : change.array("exchange")) order.push_back(idOf(pack));
        putAll(change.array("exchange"));
        setOrder(std::move(order));
    } else {
        remove(ids(change, "deletes"));
        putAll(change.array("updates"));
        // A place without an order is withdrawn.
        if (auto order = ids(change, "orderIds"); !order.empty()) setOrder(std::move(order));
        else if (change.has("orderIds")) showTypeList_.erase(showType);
    }

    // Posted after the catalogue and the order are both in place, so that a listener can read them
    // at once. For other places the notification carries the place.
    if (isMainShop) {
        CCSafeNotificationCenter::postNotification(GOLDEXCHANGE_LIST_CHANGE);
    } else {
        CCSafeNotificationCenter::postNotification(GOLDEXCHANGE_GROUP_LIST_CHANGE, showType);
    }
    if (!isFirstList) return;
    // Only the first list starts these fetches, and places whose packs have arrived are passed
    // over, among them the one just handled if it got an order.
    for (const std::string& type : initShowTypeList_) {
        const auto* place = findIn(showTypeList_, type);
        if (!place || !place->beDown) getExchangeDataRefersh(Value(type).integer());
    }
}

void LiBaoController::getExchangeDataRefersh(int showType) {
    // Without this switch there is no fetching by place: the whole catalogue is asked for and the
    // show type is ignored.
    if (isFunOpenByKey("loading_show_type")) {
        getGroupExchangeData(showType);
    } else {
        getExchangeData();
    }
}

GiftPackPtr LiBaoController::getGoldExchangeItemById(const std::string& id) const {
    return valueIn(goldExchangeList_, id);
}

GiftPacks LiBaoController::getExchangeItemByType(const std::string& type) const {
    GiftPacks list;
    for (const auto& [id, pack] : goldExchangeList_) {
        if (pack->type == type && pack->popup != 0) list.push_back(pack);
    }
    return list;
}

GiftPacks LiBaoController::getGoldExchangeFromListByType(const std::string& type) const {
    const double now = getWorldTime();
    GiftPacks list = getExchangeItemByType(type);
    // Only gold and shop packs are filtered; for other types the whole list is returned, even what
    // is bought or over. A pack is over from the very second of its end, and an end of 0 counts as
    // over too.
    std::erase_if(list, [&](const GiftPackPtr& pack) {
        const bool isOver = pack->bought || pack->end <= now;
        if (type == GiftPack::kPopupGold) return isOver || pack->popup_image.empty() || pack->popup_image == "hide";
        return type == GiftPack::kShopPack && (isOver || pack->isClosed());
    });
    return list;
}

GiftPackPtr LiBaoController::getGoldExchangeItemIdByShowType(const std::string& showType) const {
    // The map is sorted by id as text, so the first match is not the lowest number: "10" comes
    // before "9". Closed packs are not left out here, unlike in the list of a place.
    const auto found = std::ranges::find_if(goldExchangeList_, [place = placeOf(showType)](const auto& entry) {
        return entry.second->show_type == place && !entry.second->bought;
    });
    return found == goldExchangeList_.end() ? nullptr : found->second;
}

GiftPackPtr LiBaoController::hasItemByType(const std::string& type) const {
    for (const auto& [id, pack] : goldExchangeList_) {
        // "close" rules out shop packs only; a pack of another type is found even with that image.
        if (pack->type == type && !pack->bought && (type != GiftPack::kShopPack || !pack->isClosed())) return pack;
    }
    return nullptr;
}

GiftPacks LiBaoController::getExchangeListByShowType(const std::string& showType) const {
    const std::string place = placeOf(showType);
    GiftPacks list;
    for (const auto& [id, pack] : goldExchangeList_) {
        // The end of the sale plays no part here, so a pack whose time has run out stays in the
        // list until the server removes it.
        if (pack->show_type == place && !pack->bought && !pack->isClosed()) list.push_back(pack);
    }
    return list;
}

bool LiBaoController::checkHasGoldItemByShowType(const std::string& showType) const {
    // Places of their own have their packs fetched when they are shown.
    if (isFunOpenByKey("loading_show_type")) {
        // Being in the table is enough, even while the packs are still to arrive; otherwise a
        // place would stay hidden and its fetch would never be asked for.
        return placeOf(showType).empty() || showTypeList_.contains(showType);
    }
    return !getExchangeListByShowType(showType).empty();
}

std::optional<std::string> LiBaoController::getItemStringById(const std::string& id) const {
    const GiftPackPtr pack = getGoldExchangeItemById(id);
    if (!pack) return std::nullopt;

    constexpr std::array kMailingStores{"market_global", "AppStore", "tstore", "nstore", "amazon"};
    const std::string store = GlobalDataCtr::getAnalyticID();
    const bool isMailed =
        pack->send_mail && std::find(kMailingStores.begin(), kMailingStores.end(), store) != kMailingStores.end();
    // The gold that the plain pack of the same price would bring.
    constexpr std::array kPlainGold{"9000", "9001", "9002", "9003", "9004", "9009"};
    // Compares store products, not prices: if one of these packs is in the catalogue with the same
    // product id, the last field carries this pack's own gold, otherwise "0".
    const bool hasPlain = std::any_of(kPlainGold.begin(), kPlainGold.end(), [&](const char* plainId) {
        const GiftPackPtr plain = getGoldExchangeItemById(plainId);
        return plain && plain->product_id == pack->product_id;
    });

    // The fields are joined without names, so the position alone tells them apart. Adding,
    // dropping or swapping one shifts the meaning of those behind it, and the old price therefore
    // has to stay in both of its places.
    const Value fields[] = {pack->id,
                            pack->type,
                            pack->gold_doller,
                            pack->dollar,
                            pack->name_doller,
                            pack->gift,
                            pack->item,
                            pack->percent,
                            pack->oldprice,
                            pack->name,
                            pack->product_id,
                            pack->start,
                            pack->end,
                            pack->time,
                            int(pack->bought),
                            pack->popup,
                            pack->oldprice,
                            0,  // the host asks nobody back after a payment
                            pack->popup_image,
                            pack->equipment,
                            int(isMailed),
                            "bindGuide",
                            pack->m_slogan,
                            pack->m_bestSeller,
                            pack->only_once,
                            hasPlain ? pack->gold_doller : "0"};
    std::string text;
    for (const Value& field : fields) text += field.text() + ",";
    // The loop leaves a comma behind the last field too, and this takes it off.
    text.pop_back();
    return text;
}
