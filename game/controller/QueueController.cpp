/*
 * Passes the ends of queues to the code that owns their kind, and keeps a work from being ended
 * twice. Owners register themselves through `QueueOwner`, and the three events below look them up
 * by type. In the other direction, `beginToCut` marks a work as on its way before the host is
 * asked, and a refused cut lifts the marks again.
 */
#include "game/controller/QueueController.h"

#include <algorithm>
#include <map>
#include <string>

#include "CommonLib/Events.h"
#include "CommonLib/Lang.h"
#include "host/CommonItems.h"
#include "host/GameClock.h"
#include "host/OnItsWay.h"

namespace {

const EventRows events{
    {"end_CD_queue", withData<QueueController::endCDQueue>},
    {"end_finish_queue", withData<QueueController::endFinishQueue>},
    {"end_cancel_queue", withData<QueueController::endCancelQueue>},
};

// The map is made at its first use, because `QueueOwner` objects in other source files may be
// constructed before this file's own statics.
std::map<QueueType, QueueEnds>& owners() {
    static std::map<QueueType, QueueEnds> owners;
    return owners;
}

/// Nothing for queues that the host handles itself.
const QueueEnds* ownerOf(QueueType type) { return findIn(owners(), type); }
const QueueEnds* ownerOf(const Dictionary& queue) {
    return queue.has("type") ? ownerOf(valueTo<QueueType>(queue["type"])) : nullptr;
}

/// The server refused, and nothing has changed.
bool isRefused(const Dictionary& queue) { return queue.has("errorCode"); }

/// The present work of a queue: it can be ended once.
std::string workOf(const QueueInfo& queue) {
    // The start time is part of the key, so the next work in the same queue isn't held back by the
    // mark of the last one. Key 7 started at 1200 gives "work 7 1200".
    return "work " + std::to_string(queue.key()) + " " + std::to_string(queue.startTime());
}

/// The answer may leave out which kind of queues it is about.
void endWaiting(const Dictionary& refused) {
    // The refusal isn't matched to one queue: the marks of all queues of its type are lifted, or
    // of all queues if it names none.
    for (const auto& [qid, record] : GlobalData::object().get<Dictionary>("allQueuesInfo")) {
        const QueueInfo queue(record);
        if (!refused.has("type") || queue.type() == valueTo<QueueType>(refused["type"])) OnItsWay::end(workOf(queue));
    }
}

}  // namespace

// `emplace` keeps the first owner of a type; a later one for the same type is ignored.
QueueOwner::QueueOwner(const QueueEnds& ends) { owners().emplace(ends.type, ends); }

bool QueueController::beginToCut(int qid) { return OnItsWay::begin(workOf(allQueuesInfo(qid))); }

void QueueController::startCCDQueue(int qid, int gold) {
    if (beginToCut(qid)) host::QueueController::startCCDQueue(qid, gold);
}

int QueueController::goldToFinish(int qid) {
    // A work whose finish time has passed counts as 0 seconds, not as a negative time.
    return CCCommonUtilsForLua::getGoldByTime(std::max(0.0, allQueuesInfo(qid).finishTime() - getWorldTime()));
}

YesNoDialog QueueController::askToFinish(int qid, std::string_view question, std::function<void()> end,
                                         const HurryLook& look) {
    const QueueInfo asked = allQueuesInfo(qid);
    // The dialog can stay open while the work ends or another starts in the queue. So the key and
    // start time from the asking are compared again at the "yes", and without a match nothing
    // happens.
    const auto agreed = [qid, work = asked.key(), since = asked.startTime(), end = std::move(end)] {
        const QueueInfo queue = allQueuesInfo(qid);
        if (queue.key() == work && queue.startTime() == since && queue.finishTime() > getWorldTime()) end();
    };
    const double left = std::max(0.0, asked.finishTime() - getWorldTime());
    return YesNoDialog::showTime(question, agreed, static_cast<int>(look.seconds.value_or(left)), getLang("104903"),
                                 look.isBuild, look.sumTime, look.sumGold);
}

void QueueController::askToRent(int qid, double seconds, bool isNew, const YesNoDialog::QueueOffer& offer) {
    YesNoDialog::showQueueConfirm(offer, [=] { rentQueue(qid, seconds, isNew); });
}

void QueueController::finishQueue(int qid) {
    if (beginToCut(qid)) host::QueueController::finishQueue(qid);
}

void QueueController::endCDQueue(const Dictionary& queue) {
    // `cut` is called without a check, so each owner has to give one; `finished` and `cancelled`
    // may be left null.
    if (isRefused(queue)) endWaiting(queue);
    else if (const QueueEnds* owner = ownerOf(queue)) owner->cut(queue);
}

void QueueController::endFinishQueue(const Dictionary& queue) {
    if (isRefused(queue)) return;
    // The kind is taken from the queue found by its "uuid", not from the event's "type"; without
    // such a queue nobody is told.
    const QueueInfo finished = getQueueInfoByUuid(queue.text("uuid"));
    const QueueEnds* owner = finished ? ownerOf(finished.type()) : nullptr;
    if (owner && owner->finished) owner->finished(finished);
}

void QueueController::endCancelQueue(const Dictionary& queue) {
    const QueueEnds* owner = isRefused(queue) ? nullptr : ownerOf(queue);
    if (owner && owner->cancelled) owner->cancelled(queue);
}
