/*
 * Keeps what the player owns in the host's own records, so that an amount changed here is the one
 * that the host reads. A price passes through `lacks` before anything is taken, and a reward goes
 * through `add`. `addResource`, `addEnergy` and `addItem` write the amounts and set a flag. A
 * timer returns energy, begins the days that are due and then turns the flags into notifications.
 * Counts from the feature layer are heard only where `takesCounts` agrees, as they would otherwise
 * be applied a second time.
 */
#include "local/Player.h"
#include "host/DayEnd.h"
#include "host/GameClock.h"
#include "host/Notifications.h"

#include <algorithm>
#include <cmath>

#include "engine/Director.h"
#include "host/ResourceType.h"
#include "local/Deeds.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Resources.h"

namespace {

constexpr double kSecondsAnEnergy = 300;

/// How replies name the resources.
constexpr std::pair<const char*, int> kNames[] = {
    {"wood", WorldResourceType::Wood},           {"stone", WorldResourceType::Stone},
    {"iron", WorldResourceType::Iron},           {"food", WorldResourceType::Food},
    {"silver", WorldResourceType::Silver},       {"chip", WorldResourceType::Chip},
    {"diamond", WorldResourceType::Diamond},     {"longJing", WorldResourceType::LongJing},
    {"yinBi", WorldResourceType::YinBi},         {"dragonFood", WorldResourceType::DragonFood},
    {"sandstone", WorldResourceType::Sandstone}, {"carbite", WorldResourceType::Carbite},
    {"marble", WorldResourceType::Marble},       {"granite", WorldResourceType::Granite},
    {"limestone", WorldResourceType::Limestone}, {"dragonGold", WorldResourceType::DragonGold}};

// The record shares its data with the host: a `set` on the result changes what the host holds, and
// `addItem` relies on that.
Dictionary part(LocalHost& host, const char* object, const char* record) {
    return host.object(object)->data.dictionary(record);
}

std::string idOf(const Dictionary& goods) { return goods.has("itemId") ? goods.text("itemId") : goods.text("id"); }

// A plain value is the amount itself. In a dictionary "rewardAdd" goes before "num" and "count",
// because "count" may be the total after the reward: "rewardAdd" 3 with "count" 13 means 3. Goods
// that name none of them are one piece.
double amountOf(const Dictionary& reward) {
    const Dictionary goods = reward.dictionary("value");
    if (goods.empty()) return reward.number("value");
    return goods.number("rewardAdd", goods.number("num", goods.number("count", 1)));
}

}  // namespace

Dictionary refusal(std::string_view textId) { return {{"errorCode", textId}}; }

Dictionary itemReward(const std::string& id, double count) {
    return {{"type", R_GOODS}, {"value", Dictionary{{"id", id}, {"num", static_cast<std::int64_t>(count)}}}};
}
Dictionary resourceReward(int type, double amount) {
    return {{"type", type}, {"value", static_cast<std::int64_t>(amount)}};
}
// "tool_123" gives "123"; an id without the prefix gives an empty text.
std::string itemOfStack(const std::string& uuid) {
    constexpr std::string_view kStack = "tool_";
    return uuid.starts_with(kStack) ? uuid.substr(kStack.size()) : "";
}

Player::Player(LocalHost& host) : host_(host), rested_(Director::getInstance().now()) {
    // The order matters: `announce` comes last, so that what the other two have changed is told in
    // the same run.
    host.timers().schedule([this] { rest(), beginDays(), announce(); });
    // The host learns the next reset at the login only.
    host.server().addToLogin([](const Dictionary&) { GlobalData::moveResetOn(); });
}

Dictionary Player::record() const { return part(host_, "GlobalData", "playerInfo"); }
double Player::gold() const { return resource(WorldResourceType::Gold); }
double Player::energy() const { return host_.object("WorldController")->data.number("currentStamine"); }
double Player::resource(int type) const { return resourceAmount(host_, type); }
double Player::items(const std::string& id) const { return part(host_, "ToolController", "counts").number(id); }

double Player::serverTime() const {
    return host_.worldTime() - host_.object("GlobalData")->data.number("getTimeZone") * SEC_OF_HOUR;
}

