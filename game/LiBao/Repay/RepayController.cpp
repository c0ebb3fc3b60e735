#include "game/LiBao/Repay/RepayController.h"

#include "CommonLib/Openers.h"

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
