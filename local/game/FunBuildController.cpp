// `FunBuildController`. Everything about buildings follows from `imperialInfo` of `GlobalData`.
#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "game/buildingUpView/starUpConst.h"
#include "host/BuildingType.h"
#include "host/GameClock.h"
#include "host/Notifications.h"
#include "host/QueueType.h"
#include "host/ResourceType.h"
#include "local/Deeds.h"
#include "local/Dialogs.h"
#include "local/Effects.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Queues.h"
#include "local/Tables.h"

namespace {

/// A building's id is its type times this, plus its number.
constexpr int kBuildingsOfType = 1000;

// Keeps no building data of its own: reads go through `buildings` and changes through `record`,
// both on the shared records in `GlobalData`. Work begins in `startWork` or `askToRaise`, which
// take a queue and mark the building as busy. When the queue is done, `endWork` calls `raise` and
// sets the building idle again. Work paid with gold alone skips the queue and goes straight to
// `raise`.
class City : public LocalObject {
public:
    explicit City(LocalHost& host) : LocalObject("FunBuildController"), host_(host) {
        offer("getFunbuildForLua", [this](const Value& id) { return building(id.text()); });
        offer("getFunBuildInfoByUuid", [this](const std::string& uuid) {
            return best([&](const Dictionary& b) { return b.text("uuid") == uuid; });
        });
        offer("getMainCityLv",
              [this] { return building(std::to_string(FUN_BUILD_MAIN_CITY_ID)).dictionary().integer("level"); });
        offer("getMainCityHonorLv",
              [this] { return building(std::to_string(FUN_BUILD_MAIN_CITY_ID)).dictionary().integer("starNum"); });
        offer("getBuildKey", [this](int type, int pos) {
            return best([&](const Dictionary& b) { return b.integer("type") == type && b.integer("pos") == pos; })
                .dictionary()
                .integer("itemId");
        });
        // What the heroes on guard give to their buildings; those in office count for the player himself.
        offer("getBuildingEffectByType", [this](const std::string& effect) {
            const Value number = Value(effect).integer();
            const double everywhere = host_.ask("getHeroEffectValue", {number, ""}).number();
            double sum = 0;
            // Each answer includes the share that counts everywhere, so it is taken off for each
            // building. If that share is 10 and two buildings answer 15 and 10, the sum is 5 + 0 =
            // 5.
            for (const auto& [id, building] : HostRef::named("GlobalData").get<Dictionary>("imperialInfo").records())
                sum += host_.ask("getHeroEffectValue", {number, building["uuid"]}).number() - everywhere;
            return sum;
        });
        offer("getWallLv", [this] { return highest(FUN_BUILD_FORT).integer("level"); });
        offer("getMaxLvBuildByType", [this](int type) { return highest(type).integer("itemId"); });
        offer("isExistBuildByTypeLv", [this](int type, int level) {
            return best([&](const Dictionary& b) {
                       return b.integer("type") == type && b.integer("level") >= level;
                   }) != Value();
        });
        offer("getBuildNumByTypeStarnum", [this](int type, int stars) {
            return count(
                [&](const Dictionary& b) { return b.integer("type") == type && b.integer("starNum") >= stars; });
        });
        offer("isExistBuildByTypeStarnum", [this](int type, int level) {
            // Levels above the maximum are counted in stars: with `MaxBuildLv` 30, level 33 asks
            // for 3 stars. At level 30 or below the number is 0 or less, so a building of the type
            // without stars fits as well.
            const int stars = level - host_.object("GlobalData")->data.integer("MaxBuildLv");
            return count([&](const Dictionary& b) {
                       return b.integer("type") == type && b.integer("starNum") >= stars;
                   }) > 0;
        });
        // The one that is nearest to the stars wanted.
        offer("getMaxStarnumBuildByType", [this](int type, int) {
            Dictionary found;
            for (const Dictionary& b : buildings()) {
                // With `>=` a building without stars can be taken while nothing is found yet;
                // among equals the last one wins.
                if (b.integer("type") == type && b.integer("starNum") >= found.integer("starNum", 0)) found = b;
            }
            return found.integer("itemId");
        });
        offer("getBuildFinalResCost", [this](double base) {
            constexpr int kLuckyDay = 454;
            const double lower = HostRef::named("CCCommonUtilsForLua").call<double>("getEffectValueByNum", kLuckyDay);
            // The effect is a percentage off, and the result is rounded down: 4000 with 10 percent
            // off costs 3600.
            return std::floor(portion(base, 100 - lower));
        });
        order("startUpFunBuild", &City::startWork);
        order("askToRaise", &City::askToRaise);
        order("openUpgrade", [this](const Dictionary& screen) { askToRaise(screen.text("buildId")); });
        order("costCD", &City::finishWork);
        // Queues begun by `startWork` and by `askToRaise` both end here, so what a finished work
        // changes belongs in `endWork`.
        host_.queues().whenDone(TYPE_BUILDING, [this](const Dictionary& queue) { endWork(queue); });
        // Whoever asks for the statuses of the city is offered the items of each anew.
        offer("getCityItemStatus", [this] {
            host_.object("ToolController")->data.remove("m_typeItems");
            return data.array("getCityItemStatus");
        });
        offer("getGoodsDurationByItemType", [this](const Value& type) {
            // The second of the two times is the end. A type that does not have exactly two times
            // counts as not running, and so does one whose end is this very second.
            const Array times = host_.object("ToolController")->data.dictionary("m_durationItems").array(type.text());
            return times.size() == 2 && times[1].number() > host_.worldTime();
        });
    }

