// Purchases with real money, which cost nothing here: the pack's contents arrive, and everybody hears of it.
#include <functional>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "host/ActivityController.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PayController.h"
#include "host/ResourceType.h"
#include "local/Deeds.h"
#include "local/Events.h"
#include "local/HostScreens.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"
#include "local/game/FirstPurchase.h"
#include "local/game/GiftPacks.h"
#include "local/game/MonthlyCards.h"

namespace {

/// The pages of an event over several days sell their stages themselves: the store doesn't know them.
bool isStage(const Dictionary& pack) { return pack.has("stage"); }

/// The shop's plain gold is sold again at once, and so is a pack that says so.
bool staysOnSale(const Dictionary& pack) {
    constexpr int kPlainGold = 1;
    const bool isPlainGold = pack.integer("type") == kPlainGold && pack.integer("show_type") == 0;
    return isPlainGold || pack.text("soldAgain") == "always";
}

/// Also a second purchase that was under way when the first one came through.
bool isSold(LocalHost& host, const std::string& id, const Dictionary& pack) {
    if (monthlyCards::isCard(pack.text("type"))) return monthlyCards::isRunning(host, id);
    if (isStage(pack)) return host.deeds().total(Did::BoughtPack, id) > 0;
    return pack.boolean("bought");
}

void markSold(LocalHost& host, const std::string& id, Dictionary pack, int option) {
    if (monthlyCards::isCard(pack.text("type"))) {
        monthlyCards::start(host, id, option);
        host.fireEvent("monthCardOrders", id, "updateBuyCard");
    } else if (!isStage(pack)) {
        if (!staysOnSale(pack)) pack.set("bought", "1");
        host.fireEvent("update_LibaoItemData", pack);
    }
}

/// What the festival adds to packs, written as "product;item;count".
void addFestivalItems(LocalHost& host, Array& to, const std::string& product) {
    constexpr char kFestival[] = "57189";
    const bool isOn = HostRef::named("CCCommonUtilsForLua").call<bool>("isFunOpenByKey", "festival_mall");
    if (!isOn || refusalAfter(host, kFestival)) return;
    for (const std::string& entry : split(host.configuration().field("99039", "k1"), '|')) {
        const auto fields = split(entry, ';');
        if (fields.size() == 3 && fields[0] == product) to.add(itemReward(fields[1], Value(fields[2]).number()));
    }
}

/// What comes with the gold.
Array contentsOf(LocalHost& host, const std::string& id, const Dictionary& pack, int option) {
    Array contents;
    const auto add = [&](const Array& gifts) {
        for (const Value& gift : gifts) contents.add(gift);
    };
    addFestivalItems(host, contents, pack.text("product_id"));
    add(prizesIn(pack.text("item")));
    add(prizesIn(pack.array("options")[static_cast<std::size_t>(std::max(0, option))].text()));
    add(firstPurchaseGift(host, id));
    for (const auto& [piece, count] : pairsIn(pack.text("equipment")))
        contents.add(Dictionary{{"type", R_EQUIP}, {"value", Dictionary{{"id", piece}, {"num", count}}}});
    return contents;
}

/// A purchase of gold has a popup that says what came; others only have it fly in.
void showResult(LocalHost& host, const Dictionary& pack, const Array& rewards) {
    if (pack.number("gold_doller") <= 0) {
        if (rewards.empty()) return;
        HostRef::named("PortActController").call("flyReward", rewards, true);
        host.hint(HostRef::named("RewardController").call<std::string>("retReward", rewards));
        return;
    }
    constexpr char kGoldCarnival[] = "57161";
    const ActivityObj carnival(HostRef::named("ActivityController").call("getActObj", kGoldCarnival));
    host.fireEvent("onShowRechargeFeedBack", Dictionary{{"gold_doller", CC_CMDITOA(pack["gold_doller"])},
                                                        {"product_id", pack.text("product_id")},
                                                        {"rewards", rewards},
                                                        {"toward_type", carnival.isRunning() ? 1 : 0}});
}

void deliver(LocalHost& host, const std::string& id, const Dictionary& pack, int option) {
    if (isSold(host, id, pack)) {
        host.hint(host.text("E100020"));
        host.postNotification(MSG_PAY_FAILED, id);
        return;
    }
    host.player().addGold(pack.number("gold_doller"));
    const Array rewards = host.player().give(contentsOf(host, id, pack, option));
    // Whoever asks after the purchase finds it counted.
    host.deeds().tell({.did = Did::BoughtPack, .id = id, .pack = pack});
    if (!pack.empty()) markSold(host, id, pack, option);
    host.fireEvent("monthCardOrders", id, "checkGrowthState");
    host.object("LiBaoController")->data.set("firstPaySign", "0");
    host.fireEvent("showLiBaoView", "0", "setFirstPaySign");
    host.postNotification(GOLDEXCHANGE_LIST_CHANGE);
    host.postNotification(PAYMENT_COMMAND_RETURN, id);
    showResult(host, pack, rewards);
    if (isStage(pack)) host.postNotification(SEVEN_DAY_PAY_FINISH);
}

/// The phone's store asks before it takes money, when somebody plays in a window.
void askStore(LocalHost& host, const std::string& id, const Dictionary& pack, const std::function<void()>& pay) {
    if (!host.isAnimated()) return pay();
    const std::string name = pack.has("name") ? host.text(pack.text("name")) : host.text("gold_pack");
    const Function paid = [pay](const Values&) -> Value {
        pay();
        return {};
    };
    const Function left = [&host, id](const Values&) -> Value {
        host.hint(host.text("pack_not_paid"));
        host.postNotification(MSG_PAY_FAILED, id);
        return {};
    };
    // The shop closes at the tap, and everything above it.
    host.answerLater([paid, left, question = getLang("host_store_asks", name, "$" + pack.text("dollar"))] {
        HostRef::named("YesNoDialog").call("show", question, paid, 0, Value(), left);
    });
}

void sellAgain(LocalHost& host, Dictionary pack) {
    pack.set("bought", "0");
    host.fireEvent("update_LibaoItemData", pack);
    host.postNotification(GOLDEXCHANGE_LIST_CHANGE);
    host.postNotification(GOLDEXCHANGE_GROUP_LIST_CHANGE, pack.text("show_type"));
}

/// Packs that name a time in "soldAgain" can be bought once in each "day" or "week".
void beginTime(LocalHost& host, std::string_view time) {
    for (const Dictionary& pack : host.object("LiBaoController")->data.array("packs").records()) {
        if (pack.boolean("bought") && pack.text("soldAgain") == time) sellAgain(host, pack);
    }
}

/// A pack whose time is over comes back for some days more.
void renewPacks(LocalHost& host) {
    constexpr double kSale = 3 * SEC_OF_DAY;
    for (Dictionary pack : host.object("LiBaoController")->data.array("packs").records()) {
        const double end = secondsOf(pack["end"]);
        if (end <= 0 || end > host.worldTime()) continue;
        pack.set("end", (host.worldTime() + kSale) * 1000);
        sellAgain(host, pack);
    }
}

}  // namespace

