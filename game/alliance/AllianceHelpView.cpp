/*
 * Keeps the alliance's open help requests in one ordered list and shows them in a table. A full
 * reply replaces the list, while single notifications add a request, move its progress on or take
 * it out. The rows look their request up by index, so refreshList rebuilds the table together with
 * the tip and the button for helping all. Helping all drops the other members' requests from the
 * list without waiting for an answer from the server.
 */
#include "game/alliance/AllianceHelpView.h"

#include <algorithm>
#include <utility>

#include "CommonLib/Analytics.h"
#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "game/alliance/AllianceHelpNotifications.h"
#include "game/alliance/AllianceHelpViewCell.h"
#include "game/command/AllianceHelpCommands.h"
#include "game/utility/ParticleFireAni.h"
#include "host/ActivityController.h"
#include "host/AllianceManager.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/FaqHelper.h"
#include "host/FunBuildController.h"
#include "host/GameController.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"
#include "host/ResourceInfo.h"
#include "host/UIComponent.h"

namespace {

const ScreenRows screens{{"AllianceHelpView", creates<&AllianceHelpView::create>, {}, Shown::Full}};

/// What the list of requests and the news of one have in common.
HelpEntry entryOf(const Dictionary& data) {
    // progress and canHelp keep their defaults here. updateData reads both from the reply, and
    // addOneHelp derives canHelp from the sender.
    HelpEntry entry;
    entry.helpId = data.text("helpId");
    entry.senderId = data.text("senderId");
    entry.name = data.text("name");
    entry.buildingName = CCCommonUtilsForLua::getNameById(data["itemId"]);
    entry.pic = data.text("pic");
    if (shouldForceChangePic(entry.pic)) entry.pic = "g044";
    entry.picVer = data.integer("picVer");
    entry.qType = data.integer("qType");
    entry.level = data.integer("level");
    entry.starNum = data.integer("star");
    entry.currentHelp = data.integer("nowcount");
    entry.amount = data.integer("maxcount");
    return entry;
}

}  // namespace

std::shared_ptr<AllianceHelpView> AllianceHelpView::create() {
    constexpr int kSheets = 8;
    auto view = std::make_shared<AllianceHelpView>();
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    // Everything below reaches into the ui member, so a failed layout ends the creation here.
    if (!AllianceHelpView_ui::create(*view)) return nullptr;
    CCCommonUtilsForLua::makeBatchBG(view->ui->m_bgNode, {0, 0});
    // Centres the list by the width of a row: a view 640 wide with rows of 620 puts it at 10.
    view->ui->m_infoList->setPositionX((view->getContentSize().width - AllianceHelpViewCell::rowSize().width) / 2);
    // Captures a plain pointer on purpose: the view owns the ui with this list, and a shared
    // pointer in the callback would keep the view alive through itself.
    view->ui->m_infoList->scrolled = [view = view.get()] { view->scrollViewDidScroll(); };
    for (Node* place : {view->ui->m_fireNode1, view->ui->m_fireNode2}) place->addChild(ParticleFireAni::create());
    view->showTip();
    // showTip has just made the tip visible, because the list is still empty. It stays hidden
    // until the requests are known.
    view->ui->m_tipLabel->setVisible(false);
    view->ui->m_helpAllBtn->setEnabled(false);
    view->fetch();
    return view;
}

void AllianceHelpView::fetch() {
    const bool isMember = GlobalData::playerInfo().isInAlliance();
    ui->m_btnNode->setVisible(isMember);
    ui->m_noAllianceNode->setVisible(!isMember);
    // Without an alliance nothing is requested, and the loading mark is never put up, as no reply
    // would take it down.
    if (!isMember) return;
    loading_.show(*ui->m_infoList);
    std::make_shared<AllianceShowHelpCmd>()->send();
}

void AllianceHelpView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    setTitleName(getLang("115077"));
    CCSafeNotificationCenter::observe(this, kHelpGiven, [this](const Value& id) { removeOneHelp(id); });
    CCSafeNotificationCenter::observe(this, kNewHelp, [this](const Value& help) { addOneHelp(help); });
    CCSafeNotificationCenter::observe(this, kHelpProgress, [this](const Value& help) { updateHelpData(help); });
    CCSafeNotificationCenter::observe(this, kAllianceHelpData, [this](const Value& list) { updateData(list); });
}

void AllianceHelpView::onCleanup() {
    constexpr char kAllianceScreens[] = "3";
    // Other screens are not told while the game is shutting down.
    if (!GameController::isQuitGame()) CCSafeNotificationCenter::postNotification(MSG_POPUP_REMOVE, kAllianceScreens);
}

const HelpEntry* AllianceHelpView::GetHelpsData(int idx) const {
    // The pointer leads into the vector, so it is good only until an entry is added or removed.
    // Callers look it up anew each time.
    return idx >= 0 && idx < static_cast<int>(entries_.size()) ? &entries_[idx] : nullptr;
}

/// The player's own requests come first, the latest on top.
void AllianceHelpView::place(HelpEntry entry) {
    // Own requests arriving as A, B, C end up as C, B, A, and those of others follow in order of
    // arrival. std::move only casts here, so canHelp is still read from a whole entry.
    entries_.insert(entry.canHelp ? entries_.end() : entries_.begin(), std::move(entry));
}

