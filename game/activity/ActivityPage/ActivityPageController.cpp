#include "game/activity/ActivityPage/ActivityPageController.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "host/CCCommonUtilsForLua.h"
#include "host/CCSafeNotificationCenter.h"

ActivityPageController& ActivityPageController::getInstance() {
    static ActivityPageController controller;
    return controller;
}

void ActivityPageController::fireCommonEvent(std::string_view newKey, const Value& data) {
    if (newKey == "paraseActObj") paraseActObj(data.array());
}

void ActivityPageController::paraseActObj(const Array& events) {
    pages_.clear();
    for (const Value& event : events) {
        const Dictionary record = event.dictionary();
        const std::string functionOn = CCCommonUtilsForLua::getPropById(record.text("id"), "function_on");
        if (functionOn.empty() || isFunOpenByKey(functionOn)) pages_.push_back(record);
    }
    std::stable_sort(pages_.begin(), pages_.end(),
                     [](const Dictionary& a, const Dictionary& b) { return a.number("id") < b.number("id"); });
    hasInit_ = true;
    CCSafeNotificationCenter::postNotification(m_refreshNotifyKey);
}
