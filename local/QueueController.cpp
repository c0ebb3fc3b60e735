// `QueueController`: what the host says and does about queues, the records of `queues` by queue id.
#include <algorithm>
#include <cmath>

#include "host/GameClock.h"
#include "host/Notifications.h"
#include "host/QueueType.h"
#include "local/Deeds.h"
#include "local/Dialogs.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Queues.h"
#include "local/Tables.h"

namespace {

// Answers the host's questions about queues from the records under `queues` in its own data, and
// leaves starting, shortening and ending to Queues, which works on the same records. A Dictionary
// taken out of another refers to the same record, so setting a field on it changes the store.
class QueueStore : public LocalObject {
public:
    explicit QueueStore(LocalHost& host) : LocalObject("QueueController"), host_(host) {
        offer("canMakeItemByType", [this](const Value& type, double seconds) {
            return host_.queues().freeQueue(enumNumber(type), seconds);
        });
        order("rentQueue", [this](const std::string& qid, double seconds, bool) {
            const Dictionary prices = host_.object("FunBuildController")->data;
            // Rent is paid by whole periods: 250 seconds at a period of 100 cost three. Without a
            // configured period the whole time counts as one, and the lower bound of 1 prevents a
            // division by zero.
            const double periods = std::ceil(seconds / std::max(1.0, prices.number("building_base_k8", seconds)));
            // A value returned by spend is a refusal, so the rent is extended only once the gold
            // is paid.
            if (host_.player().spend({.gold = periods * prices.number("building_base_k9")})) {
                return host_.dialogs().showNotEnoughGold();
            }
            Dictionary queue = data.dictionary("queues").dictionary(qid);
            // A running rent is extended, an expired one starts from now: at time 900, 100 more
            // seconds turn an end of 1000 into 1100, and an end of 500 into 1000.
            queue.set("endTime", std::max(queue.number("endTime"), host_.worldTime()) + seconds);
        });
        offer("getQID", [this](const Value& type) {
            const Dictionary queue =
                find([&](const Dictionary& q) { return enumNumber(q["type"]) == enumNumber(type); }).dictionary();
            // The first queue of the type, or a number made from the type when there is none yet:
            // type 3 gives 300. Queues::start relies on this to open the first queue of a type.
            return queue.integer("qid", enumNumber(type) * 100);
        });
        offer("getQueueInfoByQid", [this](const Value& qid) {
            return find([&](const Dictionary& q) { return q.text("qid") == qid.text(); });
        });
        offer("getQueueInfoByUuid", [this](const std::string& uuid) {
            // Queues that have ended keep an empty uuid, so an empty one must not match.
            return find([&](const Dictionary& q) { return !uuid.empty() && q.text("uuid") == uuid; });
        });
        offer("getMinTimeQidByType", &QueueStore::endsFirst);
        offer("getQueueNumByType", [this](const Value& type) {
            const auto queues = host_.queues().all();
            return static_cast<int>(std::count_if(queues.begin(), queues.end(), [&](const Dictionary& queue) {
                return enumNumber(queue["type"]) == enumNumber(type) && host_.queues().isWorking(queue.integer("qid"));
            }));
        });
        // Works name what they make by its id.
        offer("getItemId", [](const Value& key) { return key; });
        order("addQueueInfo", &QueueStore::takeIn);
        order("startCCDQueue", [this](const Value& qid, const std::string& item, const Value&, int gold) {
            hurry(qid.integer(), item, gold);
        });
    }

private:
    /// Of those at work: a queue that rests ends nothing, and neither does one that the client hasn't heard of.
    int endsFirst(const Value& type, const std::string& building) const {
        // QID_MAX stands for nothing found, both in the loop and as the result.
        int found = QID_MAX;
        double earliest = 0;
        for (const Dictionary& queue : host_.queues().all()) {
            const int qid = queue.integer("qid");
            if (enumNumber(queue["type"]) != enumNumber(type) || !host_.queues().isWorking(qid)) continue;
            if (host_.server().isYetToTell(queue.text("uuid"))) continue;
            if (!building.empty() && queue.text("itemId") != building) continue;
            const double finish = queue.number("finishTime");
            // On equal times the queue met first stays.
            if (found != QID_MAX && finish >= earliest) continue;
            found = qid;
            earliest = finish;
        }
        return found;
    }