// Only the time of day of the reset counts, so it doesn't matter which day's reset is known. With
// a reset at 7200 seconds, 93599 is still day 0 and 93600 begins day 1.
int Player::dayOf(double serverTime) const {
    const double reset = std::fmod(host_.object("GlobalData")->data.number("tomorrow_time"), SEC_OF_DAY);
    return static_cast<int>(std::floor((serverTime - reset) / SEC_OF_DAY));
}
int Player::day() const { return dayOf(serverTime()); }
int Player::weekday() const {
    constexpr int kFirst = 4, kDays = 7;  // the clock began on a Thursday
    // Day 0 gives 4, and day 3 gives 7 % 7 = 0, a Sunday.
    return (day() + kFirst) % kDays;
}

void Player::beginDays() {
    // Until a reset time is known the days have no right number, and a day noted now could seem to
    // pass when the time arrives.
    if (host_.object("GlobalData")->data.number("tomorrow_time") <= 0) return;
    const int today = day();
    // The first call only notes the day, so nothing begins anew just because the host has started.
    if (!begun_) begun_ = today;
    const int passed = today - *begun_;
    if (passed <= 0) return;
    // Noted before the callbacks run, so that one that leads back here finds nothing due.
    begun_ = today;
    // A Sunday is among the passed days when there are more of them than days since Sunday. On a
    // Monday (1) one passed day is too few, but two reach back to it. However many days or weeks
    // have passed, each callback runs once.
    if (passed > weekday()) {
        for (const auto& begin : eachWeek_) begin();
    }
    for (const auto& begin : eachDay_) begin();
}

// The first thing that is lacking decides the refusal, in the order gold, energy, resources,
// items; an empty value means that the price can be paid. An amount that is not a number fails the
// comparison and is refused as well.
Value Player::lacks(const Price& price) const {
    // Nobody earns by paying less than nothing.
    const auto canPay = [](double held, double asked) { return asked >= 0 && held >= asked; };
    if (!canPay(gold(), price.gold)) return refusal("host_lacks_gold");
    if (!canPay(energy(), price.energy)) return refusal("host_lacks_energy");
    for (const auto& [type, amount] : price.resources) {
        if (!canPay(resource(type), amount)) return refusal("host_lacks_resources");
    }
    for (const auto& [id, count] : price.items) {
        if (!canPay(items(id), count)) return refusal("host_lacks_items");
    }
    return {};
}

Value Player::spend(const Price& price) {
    // This has to stand before the first deduction: the functions below stop at zero instead of
    // refusing, so a price checked piece by piece could be charged in part.
    if (Value refused = lacks(price)) return refused;
    if (price.gold > 0) addGold(-price.gold);
    // Zero is left out because `addEnergy`, unlike `addResource`, would set the changed flag for
    // it.
    if (price.energy > 0) addEnergy(-price.energy);
    for (const auto& [type, amount] : price.resources) addResource(type, -amount);
    for (const auto& [id, count] : price.items) addItem(id, -count);
    return {};
}

// Resources come back as free amounts, even where `spend` has taken them from the bound ones.
void Player::refund(const Price& price) {
    addGold(price.gold);
    if (price.energy != 0) addEnergy(price.energy);
    for (const auto& [type, amount] : price.resources) addResource(type, amount);
    for (const auto& [id, count] : price.items) addItem(id, count);
}

// Works on a copy and charges nothing; the result still has to go through `spend`, which checks
// the added gold. For a price of 500 wood with 300 held, the gold for 200 is added and 300 wood
// stay in the price.
Price Player::withGold(Price price) const {
    for (auto& [type, amount] : price.resources) {
        const double missing = amount - resource(type);
        if (missing <= 0) continue;
        price.gold += HostRef::named("CCCommonUtilsForLua").call<double>("getResGlodByType", type, missing);
        amount -= missing;
    }
    return price;
}

void Player::addGold(double amount) { addResource(WorldResourceType::Gold, amount); }

