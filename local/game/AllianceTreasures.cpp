// Treasures that the members of an alliance publish and find together. The host's object holds what there is.
#include <array>
#include <cmath>
#include <string>
#include <utility>

#include "host/ResourceType.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"

namespace {

class Treasures {
public:
    explicit Treasures(LocalHost& host) : host_(host) {
        host.object("AllianceDailyController")->offer("getMydailyTaskNum", [this] { return found(); });
        host.object("AllianceDailyController")->offer("getHelpRewardNum", [this] { return helpable(); });
        host.player().eachDay([this] { beginDay(); });
        host.deeds().listen([this](const Deed& deed) { use(deed); });
    }

    int found() const {
        int count = 0;
        for (const auto& [uid, task] : map("MyDailyMap").records()) count += isFound(task) ? 1 : 0;
        return count;
    }
    // Counts the list and not DailyMap, so it is right only while take and beginDay keep the two
    // in step.
    int helpable() const { return static_cast<int>(list("DailyMapData").size()); }

    Value publish(const std::string& uid) {
        constexpr int kMostADay = 3;
        const Dictionary task = map("DailySendMap").dictionary(uid);
        if (task.empty()) return refusal("host_treasure_gone");
        // Each note that was used lets him publish one more.
        const int most = kMostADay + data().integer("itemPublishUseCount");
        // With two notes used the limit is 3 + 2 = 5: the fifth treasure still goes out and the
        // sixth is refused.
        if (data().integer("m_sendCount") >= most) return refusal("host_treasure_enough");
        data().set("m_sendCount", data().integer("m_sendCount") + 1);
        Dictionary published = task.copy();
        // World time is in seconds, the record in milliseconds. At 1000 s, a treasure that needs
        // 7200000 ms ends at 8200000, and isFound turns true at 8200 s.
        published.set("m_endTime", host_.worldTime() * 1000 + task.number("m_vanishTime"));
        map("MyDailyMap").set(uid, published);
        take("DailySendMap", "DailySendMapData", uid);
        return Dictionary();
    }

    /// Whoever helps finds a little himself.
    Value help(const std::string& uid) {
        if (!map("DailyMap").has(uid)) return refusal("host_treasure_gone");
        // Kept before take removes it from the map, since beginDay needs the whole record to bring
        // it back.
        helped_.set(uid, map("DailyMap")[uid]);
        take("DailyMap", "DailyMapData", uid);
        host_.deeds().tell({Did::HelpedAlly});
        return Dictionary{{"award", host_.player().give({resourceReward(R_FOOD, 5000), resourceReward(R_WOOD, 5000)})}};
    }

    Value speedUp(const std::string& uid) {
        Dictionary task = map("MyDailyMap").dictionary(uid);
        const double left = task.number("m_endTime") / 1000 - host_.worldTime();
        // A treasure whose time is up can only be claimed, so nobody pays to hurry it.
        if (task.empty() || left <= 0) return refusal("host_treasure_gone");
        const double price = HostRef::named("CCCommonUtilsForLua").call<double>("getGoldByTime", left);
        if (const Value no = host_.player().spend({.gold = price})) return no;
        // The clock that his page reads counts whole seconds.
        task.set("m_endTime", std::floor(host_.worldTime()) * 1000);
        return Dictionary();
    }

    /// One of the player's, or all that are found.
    Value claim(const std::string& wanted) {
        Array award;
        // Walks over a copy, because the loop removes entries from the map itself.
        for (const auto& [uid, task] : map("MyDailyMap").copy().records()) {
            if ((!wanted.empty() && uid != wanted) || !isFound(task)) continue;
            // Removed before the reward is given, so that one treasure pays once.
            map("MyDailyMap").remove(uid);
            for (const Value& reward : host_.player().give("90001")) award.add(reward);
        }
        return award.size() > 0 ? Dictionary{{"award", award}} : refusal("host_treasure_none");
    }

    Value refresh() {
        // Free refreshes are used up first; gold is asked for when none are left. A refused
        // payment leaves the old offers in place.
        if (data().integer("m_refreshCount") > 0) {
            data().set("m_refreshCount", data().integer("m_refreshCount") - 1);
        } else if (const Value no = host_.player().spend({.gold = data().number("getRefreshNeedGold")})) {
            return no;
        }
        offerOthers();
        return Dictionary();
    }

    /// The player may publish again, and has others to choose from. Whom he has helped looks for the next one.
    void beginDay() {
        data().set("m_sendCount", 0);
        // The limit in publish adds this count, so notes used yesterday would otherwise raise
        // today's limit too.
        data().set("itemPublishUseCount", 0);
        // helped_ is emptied in the same step, so each record returns once.
        for (const auto& [uid, task] : std::exchange(helped_, {})) {
            map("DailyMap").set(uid, task);
            list("DailyMapData").add(uid);
        }
        offerOthers();
    }

    /// A map shows him others to choose from.
    void use(const Deed& deed) {
        constexpr char kTreasureMap[] = "200051";
        if (deed.did == Did::UsedItem && deed.id == kTreasureMap) offerOthers();
    }

private:
    // Replaces the whole batch with its order; offers that were not published are gone.
    void offerOthers() {
        constexpr std::array kNames = {"134006", "134007", "134008", "134009", "134010", "134011"};
        constexpr int kBatch = 4;
        Dictionary batch;
        Array order;
        for (int i = 0; i < kBatch; ++i) {
            // made_ runs on across batches, so a new uid never meets one that already lies in
            // MyDailyMap.
            const auto number = static_cast<std::size_t>(++made_);
            const std::string uid = "new" + std::to_string(number);
            // Numbers 1 to 4 pick the names at 5, 4, 3 and 2, and last 2, 3, 4 and 1 hours. Four
            // numbers in a row always give four different lengths.
            batch.set(uid, Dictionary{{"m_nameid", kNames[number * 5 % kNames.size()]},
                                      {"m_vanishTime", 3600000.0 * (1 + number % 4)}});
            order.add(uid);
        }
        data().set("DailySendMap", batch);
        data().set("DailySendMapData", order);
    }

    Dictionary data() const { return host_.object("AllianceDailyController")->data; }
    Dictionary map(const char* name) const { return data().dictionary(name); }
    Array list(const char* name) const { return data().array(name); }
    bool isFound(const Dictionary& task) const { return task.number("m_endTime") / 1000 <= host_.worldTime(); }

    // Removes the uid from the map and rebuilds its list without it; the others keep their order.
    void take(const char* tasks, const char* order, const std::string& uid) const {
        map(tasks).remove(uid);
        Array rest;
        for (const Value& known : list(order)) {
            if (known.text() != uid) rest.add(known);
        }
        data().set(order, rest);
    }

    LocalHost& host_;
    Dictionary helped_;
    int made_ = 0;
};

}  // namespace

static const ServerPart<Treasures> part{{"al.task.publish", &Treasures::publish, "uid"},
                                        {"al.task.help", &Treasures::help, "uid"},
                                        {"al.task.speedup", &Treasures::speedUp, "uid"},
                                        {"al.task.reward", &Treasures::claim, "uid"},
                                        {"al.task.refresh", &Treasures::refresh}};
