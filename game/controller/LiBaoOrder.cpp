// In which order the store shows its packs, which one pops up, and what is stored for that from login to login.
#include <algorithm>
#include <cmath>
#include <set>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Tables.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/controller/LiBaoController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/KeyValueStore.h"

namespace {

constexpr Notification kPopupPackChanged{"GoldExchangeIcon.Change"};

using Ids = std::vector<std::string>;

// The fallback covers every text that does not spell a number, so callers need no check of their
// own.
double setting(const char* row, const char* field, double fallback) {
    double number = 0;
    return spellsNumber(fieldOf(row, field), number) ? number : fallback;
}

/// The most packs in one list and in one tab; no limit when none is set.
std::size_t mostPacks() {
    constexpr double kNoLimit = 1e9;
    // The clamp comes before the cast because a negative or huge double can't be turned into a
    // size. A setting below zero thus becomes 0, which empties the lists.
    return static_cast<std::size_t>(std::clamp(setting("79001", "k1", kNoLimit), 0.0, kNoLimit));
}

// Lists of ids that outlive the game, one for each player: the time of writing, then the ids.
constexpr char kAllPacks[] = "LocalAllExchangeListKey";
// Its first id is the pack that is popping up now, and the rest are those waiting behind it.
constexpr char kPopupPacks[] = "LocalGoldExchangeKey";
// Holds an id once for each time it popped up, so the repeats are the count.
constexpr char kPopupsShown[] = "LocalPopItemCountKey";

/// Nothing when the list was not written in the current slot of the popup's clock.
std::optional<Ids> storedIds(const char* stem) {
    Ids fields = splitString(KeyValueStore::text(stem + GlobalDataCtr::getPlayerName()), ",");
    // The time is judged first and then taken off, leaving bare ids. A list that is out of date
    // gives nothing, while a current one without ids gives an empty list; callers treat the two
    // differently.
    if (!LiBaoController::checkTimeOffline(tonumber(fields.front()))) return std::nullopt;
    fields.erase(fields.begin());
    return fields;
}

// Writes the present time in front, as in "1000,12,15", so each write dates the whole list anew.
void storeIds(const char* stem, const Ids& ids) {
    std::string text = numberText(getWorldTime());
    for (const std::string& id : ids) text += "," + id;
    KeyValueStore::set(stem + GlobalDataCtr::getPlayerName(), text);
}

/// A pack that has popped up often enough makes room for the others.
void showItemCountSort(Ids& list) {
    constexpr double kUsualLimit = 5;
    const Ids shown = storedIds(kPopupsShown).value_or(Ids());
    if (list.empty() || std::count(shown.begin(), shown.end(), list.front()) < setting("79001", "k2", kUsualLimit))
        return;
    // Stays within 1 and the length of the list, which the return above has made sure is not
    // empty, so the rotation never leaves it.
    const std::size_t place = std::clamp<std::size_t>(mostPacks(), 1, list.size());
    // Moves the front pack to the last place that will still be shown, not to the end of the list.
    // With room for three, A B C D becomes B C A D.
    std::rotate(list.begin(), list.begin() + 1, list.begin() + static_cast<std::ptrdiff_t>(place));
}

}  // namespace

GiftPacks LiBaoController::getCurLiBaoMap(const Dictionary& question) {
    return getCurLiBaoMapInLua(question.text("type", "0"), question.boolean("beFill"), question.array("data"));
}

GiftPacks LiBaoController::getCurLiBaoMapInLua(const std::string& showType, bool beFill, Array ids) {
    const int number = Value(showType).integer();
    // Turns "0" into the empty text that the main shop's packs carry as their show type.
    const std::string place = number == 0 ? std::string() : std::to_string(number);
    Ids list =
        isFunOpenByKey("loading_show_type") ? getServerSortMapByShowType(place) : getServerSortMap(place, beFill);
    // Only the main shop chooses the popup's pack. This runs before the list is cut, since it may
    // also change the order, and the notification waits until the answer is complete.
    const bool isOtherPopup = place.empty() && choosePopup(list);
    if (const std::size_t most = mostPacks(); list.size() > most) list.resize(most);
    ids.clear();
    GiftPacks packs;
    for (const std::string& id : list) {
        ids.add(id);
        packs.push_back(getGoldExchangeItemById(id));
    }
    if (isOtherPopup) CCSafeNotificationCenter::postNotification(kPopupPackChanged);
    return packs;
}

std::vector<std::string> LiBaoController::shownOf(const std::vector<std::string>& order) const {
    Ids list;
    for (const std::string& id : order) {
        const GiftPackPtr pack = getGoldExchangeItemById(id);
        // Whatever passes here has a record in the catalogue. The sorting and the choice of the
        // popup rely on that and use the records without asking again.
        if (pack && pack->type == GiftPack::kShopPack && !pack->bought && !pack->isClosed()) list.push_back(id);
    }
    return list;
}

std::vector<std::string> LiBaoController::getServerSortMap(const std::string& showType, bool beFill) const {
    Ids list = shownOf(sortExchangeList_);
    // With this switch on, the main shop shows the packs of all places in the server's order.
    if (showType.empty() && isFunOpenByKey("show_type_in_shop")) return list;
    // Brings the place's own packs to the front and keeps the server's order within both parts. If
    // A and C belong to the place and B does not, A B C becomes A C B, and B goes unless filling
    // is asked for.
    const auto others = std::stable_partition(list.begin(), list.end(), [&](const std::string& id) {
        return getGoldExchangeItemById(id)->show_type == showType;
    });
    // These places show their own packs only.
    const bool isAlone = showType.empty() || showType == "2" || showType == "3";
    if (!beFill || isAlone) list.erase(others, list.end());
    return list;
}

