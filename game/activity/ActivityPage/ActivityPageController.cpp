/*
 * Turns the host's list of pages into ActivityPageInfo objects and hands out copies of them. A
 * "paraseActObj" event replaces the whole list, drops pages that are unknown or switched off,
 * sorts the rest and posts the refresh notification. A page keeps its name, text and end time from
 * its construction, but looks up its event and pictures at each call, so these follow what is
 * running now. Pages built from a host object ask that object instead of the configuration.
 */
#include "game/activity/ActivityPage/ActivityPageController.h"

#include <algorithm>
#include <iterator>

#include "CommonLib/Config.h"
#include "CommonLib/ContentPackage.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Sprite.h"
#include "game/LiBao/Repay/RepayController.h"
#include "game/utility/Skeletons.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/FunBuildController.h"

namespace {

/// The event that pays back what players spent has a popup of its own.
constexpr std::string_view kRepayPage = "9012501";

/// A moving picture, once it has been downloaded.
NodePtr repayIcon() {
    constexpr float kScale = 0.7f, kLower = 50;
    const std::string folder =
        contentPackage::root() + "/skeleton/" + (CCCommonUtilsForLua::isAndroid() ? "android/" : "ios/");
    const std::string name = folder + "sk_Activity_Default_icon";
    const auto skeleton = createSkeleton(name + ".json", name + ".atlas");
    // Without the files getPageIcon goes on to a still picture.
    if (!skeleton) return nullptr;
    skeleton->setScale(kScale);
    skeleton->setPositionY(-kLower);
    const auto node = Node::create();
    node->addChild(skeleton);
    return node;
}

}  // namespace

// Members are initialised in the order of their declaration, so m_id must stay declared ahead of
// name_ and m_activityId, which are read through it.
ActivityPageInfo::ActivityPageInfo(const Dictionary& page)
    : md5(page.text(CCCommonUtilsForLua::isIOS() ? "iosmd5" : "androidmd5")),
      m_id(page.text("id")),
      name_(CCCommonUtilsForLua::getNameById(m_id)),
      m_activityId(fieldOf(m_id, "call_activity")) {
    if (const std::string desc = getDescDialog(); !desc.empty()) desc_ = getLang(desc);
    // "0" is the mark for no event that getCallActivityObj and onTouchEvent test for; an empty id
    // would pass as a real one.
    if (m_activityId.empty()) m_activityId = "0";
    constexpr double kLatestSeconds = 3000000000;
    const double end = page.number("endTime");
    // Accepts seconds and milliseconds: 1700000000 is below the bound and stays, while
    // 1700000000000 is above it and becomes 1700000000.
    endTime = end > kLatestSeconds ? end / 1000 : end;
}

// The end time is taken as the host gives it, without the conversion above, and md5 stays empty.
ActivityPageInfo::ActivityPageInfo(std::string id, const ActPageInfo& page)
    : m_id(std::move(id)),
      name_(page.getName()),
      desc_(page.getDesc()),
      m_activityId(page.getCallActivityId()),
      endTime(page.getEndTime()),
      host_(page) {
    if (m_activityId.empty()) m_activityId = "0";
}

std::string ActivityPageInfo::getDescDialog() const { return fieldOf(m_id, "desc"); }

double ActivityPageInfo::getSort() const { return tonumber(fieldOf(m_id, "weight")); }

ActivityEventObj ActivityPageInfo::getCallActivityObj() const {
    if (host_) return ActivityEventObj(host_.getCallActivityObj());
    return m_activityId == "0" ? ActivityEventObj() : ActivityController::getActObj(m_activityId);
}