static void addPayments(LocalHost& host) {
    host.player().eachDay([&host] { beginTime(host, "day"); });
    host.player().eachWeek([&host] { beginTime(host, "week"); });
    host.timers().schedule([&host] { renewPacks(host); }, 1);
    host.object("LuaController")->order("callPayment", [&host](const std::string& id, int option) {
        askStore(host, id, packOf(host, id), [&host, id, option] {
            host.answerLater([&host, id, option] { deliver(host, id, packOf(host, id), option); });
        });
    });
    host.object("PayController")->offer("getDollarText", [](const std::string& dollar, const std::string& product) {
        return LuaController::getDollarString(dollar, product);
    });
    host.object("PayController")->order("restoreIOSCompletedTransactions", [&host] {
        host.answerLater([&host] { host.hint(host.text("purchases_restored")); });
    });
    host.object("PayController")->order("callPayment", [&host](const Value& item) {
        const HostRef record(item);
        const std::string id = record ? record.get<std::string>("id") : item.text();
        constexpr char kTopUp[] = "-1";  // the channel's own page
        if (id == kTopUp) {
            showHostScreen(host, "TopUp");
            return;
        }
        Dictionary pack = packOf(host, id);
        if (const auto own = item.as<RecordObject>(); own && pack.empty()) pack = own->data;
        askStore(host, id, pack,
                 [&host, id, pack] { host.answerLater([&host, id, pack] { deliver(host, id, pack, 0); }); });
    });
    host.object("PayController")->order("giveTo", [&host](const std::string& id, const std::string& name) {
        askStore(host, id, packOf(host, id),
                 [&host, name] { host.answerLater([&host, name] { host.hint(getLang("host_gift_sent", name)); }); });
    });
}

static const LocalPart part(addPayments);
