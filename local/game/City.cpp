// What the game server answers about the wishing pool and the city's wall.
#include <algorithm>
#include <array>
#include <cmath>
#include <string>

#include "game/city/CityIncome.h"
#include "game/cityDefense/WallFire.h"
#include "host/ArmyController.h"
#include "host/BuildingType.h"
#include "host/GameClock.h"
#include "host/ResourceType.h"
#include "local/LocalObject.h"
#include "local/Resources.h"
#include "local/ServerPart.h"

namespace {

/// A resource of the pool: the names of its amount, its cost and its new total.
struct Wish {
    int resource;
    const char* amount;
    const char* cost;
    const char* total;
    const char* held;
};
constexpr Wish kWishes[] = {{WorldResourceType::Wood, "wood", "goldwood", "WOOD", "lWood"},
                            {WorldResourceType::Food, "food", "goldfood", "FOOD", "lFood"},
                            {WorldResourceType::Iron, "iron", "goldiron", "IRON", "lIron"},
                            {WorldResourceType::Stone, "silver", "goldsilver", "STONE", "lStone"},
                            {WorldResourceType::Silver, "steel", "goldsteel", "SILVER", "lMoney"}};

class Pool {
public:
    explicit Pool(LocalHost& host) : host_(host) {
        host.server().afterLogin([this] {
            if (morning_.empty()) morning_ = {{"sacrificeInfo", record().copy()}, {kCoins, data()[kCoins]}};
        });
        host.player().eachDay([this] { beginDay(); });
    }

    Value state() const { return record().copy(); }

    Value pray(const Dictionary& params) {
        const auto wish = std::find_if(std::begin(kWishes), std::end(kWishes),
                                       [&](const Wish& w) { return w.resource == params.integer("resource", -1); });
        const Dictionary pool = record();
        const bool isFree = pool.boolean("canFreePray");
        if (wish == std::end(kWishes) || !pool.boolean("canPray")) return refusal();
        if (const Value no = host_.player().spend({.gold = isFree ? 0 : pool.number(wish->cost)})) return no;
        constexpr std::array kLuck = {1, 2, 5, 1, 10, 2};
        const int hit = kLuck[prayers_++ % kLuck.size()];
        const int free = std::max(0, pool.integer("getLeftFreeCount") - 1);
        const int left = pool.integer("getLeftCount") + 1;
        const double num = pool.number(wish->amount);
        host_.player().addResource(wish->resource, num * hit);
        Dictionary reply{{"hit", hit},
                         {"resource", wish->resource},
                         {"num", num},
                         {"goldRemain", host_.player().gold()},
                         {wish->total, host_.object("GlobalData")->data.dictionary("resourceInfo")[wish->held]},
                         {"getLeftFreeCount", free},
                         {"canFreePray", free > 0},
                         {"getLeftCount", left},
                         {"canPray", left < pool.integer("getMaxAllCount")},
                         {"isFirstFree", 0}};
        constexpr double kDearer = 1.2;
        if (!isFree) {
            for (const Wish& each : kWishes) reply.set(each.cost, std::floor(pool.number(each.cost) * kDearer));
        }
        // A login before the answer finds it all the same.
        merge(pool, reply);
        host_.deeds().tell({Did::Prayed});
        return reply;
    }

private:
    /// How many wish coins may still be used today.
    static constexpr char kCoins[] = "cntforsacrifice";

    Dictionary data() const { return host_.object("GlobalData")->data; }
    Dictionary record() const { return data().dictionary("sacrificeInfo"); }

    /// What coins have granted waits for the player.
    void beginDay() {
        constexpr char kFree[] = "getLeftFreeCount";
        const int waiting = record().integer(kFree);
        merge(data(), morning_);
        merge(record(), {{"getLeftCount", 0}, {kFree, std::max(waiting, record().integer(kFree))}});
    }

