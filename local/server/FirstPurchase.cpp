// What the game server adds to a player's first purchase, and each day to the first of the day's packs.
#include <algorithm>

#include "host/HostObject.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Tables.h"
#include "local/server/Deeds.h"
#include "local/server/Player.h"

namespace {

bool isDaily(const Dictionary& pack) { return pack.text("soldAgain") == "day"; }

/// Deeds are told before the pack is marked as sold.
bool isFirstOfDay(const Array& packs, const std::string& id) {
    const auto isOther = [&](const Value& pack) { return pack.dictionary().text("id") != id; };
    // Finds the pack with this id. An id that is not on sale ends the search at `end()` and counts
    // as no daily pack, so it brings a gift only while `firstPaySign` is 1.
    const auto bought = std::find_if_not(packs.begin(), packs.end(), isOther);
    return bought != packs.end() && isDaily((*bought).dictionary()) &&
           std::none_of(packs.begin(), packs.end(), [](const Value& pack) {
               return isDaily(pack.dictionary()) && pack.dictionary().boolean("bought");
           });
}

void addFirstPurchase(LocalHost& host) {
    if (!host.hasSampleData()) return;
    host.deeds().listen([&host](const Deed& deed) {
        const Dictionary store = host.object("LiBaoController")->data;
        if (deed.did != Did::BoughtPack) return;
        if (store.text("firstPaySign") != "1" && !isFirstOfDay(store.array("packs"), deed.id)) return;
        Array gift;
        // Entries are parted by "|", id and count by ";": "200;5|201;2" gives five of 200 and two
        // of 201. An entry without ";" splits into a single field and is left out.
        for (const std::string& entry : split(host.configuration().field("99036", "k1"), '|')) {
            if (const auto fields = split(entry, ';'); fields.size() > 1)
                gift.add(itemReward(fields[0], Value(fields[1]).number()));
        }
        // What `give` returns is turned into text by `retReward`, and that text is the one
        // argument of the hint.
        const Value names = HostRef::named("RewardController").call("retReward", host.player().give(gift));
        host.hint(host.texts().get("first_purchase_gift", {&names, 1}));
    });
}

const LocalPart part(&addFirstPurchase);

}  // namespace
