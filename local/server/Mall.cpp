// What the game server sells in the shops that the feature layer draws. The goods are the rows of `mall` of `GlobalData`.
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/server/GameServer.h"
#include "local/server/Player.h"

namespace {

Dictionary goods(LocalHost& host) { return host.object("GlobalData")->data.dictionary("mall"); }

Value list(LocalHost& host, const std::string& saleType) {
    Array rows;
    for (const auto& [id, row] : goods(host)) {
        if (row.dictionary().text("sale_type") != saleType) continue;
        // The id is the key of the row and not a part of it, so it is added to a copy, and the
        // goods themselves stay as they are.
        Dictionary sent = row.dictionary().copy();
        sent.set("id", id);
        rows.add(sent);
    }
    return Dictionary{{"shoppingMall", rows}};
}

/// Goods of that shop are paid with the civilization's score, others with gold.
constexpr std::string_view kCivilizationShop = "20";

// All refusals return before anything is given or counted, so a purchase that fails changes
// neither the player's items nor the row's counters.
Value buy(LocalHost& host, const Dictionary& params) {
    Dictionary row = goods(host).dictionary(params.text("id"));
    const int count = params.integer("num"), today = row.integer("todayBuy"), most = row.integer("buy_times_daily");
    // A daily limit of 0 means none. With a limit of 5 and 3 bought today, 2 more pass, while 3
    // more make 6 and are refused as a whole, not cut down to fit.
    if (row.empty() || count <= 0 || (most > 0 && today + count > most)) return refusal("host_not_sold");
    const double price = row.number("value1") * count;
    Dictionary player = host.object("GlobalData")->data.dictionary("playerInfo");
    const std::string item = row.text("item_id");
    Dictionary reply;
    if (row.text("sale_type") == kCivilizationShop) {
        const double score = player.number("getCivilizationScore");
        if (score < price) return refusal();
        reply.set("civilization_score", score - price);
    } else {
        // The price is for the whole count, and gold is read again after the payment, so the reply
        // carries what is left.
        if (const Value no = host.player().spend({.gold = price})) return no;
        reply.set("gold", host.player().gold());
    }
    host.player().give({itemReward(item, count)});
    // The row and the reply get the same new totals. `todayBuy` is the one that the limit above
    // reads at the next purchase.
    for (const char* counter : {"todayBuy", "totalBuy", "serverTotalBuy"}) {
        row.set(counter, row.integer(counter) + count);
        reply.set(counter, row[counter]);
    }
    // Asked for after `give`, so this is how many the player now holds, not how many were bought.
    reply.set("goods", Dictionary{{"itemId", item}, {"count", host.player().items(item)}});
    return reply;
}

}  // namespace

static void addMall(LocalHost& host) {
    if (!host.hasSampleData()) return;
    host.player().eachDay([&host] {
        // Only the day's counter starts again; `totalBuy` and `serverTotalBuy` run on.
        for (const auto& [id, row] : goods(host)) row.dictionary().set("todayBuy", 0);
    });
    host.server().handle("mall.info.type",
                         [&host](const Dictionary& params) { return list(host, params.text("type")); });
    host.server().handle("shoppingMall.buy", [&host](const Dictionary& params) { return buy(host, params); });
}

static const LocalPart part(addMall);