std::vector<std::string> LiBaoController::getServerSortMapByShowType(const std::string& showType) const {
    // Until the main order has arrived the answer is empty for other places as well, and none of
    // them is fetched from here.
    if (showType.empty() || sortExchangeList_.empty()) return shownOf(sortExchangeList_);
    const auto* place = findIn(showTypeList_, showType);
    if (!place) return {};
    if (place->beDown) return shownOf(place->orderList);
    // The answer stays empty for now. The reply fills the place and posts the group notification,
    // upon which the list can be asked for again; each call until then sends another request.
    getExchangeDataRefersh(Value(showType).integer());
    return {};
}

bool LiBaoController::choosePopup(std::vector<std::string>& list) const {
    if (!goldExchangeListInit_ || sortExchangeList_.empty()) return false;
    // Changes the caller's list, so the shop shows the same new order that the popup is chosen
    // from.
    showItemCountSort(list);
    const auto first = std::find_if(list.begin(), list.end(), [&](const std::string& id) {
        return getGoldExchangeItemById(id)->show_type.empty();
    });
    const std::string chosen = first == list.end() ? std::string() : *first;
    // Must be read before the new pack is set, or there would be nothing to compare with. A first
    // choice, with no former pack, does not count as a change.
    const std::string former = getPopItemId();
    if (!chosen.empty()) setPopItemId(chosen);
    return !former.empty() && chosen != former;
}

std::map<int, GiftPacks> LiBaoController::getTabShowTypeBySort() const {
    const std::size_t most = mostPacks();
    std::map<int, GiftPacks> tabs;
    for (const std::string& id : sortExchangeList_) {
        const GiftPackPtr pack = getGoldExchangeItemById(id);
        double tab = 0;
        // A pack whose para4 is not a number belongs to no tab and is left out.
        if (!pack || !spellsNumber(pack->para4, tab)) continue;
        // Packs beyond the limit are dropped in the server's order. The look-up creates the tab
        // even if the limit is 0, which is why empty tabs are removed below.
        if (GiftPacks& packs = tabs[Value(tab).integer()]; packs.size() < most) packs.push_back(pack);
    }
    std::erase_if(tabs, [](const auto& tab) { return tab.second.empty(); });
    return tabs;
}

bool LiBaoController::checkTimeOffline(double time) {
    constexpr double kUsualMinutes = 60;
    const double slot = setting("79008", "k1", kUsualMinutes) * SEC_OF_MIN;
    const double now = getWorldTime();
    // Slots are counted from time zero, not from the moment of writing. With a slot of 3600
    // seconds, a list written at 5000 holds until 7200, not until 8600. The check of the slot's
    // length stands before the division by it.
    return time > 0 && slot > 0 && now < time + slot && now < std::ceil(time / slot) * slot;
}

void LiBaoController::initLibaoData(const Array& packs) {
    // Without a current list there is nothing to compare with, so no pack counts as new and this
    // login only writes the list for the next one.
    if (const auto known = storedIds(kAllPacks)) {
        const std::set<std::string> former(known->begin(), known->end());
        Ids newPacks;
        for (const Dictionary& pack : packs.records()) {
            if (const std::string id = pack.text("id"); !former.contains(id)) newPacks.push_back(id);
        }
        updateSaveGoldExchangeData(newPacks);
    }
    Ids all;
    // Takes the ids from the catalogue, not from the argument, so the catalogue must be filled
    // before this is called. Storing comes after the comparison, or every pack would already be
    // known.
    for (const auto& [id, pack] : goldExchangeList_) all.push_back(id);
    storeIds(kAllPacks, all);
}

void LiBaoController::updateSaveGoldExchangeData(const std::vector<std::string>& newPacks) {
    Array popups = getGoldExchangeArray();
    Ids list;
    for (const Value& id : popups) list.push_back(id.text());
    // The host's own list goes first; the stored one is used only when that is empty, and it then
    // also restores the pack that was popping up.
    if (list.empty()) {
        if (auto stored = storedIds(kPopupPacks); stored && !stored->empty()) {
            setPopItemId(stored->front());
            list.assign(stored->begin() + 1, stored->end());
        }
    }
    // New packs join a list but do not start one, and what is stored stays untouched.
    if (list.empty()) return;

    for (const std::string& id : newPacks) {
        const GiftPackPtr pack = getGoldExchangeItemById(id);
        const bool isKnown = std::find(list.begin(), list.end(), id) != list.end();
        if (pack && pack->group_type.empty() && !isKnown) list.push_back(id);
    }
    // Has to come before the sorting, which reads each pack's record without a check.
    std::erase_if(list, [&](const std::string& id) { return !getGoldExchangeItemById(id); });
    sortByPopup(list);

    popups.clear();
    for (const std::string& id : list) popups.add(id);
    // Puts the current pack in front, in the form that the restoring above takes apart: 12 popping
    // up with 15 and 9 waiting is stored as 12, 15, 9.
    list.insert(list.begin(), getPopItemId());
    storeIds(kPopupPacks, list);
}

void LiBaoController::sortByPopup(std::vector<std::string>& ids) const {
    // Packs of equal rank keep their order, so those already waiting stay ahead of new ones.
    std::stable_sort(ids.begin(), ids.end(), [&](const std::string& a, const std::string& b) {
        return getGoldExchangeItemById(a)->popup > getGoldExchangeItemById(b)->popup;
    });
}

void LiBaoController::countPopupItem(const Dictionary& shown) {
    const std::string id = shown.text("itemId");
    if (id.empty()) return;
    // A list from an earlier slot is dropped, so the counts start over with each slot. Within a
    // slot, writing again moves the time but not the end of the slot.
    Ids list = storedIds(kPopupsShown).value_or(Ids());
    list.push_back(id);
    storeIds(kPopupsShown, list);
}
