#include "game/LiBao/Repay/RepayController.h"

#include "CommonLib/Openers.h"
#include "host/GameClock.h"
#include "host/GameSettings.h"

void RepayController::fireEvent(std::string_view newKey, const Value& data) {
    if (newKey == "initRepayInfo") {
        if (!data.isDictionary()) return;
        info = data.dictionary();
        m_giftType = info.integer("giftType", m_giftType);
        m_endTime = info.number("endTime") / 1000;
    } else if (newKey == "RepayViewCreate") {
        openDialog("RepayView");
    } else if (newKey == "addPoint") {
        m_newPayPoint = data.number(m_newPayPoint);
    }
}

bool RepayController::isBegin() const {
    if (GlobalData::analyticID() == "common") return false;
    const double start = info.number("startTime") / 1000, end = info.number("endTime") / 1000;
    const double now = GlobalData::getWorldTime();
    return start > 0 && end > 0 && GlobalData::changeTime(start) < now && now < GlobalData::changeTime(end);
}
