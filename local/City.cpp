// `FunBuildController` and `QueueController`. Everything about buildings follows from `imperialInfo` of `GlobalData`.
#include <algorithm>
#include <cmath>
#include <sstream>
#include <string>
#include <vector>

#include "host/Notifications.h"
#include "host/enums.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Objects.h"
#include "local/Resources.h"

namespace {

/// A building's id is its type times this, plus its number.
constexpr int kBuildingsOfType = 1000;

// Holds no buildings itself: the answers are worked out from the records at each call. Work on a
// star runs from `startStar`, which pays, fills a queue and sets a timer, to `finishWork`, which
// the timer or `costCD` calls to free the queue and add the progress. The queue's `key` is the
// building's id and is the one link between the two.
class City : public LocalObject {
public:
    explicit City(LocalHost& host) : LocalObject("FunBuildController"), host_(host) {
        offer("getFunbuildForLua", [this](const Value& id) { return building(id.text()); });
        offer("getFunBuildInfoByUuid", [this](const std::string& uuid) {
            // The uuid is compared with that of each building; no match gives an empty value.
            return best([&](const Dictionary& b) { return b.text("uuid") == uuid; });
        });
        offer("getMainCityLv", [this] { return building(std::to_string(FUN_BUILD_MAIN_CITY_ID)).dictionary().integer("level"); });
        offer("getMainCityHonorLv", [this] { return building(std::to_string(FUN_BUILD_MAIN_CITY_ID)).dictionary().integer("starNum"); });
        offer("getWallLv", [this] { return highest(FUN_BUILD_FORT).integer("level"); });
        offer("getMaxLvBuildByType", [this](int type) { return highest(type).integer("itemId"); });
        offer("isExistBuildByTypeLv", [this](int type, int level) {
            // `best` gives an empty value when nothing fits, so the comparison asks whether any
            // building fits at all.
            return best([&](const Dictionary& b) { return b.integer("type") == type && b.integer("level") >= level; }) != Value();
        });
        offer("getBuildNumByTypeStarnum", [this](int type, int stars) {
            return count([&](const Dictionary& b) { return b.integer("type") == type && b.integer("starNum") >= stars; });
        });
        offer("isExistBuildByTypeStarnum", [this](int type, int stars) {
            return count([&](const Dictionary& b) { return b.integer("type") == type && b.integer("starNum") >= stars; }) > 0;
        });
        // The one that is nearest to the stars wanted.
        offer("getMaxStarnumBuildByType", [this](int type, int) {
            // Keeps the building of this type with the most stars. `>=` lets a later one win among
            // equals and lets one with 0 stars count, as `found` starts empty and reads as 0.
            Dictionary found;
            for (const Dictionary& b : buildings()) {
                if (b.integer("type") == type && b.integer("starNum") >= found.integer("starNum", 0)) found = b;
            }
            return found.integer("itemId");
        });
        offer("getBuildFinalResCost", [this](double base) {
            constexpr int kLuckyDay = 454;
            const double lower = HostRef::named("CCCommonUtilsForLua").call<double>("getEffectValueByNum", kLuckyDay);
            // The effect is a percentage taken off, rounded down: a base of 155 with an effect of
            // 10 gives 139.5 and so 139.
            return std::floor(base * (1 - lower / 100));
        });
        order("startUpFunBuild", &City::startStar);
        order("costCD", &City::finishWork);
        // Whoever asks for the statuses of the city is offered the items of each anew.
        offer("getCityItemStatus", [this] {
            host_.object("ToolController")->data.remove("m_typeItems");
            return data.array("getCityItemStatus");
        });
        offer("getGoodsDurationByItemType", [this](const Value& type) {
            const Array times = host_.object("ToolController")->data.dictionary("m_durationItems").array(type.text());
            // The second entry is the time of the end. An item without exactly two entries counts
            // as not running.
            return times.size() == 2 && times[1].number() > host_.worldTime();
        });
    }

