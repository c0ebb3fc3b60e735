// What the game server answers about the new army: soldiers are trained and cured in queues.
#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <utility>

#include "CommonLib/Format.h"
#include "game/Glory6/Glory6Manager.h"
#include "host/BuildingType.h"
#include "host/Notifications.h"
#include "host/QueueType.h"
#include "host/ResourceType.h"
#include "local/Deeds.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Queues.h"
#include "local/Tables.h"

namespace {

// Callers treat an empty record as an unknown id. The record is a handle on the stored one, not a
// copy: addSoldiers writes the new count through it, and trainNow reads that count through the
// handle it took earlier.
Dictionary armyOf(LocalHost& host, const std::string& id) {
    return host.object("GlobalData")->data.dictionary("armyList").dictionary(id);
}

constexpr char kFineIron[] = "211508";

// The third argument says whether a building was given at all, so an empty value asks for the
// effect without one.
double effect(int number, const Value& building = {}) {
    return HostRef::named("CCCommonUtilsForLua")
        .call<double>("getEffectValueByNum", number, static_cast<bool>(building), building);
}
/// Two kinds each share their effects, which follow one another.
double ofPair(const Dictionary& army, int first) {
    const int arm = army.integer("armType");
    // Kinds 1 and 2 read the first effect, 3 and 4 the next, up to 7 and 8 with the fourth. With
    // first 2020, kind 5 gives 2020 + (5 - 1) / 2 = 2022. A kind outside 1 to 8 has no such effect
    // and adds 0.
    return arm >= 1 && arm <= 8 ? effect(first + (arm - 1) / 2) : 0;
}
// Turns a reduction in percent into the share that is still to pay: 30 leaves 0.7. A reduction of
// 120 would give -0.2, so the lower bound keeps the price from becoming negative.
double left(double reduction, double least) { return std::max(least, 1 - reduction / 100); }

std::vector<Dictionary> buildingsOf(LocalHost& host, int type) {
    std::vector<Dictionary> result;
    for (const auto& [id, building] : host.object("GlobalData")->data.dictionary("imperialInfo").records()) {
        // The thousands of a building's key are its type: 423005 / 1000 is 423.
        if (Value(id).integer() / 1000 == type) result.push_back(building);
    }
    return result;
}
double sumOf(LocalHost& host, int type, std::string_view para) {
    double sum = 0;
    for (const Dictionary& building : buildingsOf(host, type)) sum += building.number(para);
    return sum;
}

// The share scales only the four resources. Fine iron has its own amount, so a caller decides
// whether reductions reach it.
Price priceOf(const Dictionary& army, double share, double fineIron) {
    Price price;
    for (const auto& [type, name] : {std::pair{WorldResourceType::Food, "food"},
                                     {WorldResourceType::Wood, "wood"},
                                     {WorldResourceType::Iron, "iron"},
                                     {WorldResourceType::Stone, "stone"}}) {
        // Resources are rounded down, and one that comes to 0 is left out of the price instead of
        // being listed with nothing.
        if (const double amount = std::floor(exact(army.number(name) * share)); amount > 0)
            price.resources.emplace_back(type, amount);
    }
    // Fine iron is rounded up, unlike the resources, so a fraction of a piece costs a whole one.
    if (fineIron > 0) price.items = {{kFineIron, std::ceil(portion(fineIron, army.number("fine_iron")))}};
    return price;
}

/// What the barracks' own soldiers take, and how long.
Price trainingPrice(LocalHost& host, const Dictionary& army, double count) {
    constexpr int kCheaper = 167, kLuckyDay = 453;
    const auto barracks = buildingsOf(host, FUN_BUILD_NEWARMY);
    const bool isLucky = HostRef::named("CCCommonUtilsForLua").call<bool>("isFunOpenByKey", "p6_luckyday_training");
    // The effect is asked for the first barracks in the list, or without a building when there is
    // none. The lower bound of 0.001 holds for this reduction alone; the lucky day multiplies the
    // result afterwards.
    const double share = left(effect(kCheaper, barracks.empty() ? Value() : barracks[0]["uuid"]), 0.001);
    // With 100 soldiers, a reduction of 20 and a lucky day of 10, the resources are those of 100 *
    // 0.8 * 0.9 = 72 soldiers. Fine iron is still counted for all 100.
    return priceOf(army, count * share * (isLucky ? 1 - effect(kLuckyDay) / 100 : 1), count);
}
double trainingSeconds(LocalHost& host, const Dictionary& army, double count) {
    constexpr int kSpeed = 66, kKingdom = 301, kPairSpeed = 2020, kNewArmy = 2037;
    const auto barracks = buildingsOf(host, FUN_BUILD_NEWARMY);
    // Each building type keeps its speed in another field, para2 for one and para3 for the other;
    // both are percentages and are summed over all buildings of the type.
    const double buildings = sumOf(host, FUN_BUILD_BARRACK, "para2") + sumOf(host, FUN_BUILD_NEWARMY, "para3");
    const double speed = effect(kSpeed, barracks.empty() ? Value() : barracks[0]["uuid"]) + effect(kKingdom) +
                         ofPair(army, kPairSpeed) + effect(kNewArmy);
    // The two bonuses divide one after the other instead of being added up. 1000 seconds with 25
    // from buildings and 60 from effects become 1000 * 100 / 125 = 800, then 800 * 100 / 160 =
    // 500.
    return portion(portion(count * army.number("time"), 100, 100 + buildings), 100, 100 + speed);
}

// The amounts come from the feature layer, so that the charge follows the same functions. The list
// of items has exactly one entry, and cure() relies on that when it reads items[0].
Price curePrice(const std::string& id, double soldiers) {
    const auto count = static_cast<std::int64_t>(soldiers);
    return {.resources = {{WorldResourceType::Food, Glory6Manager::getCureFood(id, count)},
                          {WorldResourceType::Wood, Glory6Manager::getCureWood(id, count)},
                          {WorldResourceType::Iron, Glory6Manager::getCureIron(id, count)},
                          {WorldResourceType::Stone, Glory6Manager::getCureStone(id, count)}},
            .items = {{kFineIron, Glory6Manager::getCureItem(id, count)}}};
}
// Rounding down can give 0 seconds for a few soldiers; cure() refuses only when the sum over all
// its armies is 0.
double cureSeconds(const Dictionary& army, double count) {
    return std::floor(portion(count * army.number("time"), army.number("weak_time")));
}

// To be called after the new numbers are written, since whoever listens may read them at once.
void tellOfChange(LocalHost& host) {
    for (const Notification& news : {ARMY_NUM_CHANGE, MSG_UPDATE_ARMY_DATA, MSG_TROOPS_CHANGE})
        host.postNotification(news);
}

// Rounds the power of the whole batch down, not that of each soldier: 3 soldiers of 0.5 add 1. The
// record that is written is the player's own.
void addPower(LocalHost& host, const Dictionary& army, double count) {
    Dictionary player = host.player().record();
    player.set("armyPower", player.number("armyPower") + std::floor(count * army.number("power")));
}

// The common end of both ways to train: the queue's end and trainNow() come here. It raises the
// free soldiers, clears the number in training, adds the power and then tells of the change. An
// unknown id changes nothing.
void addSoldiers(LocalHost& host, const std::string& id, double count) {
    Dictionary army = armyOf(host, id);
    if (army.empty()) return;
    army.set("free", static_cast<std::int64_t>(army.number("free") + count));
    army.set("train", 0);
    addPower(host, army, count);
    tellOfChange(host);
}

Value train(LocalHost& host, const Dictionary& params) {
    const std::string id = params.text("id");
    const Dictionary army = armyOf(host, id);
    const double count = params.number("num");
    // Refused before anything is priced or spent. A count between 0 and 1 is refused as well.
    if (army.empty() || count < 1) return refusal();
    Price price = trainingPrice(host, army, count);
    if (params.boolean("gold")) price = host.player().withGold(price);
    // No soldier is added here. The queue carries itemId and num, and the handler for its end
    // reads both to add the soldiers.
    return host.queues().start(TYPE_NEWARMY, trainingSeconds(host, army, count),
                               {{"itemId", id}, {"key", id}, {"num", count}}, price);
}

/// Trained at once: gold pays for what is missing and for the time.
Value trainNow(LocalHost& host, const Dictionary& params) {
    const std::string id = params.text("id");
    const Dictionary army = armyOf(host, id);
    const double count = params.number("num");
    if (army.empty() || count < 1) return refusal();
    // withGold() sees the price of the goods first; the gold for the time is added to its result,
    // so it comes on top of what the missing goods cost.
    Price price = host.player().withGold(trainingPrice(host, army, count));
    price.gold +=
        HostRef::named("CCCommonUtilsForLua").call<double>("getGoldByTime", trainingSeconds(host, army, count));
    // A filled answer is a refusal. It is returned before any soldier is added, so a player who
    // can't pay gets nothing.
    if (Value refused = host.player().spend(price)) return refused;
    addSoldiers(host, id, count);
    // No queue runs on this way, so the deed that the queue's end would report is told here.
    host.deeds().tell({Did::Trained, id, count});
    Dictionary reply = host.player().totals();
    // Read after addSoldiers(), so the answer holds the new number of free soldiers.
    reply.set("free", army["free"]);
    return reply;
}

// Keeps one entry for each resource: 100 food for one army and 50 for the next become a single
// entry of 150.
void add(Price& to, int resource, double amount) {
    for (auto& [type, sum] : to.resources) {
        if (type == resource) {
            sum += amount;
            return;
        }
    }
    to.resources.emplace_back(resource, amount);
}

/// Whom the player has paid to cure, as "id;count" pairs, until they are back. The feature layer marks them when it hears
/// the answer: that may come after a short cure has ended, or never, when a login comes first.
struct Cure {
    // Filled when a cure has been accepted, and emptied by endCure() once the soldiers are
    // counted.
    std::string armys = {};
    /// The weakened soldiers and the time without food, as the last login told them.
    Dictionary told = {};
    /// The feature layer has heard of them, and counts them by itself.
    bool isCounted = false;
    /// The soldiers are healthy; the feature layer still has to take them back into the army.
    bool isOver = false;

