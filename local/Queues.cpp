/*
 * Runs the timed works of the queues on the records that the `QueueController` object holds. A
 * work begins in start, which picks a queue, takes the price and marks the record as running; it
 * ends through finish when hurried or through endDue when its time is up, and both lead to end.
 * Handlers kept by queue type add the effects, the news of a shortened work and special prices.
 * Records are shared handles, so code that needs the old state copies it before changing one.
 */
#include "local/Queues.h"

#include <algorithm>

#include "host/HostObject.h"
#include "host/Notifications.h"
#include "host/QueueType.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"

namespace {

/// In a queue's record while the server works on it, apart from what a session or a canned reply says of one.
constexpr char kIsRunning[] = "isRunning";

}  // namespace

Queues::Queues(LocalHost& host) : host_(host) {
    // The timer's function holds a bare this, so the object must still be there when it runs.
    host.timers().schedule([this] { endDue(); });
}

std::vector<Dictionary> Queues::all() const {
    std::vector<Dictionary> result;
    for (auto [qid, queue] : host_.object("QueueController")->data.dictionary("queues").records()) {
        // A record may lack its own number and be known by its key alone; callers read `qid` from
        // the record.
        if (!queue.has("qid")) queue.set("qid", qid);
        result.push_back(queue);
    }
    return result;
}

Dictionary Queues::record(int qid) const {
    return host_.object("QueueController")->data.dictionary("queues").dictionary(std::to_string(qid));
}

double Queues::secondsLeft(int qid) const {
    return std::max(0.0, record(qid).number("finishTime") - host_.worldTime());
}
// The mark keeps a queue busy between the moment its time is up and the moment end has dealt with
// it, so freeQueue can't give it away in between. A record without the mark goes by its time
// alone.
bool Queues::isWorking(int qid) const { return secondsLeft(qid) > 0 || record(qid).boolean(kIsRunning); }

int Queues::freeQueue(int type, double seconds) const {
    for (const Dictionary& queue : all()) {
        // A rented queue takes a work that ends before its rent.
        const double rent = queue.number("endTime");
        // At time 1000 a rent that ends at 1600 takes a work of 600 seconds but not one of 601. A
        // rent of 0 sets no limit.
        if (enumNumber(queue["type"]) == type && !isWorking(queue.integer("qid")) &&
            (rent == 0 || rent - host_.worldTime() >= seconds))
            return queue.integer("qid");
    }
    return QID_MAX;
}

Dictionary Queues::start(int type, double seconds, const Dictionary& work, const Price& price) {
    int qid = freeQueue(type, seconds);
    const auto queues = all();
    const bool isNew = std::none_of(queues.begin(), queues.end(),
                                    [&](const Dictionary& queue) { return enumNumber(queue["type"]) == type; });
    // Only a type without a single queue gets a new one; if it has queues and none is free, the
    // work is refused.
    if (isNew) qid = HostRef::named("QueueController").call<int>("getQID", type);
    if (qid == QID_MAX) return refusal("host_queue_busy");
    // The last thing that can refuse. Nothing has been written to the records so far, so a refusal
    // leaves them as they were.
    if (const Value refused = host_.player().spend(price)) return refused.dictionary();

    Dictionary all = host_.object("QueueController")->data.dictionary("queues");
    const std::string key = std::to_string(qid);
    if (!all[key].isDictionary()) all.set(key, Dictionary{{"type", type}, {"endTime", 0}});
    Dictionary queue = all.dictionary(key);
    // The work's fields go in first, so that the ones set below win over fields of the same name.
    for (const auto& [name, value] : work) queue.set(name, value);
    const double now = host_.worldTime();
    queue.set("qid", qid);
    queue.set("uuid", "work" + std::to_string(++started_));
    queue.set("startTime", now);
    queue.set("finishTime", now + seconds);
    queue.set("totalTime", seconds);
    // The record tells the world clock to whoever holds it.
    queue.set("getTime", Function([&host = host_](const Values&) -> Value { return host.worldTime(); }));
    queue.set(kIsRunning, true);
    host_.postNotification(MSG_QUEUE_ADD, qid);
    Dictionary reply = host_.player().totals();
    // A copy, so that later changes to the record don't reach a reply already given.
    reply.set("queue", queue.copy());
    return reply;
}

bool Queues::shorten(int qid, double seconds) {
    if (!isWorking(qid) || seconds <= 0) return false;
    Dictionary queue = record(qid);
    // Only the end moves; start and total time stay. With 300 seconds left, 200 leave 100 and go
    // on below, while 300 finish the work at once.
    queue.set("finishTime", queue.number("finishTime") - seconds);
    if (secondsLeft(qid) <= 0) return finish(qid);
    if (const Ending news = valueIn(shortened_, enumNumber(queue["type"]))) {
        Dictionary told = queue.copy();
        // The handler works on a copy, so what it adds goes out with the event and not into the
        // record.
        news(told);
        host_.fireEvent("end_CD_queue", told);
    }
    host_.postNotification(MSG_QUEUE_TIME_CHANGE, qid);
    return true;
}

bool Queues::finish(int qid) {
    if (!isWorking(qid)) return false;
    end(qid, "end_CD_queue");
    return true;
}

Value Queues::finishForGold(int qid) {
    // Comes first because an idle queue must cost nothing. A price set for the type goes before
    // the general one by time left.
    if (!isWorking(qid)) return refusal("host_queue_idle");
    const auto* own = findIn(prices_, enumNumber(record(qid)["type"]));
    const double price = own ? (*own)(record(qid))
                             : HostRef::named("CCCommonUtilsForLua").call<double>("getGoldByTime", secondsLeft(qid));
    if (Value refused = host_.player().spend({.gold = price})) return refused;
    finish(qid);
    return {};
}

void Queues::endDue() {
    // Collected first, since ending a work runs handlers that may add or change records during the
    // walk.
    std::vector<int> due;
    for (const auto& [qid, queue] : host_.object("QueueController")->data.dictionary("queues").records()) {
        if (queue.boolean(kIsRunning) && queue.number("finishTime") <= host_.worldTime())
            due.push_back(Value(qid).integer());
    }
    for (const int qid : due) end(qid, "end_finish_queue");
}

void Queues::end(int qid, const char* event) {
    Dictionary queue = record(qid);
    queue.remove(kIsRunning);
    // Copied before the times are cleared, so that handlers and listeners still see when the work
    // ran.
    Dictionary ended = queue.copy();
    // The queue rests already when its work has its effects.
    for (const char* name : {"startTime", "finishTime"}) queue.set(name, 0);
    const int type = enumNumber(ended["type"]);
    // With its times at 0 and the mark gone the queue counts as free, so this handler may start
    // the next work in it.
    if (const Ending ending = valueIn(done_, type)) ending(ended);
    // The feature layer looks the queue up once more, and counts its number from the first of the type.
    ended.set("qid", qid - HostRef::named("QueueController").call<int>("getQID", type));
    // A work whose new state is told with its end is told so whenever it ends.
    host_.fireEvent(ended.boolean("finished") ? "end_CD_queue" : event, ended);
    // A handler or listener has started a new work in this queue; clearing the fields below would
    // wipe its key, item and uuid.
    if (queue.boolean(kIsRunning)) return;
    for (const char* name : {"key", "itemId", "uuid"}) {
        if (queue.has(name)) queue.set(name, "");
    }
    host_.postNotification(MSG_QUEUE_REMOVE, qid);
}