void Player::addEnergy(double amount) {
    Dictionary world = host_.object("WorldController")->data;
    // The record keeps whole points: a fraction is cut off, and the energy never falls below zero.
    world.set("currentStamine", static_cast<std::int64_t>(std::max(0.0, energy() + amount)));
    resourcesChanged_ = true;
    if (amount < 0) host_.deeds().tell({Did::SpentEnergy, {}, -amount});
}

// A free amount of 100 with 50 bound, less 120, leaves -20: the free part becomes 0 and the bound
// part 30. An addition goes to the free part alone. An unknown type or a zero changes nothing and
// sets no flag.
void Player::addResource(int type, double amount) {
    const ResourceKind* kind = resourceKind(type);
    if (!kind || amount == 0) return;
    const bool isGold = type == WorldResourceType::Gold;
    Dictionary held = resourcePurse(host_, type);
    const double left = held.number(kind->amount) + amount;
    held.set(kind->amount, std::max(0.0, left));
    // What is bound to the player goes last.
    const std::string bound = std::string(kind->amount) + "_bind";
    if (left < 0 && held.number(bound) > 0) held.set(bound, std::max(0.0, held.number(bound) + left));
    resourcesChanged_ = true;
    if (isGold && amount < 0) host_.deeds().tell({Did::SpentGold, {}, -amount});
}

// Counts are whole and stop at zero, so taking more than is held leaves none. Whoever must not
// overdraw asks `lacks` first.
void Player::addItem(const std::string& id, double count) {
    const auto left = static_cast<std::int64_t>(std::max(0.0, items(id) + count));
    part(host_, "ToolController", "counts").set(id, left);
    itemsChanged_ = true;
}

Array Player::rewardsOf(const std::string& rewardId) const {
    const Dictionary known = part(host_, "GlobalData", "cachedRewardData");
    // A cached definition goes before the server's of the same id.
    return (known.has(rewardId) ? known : part(host_, "GlobalData", "serverRewardData")).array(rewardId);
}

Array Player::give(const std::string& rewardId) { return give(rewardsOf(rewardId)); }

Array Player::give(const Array& rewards) {
    Array award;
    for (const Dictionary& reward : rewards.records()) {
        const int type = enumNumber(reward["type"]);
        const std::string id = idOf(reward.dictionary("value"));
        const double amount = amountOf(reward);
        // Paid out before the answer is written, because "count" and "total" tell what is held
        // afterwards: 3 pieces added to 10 are told as "rewardAdd" 3 and "count" 13.
        const double total = add(reward);
        // A copy, since the reward may belong to a stored definition, which has to stay as it is
        // for the next time.
        Dictionary told = reward.copy();
        told.set("type", type);
        if (reward["value"].isDictionary()) {
            Dictionary goods = reward.dictionary("value").copy();
            goods.set("itemId", id);
            goods.set("rewardAdd", static_cast<std::int64_t>(amount));
            goods.set("count", static_cast<std::int64_t>(total));
            told.set("value", goods);
        } else {
            told.set("total", total);
        }
        award.add(told);
    }
    return award;
}

/// Answers how much of it the player has now.
double Player::add(const Dictionary& reward) {
    const int type = enumNumber(reward["type"]);
    const double amount = amountOf(reward);
    if (type == R_GOODS) {
        const std::string id = idOf(reward.dictionary("value"));
        addItem(id, amount);
        return items(id);
    }
    if (const int kind = resourceOfReward(type); kind >= 0) {
        addResource(kind, amount);
        return resource(kind);
    }
    if (type == R_EQUIP) {
        const std::string id = idOf(reward.dictionary("value"));
        for (int i = 0; i < static_cast<int>(amount); ++i) {
            // Read again for each piece, because the number of known pieces is what tells the
            // uuids of equal items apart.
            const std::size_t known = part(host_, "EquipmentController", "equipments").size();
            const Dictionary piece{{"itemId", id}, {"uuid", "won_" + id + "_" + std::to_string(known)}};
            HostRef::named("EquipmentController").call("addEquip", Array{piece});
        }
        return amount;
    }
    const char* score = type == R_EXP ? "exp" : type == R_POWER ? "power" : type == R_WIN_POINT ? "winPoint" : nullptr;
    // A type that is none of these changes nothing and is answered with its own amount.
    if (!score) return amount;
    Dictionary player = record();
    player.set(score, player.number(score) + amount);
    return player.number(score);
}