    // Paid, but the feature layer counts no soldiers in cure yet. Until it does, weakened() has to
    // subtract the paid ones itself and endCure() has to wait.
    bool isUnmarked() const { return !armys.empty() && Glory6Manager::getInstance().getTotalCure() == 0; }
};

void endCure(LocalHost& host, Cure& cure) {
    // Called when the queue ends and again by a timer. It waits until the cure is over and the
    // feature layer has marked the soldiers; otherwise the event would find nobody to take back.
    if (!cure.isOver || cure.isUnmarked()) return;
    // Cleared before the event goes out, so the timer's next call doesn't finish the same cure
    // twice.
    cure.isOver = false;
    host.fireEvent("glory6FinishCureNewArmy");
    // The exchange empties the list while its old text is still being read, so these soldiers no
    // longer count as paid for.
    for (const auto& [id, count] : pairsIn(std::exchange(cure.armys, {}))) {
        addPower(host, armyOf(host, id), count);
        host.deeds().tell({Did::Cured, id, count});
    }
    tellOfChange(host);
}

// Adds up price and time for all armies asked for and starts one queue for them together. A single
// unknown army or a count below 1 refuses the whole request before anything is charged.
Value cure(LocalHost& host, const Dictionary& params) {
    enum { kWithTime = 1, kWithResources = 2 };
    Price price;
    double seconds = 0, fineIron = 0;
    for (const auto& [id, count] : pairsIn(params.text("armys"))) {
        const Dictionary army = armyOf(host, id);
        if (count < 1 || army.empty()) return refusal();
        const Price each = curePrice(id, count);
        for (const auto& [type, amount] : each.resources) add(price, type, amount);
        fineIron += each.items[0].second;
        seconds += cureSeconds(army, count);
    }
    // Nothing was asked for, or the time of all armies was rounded down to 0.
    if (seconds == 0) return refusal();
    price.items = {{kFineIron, fineIron}};
    const int type = params.integer("type");
    // Both of these types let gold stand in for goods; any other type is charged the plain price.
    if (type == kWithTime || type == kWithResources) price = host.player().withGold(price);
    if (type == kWithTime) {
        price.gold += HostRef::named("CCCommonUtilsForLua").call<double>("getGoldByTime", seconds);
        // Even a cure whose time is bought runs through the queue, for one second, so it ends by
        // the same handler as a slow one. A cure of 600 seconds costs the gold for 600 seconds and
        // then takes 1.
        seconds = 1;
    }
    return host.queues().start(TYPE_NEWARMY_CURE, seconds, {{"armys", params["armys"]}, {"key", "cure"}}, price);
}

/// The feature layer keeps the weakened soldiers; of others it knows nothing.
Array weakened(const Cure& cure) {
    const Glory6Manager& manager = Glory6Manager::getInstance();
    std::map<std::string, std::int64_t> unmarked;
    // Soldiers paid for but not yet marked are still weak in the feature layer's numbers. They are
    // collected here by army, to be moved from weak to healing below.
    if (cure.isUnmarked()) {
        for (const auto& [id, count] : pairsIn(cure.armys)) unmarked[id] = static_cast<std::int64_t>(count);
    }
    Array all;
    // What the login told is kept only for armies that the feature layer has no entry for; for the
    // others its own numbers count.
    for (const Value& entry : cure.told.array("weakling")) {
        if (!manager.weakArmy(entry.dictionary().text("id"))) all.add(entry);
    }
    for (const ArmyInfo& army : Glory6Manager::getNewArmysInfo()) {
        if (const WeakArmy* weak = manager.weakArmy(army.armyId())) {
            // With 500 weak, none healing and 200 paid but unmarked, the entry tells 300 weak and
            // 200 healing. Without an unmarked cure paid is 0 and the numbers pass unchanged.
            const std::int64_t paid = unmarked.contains(army.armyId()) ? unmarked.at(army.armyId()) : 0;
            all.add(Dictionary{{"id", army.armyId()},
                               {"weakness", std::max<std::int64_t>(0, weak->weakNum - paid)},
                               {"marchWeakness", weak->weakNumOutside},
                               {"heal", weak->heal + paid},
                               {"finish", weak->finishTime}});
        }
    }
    return all;
}

/// Who is well again, or already paid for, isn't cured once more.
bool areWeak(const Cure& cure, const std::string& armys) {
    // Each pair needs an entry of the same id with at least that many weak soldiers. An empty
    // request passes here and is refused by cure(), because its time is 0.
    const Array weak = weakened(cure);
    return std::ranges::all_of(pairsIn(armys), [&](const auto& asked) {
        return std::ranges::any_of(weak, [&](const Value& entry) {
            const Dictionary army = entry.dictionary();
            return army.text("id") == asked.first && army.number("weakness") >= asked.second;
        });
    });
}

/// The next login tells them again, and the time without food.
void fillLogin(Cure& cure, Dictionary login) {
    // True only when a login has been completed before. The numbers are then taken afresh from the
    // feature layer, and the flag stays down until this login is through as well.
    if (std::exchange(cure.isCounted, false)) {
        cure.told.set("weakling", weakened(cure));
        cure.told.set("weaknessTime", Glory6Manager::getInstance().lackOfFood() * 1000);
    }
    for (const char* name : {"weakling", "weaknessTime"}) {
        // At the first login nothing is known yet, so the login's own values are remembered. Later
        // logins get the remembered ones written over theirs.
        if (!cure.told.has(name)) cure.told.set(name, login[name]);
        login.set(name, cure.told[name]);
    }
}

}  // namespace

