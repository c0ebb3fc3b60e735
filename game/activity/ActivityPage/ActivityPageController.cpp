#include "game/activity/ActivityPage/ActivityPageController.h"

#include <algorithm>
#include <iterator>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "engine/Sprite.h"
#include "game/LiBao/Repay/RepayController.h"
#include "game/controller/ActivityController.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/FunBuildController.h"

namespace {

/// The event that pays back what players spent has a popup of its own.
constexpr std::string_view kRepayPage = "9012501";

std::string field(const std::string& page, std::string_view name) {
    return CCCommonUtilsForLua::getPropById(page, name);
}

}  // namespace

ActivityPageInfo::ActivityPageInfo(const Dictionary& page)
    : m_id(page.text("id")), m_activityId(field(m_id, "call_activity")) {
    constexpr double kLatestSeconds = 3000000000;
    const double end = page.number("endTime");
    endTime = end > kLatestSeconds ? end / 1000 : end;
    if (m_activityId.empty()) m_activityId = "0";
}

ActivityObj ActivityPageInfo::getCallActivityObj() const {
    return m_activityId == "0" ? ActivityObj() : ActivityController::getActObj(m_activityId);
}

NodePtr ActivityPageInfo::getPageIcon() const {
    constexpr float kIconSize = 72;
    const std::string event = m_activityId == "0" ? std::string() : ActivityController::getActObj(m_activityId).getIconFrame();
    const auto icon = CCLoadSprite::createSprite(event.empty() ? "Ativity_iconLogo_1.png" : event);
    if (icon) CCCommonUtilsForLua::setSpriteMaxSize(icon.get(), kIconSize, true);
    return icon;
}

void ActivityPageInfo::onTouchEvent() const {
    if (m_id == kRepayPage) {
        if (!RepayController::getInstance().info.empty())
            RepayController::getInstance().fireEvent("RepayViewCreate", {});
    } else if (m_activityId != "0") {
        ActivityController::shouActUIById(m_activityId);
    }
}

void ActivityPageController::fireCommonEvent(std::string_view newKey, const Value& data) {
    if (newKey == "paraseActObj") paraseActObj(data.array());
}

void ActivityPageController::paraseActObj(const Array& events) {
    pages_.clear();
    for (const Value& event : events) {
        const Dictionary page = event.dictionary();
        const std::string functionOn = field(page.text("id"), "function_on");
        if (functionOn.empty() || isFunOpenByKey(functionOn)) pages_.emplace_back(page);
    }
    std::stable_sort(pages_.begin(), pages_.end(), [](const ActivityPageInfo& a, const ActivityPageInfo& b) {
        return tonumber(a.id()) < tonumber(b.id());
    });
    hasInit_ = true;
    getActivityPageListNotify();
}

std::vector<ActivityPageInfo> ActivityPageController::getActivityPageList() const {
    const int castle = FunBuildController::getMainCityLv();
    std::vector<ActivityPageInfo> list;
    std::copy_if(pages_.begin(), pages_.end(), std::back_inserter(list), [&](const ActivityPageInfo& page) {
        const std::string level = field(page.id(), "open_level");
        return level.empty() || tonumber(level) <= castle;
    });
    return list;
}

void ActivityPageController::getActivityPageListNotify() const {
    if (hasInit_) CCSafeNotificationCenter::postNotification(m_refreshNotifyKey);
}