    Value getProperty(std::string_view name) override {
        // A list that was set in `data` wins. Otherwise it is built anew at each read, so a
        // building added to the records shows up without further steps.
        if (name != "curBuildsInfo" || data.has(name)) return LocalObject::getProperty(name);
        Array all;
        for (const Dictionary& building : buildings()) all.add(building);
        return all;
    }

private:
    /// The host's own way to the next level: a question with its price and its time.
    void askToRaise(const std::string& id) {
        // Both grow with the present level: going from 5 to 6 costs 20000 wood and as much food,
        // and takes 100 seconds, before effects lower them.
        constexpr double kPrice = 4000, kSeconds = 20;
        const Dictionary asked = building(id).dictionary();
        const int level = asked.integer("level");
        if (asked.integer("state") != BUILDING_IDLE) return host_.hint(host_.text("host_building_busy"));
        const Value base[] = {kPrice * level};
        // Uses the offered method, so the price in the question follows the same discount as
        // `pay`.
        const double cost = call("getBuildFinalResCost", base).number();
        const Price price{.resources = {{WorldResourceType::Wood, cost}, {WorldResourceType::Food, cost}}};
        const double seconds = hastened(kSeconds * level, asked["uuid"]);
        // Runs after this method has returned, so it holds copies of the id, level, price and time
        // that the player was shown, and reads the record afresh.
        const auto begin = [this, id, level, price, seconds](const Values&) -> Value {
            // Somebody may have raised it while the question was open.
            if (record(id).integer("level") != level || record(id).integer("state") != BUILDING_IDLE) return {};
            const Dictionary reply =
                host_.queues().start(TYPE_BUILDING, seconds, {{"key", id}, {"itemId", id}, {"stars", false}}, price);
            // The price went along with the start, so `pay` is not called here. A refused start
            // leaves the building idle, and it can be asked for again.
            if (!host_.tellRefusal(reply)) record(id).set("state", BUILDING_IS_UPGRADED);
            return {};
        };
        host_.dialogs().show(
            {.title = host_.text(asked.text("name")),
             .text = host_.text("host_raise_question", host_.text(asked.text("name")), level + 1,
                                static_cast<int>(cost), HostRef::named("LuaController").call("getSECLang", seconds)),
             .yesTitle = host_.text("host_raise"),
             .cancel = true,
             .yes = Function(begin)});
    }

    /// Gold alone ends the work at once; gold for what is missing leaves it to a queue. `stars` raises those in place of
    /// the level.
    bool startWork(const std::string& id, int gold, bool buysMissing, int stars) {
        const Dictionary started = building(id).dictionary();
        // An unknown id gives an empty dictionary and ends here; so does a building that already
        // has work going on.
        if (started.empty() || started.integer("state") != BUILDING_IDLE) return false;
        if (gold > host_.player().gold()) {
            HostRef::named("YesNoDialog").call("gotoPayTips");
            return false;
        }
        // The building's state is not touched on this way: it was idle and stays so, as no queue
        // is involved.
        if (gold > 0 && !buysMissing) {
            pay(started, gold);
            raise(id, stars != 0);
            return true;
        }
        const double seconds = secondsFor(started);
        // Must come before `pay`: without a free queue the order fails, and nothing may have been
        // taken by then.
        if (host_.queues().freeQueue(TYPE_BUILDING, seconds) == QID_MAX) return false;
        pay(started, gold);
        // No price is passed, since `pay` has just taken everything. `stars` travels with the
        // queue so that `endWork` knows what to raise.
        host_.queues().start(TYPE_BUILDING, seconds, {{"key", id}, {"itemId", id}, {"stars", stars != 0}});
        record(id).set("state", BUILDING_IS_UPGRADED);
        return true;
    }

