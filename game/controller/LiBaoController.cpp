#include "game/controller/LiBaoController.h"

#include <algorithm>
#include <set>

#include "CommonLib/Config.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "engine/Files.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameClock.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"

namespace {

const char* const kMainShop = "0";
const char* const kShopPack = "3";

std::vector<std::string> ids(const Dictionary& from, std::string_view key) {
    const std::string list = from.text(key);
    return list.empty() ? std::vector<std::string>() : splitString(list, ",");
}

bool isBought(const Dictionary& pack) {
    return pack.text("bought") == "1";
}
bool isClosed(const Dictionary& pack) {
    return pack.text("popup_image") == "close";
}
/// Packs without a place stand in the main shop.
std::string placeOf(const Dictionary& pack) {
    const std::string place = pack.text("show_type");
    return place.empty() ? kMainShop : place;
}

/// Packs of the shop that can still be bought.
bool isShown(const Dictionary& pack) {
    return pack.text("type") == kShopPack && !isBought(pack) && !isClosed(pack);
}

/// A stored list of ids for this player.
std::string storeKey(const char* stem) {
    return stem + GlobalData::playerInfo().name();
}

}  // namespace

void LiBaoController::initConfigData(const Dictionary& config) {
    constexpr int kMostShowTypes = 10000;
    firstShowTypes_.clear();
    for (const std::string& piece : splitString(config.text("loading_show_type"), ";")) {
        const auto range = splitString(piece, "-");
        double first = 0;
        double last = 0;
        if (range.size() == 2 && spellsNumber(range[0], first) && spellsNumber(range[1], last)) {
            for (int type = Value(first).integer(), count = 0; type <= last && count < kMostShowTypes;
                 ++type, ++count) {
                firstShowTypes_.push_back(std::to_string(type));
            }
        } else if (!piece.empty()) {
            firstShowTypes_.push_back(piece);
        }
    }
}

void LiBaoController::put(const Dictionary& pack) {
    if (const std::string id = pack.text("id"); !id.empty()) packs_[id] = pack;
}

void LiBaoController::putAll(const Array& packs) {
    for (const Value& pack : packs) put(pack.dictionary());
}

void LiBaoController::initLibaoData(const Array& packs) {
    KeyValueStore& store = KeyValueStore::shared();
    const std::string key = storeKey("LocalAllExchangeListKey");
    std::set<std::string> merged;
    for (const std::string& known : splitString(store.getString(key), ",")) {
        // Packs that are gone leave the list.
        if (packs_.contains(known)) merged.insert(known);
    }
    for (const Value& pack : packs) merged.insert(pack.dictionary().text("id"));
    merged.erase("");
    std::string list;
    for (const std::string& id : merged) list += (list.empty() ? "" : ",") + id;
    store.setString(key, list);
    store.flush();
}

void LiBaoController::insertNewLibao(const Array& packs) {
    refreshLibaoItemData(packs);
    order_.clear();
    for (const Value& pack : packs) order_.push_back(pack.dictionary().text("id"));
}

void LiBaoController::refreshLibaoItemData(const Array& packs) {
    hasInitData_ = true;
    packs_.clear();
    putAll(packs);
}

void LiBaoController::updateLibaoItemData(const Dictionary& pack, bool isDelete) {
    if (!hasInitData_) return;
    if (isDelete) {
        packs_.erase(pack.text("itemId"));
    } else {
        put(pack);
    }
}

void LiBaoController::onNewRefreshExchangeData(const Dictionary& change) {
    hasInitData_ = true;
    for (const std::string& id : ids(change, "deletes")) packs_.erase(id);
    putAll(change.array("updates"));
    if (change.has("orderIds")) order_ = ids(change, "orderIds");
}

void LiBaoController::onRefreshGroupExchangeData(const Dictionary& change) {
    const bool isFirstList = !hasInitData_;
    hasInitData_ = true;
    const std::string showType = change.text("showType", kMainShop);
    for (const Value& offered : change.array("showTypeList")) orderByShowType_[offered.text()];
    std::vector<std::string>& order = orderByShowType_[showType];
    if (change.has("exchange")) {
        for (const std::string& id : order) packs_.erase(id);
        order.clear();
        for (const Value& pack : change.array("exchange")) order.push_back(pack.dictionary().text("id"));
        putAll(change.array("exchange"));
    } else {
        for (const std::string& id : ids(change, "deletes")) packs_.erase(id);
        putAll(change.array("updates"));
        if (change.has("orderIds")) order = ids(change, "orderIds");
    }
    if (showType == kMainShop) {
        order_ = order;
        CCSafeNotificationCenter::postNotification(GOLDEXCHANGE_LIST_CHANGE);
    } else {
        CCSafeNotificationCenter::postNotification(GOLDEXCHANGE_GROUP_LIST_CHANGE, showType);
    }
    if (!isFirstList) return;
    for (const std::string& type : firstShowTypes_) {
        if (orderByShowType_[type].empty()) getExchangeDataRefersh(Value(type).integer());
    }
}