    Value getProperty(std::string_view name) override {
        // A list set in `data` goes first; otherwise it is put together from the records, with ids
        // and types filled in.
        if (name != "curBuildsInfo" || data.has(name)) return LocalObject::getProperty(name);
        Array all;
        for (const Dictionary& building : buildings()) all.add(building);
        return all;
    }

private:
    /// Gold alone ends the work at once; gold for what is missing leaves it to a queue.
    bool startStar(const std::string& id, int gold, bool buysMissing, int) {
        const Dictionary started = building(id).dictionary();
        // An unknown building, or one with work under way, is refused before anything is paid.
        if (started.empty() || started.integer("state") != BUILDING_IDLE) return false;
        // Checked ahead of both ways to pay, so too little gold costs nothing and leads to the
        // hint about paying.
        if (gold > resourceAmount(host_, WorldResourceType::Gold)) {
            HostRef::named("YesNoDialog").call("gotoPayTips");
            return false;
        }
        // This way needs no queue and no timer: the progress counts at once and the state stays
        // idle.
        if (gold > 0 && !buysMissing) {
            pay(started, gold);
            addProgress(id);
            return true;
        }
        const double seconds = started.number("time_need");
        // The queue is asked for before paying, so that a refusal leaves the player's resources
        // alone. Asking does not reserve it; the two values set below do.
        const int qid = HostRef::named("QueueController").call<int>("canMakeItemByType", TYPE_BUILDING, seconds);
        if (qid == QID_MAX) return false;
        pay(started, gold);
        Dictionary queue = host_.object("QueueController")->data.dictionary("queues").dictionary(std::to_string(qid));
        // `finishWork` finds the queue by this key, and `finishTime` keeps other work out of it
        // until then.
        queue.set("key", id);
        queue.set("finishTime", host_.worldTime() + seconds);
        record(id).set("state", BUILDING_IS_UPGRADED);
        // The delay equals the time in the queue. The id is captured by value, as the caller's
        // string may be gone when the timer fires.
        host_.sceneLayer()->scheduleOnce([this, id] { finishWork(id); }, static_cast<float>(seconds));
        return true;
    }

    /// Takes what a star needs, as far as it is there: gold has bought the rest.
    void pay(const Dictionary& building, int gold) {
        addResource(host_, WorldResourceType::Gold, -gold);
        // The first entry spells out `std::pair`; the others take their type from it.
        for (const auto& [type, need] : {std::pair{WorldResourceType::Stone, "stone_need"}, {WorldResourceType::Iron, "iron_need"},
                                         {WorldResourceType::Food, "food_need"}, {WorldResourceType::Wood, "wood_need"}}) {
            // The cost goes through the same offer that callers see, so the effect lowers it here
            // too: a need of 500 with an effect of 10 takes 450.
            const Value base[] = {building[need]};
            addResource(host_, type, -call("getBuildFinalResCost", base).number());
        }
        std::istringstream items(building.text("tool_need"));
        // The text lists items as id and count, so "7;3|8;1" takes three of 7 and one of 8. An
        // entry without a semicolon is skipped.
        for (std::string entry; std::getline(items, entry, '|');) {
            const std::size_t middle = entry.find(';');
            if (middle == std::string::npos) continue;
            const HostRef item = HostRef::named("ToolController").call<HostRef>("getToolInfoByIdForLua", entry.substr(0, middle));
            // The count stops at zero: holding 2 where 3 are needed leaves 0, not -1.
            item.call("setCNT", std::max(0, item.call<int>("getCNT") - Value(entry.substr(middle + 1)).integer()));
        }
    }

    // Returns false and changes nothing when no queue holds the id, as for a building without
    // work.
    bool finishWork(const std::string& id) {
        for (const auto& [qid, entry] : host_.object("QueueController")->data.dictionary("queues")) {
            Dictionary queue = entry.dictionary();
            if (queue.text("key") != id) continue;
            // The queue is freed by clearing its key and its time, which makes it count as
            // finished for the next work.
            queue.set("key", "");
            queue.set("finishTime", 0);
            addProgress(id);
            record(id).set("state", BUILDING_IDLE);
            // Posted last, so that listeners find the queue, the progress and the state already
            // changed.
            host_.postNotification(MSG_REFREASH_BUILD_UPGRADE);
            return true;
        }
        return false;
    }

    /// Ten steps make a star.
    void addProgress(const std::string& id) {
        constexpr int kStep = 10, kStar = 100;
        Dictionary building = record(id);
        // From a rate of 30 comes 40 and no star; from 90 comes 100, which leaves a rate of 0 and
        // adds one star.
        const int rate = building.integer("starRate") + kStep;
        building.set("starRate", rate % kStar);
        building.set("starNum", building.integer("starNum") + rate / kStar);
    }

    // Changes are written through this, to the record itself. Unlike `building`, it looks by key
    // and fills in nothing.
    Dictionary record(const std::string& id) { return host_.object("GlobalData")->data.dictionary("imperialInfo").dictionary(id); }

    /// Every building with its id and type filled in.
    std::vector<Dictionary> buildings() const {
        std::vector<Dictionary> result;
        for (const auto& [id, record] : host_.object("GlobalData")->data.dictionary("imperialInfo")) {
            Dictionary building = record.dictionary();
            const int number = Value(id).integer();
            // The key gives what the record leaves out: "400001" becomes item 400001 and, divided
            // by 1000, type 400. Values that the record has are kept.
            if (!building.has("itemId")) building.set("itemId", number);
            if (!building.has("type")) building.set("type", number / kBuildingsOfType);
            if (!building.has("isUnLock")) building.set("isUnLock", true);
            result.push_back(building);
        }
        return result;
    }

