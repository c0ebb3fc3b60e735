/*
 * Shows the open activity pages one after another in a single entry. A notification makes
 * getDataInfo fetch the list and start again at the first page; from then on a tick each second
 * renews the time left and, every ninth time, turns the entry to the next page. The list,
 * curAniIdx and the content of m_aniNode belong together, so a change of page goes through
 * showIcon.
 */
#include "game/UIComponent/ActivityPageListIcon.h"

#include "CommonLib/Format.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "game/utility/UiCompoentParts.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"

namespace {

const ScreenRows screens{
    {"ActivityPageListIcon",
     [](const Args&) { return ActivityPageListIcon::create(hudParts::kEntry); },
     {},
     Shown::Node},
};

}  // namespace

std::shared_ptr<ActivityPageListIcon> ActivityPageListIcon::create(Size nodeSize) {
    auto icon = std::make_shared<ActivityPageListIcon>();
    icon->setName("ActivityPageListIcon");
    icon->setContentSize(nodeSize);
    // Hidden until getDataInfo finds at least one page.
    icon->setVisible(false);
    // The animation turns around its middle.
    icon->m_ani = Node::create();
    icon->m_ani->setName("m_ani");
    icon->m_ani->setContentSize(nodeSize);
    icon->m_ani->setAnchorPoint(0.5f, 0.5f);
    icon->m_ani->setPosition(nodeSize.width / 2, nodeSize.height / 2);
    icon->addChild(icon->m_ani);
    // A node of its own for the page's picture: showIcon empties it, while the time strip beside
    // it in m_ani stays.
    icon->m_aniNode = Node::create();
    icon->m_aniNode->setName("m_aniNode");
    icon->m_aniNode->setPosition(nodeSize.width / 2, nodeSize.height * 0.6f);
    icon->m_ani->addChild(icon->m_aniNode);
    constexpr char kBoard[] = "shengdianBoard_03.png";
    icon->timeLabel =
        hudParts::addStrip(*icon->m_ani, kBoard, {nodeSize.width / 2, 8}, {}, hudParts::stretched(kBoard, 1.5f)).label;
    if (icon->timeLabel) icon->timeLabel->setName("timeLabel");
    return icon;
}

void ActivityPageListIcon::onEnter() {
    CCSafeNotificationCenter::observe(this, {MSG_REPAY_INFO_INIT, ActivityPageController::m_refreshNotifyKey},
                                      [this] { getDataInfo(); });
    // Asked for after observing, so that an answer that comes at once isn't missed.
    activityPages().getActivityPageListNotify();
    scheduleInScene([this](float) { update(); }, 1);
}

void ActivityPageListIcon::getDataInfo() {
    m_pageList = activityPages().getActivityPageList();
    curAniIdx = 0;
    // With an empty list this returns early and the old picture remains, but the next line hides
    // the whole entry.
    showIcon(curAniIdx);
    setVisible(!m_pageList.empty());
}

void ActivityPageListIcon::showIcon(std::size_t index) {
    if (index >= m_pageList.size()) return;
    m_aniNode->removeAllChildren();
    m_aniNode->addChild(m_pageList[index].getPageIcon());
    refreshGameTickStr();
}

void ActivityPageListIcon::changeAniIcon() {
    if (m_pageList.empty()) return;
    // Wraps around: of three pages, index 2 is followed by 0. A single page turns to itself.
    curAniIdx = (curAniIdx + 1) % m_pageList.size();
    showIcon(curAniIdx);
}

void ActivityPageListIcon::update() {
    // A hidden entry doesn't count ticks either.
    if (!isVisible()) return;
    refreshGameTickStr();
    // Ends a turn that hasn't finished and restores the full width, so the entry can't stay
    // squeezed.
    m_ani->stopAllActions();
    m_ani->setScaleX(1);
    constexpr int kSecondsShown = 8;
    // Eight ticks pass here, and the ninth starts the turn and the count anew.
    if (++timeCount <= kSecondsShown) return;
    timeCount = 0;
    constexpr float kTurn = 0.4f;
    // The page changes at width 0, when the entry is edge-on and the swap can't be seen. Both
    // halves take 0.8 seconds, less than the second until the next tick.
    m_ani->runAction(actions::sequence(
        {actions::scaleTo(kTurn, 0, 1), actions::call([this] { changeAniIcon(); }), actions::scaleTo(kTurn, 1, 1)}));
}

void ActivityPageListIcon::refreshGameTickStr() {
    if (curAniIdx >= m_pageList.size() || !timeLabel) return;
    const ActivityPageInfo& page = m_pageList[curAniIdx];
    const ActivityObj event = page.getCallActivityObj();
    // An event gives the time left of its current stage, and a default stage stands in when there
    // is none. A page without an event counts down to its own end time.
    const double left = event ? event.getCurActivityStageAndLeftTime().value_or(ActivityObj::Stage()).left
                              : page.getEndTime() - getTimeStamp();
    timeLabel->setString(left > 0 ? format_time(left) : std::string());
}

void ActivityPageListIcon::touchEvent() {
    // A single page opens directly; with several, the dialog gets the ids of all of them in the
    // list's order.
    if (m_pageList.size() == 1) {
        m_pageList.front().onTouchEvent();
    } else if (!m_pageList.empty()) {
        Array ids;
        for (const ActivityPageInfo& page : m_pageList) ids.add(page.id());
        openDialog("ActivityPageView", {ids});
    }
}