    /// The queue of a reply. One that the server runs is known already, and may have ended since.
    void takeIn(const Dictionary& queue) {
        // Queues::start gives its works a uuid that begins so. Merging a late reply into such a
        // record could bring back a work that has ended, so only the notification goes out.
        if (queue.text("uuid").starts_with("work")) return host_.postNotification(MSG_QUEUE_ADD, queue["qid"]);
        std::string qid = queue.text("qid");
        if (qid.empty()) {
            const Value type[] = {queue["type"]};
            qid = call("getQID", type).text();
        }
        Dictionary queues = data.dictionary("queues");
        // An end time of 0 means that the queue isn't rented and has no limit.
        if (!queues[qid].isDictionary()) queues.set(qid, Dictionary{{"endTime", 0}});
        merge(queues.dictionary(qid), queue);
        host_.postNotification(MSG_QUEUE_ADD, qid);
    }

    /// With an item, which its bag id may name, or else for gold.
    void hurry(int qid, const std::string& named, int gold) {
        const std::string stacked = itemOfStack(named), item = stacked.empty() ? named : stacked;
        constexpr int kSpeedUp = 2;
        // Stays as it is when the item is no speed-up or the queue isn't working; then nothing is
        // spent.
        Value refused = refusal("host_queue_idle");
        if (item.empty()) {
            // A price above 1 is taken as the one shown to the player; with 0 or 1 the price is
            // worked out anew.
            refused = gold > 1 ? finishFor(gold, qid) : host_.queues().finishForGold(qid);
        } else if (const Dictionary row = host_.configuration().row(item);
                   row.integer("type") == kSpeedUp && host_.queues().isWorking(qid)) {
            // The item is paid before the time is cut, and a refusal leaves the queue untouched. A
            // `para` of 5 takes five minutes off.
            refused = host_.player().spend({.items = {{item, 1}}});
            if (!refused) {
                host_.deeds().tell({Did::UsedItem, item});
                host_.queues().shorten(qid, row.number("para") * SEC_OF_MIN);
            }
        }
        // On success the event has come from Queues already; only a refusal is told from here,
        // with its error code.
        if (!refused) return;
        host_.fireEvent("end_CD_queue", Dictionary{{"type", host_.queues().record(qid)["type"]},
                                                   {"errorCode", refused.dictionary()["errorCode"]}});
        if (refused.dictionary().text("errorCode") == "host_lacks_gold") host_.dialogs().showNotEnoughGold();
        else host_.tellRefusal(refused);
    }

    /// The player pays what he was shown.
    Value finishFor(int gold, int qid) {
        // Checked before paying, so that an idle queue costs no gold.
        if (!host_.queues().isWorking(qid)) return refusal("host_queue_idle");
        if (const Value no = host_.player().spend({.gold = static_cast<double>(gold)})) return no;
        host_.queues().finish(qid);
        return {};
    }

    template <class Fits>
    Value find(const Fits& fits) const {
        // Gives the first match in the order of Queues::all, or an empty value, which getQID reads
        // as an empty dictionary.
        for (const Dictionary& queue : host_.queues().all()) {
            if (fits(queue)) return queue;
        }
        return {};
    }

    LocalHost& host_;
};

}  // namespace

static void addQueueController(LocalHost& host) { host.add(std::make_shared<QueueStore>(host)); }

// The function above is local to this file, so this static object is what passes it on to be
// called with a host.
static const LocalPart part(addQueueController);