std::string ActivityPageInfo::getAdFrame() const {
    // The host's answer is returned unchecked, even when empty; the backup picture below is for
    // the other pages.
    if (host_) return host_.getAdFrame();
    const ActivityEventObj event = getCallActivityObj();
    const std::string own = fieldOf(m_id, "Advertise_pic");
    // While the event runs only its own frame counts, and the row's picture isn't tried. An empty
    // name gets no ".png", so that it still reads as empty below.
    const std::string frame = event ? event.getAdFrame() : own.empty() ? own : own + ".png";
    return !frame.empty() && CCLoadSprite::getSF(frame) ? frame : "activity_ad_beiyong.png";
}

NodePtr ActivityPageInfo::getPageIcon() const {
    constexpr float kGround = 0.63f, kIcon = 0.57f, kNone = 0.6f;
    if (m_id == kRepayPage) {
        if (const NodePtr skeleton = repayIcon()) return skeleton;
    }
    const ActivityEventObj event = getCallActivityObj();
    const std::string icon = event && m_id != kRepayPage ? event.getIconFrame() : std::string();
    const auto node = Node::create();
    // A picture that can't be made is skipped, so the caller may get a node without children.
    const auto add = [&](const std::string& frame, float scale) {
        const auto picture = CCLoadSprite::createSprite(frame);
        if (!picture) return;
        picture->setScale(scale);
        node->addChild(picture);
    };
    if (icon.empty()) {
        add("Ativity_iconLogo_1.png", kNone);
    } else {
        // The ground is added first, so that the icon is drawn over it.
        add("icon_BG.png", kGround);
        add(icon, kIcon);
    }
    return node;
}

void ActivityPageInfo::onTouchEvent() const {
    // Tested before the event id, so this page opens its own popup even if its row names an event.
    // Before the payback has begun a tap does nothing.
    if (m_id == kRepayPage) {
        if (repay().isBegin()) repay().fireEvent("RepayViewCreate", {});
    } else if (m_activityId != "0") {
        ActivityController::shouActUIById(m_activityId);
    }
}

void ActivityPageController::fireCommonEvent(std::string_view newKey, const Value& data) {
    if (newKey == "paraseActObj") paraseActObj(data.array());
}

void ActivityPageController::paraseActObj(const Array& events) {
    pages_.clear();
    for (const Dictionary& page : events.records()) {
        const std::string id = page.text("id"), functionOn = fieldOf(id, "function_on");
        // An empty "id" field means that the table has no such row. A page without "function_on"
        // needs no switch. The castle's level isn't tested here, since it can rise while the list
        // stays; getActivityPageList does that at each call.
        if (!fieldOf(id, "id").empty() && (functionOn.empty() || isFunOpenByKey(functionOn))) pages_.emplace_back(page);
    }
    std::stable_sort(pages_.begin(), pages_.end(), [](const ActivityPageInfo& a, const ActivityPageInfo& b) {
        // Compared as numbers, so that 9 comes before 10, which text order would turn round.
        return tonumber(a.id()) < tonumber(b.id());
    });
    // Must come before the call below, which posts nothing until this is set.
    hasInit_ = true;
    getActivityPageListNotify();
}

std::vector<ActivityPageInfo> ActivityPageController::getActivityPageList() const {
    const int castle = FunBuildController::getMainCityLv();
    std::vector<ActivityPageInfo> list;
    std::copy_if(pages_.begin(), pages_.end(), std::back_inserter(list), [&](const ActivityPageInfo& page) {
        const std::string level = fieldOf(page.id(), "open_level");
        // The level itself is enough: a page with "open_level" 12 shows from castle 12 on.
        return level.empty() || tonumber(level) <= castle;
    });
    return list;
}

std::optional<ActivityPageInfo> ActivityPageController::find(std::string_view id) const {
    const auto page = std::ranges::find(pages_, id, &ActivityPageInfo::id);
    // A copy, which stays valid when paraseActObj clears the list.
    return page == pages_.end() ? std::nullopt : std::optional(*page);
}

void ActivityPageController::getActivityPageListNotify() const {
    if (hasInit_) CCSafeNotificationCenter::postNotification(m_refreshNotifyKey);
}