bool Player::takesCounts() const { return isAnsweredByHand_ || !host_.hasSampleData(); }

// A told count is reached by adding the difference. With 10 held, a count of 13 adds 3; the same
// reward received again adds 0. Rewards without both numbers are added as they are.
void Player::receive(const Array& rewards) {
    if (!takesCounts()) return;
    for (const Dictionary& reward : rewards.records()) {
        const Dictionary goods = reward.dictionary("value");
        // The server tells the count that the player has now, where it tells what was added.
        if (enumNumber(reward["type"]) == R_GOODS && goods.has("rewardAdd") && goods.has("count"))
            addItem(idOf(goods), goods.number("count") - items(idOf(goods)));
        else add(reward);
    }
}

// These are new totals, not additions; an entry without an id or a count is passed over.
void Player::receiveCounts(const Array& list) {
    if (!takesCounts()) return;
    for (const Dictionary& item : list.records()) {
        const std::string id = idOf(item);
        if (!id.empty() && item.has("count")) addItem(id, item.number("count") - items(id));
    }
}

Dictionary Player::totals() const {
    Dictionary totals{{"gold", static_cast<std::int64_t>(gold())}};
    const Dictionary held = part(host_, "GlobalData", "resourceInfo");
    // Each type in `kNames` needs its row in the table behind `resourceKind`, whose answer is used
    // here without a check for null.
    for (const auto& [name, type] : kNames) {
        const std::string amount = resourceKind(type)->amount;
        totals.set(name, held.number(amount));
        if (held.has(amount + "_bind")) totals.set(std::string(name) + "_bind", held.number(amount + "_bind"));
    }
    return totals;
}

// Replaces amounts instead of adding to them, and tells no deed. A total that is absent, negative
// or not finite leaves the held amount as it was, so a reply may name just the resources that it
// changes.
void Player::take(const Dictionary& totals) {
    const auto set = [](Dictionary held, const std::string& name, const Value& total) {
        if (total && std::isfinite(total.number(-1)) && total.number(-1) >= 0) held.set(name, total.number());
    };
    set(record(), "gold", totals["gold"]);
    const Dictionary held = part(host_, "GlobalData", "resourceInfo");
    for (const auto& [name, type] : kNames) {
        const std::string amount = resourceKind(type)->amount;
        set(held, amount, totals[name]);
        set(held, amount + "_bind", totals[std::string(name) + "_bind"]);
    }
    resourcesChanged_ = true;
}

/// Once a frame, after everything that has changed together: whoever listens rebuilds what it shows.
void Player::announce() {
    // Reading the flag clears it, so several changes since the last run send one notification. The
    // items' flag below is read only when no request is waiting; until then it stays set, and the
    // change is told later instead of being lost.
    if (std::exchange(resourcesChanged_, false)) host_.postNotification(MSG_CITY_RESOURCES_UPDATE);
    // Whoever has asked for something hears of his items with the answer.
    if (host_.server().waiting() > 0 || !std::exchange(itemsChanged_, false)) return;
    host_.postNotification(MSG_TOOL_CHANGE, Dictionary());
    host_.postNotification(MSG_REFREASH_TOOL_DATA);
}

/// Energy comes back by itself, up to its limit.
void Player::rest() {
    const double now = Director::getInstance().now();
    if (now - rested_ < kSecondsAnEnergy) return;
    // Only whole points are counted, and the rest of the time is kept: after 700 seconds 2 points
    // are gained, `rested_` moves on by 600, and 100 seconds count towards the next.
    const double gained = std::floor((now - rested_) / kSecondsAnEnergy);
    rested_ += gained * kSecondsAnEnergy;
    // `rested_` has moved on even if there is no room, so time spent at the limit isn't saved up
    // for later.
    const double room = part(host_, "GlobalData", "worldConfig").number("stamineMax") - energy();
    if (room > 0) addEnergy(std::min(room, gained));
}