    // Looks by `itemId` as text, after the filling in, and gives an empty value for an unknown id.
    Value building(const std::string& id) const {
        return best([&](const Dictionary& b) { return b.text("itemId") == id; });
    }

    template <class Fits>
    Value best(const Fits& fits) const {
        // Of the buildings that fit, the one with the highest level wins; among equals the first
        // stays, because the comparison is strict.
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
    // Gives an empty dictionary for a type that the player has not built.
    Dictionary highest(int type) const {
        return best([&](const Dictionary& b) { return b.integer("type") == type; }).dictionary();
    }

    LocalHost& host_;
};

/// Queues are the records of `queues`, by queue id.
class Queues : public LocalObject {
public:
    explicit Queues(LocalHost& host) : LocalObject("QueueController"), host_(host) {
        // A rented queue takes a work that ends before its rent.
        offer("canMakeItemByType", [this](const Value& type, double seconds) {
            // Gives the first queue of the type whose work is over. A rent of 0 means no limit;
            // with 600 seconds of rent left, work of 600 seconds fits and work of 601 does not.
            // `QID_MAX` tells the caller that no queue is free.
            const double now = host_.worldTime();
            const Dictionary free = find([&](const Dictionary& q) {
                const double rent = q.number("endTime");
                return enumNumber(q["type"]) == enumNumber(type) && q.number("finishTime") <= now &&
                       (rent == 0 || rent - now >= seconds);
            }).dictionary();
            return free.integer("qid", QID_MAX);
        });
        order("rentQueue", [this](const std::string& qid, double seconds, bool) {
            Dictionary queue = data.dictionary("queues").dictionary(qid);
            // Time is added to a rent that still runs, or else counted from now: at 1000, renting
            // 3600 seconds turns an end of 1600 into 5200 and an end of 400 into 4600.
            queue.set("endTime", std::max(queue.number("endTime"), host_.worldTime()) + seconds);
        });
        offer("getQID", [this](const Value& type) {
            const Dictionary queue = find([&](const Dictionary& q) { return enumNumber(q["type"]) == enumNumber(type); }).dictionary();
            // Without a queue of the type, an id is made from its number: type 6 gives 600.
            return queue.integer("qid", enumNumber(type) * 100);
        });
        offer("getQueueInfoByQid", [this](const Value& qid) { return find([&](const Dictionary& q) { return q.text("qid") == qid.text(); }); });
        offer("getQueueInfoByUuid", [this](const std::string& uuid) {
            // Records without a uuid read as empty text, so an empty question has to be refused or
            // it would match them.
            return find([&](const Dictionary& q) { return !uuid.empty() && q.text("uuid") == uuid; });
        });
        offer("getMinTimeQidByType", [this](const Value& type, const std::string& building) {
            // Finds the queue of the type that finishes first; `QID_MAX` also marks that none was
            // found yet, so the first match is taken whatever its time. An empty `building` leaves
            // the search open to all buildings.
            int found = QID_MAX;
            double earliest = 0;
            for (const Dictionary& queue : queues()) {
                const double finish = queue.number("finishTime");
                if (!building.empty() && queue.text("itemId") != building) continue;
                // `>=` keeps the earlier record when two finish at the same time.
                if (enumNumber(queue["type"]) != enumNumber(type) || (found != QID_MAX && finish >= earliest)) continue;
                found = queue.integer("qid");
                earliest = finish;
            }
            return found;
        });
    }

private:
    std::vector<Dictionary> queues() const {
        std::vector<Dictionary> result;
        for (const auto& [qid, record] : data.dictionary("queues")) {
            Dictionary queue = record.dictionary();
            // The key stands in for a missing `qid`, since callers search by it and get it as the
            // answer.
            if (!queue.has("qid")) queue.set("qid", qid);
            result.push_back(queue);
        }
        return result;
    }
    template <class Fits>
    Value find(const Fits& fits) const {
        // The first match wins, so the order of the records decides between queues that fit
        // equally.
        for (const Dictionary& queue : queues()) {
            if (fits(queue)) return queue;
        }
        return {};
    }

    LocalHost& host_;
};

}  // namespace

void addCity(LocalHost& host) {
    // Each of the two looks up other objects by name when it is called, not while it is built.
    host.add(std::make_shared<City>(host));
    host.add(std::make_shared<Queues>(host));
}