    /// As the screens that begin it say.
    static double secondsFor(const Dictionary& building) {
        return hastened(building.number("time_need"), building["uuid"]);
    }
    // Speed counts first, then whole hours come off, and at least 3 seconds remain. At speed 100,
    // 7200 seconds become 3600; one hour less would leave 0, so the result is 3. The first speed
    // effect is asked for this building, the second without one.
    static double hastened(double seconds, const Value& building) {
        constexpr int kSpeed = 68, kMoreSpeed = 302, kHoursLess = 773;
        const HostRef common = HostRef::named("CCCommonUtilsForLua");
        const double speed = common.call<double>("getEffectValueByNum", kSpeed, building) +
                             common.call<double>("getEffectValueByNum", kMoreSpeed);
        return std::max(3.0, portion(seconds, 100, 100 + speed) -
                                 common.call<double>("getEffectValueByNum", kHoursLess) * SEC_OF_HOUR);
    }

    /// Takes what a work needs, as far as it is there: gold has bought the rest.
    void pay(const Dictionary& building, int gold) {
        constexpr int kFewerBadges = 751;
        host_.player().addGold(-gold);
        for (const auto& [type, need] : {std::pair{WorldResourceType::Stone, "stone_need"},
                                         {WorldResourceType::Iron, "iron_need"},
                                         {WorldResourceType::Food, "food_need"},
                                         {WorldResourceType::Wood, "wood_need"}}) {
            // The discount is applied to each resource on its own, so each amount is rounded down
            // separately.
            const Value base[] = {building[need]};
            host_.player().addResource(type, -call("getBuildFinalResCost", base).number());
        }
        for (const auto& [item, count] : pairsIn(building.text("tool_need"))) {
            const double fewer =
                item == std::to_string(kHonourBadge)
                    ? HostRef::named("CCCommonUtilsForLua").call<double>("getEffectValueByNum", kFewerBadges)
                    : 0;
            // Stops at zero, as a larger reduction would otherwise turn the cost into a gift. Of
            // 20 badges with 5 fewer, 15 are taken; with 30 fewer, none.
            host_.player().addItem(item, -std::max(0.0, count - fewer));
        }
    }

    /// Ends the work on a building for gold.
    bool finishWork(const std::string& id, const Value&, double gold) {
        // Looks for the queue by the building's id, which both ways of starting work store as
        // `key`. If none matches, no gold is spent and the answer is false.
        for (const Dictionary& queue : host_.queues().all()) {
            if (queue.text("key") != id) continue;
            // A result that counts as true means the gold was not taken: the player gets the
            // payment tips and the work goes on.
            if (host_.player().spend({.gold = gold})) {
                HostRef::named("YesNoDialog").call("gotoPayTips");
                return false;
            }
            return host_.queues().finish(queue.integer("qid"));
        }
        return false;
    }

    void endWork(const Dictionary& queue) {
        const std::string id = queue.text("key");
        // The record may be gone by the time the queue ends; then there is nothing to raise.
        if (record(id).empty()) return;
        // A queue that does not say what it raises counts as work on stars. The raise comes before
        // the state and the notification, so listeners find the new values.
        raise(id, queue.boolean("stars", true));
        record(id).set("state", BUILDING_IDLE);
        host_.postNotification(MSG_REFREASH_BUILD_UPGRADE);
    }

    /// Ten steps make a star.
    void raise(const std::string& id, bool stars) {
        constexpr int kStep = 10, kStar = 100;
        Dictionary building = record(id);
        // A record without a type gets it from its id: 403001 / 1000 gives 403.
        const std::string type = std::to_string(building.integer("type", Value(id).integer() / kBuildingsOfType));
        if (!stars) {
            const int level = building.integer("level") + 1;
            building.set("level", level);
            // `grow` divides by the level before this one, which is 0 for a building just put up;
            // its first values stay as they are.
            if (level > 1) grow(building, false);
            if (Value(id).integer() == FUN_BUILD_MAIN_CITY_ID) growWithCastle();
            host_.hint(host_.text(building.text("name")) + ": " + host_.text("host_level") + std::to_string(level));
            host_.deeds().tell({Did::RaisedBuilding, type, 1, building.integer("level")});
            return;
        }
        const int rate = building.integer("starRate") + kStep;
        // From a rate of 90, one step makes 100: the rate goes back to 0 and one star is added.
        // From 40 it only becomes 50.
        building.set("starRate", rate % kStar);
        building.set("starNum", building.integer("starNum") + rate / kStar);
        if (rate < kStar) return;
        grow(building, true);
        // Passes the total of stars, not the gain, because `giveByCastle` works out the whole
        // bonus from it.
        if (Value(id).integer() == FUN_BUILD_MAIN_CITY_ID) giveByCastle(building.number("starNum"));
        host_.deeds().tell({Did::GainedStar, type, 1, building.integer("starNum")});
    }

