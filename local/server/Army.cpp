// What the game server answers about the new army: soldiers are trained and cured in queues.
#include <algorithm>
#include <sstream>

#include "host/QueueType.h"
#include "host/ResourceType.h"
#include "host/Notifications.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Objects.h"
#include "local/server/Deeds.h"
#include "local/server/GameServer.h"
#include "local/server/Queues.h"

namespace {

// An unknown id gives an empty dictionary, which the callers that train soldiers use to refuse.
Dictionary armyOf(LocalHost& host, const std::string& id) {
    return host.object("GlobalData")->data.dictionary("armyList").dictionary(id);
}

/// What a soldier of a kind takes to train; a cure takes half.
Price priceOf(const Dictionary& army, double count) {
    // Both amounts grow with level and count: 10 soldiers of level 3 take 600 food and 450 wood. A
    // missing level counts as 1.
    const double level = army.number("level", 1);
    return {.resources = {{WorldResourceType::Food, 20 * level * count}, {WorldResourceType::Wood, 15 * level * count}}};
}
// Ten soldiers of level 1 take a second, and less than a second is never asked for.
double secondsOf(const Dictionary& army, double count) { return std::max(1.0, count * army.number("level", 1) / 10); }

void tellOfChange(LocalHost& host) {
    for (const Notification& news : {ARMY_NUM_CHANGE, MSG_UPDATE_ARMY_DATA, MSG_TROOPS_CHANGE}) host.postNotification(news);
}

// Shared by training at once and by the end of a training queue. Nothing is written back to
// armyList, so the change counts only because the dictionary shares its contents with it.
void addSoldiers(LocalHost& host, const std::string& id, double count) {
    Dictionary army = armyOf(host, id);
    if (army.empty()) return;
    army.set("free", static_cast<std::int64_t>(army.number("free") + count));
    army.set("train", 0);
    tellOfChange(host);
}

Value train(LocalHost& host, const Dictionary& params) {
    const std::string id = params.text("id");
    const Dictionary army = armyOf(host, id);
    const double count = params.number("num");
    if (army.empty() || count < 1) return refusal();
    Price price = priceOf(army, count);
    if (params.boolean("gold")) price = host.player().withGold(price);
    // The queue carries itemId and num until it ends; the handler for TYPE_NEWARMY in addArmy
    // reads both from it.
    return host.queues().start(TYPE_NEWARMY, secondsOf(army, count), {{"itemId", id}, {"key", id}, {"num", count}}, price);
}

/// Trained at once: gold pays for what is missing and for the time.
Value trainNow(LocalHost& host, const Dictionary& params) {
    const std::string id = params.text("id");
    const Dictionary army = armyOf(host, id);
    const double count = params.number("num");
    if (army.empty() || count < 1) return refusal();
    Price price = host.player().withGold(priceOf(army, count));
    price.gold += HostRef::named("CCCommonUtilsForLua").call<double>("getGoldByTime", secondsOf(army, count));
    // Paid before anything is added: a refusal ends here and leaves the army as it was.
    if (Value refused = host.player().spend(price)) return refused;
    addSoldiers(host, id, count);
    host.deeds().tell({Did::Trained, id, count});
    Dictionary reply = host.player().totals();
    // Read after addSoldiers, so that the reply tells the raised number.
    reply.set("free", army["free"]);
    return reply;
}

/// "id;count" pairs with "|" between them.
std::vector<std::pair<std::string, double>> soldiersIn(const std::string& list) {
    // "a;5|b;2" gives a with 5 and b with 2. Entries without ";" are left out, and an empty text
    // gives no pairs.
    std::vector<std::pair<std::string, double>> result;
    std::istringstream entries(list);
    for (std::string entry; std::getline(entries, entry, '|');) {
        const std::size_t middle = entry.find(';');
        if (middle != std::string::npos) result.emplace_back(entry.substr(0, middle), Value(entry.substr(middle + 1)).number());
    }
    return result;
}

Value cure(LocalHost& host, const Dictionary& params) {
    enum { kWithTime = 1, kWithResources = 2 };
    Price price;
    double seconds = 0;
    for (const auto& [id, count] : soldiersIn(params.text("armys"))) {
        // One count below 1 refuses the whole request; nothing has been paid at this point.
        if (count < 1) return refusal();
        // Half the count makes half the price. Several kinds add several amounts of the same
        // resource, which stay separate entries in the price.
        for (const auto& [type, amount] : priceOf(armyOf(host, id), count / 2).resources) price.resources.emplace_back(type, amount);
        // The minimum of a second holds for each kind: 40 of level 2 take 4 seconds and 6 of level
        // 1 take 1, together 5.
        seconds += secondsOf(armyOf(host, id), count / 2);
    }
    if (price.resources.empty()) return refusal();
    const int type = params.integer("type");
    // Both ways let gold stand in for missing resources; with any other type the resources
    // themselves have to be there.
    if (type == kWithTime || type == kWithResources) price = host.player().withGold(price);
    if (type == kWithTime) {
        price.gold += HostRef::named("CCCommonUtilsForLua").call<double>("getGoldByTime", seconds);
        // Even a cure paid with gold goes through the queue for a second, so it ends in the same
        // handler as a slow one.
        seconds = 1;
    }
    // The list is kept in the queue as it was sent, and is read again when the cure is done.
    return host.queues().start(TYPE_NEWARMY_CURE, seconds, {{"armys", params["armys"]}}, price);
}

}  // namespace

void addArmy(LocalHost& host) {
    if (!host.hasSampleData()) return;
    host.server().handle("army.add", [&host](const Dictionary& params) { return train(host, params); });
    host.server().handle("army.cd", [&host](const Dictionary& params) { return trainNow(host, params); });
    // The soldiers stand ready when their queue ends: whoever takes them in hears how many there are.
    host.server().handle("army.complete", [&host](const Dictionary& params) -> Value {
        const Dictionary army = armyOf(host, params.text("id"));
        return army.empty() ? refusal() : Dictionary{{"id", params["id"]}, {"free", army["free"]}};
    });
    host.server().handle("weakness.heal", [&host](const Dictionary& params) { return cure(host, params); });
    // Tells the free soldiers of all armies, whichever were cured.
    host.server().handle("weakness.cureComplete", [&host](const Dictionary&) -> Value {
        Array armies;
        for (const auto& [id, army] : host.object("GlobalData")->data.dictionary("armyList")) {
            armies.add(Dictionary{{"id", id}, {"free", army.dictionary()["free"]}});
        }
        return Dictionary{{"army", armies}};
    });
    // The soldiers are added here, when the queue ends. The answer to army.complete only reports
    // the number and adds nothing.
    host.queues().whenDone(TYPE_NEWARMY, [&host](const Dictionary& queue) {
        addSoldiers(host, queue.text("itemId"), queue.number("num"));
        host.deeds().tell({Did::Trained, queue.text("itemId"), queue.number("num")});
    });
    host.queues().whenDone(TYPE_NEWARMY_CURE, [&host](const Dictionary& queue) {
        // The feature layer keeps the weakened ones, and takes them back into the army.
        host.fireEvent("glory6FinishCureNewArmy");
        for (const auto& [id, count] : soldiersIn(queue.text("armys"))) host.deeds().tell({Did::Cured, id, count});
        tellOfChange(host);
    });
}