// One Cure is shared by the login hooks, the handlers, the queue's end and the timer, and lives as
// long as one of them holds it. Without sample data none of this is set up.
static void addArmy(LocalHost& host) {
    if (!host.hasSampleData()) return;
    const auto paidCure = std::make_shared<Cure>();
    host.server().addToLogin([paidCure](const Dictionary& login) { fillLogin(*paidCure, login); });
    host.server().afterLogin([paidCure] { paidCure->isCounted = true; });
    host.server().handle("army.add", [&host](const Dictionary& params) { return train(host, params); });
    host.server().handle("army.cd", [&host](const Dictionary& params) { return trainNow(host, params); });
    // The soldiers stand ready when their queue ends: whoever takes them in hears how many there are.
    host.server().handle("army.complete", [&host](const Dictionary& params) -> Value {
        const Dictionary army = armyOf(host, params.text("id"));
        return army.empty() ? refusal() : Dictionary{{"id", params["id"]}, {"free", army["free"]}};
    });
    host.server().handle("weakness.heal", [&host, paidCure](const Dictionary& params) {
        // Checked against the current numbers before cure() charges anything.
        if (!areWeak(*paidCure, params.text("armys"))) return Value(refusal("host_too_late"));
        const Value reply = cure(host, params);
        // Remembered only when the queue has accepted the cure; a refused one must not make
        // healthy numbers look paid for.
        if (!reply.dictionary().has("errorCode")) paidCure->armys = params.text("armys");
        return reply;
    });
    // Only reports the free soldiers of each army. The cure itself is finished by endCure().
    host.server().handle("weakness.cureComplete", [&host](const Dictionary&) -> Value {
        Array armies;
        for (const auto& [id, army] : host.object("GlobalData")->data.dictionary("armyList").records()) {
            armies.add(Dictionary{{"id", id}, {"free", army["free"]}});
        }
        return Dictionary{{"army", armies}};
    });
    host.queues().whenDone(TYPE_NEWARMY, [&host](const Dictionary& queue) {
        addSoldiers(host, queue.text("itemId"), queue.number("num"));
        const std::string name = armyOf(host, queue.text("itemId")).text("getName");
        host.hint(host.text("103674", name + " x" + queue.text("num")));
        host.deeds().tell({Did::Trained, queue.text("itemId"), queue.number("num")});
    });
    host.queues().whenDone(TYPE_NEWARMY_CURE, [&host, paidCure](const Dictionary&) {
        paidCure->isOver = true;
        endCure(host, *paidCure);
    });
    // Tries again for a cure that was over before the feature layer had marked its soldiers; at
    // other times endCure() returns at once.
    host.timers().schedule([&host, paidCure] { endCure(host, *paidCure); }, 0.5);
    // The feature layer weakens soldiers by itself while food is lacking.
    host.timers().schedule([&host] { host.fireEvent("glory6UpdateWeakInClient"); }, 1);
}

static const LocalPart part(addArmy);