    /// What a building yields and allows grows with its level; a star brings what it has promised, and the next one as
    /// much again.
    static void grow(Dictionary building, bool byStar) {
        const double level = building.number("level");
        // Called only for a raised level, never for a star, so a star at level 1 does not divide
        // by zero.
        const auto grown = [level](double value) { return std::ceil(exact(value * level / (level - 1))); };
        const std::vector<std::string> promised = split(building.text("nextLevelParas"), ',');
        const Dictionary values = building.dictionary("para");
        std::string next;
        for (std::size_t i = 0; i < 3; ++i) {
            const std::string number = std::to_string(i + 1);
            // A value can stand in the building as `para1`, in its `para` dictionary as `1`, or in
            // both; the building's own comes first.
            const double now = building.number("para" + number, values.number(number));
            // Without a promise for this place, a star leaves the value as it is.
            const double star = i < promised.size() ? Value(promised[i]).number() : now;
            for (auto [record, name] : {std::pair{building, "para" + number}, {values, number}}) {
                // Only fields that exist are written, so a building does not gain values it never
                // had.
                if (record.has(name)) record.set(name, byStar ? star : grown(now));
            }
            // After a star the same step is promised once more: from 40 to 50 makes 60. The new
            // list has no more entries than the old one.
            if (i < promised.size()) next += (i > 0 ? "," : "") + Value(byStar ? 2 * star - now : grown(star)).text();
        }
        if (!next.empty()) building.set("nextLevelParas", next);
    }

    /// Each star of the castle adds to the city's wood and food, in percent.
    void giveByCastle(double stars) {
        // Three stars give 15 percent on each of the two effects.
        constexpr int kWood = 50, kFood = 53, kEach = 5;
        host_.effects().give("castle's stars", {{kWood, stars * kEach}, {kFood, stars * kEach}});
    }

    /// Each level of the castle brings a worker, and raises its lord.
    void growWithCastle() {
        Dictionary player = host_.player().record();
        player.set("getWorkerTotalCount", player.integer("getWorkerTotalCount") + 1);
        player.set("level", player.integer("level") + 1);
    }

    // The live record, without the defaults that `buildings` fills in; hence the fallback for the
    // type in `raise`.
    Dictionary record(const std::string& id) const {
        return host_.object("GlobalData")->data.dictionary("imperialInfo").dictionary(id);
    }

    /// Every building with its id and type filled in.
    std::vector<Dictionary> buildings() const {
        std::vector<Dictionary> result;
        for (auto [id, building] : host_.object("GlobalData")->data.dictionary("imperialInfo").records()) {
            const int number = Value(id).integer();
            // Defaults go into the shared record itself, and only where a field is missing, so
            // values that are already there are kept and repeated calls change nothing more.
            if (!building.has("itemId")) building.set("itemId", number);
            if (!building.has("type")) building.set("type", number / kBuildingsOfType);
            if (!building.has("isUnLock")) building.set("isUnLock", true);
            if (!building.has("SetInfoFromServer")) {
                // Finds the record by id when the reply arrives, so it merges into whatever stands
                // there then; an empty reply changes nothing. The function stays in the record and
                // holds `this`, so the city must outlive its use.
                building.set("SetInfoFromServer", Function([this, id = id](const Values& reply) -> Value {
                                 if (!reply.empty()) merge(this->record(id), reply.front().dictionary());
                                 return {};
                             }));
            }
            result.push_back(building);
        }
        return result;
    }

    Value building(const std::string& id) const {
        return best([&](const Dictionary& b) { return b.text("itemId") == id; });
    }

    // The fitting building with the highest level, or an empty value if none fits. Only a higher
    // level replaces what was found, so among equals the first one stays. With a condition that
    // fits a single building, such as its id, this is a plain search.
    template <class Fits>
    Value best(const Fits& fits) const {
        Value found;
        for (const Dictionary& b : buildings()) {
            if (fits(b) && (!found || b.integer("level") > found.dictionary().integer("level"))) found = b;
        }
        return found;
    }
    template <class Fits>
    int count(const Fits& fits) const {
        const auto all = buildings();
        return static_cast<int>(std::count_if(all.begin(), all.end(), fits));
    }
    Dictionary highest(int type) const {
        return best([&](const Dictionary& b) { return b.integer("type") == type; }).dictionary();
    }

    LocalHost& host_;
};

}  // namespace

static void addCity(LocalHost& host) { host.add(std::make_shared<City>(host)); }

static const LocalPart part(addCity);
