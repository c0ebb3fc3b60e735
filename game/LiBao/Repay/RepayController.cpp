/*
 * Keeps the state of the repay event as the host reports it and tells whether the event runs.
 * fireEvent() sorts the host's orders: one replaces the whole record, one updates the points, one
 * opens the screen. Its public fields are what RepayView copies when it is created.
 */
#include "game/LiBao/Repay/RepayController.h"

#include <algorithm>

#include "CommonLib/Openers.h"
#include "host/GameClock.h"
#include "host/GameSettings.h"

namespace {

/// What the event can pay; other kinds are left out of a tier.
bool isPaid(const RewardEntry& reward) {
    constexpr int kKinds[] = {R_GOODS, R_EQUIP,     R_EXP,     R_POWER,  R_WOOD,    R_STONE,
                              R_IRON,  R_FOOD,      R_SILVER,  R_GOLD,   R_CHIP,    R_DIAMOND,
                              R_YINBI, R_SANDSTONE, R_CARBITE, R_MARBLE, R_GRANITE, R_LIMESTONE};
    return std::find(std::begin(kKinds), std::end(kKinds), reward.type) != std::end(kKinds);
}

}  // namespace

void RepayController::fireEvent(std::string_view newKey, const Value& data) {
    if (newKey == "initRepayInfo") {
        initRepayInfo(data.dictionary());
    } else if (newKey == "RepayViewCreate") {
        openDialog("RepayView");
    } else if (newKey == "addPoint") {
        // The value replaces the points and is not added to them. Keys other than these three are
        // ignored.
        m_newPayPoint = data.number(m_newPayPoint);
    }
}

void RepayController::initRepayInfo(const Dictionary& record) {
    // Reset before the check for an empty record, so that such a record ends the event: isBegin()
    // is false with times of 0.
    m_startTime = m_endTime = 0;
    repayRewards.clear();
    if (record.empty()) return;
    m_startTime = secondsOf(record["startTime"]);
    m_endTime = secondsOf(record["endTime"]);
    m_newPayPoint = record.number("payPoint");
    m_giftType = record.integer("giftType");
    m_faceInfo = record.text("faceInfo");
    for (const Dictionary& entry : record.array("payRewards").records()) {
        Tier tier{entry.number("point"), readRewards(entry.array("reward"))};
        // Only the rewards are filtered. A tier that loses all of them stays in the list, since
        // its point is still a step on the way.
        std::erase_if(tier.rewards, [](const RewardEntry& reward) { return !isPaid(reward); });
        repayRewards.push_back(std::move(tier));
    }
}

bool RepayController::isBegin() const {
    if (GlobalData::analyticID() == "common" || m_startTime <= 0 || m_endTime <= 0) return false;
    const double now = getWorldTime();
    // Both bounds are strict: at the very second of the start or the end the event does not run.
    return changeTime(m_startTime) < now && now < changeTime(m_endTime);
}
