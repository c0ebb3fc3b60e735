#include "game/controller/QueueController.h"

#include "CommonLib/Events.h"
#include "game/HighTech/HighTechController.h"
#include "game/controller/EquipmentController.h"
#include "game/controller/WorkshopController.h"

namespace {

const EventRow events[] = {
    {"end_CD_queue", withData<QueueController::endCDQueue>},
    {"end_finish_queue", withData<QueueController::endFinishQueue>},
    {"end_cancel_queue", withData<QueueController::endCancelQueue>},
};
const EventRows eventRows(EventTable::first(), events);

/// The server refused, and nothing has changed.
bool isRefused(const Dictionary& queue) { return queue.has("errorCode"); }

QueueType typeOf(const Dictionary& queue) { return valueTo<QueueType>(queue["type"]); }

}  // namespace

void QueueController::endCDQueue(const Dictionary& queue) {
    if (isRefused(queue) && typeOf(queue) == TYPE_MATE) WorkshopController::getInstance().endSpeedUp(false);
    if (isRefused(queue) && typeOf(queue) == TYPE_HIGHTECH) HighTechController::getInstance().endRefused();
    if (isRefused(queue) || !queue.has("type")) return;
    if (typeOf(queue) == TYPE_HIGHTECH) {
        HighTechController::getInstance().endCDSearch(queue);
    } else if (typeOf(queue) == TYPE_MATE) {
        EquipmentController::getInstance().endCDCreateTool(queue);
    }
}

void QueueController::endFinishQueue(const Dictionary& queue) {
    if (isRefused(queue)) return;
    const QueueInfo finished = getQueueInfoByUuid(queue.text("uuid"));
    if (finished && finished.type() == TYPE_HIGHTECH)
        HighTechController::getInstance().endFinishSearch(finished.itemId());
}

void QueueController::endCancelQueue(const Dictionary& queue) {
    if (isRefused(queue) || !queue.has("type")) return;
    if (typeOf(queue) == TYPE_HIGHTECH) HighTechController::getInstance().endCancelSearch(queue);
}
