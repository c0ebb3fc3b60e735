// The day's tasks, which earn points, and the boxes that open at so many points.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "host/ActivityStage.h"
#include "host/HostObject.h"
#include "host/Notification.h"

/// The day's tasks and points changed; the boxes' states changed.
constexpr Notification DAILYQEUST_INIT{"DAILYQEUST_INIT"};
constexpr Notification DAILYQEUST_BOX_INIT{"DAILYQEUST_BOX_INIT"};

class DailyActiveTask : public HostRef {
public:
    using HostRef::HostRef;

    /// In the player's language.
    std::string name() const { return get<std::string>("name"); }
    /// Text ids; the second one has places for numbers, which `desc2` chooses.
    std::string desc() const { return get<std::string>("desc"); }
    std::string target() const { return get<std::string>("target"); }
    int desc2() const { return get<int>("desc2"); }
    int totalTimes() const { return get<int>("totalTimes"); }
    int totalNum() const { return get<int>("totalNum"); }
    int times() const { return get<int>("times"); }
    /// For each time.
    int point() const { return get<int>("point"); }
    std::string icon() const { return get<std::string>("icon"); }
    /// True while it is still locked.
    bool unlock() const { return get<bool>("unlock"); }
    int unlockLevel() const { return get<int>("unlockLevel"); }
    /// It was unlocked, and nobody has seen it yet.
    bool playAni() const { return get<bool>("playAni"); }
    void setPlayAni(bool isDue) const { set("playAni", isDue); }
    bool hasComplete() const { return get<bool>("hasComplete"); }
    /// It was finished, and nobody has seen it yet.
    bool isNew() const { return get<bool>("isNew"); }
    void setNew(bool isNew) const { set("isNew", isNew); }
};

struct DailyActiveBox {
    BoxState state = BOX_UN_COMPLETE;
    int point = 0;
    Array reward;
};

class DailyActiveController {
public:
    /// The day's data is there. Otherwise have it fetched: `DAILYQEUST_INIT` is posted when it has come.
    static bool getHasInit() { return host().call<bool>("getHasInit"); }
    static void getDataFormServer() { host().call("getDataFormServer"); }
    /// Task ids in the order in which they are shown.
    static std::vector<std::string> getSortItemArr() {
        std::vector<std::string> ids;
        for (const Value& id : host().call<Array>("getSortItemArr")) ids.push_back(id.text());
        return ids;
    }
    /// Empty for a task of another day.
    static DailyActiveTask task(const std::string& id) {
        return DailyActiveTask(host().get<Dictionary>("m_itemInfo")[id]);
    }
    /// By their numbers.
    static std::map<int, DailyActiveBox> boxes() {
        std::map<int, DailyActiveBox> boxes;
        for (const auto& [number, record] : host().call<Dictionary>("m_boxInfo")) {
            const HostRef box(record);
            boxes[Value(number).integer()] = {box.get<BoxState>("state"), box.get<int>("point"),
                                              box.get<Array>("reward")};
        }
        return boxes;
    }
    static int getActivePoints() { return host().call<int>("getActivePoints"); }
    /// The points of a full bar.
    static int getTotalPoint() { return host().call<int>("getTotalPoint"); }
    /// The points that the player has seen: the bar grows from there.
    static int getPreActPoint() { return host().call<int>("getPreActPoint"); }
    static void setPreActPoint(int points) { host().call("setPreActPoint", points); }
    static int getHaveGetBoxNum() { return host().call<int>("getHaveGetBoxNum"); }
    /// When the next day begins, in seconds of the client's time stamp.
    static double getTomorrowTime() { return host().call<double>("getTomorrowTime"); }
    static void resetAllData() { host().call("resetAllData"); }
    /// Takes what is in a box; `DAILYQEUST_BOX_INIT` tells the new states.
    static void getBoxReward(int box) { host().call("getBoxReward", std::to_string(box)); }
    /// Some box can be opened.
    static bool canGetReward() { return host().get<bool>("canGetReward"); }
    /// Takes the player where a task is done.
    static void goActTarget(const std::string& task) { host().call("goActTarget", task); }

private:
    static HostRef host() { return HostRef::named("DailyActiveController"); }
};
