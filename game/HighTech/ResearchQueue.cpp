/*
 * Wraps the advanced research's entry among the queues, giving its remaining time and share done,
 * and ends it for gold after a question.
 */
#include "game/HighTech/ResearchQueue.h"

#include <algorithm>

#include "CommonLib/AskToPay.h"
#include "host/GameClock.h"

ResearchQueue ResearchQueue::running() {
    const int qid = QueueController::getMinTimeQidByType(TYPE_HIGHTECH);
    if (qid >= QID_MAX) return {};
    return {qid, QueueController::getQueueInfoByQid(qid)};
}

double ResearchQueue::left() const { return std::max(0.0, info.finishTime() - getWorldTime()); }

float ResearchQueue::progress() const {
    const double total = info.totalTime();
    // Checked first, so a finished queue without a total counts as done. With 50 of 200 seconds
    // left the result is 0.75.
    if (left() <= 0) return 1;
    return total > 0 ? static_cast<float>(std::clamp(1 - left() / total, 0.0, 1.0)) : 0;
}

void ResearchQueue::askToFinish(const std::string& question, const std::function<void()>& ended) {
    const ResearchQueue queue = running();
    if (!queue.info) return;
    const int qid = queue.qid;
    QueueController::askToFinish(qid, question, [qid, ended] {
        // The price is asked for again on confirming, as time has passed since the question.
        if (!hasGold(QueueController::goldToFinish(qid))) return;
        QueueController::finishQueue(qid);
        if (ended) ended();
    });
}
