// What the game server sells in the shops that the feature layer draws. The goods are the rows of `mall` of `GlobalData`.
#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>

#include "host/ActivityController.h"
#include "host/GameClock.h"
#include "local/Events.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

/// Goods of the civilizations are paid with their score, others with gold or with the item that their row names.
constexpr std::string_view kGroupPurchase = "19", kCivilizationShop = "20", kFestivalStore = "21";
constexpr char kGroupEvent[] = "57186";

Dictionary goods(LocalHost& host) { return host.object("GlobalData")->data.dictionary("mall"); }

/// What everybody has bought of it by now: while the event runs the others buy "othersHourly" of it.
double boughtByAll(LocalHost& host, const Dictionary& row) {
    const ActivityObj event = host::ActivityController::getActObj(kGroupEvent);
    const double hours = event ? (host.worldTime() - event.startTime()) / SEC_OF_HOUR : 0;
    return row.number("now_upperlimit") + std::floor(std::max(0.0, hours) * row.number("othersHourly"));
}

Value list(LocalHost& host, const std::string& saleType) {
    Array rows;
    for (const auto& [id, row] : goods(host).records()) {
        if (row.text("sale_type") != saleType) continue;
        Dictionary sent = row.copy();
        sent.set("id", id);
        if (saleType == kGroupPurchase) sent.set("now_upperlimit", boughtByAll(host, row));
        rows.add(sent);
    }
    return Dictionary{{"shoppingMall", rows}};
}

/// Some shops are open only while their event runs.
Value refusalOfShop(LocalHost& host, const std::string& saleType) {
    if (saleType == kGroupPurchase) return refusalAfter(host, kGroupEvent);
    if (saleType == kFestivalStore) return refusalAfter(host, "57189");
    return {};
}

/// Under the limits of the day and of all time.
double unitsLeft(const Dictionary& row) {
    double left = std::numeric_limits<int>::max();
    if (row.integer("buy_times_daily") > 0) left = row.number("buy_times_daily") - row.number("todayBuy");
    if (row.integer("buy_times") > 0) left = std::min(left, row.number("buy_times") - row.number("totalBuy"));
    return left;
}

/// The discount in percent that everybody's purchases have reached together: "count;percent|count;percent".
double groupDiscount(LocalHost& host, const Dictionary& row) {
    const double bought = boughtByAll(host, row);
    double reached = -1, discount = 0;
    for (const auto& [tier, percent] : pairsIn(row.text("discount"))) {
        const double count = Value(tier).number();
        if (count > bought || count <= reached) continue;
        reached = count;
        discount = percent;
    }
    return discount;
}

/// What a coupon takes off, in percent; nothing for what is no coupon.
std::optional<double> couponDiscount(LocalHost& host, const std::string& item) {
    for (const auto& [coupon, percent] : pairsIn(host.configuration().field("99038", "k1"))) {
        if (coupon == item) return percent;
    }
    return {};
}

/// Nothing for a coupon that isn't one.
std::optional<Price> priceOf(LocalHost& host, const Dictionary& row, int count, const std::string& coupon) {
    if (row.integer("value_item") > 0)
        return Price{.items = {{row.text("value_item"), row.number("value_item_num") * count}}};
    Price price{.gold = row.number("value1") * count};
    if (row.text("sale_type") != kGroupPurchase) return price;
    const std::optional<double> discount = coupon.empty() ? 0 : couponDiscount(host, coupon);
    if (!discount) return {};
    if (!coupon.empty()) price.items = {{coupon, 1}};
    price.gold = std::floor((100 - groupDiscount(host, row)) * (100 - *discount) * price.gold / 10000);
    return price;
}

/// Takes the price and answers the refusal, or nothing and the new totals in `reply`.
Value charge(LocalHost& host, const Dictionary& row, int count, const std::string& coupon, Dictionary& reply) {
    if (row.text("sale_type") == kCivilizationShop) {
        Dictionary player = host.player().record();
        const double left = player.number("getCivilizationScore") - row.number("value1") * count;
        if (left < 0) return refusal();
        player.set("getCivilizationScore", left);
        reply.set("civilization_score", left);
        return {};
    }
    const auto price = priceOf(host, row, count, coupon);
    if (!price) return refusal("host_not_sold");
    if (const Value no = host.player().spend(*price)) return no;
    reply.set("gold", host.player().gold());
    return {};
}

Value buy(LocalHost& host, const Dictionary& params) {
    Dictionary row = goods(host).dictionary(params.text("id"));
    const int count = params.integer("num");
    if (const Value no = refusalOfShop(host, row.text("sale_type"))) return no;
    if (row.empty() || count <= 0 || count > unitsLeft(row)) return refusal("host_not_sold");
    Dictionary reply;
    if (const Value no = charge(host, row, count, params.text("discountItem"), reply)) return no;
    const std::string item = row.text("item_id");
    host.player().give({itemReward(item, count)});
    host.deeds().tell({Did::BoughtItem, item, static_cast<double>(count)});
    for (const char* counter : {"todayBuy", "totalBuy", "serverTotalBuy"}) {
        row.set(counter, row.integer(counter) + count);
        reply.set(counter, row[counter]);
    }
    if (row.has("now_upperlimit")) row.set("now_upperlimit", row.integer("now_upperlimit") + count);
    reply.set("goods", Dictionary{{"itemId", item}, {"count", host.player().items(item)}});
    return reply;
}

}  // namespace

static void addMall(LocalHost& host) {
    if (!host.hasSampleData()) return;
    host.player().eachDay([&host] {
        for (auto [id, row] : goods(host).records()) row.set("todayBuy", 0);
    });
}

static const LocalPart part(addMall);
static const ServerPart answers{{"mall.info.type", &list, "type"}, {"shoppingMall.buy", &buy}};