void LiBaoController::getCurLiBaoMap(const Dictionary& question) const {
    Array shown = question.array("data");
    shown.clear();
    const std::string showType = question.text("type", kMainShop);
    const bool perShowType = isFunOpenByKey("loading_show_type") && showType != kMainShop;
    const auto ordered = orderByShowType_.find(showType);
    if (perShowType && ordered == orderByShowType_.end()) return;
    std::vector<std::string> others;
    for (const std::string& id : perShowType ? ordered->second : order_) {
        const auto pack = packs_.find(id);
        if (pack == packs_.end() || !isShown(pack->second)) continue;
        const std::string place = pack->second.text("show_type");
        if (perShowType || place == showType || (place.empty() && showType == kMainShop)) {
            shown.add(id);
        } else {
            others.push_back(id);
        }
    }
    if (!question.boolean("beFill")) return;
    for (const std::string& id : others) shown.add(id);
}

bool LiBaoController::checkHasGoldItemByShowType(const std::string& showType) const {
    // Places of their own have their packs fetched when they are shown.
    if (isFunOpenByKey("loading_show_type")) return showType == kMainShop || orderByShowType_.contains(showType);
    return !getExchangeListByShowType(showType).empty();
}

std::optional<Dictionary> LiBaoController::hasItemByType(const std::string& type) const {
    for (const auto& [id, pack] : packs_) {
        if (pack.text("type") == type && !isBought(pack) && (type != kShopPack || !isClosed(pack))) return pack;
    }
    return std::nullopt;
}

Dictionary LiBaoController::getGoldExchangeItemById(const std::string& id) const {
    const auto pack = packs_.find(id);
    return pack == packs_.end() ? Dictionary() : pack->second;
}

std::vector<Dictionary> LiBaoController::getExchangeListByShowType(const std::string& showType) const {
    std::vector<Dictionary> list;
    for (const auto& [id, pack] : packs_) {
        if (placeOf(pack) == showType && !isBought(pack) && !isClosed(pack)) list.push_back(pack);
    }
    return list;
}

std::map<int, std::vector<Dictionary>> LiBaoController::getTabShowTypeBySort() const {
    std::map<int, std::vector<Dictionary>> tabs;
    for (const std::string& id : order_) {
        double tab = 0;
        const Dictionary pack = getGoldExchangeItemById(id);
        if (!pack.empty() && spellsNumber(pack.text("para4"), tab)) tabs[Value(tab).integer()].push_back(pack);
    }
    return tabs;
}

void LiBaoController::getExchangeDataRefersh(int showType) {
    if (isFunOpenByKey("loading_show_type")) {
        getGroupExchangeData(showType);
    } else {
        getExchangeData();
    }
}

void LiBaoController::markViewNeedDel(const NodePtr& popup) {
    unmarkViewNeedDel(popup.get());
    closingViews_.push_back(popup);
}

void LiBaoController::unmarkViewNeedDel(const Node* popup) {
    std::erase_if(closingViews_, [&](const auto& marked) { return marked.expired() || marked.lock().get() == popup; });
}

void LiBaoController::setIsNeedRemoveMarkView(bool onlyMarked) {
    closingViews_.clear();
    onlyMarkedClose_ = onlyMarked && isFunOpenByKey("doNotGo2MainAfterPay");
}

void LiBaoController::callPayment(const std::string& packId) {
    if (std::exchange(onlyMarkedClose_, false)) {
        for (const auto& marked : std::exchange(closingViews_, {})) {
            if (const NodePtr popup = marked.lock()) PopupViewController::removePopupView(popup.get());
        }
    } else {
        PopupViewController::removeAllPopupView();
    }
    LuaController::callPayment(packId);
}

void LiBaoController::countPopupItem(const Dictionary& shown) {
    const std::string id = shown.text("itemId");
    if (id.empty()) return;
    KeyValueStore& store = KeyValueStore::shared();
    const std::string key = storeKey("LocalPopItemCountKey");
    // The first field is the time of the latest showing, then an id for each showing.
    const std::string counted = store.getString(key);
    const std::size_t list = counted.find(',');
    store.setString(
        key, numberText(GlobalData::getWorldTime()) + (list == counted.npos ? "" : counted.substr(list)) + "," + id);
    store.flush();
}

void LiBaoController::showLiBaoView(std::string_view newKey, const Value& data) {
    if (newKey == "showExchangePopup") {
        if (hasInitData_ && hasItemByType(kShopPack)) openDialog("LibaoCommonPopupView");
    } else if (newKey == "showGoldBuyPanel") {
        openFull(isFunOpenByKey("libao_tab_group_show") ? "LibaoTabGroupView"
                 : isFunOpenByKey("libao_falls_show")   ? "LibaoFallsView"
                                                        : "LuaGoldExchangeView_NEW");
    } else if (newKey == "setFirstPaySign") {
        firstPaySign = data.text() == "1";
    } else if (newKey == "onRefreshGroupExchangeData") {
        if (data.isDictionary()) onRefreshGroupExchangeData(data.dictionary());
    } else if (newKey == "checkHasGoldItemByShowType" && data.isDictionary()) {
        Dictionary question = data.dictionary();
        question.set("result", checkHasGoldItemByShowType(question.text("showType", kMainShop)));
    }
}
