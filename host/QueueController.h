// Queues of building, research, training and making.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "host/GameClock.h"
#include "host/HostObject.h"
#include "host/ItemId.h"
#include "host/QueueType.h"

class QueueInfo : public HostRef {
public:
    using HostRef::HostRef;

    QueueType type() const { return get<QueueType>("type"); }
    std::string itemId() const { return get<std::string>("itemId"); }
    /// The id of the building that is worked on.
    int key() const { return get<int>("key"); }
    /// When the rent of the queue ends; 0 for one that the player owns.
    double endTime() const { return get<double>("endTime"); }
    /// In seconds; 0 for a queue at rest.
    double startTime() const { return get<double>("startTime"); }
    double finishTime() const { return get<double>("finishTime"); }
    double totalTime() const { return get<double>("totalTime"); }
    /// The world clock, as the queue counts by it.
    double getTime() const { return call("getTime").number(getWorldTime()); }
    void setStartTime(double seconds) const { set("startTime", seconds); }
    void setFinishTime(double seconds) const { set("finishTime", seconds); }
};

namespace host {

/// Features use the class of this name in game/controller, which adds to it.
class QueueController {
public:
    /// The first queue id of a type.
    static int getQID(int type) { return object().call<int>("getQID", type); }
    /// Empty for a queue that the host does not know.
    static QueueInfo getQueueInfoByUuid(std::string_view uuid) {
        return object().call<QueueInfo>("getQueueInfoByUuid", uuid);
    }
    static QueueInfo getQueueInfoByQid(int qid) { return object().call<QueueInfo>("getQueueInfoByQid", qid); }
    /// The player's own record of a queue; empty when he has none of that id.
    static QueueInfo allQueuesInfo(int qid) {
        return QueueInfo(GlobalData::object().get<Dictionary>("allQueuesInfo")[std::to_string(qid)]);
    }
    /// What a queue makes.
    static std::string getItemId(const QueueInfo& queue) {
        return object().call<std::string>("getItemId", queue.get("key"));
    }
    /// Ends a queue for that much gold.
    static void startCCDQueue(int qid, int gold) {
        constexpr int kGold = 2;
        object().call("startCCDQueue", qid, "", false, gold, "", kGold);
    }
    /// The same for the hospital.
    static void finishCure(int qid, int gold) {
        constexpr int kCure = 1;
        object().call("startCCDQueue", qid, "", false, gold, "", kCure);
    }
    /// Ends a queue for the gold that its time is worth by then.
    static void finishQueue(int qid) {
        constexpr int kAtItsPrice = 1;
        object().call("startCCDQueue", qid, "", false, kAtItsPrice, "", kAtItsPrice);
    }
    /// The queue of a type that ends first, or `QID_MAX`; of one building only when its id is given.
    static int getMinTimeQidByType(int type, std::optional<std::string_view> buildingId = {}) {
        return object().call<int>("getMinTimeQidByType", type, buildingId);
    }
    /// How many queues of a type are at work.
    static int getQueueNumByType(int type) { return object().call<int>("getQueueNumByType", type); }
    /// A queue that is free for a work of that many seconds, or `QID_MAX`.
    static int canMakeItemByType(int type, double seconds) {
        return object().call<int>("canMakeItemByType", type, seconds);
    }
    static void rentQueue(int qid, double seconds, bool isNew) { object().call("rentQueue", qid, seconds, isNew); }
    /// Takes in the queue of a reply.
    static void addQueueInfo(const Dictionary& queue) { object().call("addQueueInfo", queue); }
    /// The wall was repaired by itself while the city stood on burning land.
    static void setAutoRepairedOnBlackLand() { object().set("autoRepairWall_isBlackLand", true); }
    /// Leads to the training of a kind of soldier.
    static void MoveToOneSoilderView(const ItemId& soldierId) { object().call("MoveToOneSoilderView", soldierId); }

private:
    static HostRef object() { return HostRef::named("QueueController"); }
};

}  // namespace host
