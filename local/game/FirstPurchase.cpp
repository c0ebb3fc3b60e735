/*
 * Decides whether a purchase brings the extra gift: it does while the store's firstPaySign is "1",
 * or when the pack is a daily one and no daily pack in the list is marked as bought.
 */
#include "local/game/FirstPurchase.h"

#include <algorithm>

#include "local/Events.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Tables.h"

namespace {

bool isDaily(const Dictionary& pack) { return pack.text("soldAgain") == "day"; }

bool isFirstOfDay(const Array& packs, const std::string& id) {
    const auto isOther = [&](const Value& pack) { return pack.dictionary().text("id") != id; };
    const auto bought = std::find_if_not(packs.begin(), packs.end(), isOther);
    // An unknown id gets no gift. The pack itself is tested too, so its own mark already ends the
    // offer.
    return bought != packs.end() && isDaily((*bought).dictionary()) &&
           std::none_of(packs.begin(), packs.end(), [](const Value& pack) {
               return isDaily(pack.dictionary()) && pack.dictionary().boolean("bought");
           });
}

}  // namespace

Array firstPurchaseGift(LocalHost& host, const std::string& pack) {
    const Dictionary store = host.object("LiBaoController")->data;
    if (store.text("firstPaySign") != "1" && !isFirstOfDay(store.array("packs"), pack)) return {};
    return prizesIn(host.configuration().field("99036", "k1"));
}
