#include "game/HighTech/ResearchQueue.h"

#include <algorithm>

#include "CommonLib/Lang.h"
#include "host/CommonItems.h"
#include "host/GameClock.h"
#include "host/PlayerInfo.h"
#include "host/YesNoDialog.h"

ResearchQueue ResearchQueue::running() {
    const int qid = QueueController::getMinTimeQidByType(TYPE_HIGHTECH);
    if (qid >= QID_MAX) return {};
    const ResearchQueue queue{qid, QueueController::getQueueInfoByQid(qid)};
    return queue.left() > 0 ? queue : ResearchQueue();
}

double ResearchQueue::left() const { return std::max(0.0, info.finishTime() - getWorldTime()); }

float ResearchQueue::progress() const {
    const double total = info.totalTime();
    return total > 0 ? static_cast<float>(std::clamp(1 - left() / total, 0.0, 1.0)) : 0;
}

void ResearchQueue::askToFinish(const std::string& question, const std::function<void()>& ended) {
    const ResearchQueue asked = running();
    if (!asked) return;
    const auto agreed = [research = asked.info.itemId(), ended] {
        const ResearchQueue queue = running();
        // Another one may run by now: the question was not about that.
        if (!queue || queue.info.itemId() != research) return;
        if (CCCommonUtilsForLua::getGoldByTime(queue.left()) > GlobalData::playerInfo().gold())
            return YesNoDialog::gotoPayTips();
        QueueController::finishQueue(queue.qid);
        if (ended) ended();
    };
    YesNoDialog::showTime(question, agreed, static_cast<int>(asked.left()), getLang("104903"), false);
}