    LocalHost& host_;
    std::size_t prayers_ = 0;
    /// The pool as a day begins.
    Dictionary morning_;
};

/// What the castle's page promises for an hour comes minute by minute.
void bringIncome(LocalHost& host) {
    // Whole resources come each minute, and an hour's sum is what the castle's page shows.
    const double minute = std::fmod(std::floor(host.worldTime() / SEC_OF_MIN), SEC_OF_MIN);
    for (const int resource :
         {WorldResourceType::Wood, WorldResourceType::Food, WorldResourceType::Iron, WorldResourceType::Stone}) {
        const double eaten = resource == WorldResourceType::Food ? ArmyController::getTotalUpKeep() : 0;
        const auto broughtBy = [hourly = cityIncome(resource) - eaten](double minutes) {
            return std::floor(hourly * minutes / SEC_OF_MIN);
        };
        if (!isIncomeLocked(resource)) host.player().addResource(resource, broughtBy(minute + 1) - broughtBy(minute));
    }
}

/// A free repair: a part of what the wall can have.
Value repair(LocalHost& host) {
    const Dictionary city = host.object("GlobalData")->data;
    const double points = city.number("cityDefenseVal") + city.dictionary("worldConfig").number("fire1_2");
    return Dictionary{{"cityDefValue", points}, {"lastCityDefTime", host.worldTime() * 1000}};
}

/// The fire is out; the wall keeps what it has. A login before the answer finds it so.
Value quench(LocalHost& host) {
    Dictionary city = host.object("GlobalData")->data;
    const double now = host.worldTime() * 1000, left = WallFire::wallLeft();
    if (city.number("cityFireStamp") <= now) return refusal("fire_is_out");
    if (const Value no = host.player().spend({.gold = city.dictionary("worldConfig").number("fire1_3")})) return no;
    for (const char* stamp : {"cityStartFireStamp", "cityFireStamp"}) city.set(stamp, now);
    city.set("cityDefenseVal", left);
    return Dictionary{{"gold", host.player().gold()}, {"cityDef", left}};
}

/// What the player has done of what a lock counts; here that is his soldiers, and little of all else.
int countOf(int deed) {
    constexpr int kSoldiers = 6, kOthers = 3;
    return deed == kSoldiers ? HostRef::named("ArmyController").call<int>("getTotalArmyMan") : kOthers;
}

Value tellCount(LocalHost&, int deed) { return Dictionary{{"count", countOf(deed)}}; }

/// A building that the new army has locked is opened by its conditions or for its price.
Value unlock(LocalHost& host, const Dictionary& params) {
    enum Cost { kFixed = 0, kGrowing = 1 };
    for (auto [id, building] : host.object("GlobalData")->data.dictionary("imperialInfo").records()) {
        if (building.text("uuid") != params.text("uuid")) continue;
        if (params.integer("cost") != 0) {
            const int kind = building.integer("gloryUnlockCostType");
            const double value = building.number("gloryUnlockCostValue");
            Price price;
            if (kind == kFixed) price.gold = value;
            else if (kind == kGrowing) price.gold = value * (building.number("gloryUnlockCostNum") + 1);
            else price.items = {{std::to_string(kind), value}};
            if (const Value no = host.player().spend(price)) return no;
        } else if (const int deed = building.integer("gloryUnlockType");
                   deed > 0 && deed < FUN_BUILD_MAIN && countOf(deed) < building.integer("gloryUnlockValue")) {
            return refusal();
        }
        building.set("gloryUnlock", true);
        return Dictionary{{"uuid", building["uuid"]}, {"gloryUnlock", true}, {"remainGold", host.player().gold()}};
    }
    return refusal();
}

}  // namespace

static void addCityServer(LocalHost& host) {
    if (!host.hasSampleData()) return;
    host.timers().schedule([&host] { bringIncome(host); }, SEC_OF_MIN);
}

static const LocalPart objects(addCityServer);
static const ServerPart<Pool> part{{"user.pray.info", &Pool::state}, {"user.pray", &Pool::pray}};
static const ServerPart answers{{"buildingUnlock.info", &tellCount, "type"},
                                {"buildingUnlock.glory", &unlock},
                                {"world.user.rcd", &repair},
                                {"buy.citydef", &quench}};