void AllianceHelpView::showTip() {
    const bool hasStable = FunBuildController::getMaxLvBuildByType(FUN_BUILD_STABLE) != 0;
    ui->m_tipLabel->setString(getLang(hasStable ? "115091" : "115676"));
    ui->m_tipLabel->setVisible(entries_.empty());
}

Size AllianceHelpView::cellSizeForTable(TableView*, int) const { return AllianceHelpViewCell::rowSize(); }

void AllianceHelpView::reloadTable() {
    // Each row gets the same view pointer, repeated once for every entry; its index tells it which
    // entry to show.
    ui->updateTableViewDataSource<AllianceHelpViewCell>(ui->m_infoList,
                                                        std::vector<AllianceHelpView*>(entries_.size(), this));
}

void AllianceHelpView::refreshList() {
    reloadTable();
    ui->m_tipLabel->setVisible(entries_.empty());
    // The player's own requests alone do not enable the button.
    ui->m_helpAllBtn->setEnabled(std::ranges::any_of(entries_, &HelpEntry::canHelp));
}

void AllianceHelpView::updateData(const Value& reply) {
    loading_.hide();
    // The player may have left the alliance between the request and its reply.
    if (!GlobalData::playerInfo().isInAlliance()) return;
    entries_.clear();
    const Dictionary data = reply.dictionary();
    if (!data.has("helps")) return;
    for (const Dictionary& request : data.array("helps").records()) {
        HelpEntry entry = entryOf(request);
        entry.progress = request.integer("progress");
        // Has to be set before place, which chooses the end of the list by it.
        entry.canHelp = request.integer("stats") == 1;
        place(std::move(entry));
    }
    // Only requests that the player can help count: five entries with two of the player's own give
    // 3.
    AllianceInfo::own().setHelpcount(static_cast<int>(std::ranges::count_if(entries_, &HelpEntry::canHelp)));
    CCSafeNotificationCenter::postNotification(kHelpCountChanged);
    refreshList();
}

void AllianceHelpView::addOneHelp(const Value& request) {
    if (!request.isDictionary()) return;
    HelpEntry entry = entryOf(request.dictionary());
    // Unlike the full list, where "stats" decides, a single new request is judged by its sender.
    entry.canHelp = entry.senderId != GlobalData::playerInfo().uid();
    // The host may tell of it twice.
    std::erase_if(entries_, [&](const HelpEntry& other) { return other.helpId == entry.helpId; });
    // The earlier copy is gone by now, so a repeated request of the player's own moves to the top.
    place(std::move(entry));
    refreshList();
}

void AllianceHelpView::removeOneHelp(const Value& helpId) {
    if (!helpId.isText()) return;
    // Matches only requests that can be helped, so one of the player's own stays even if its id is
    // given.
    const auto found = std::ranges::find_if(
        entries_, [id = helpId.text()](const HelpEntry& entry) { return entry.canHelp && entry.helpId == id; });
    if (found != entries_.end()) entries_.erase(found);
    refreshList();
}

void AllianceHelpView::updateHelpData(const Value& progress) {
    const Dictionary data = progress.dictionary();
    if (!data.has("helpId")) return;
    // The key is "nowCount" here, but "nowcount" in the records that entryOf reads.
    const int count = data.integer("nowCount");
    const auto found = std::ranges::find(entries_, data.text("helpId"), &HelpEntry::helpId);
    if (found != entries_.end()) {
        // With an amount of 10, a count of 9 updates the row. A count of 10 means that the request
        // is full, and it leaves the list if it is another member's.
        if (found->amount > count) found->currentHelp = count;
        else if (found->canHelp) entries_.erase(found);
    }
    refreshList();
    CCSafeNotificationCenter::postNotification(kHelpCountChanged);
}

/// The top of the list stays where it is when the player pulls it down.
void AllianceHelpView::scrollViewDidScroll() {
    const Vec2 offset = ui->m_infoList->getContentOffset();
    const Vec2 lowest = ui->m_infoList->minContainerOffset();
    // With a lowest offset of -300, a pull to -340 is set back to -300. Should setting the offset
    // call this again, y is no longer below the limit and nothing more happens.
    if (offset.y < lowest.y) ui->m_infoList->setContentOffset({offset.x, lowest.y});
}

void AllianceHelpView::onClickHellpAll() {
    // Taken before the entries are erased, because the statistic at the end reports it.
    const int listed = static_cast<int>(entries_.size());
    ui->m_helpAllBtn->setEnabled(listed > 0);
    if (listed == 0) return;
    std::erase_if(entries_, [](const HelpEntry& entry) { return entry.canHelp; });
    reloadTable();
    AllianceInfo::own().setHelpcount(0);
    AllianceManager::sendHelpAllToServer();
    // Requests of the player's own may remain, and then the tip stays hidden.
    showTip();
    ui->m_helpAllBtn->setEnabled(false);
    CCSafeNotificationCenter::postNotification(kHelpCountChanged);
    host::ActivityController::facebookPostMethod("alliance_help_all");
    sendAdjustStatistic("AllianceHelpAll", Dictionary{{"amount", listed}});
}

void AllianceHelpView::onHelpBtnClick() {
    if (!CCCommonUtilsForLua::isIOS()) GlobalData::setIsBind(true);
    FaqHelper::showSingleFAQ("45206");
}

void AllianceHelpView::openJoinAlliance() {
    // This screen is closed along with the others, so nothing after this line may use its members;
    // the next call is static.
    PopupViewController::removeAllPopupView();
    AllianceManager::openJoinAllianceView();
}
