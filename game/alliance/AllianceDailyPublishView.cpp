// Alliance treasures: the player's own batch, what the player has published, and what others need help with.
#include <algorithm>
#include <array>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "AllianceDailyPublishView_ui.h"
#include "CommonLib/AskToPay.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "engine/UnderFinger.h"
#include "game/alliance/AllianceDailyCell.h"
#include "game/alliance/AllianceDailyController.h"
#include "host/AllianceDailyController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/DayEnd.h"
#include "host/GameController.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

// The host's controller owns the treasures; this screen keeps only the uids that it drew last. A
// timer compares them with the host's, because the host does not announce its answers.
class AllianceDailyPublishView : public PopupBaseView {
public:
    /// For one treasure, or for all of them.
    static std::shared_ptr<AllianceDailyPublishView> create(const std::string& uid = {});

    void setData();
    void initDataView();
    void showInterFaceCover(int type);
    void updateTime(float dt);
    void changeTaskNum();
    void changeHelpTaskNum();

    void onOwnTabClick() { showPage(DailyPage::Own); }
    void onPublishedTabClick() { showPage(DailyPage::Published); }
    void onHelpTabClick() { showPage(DailyPage::Help); }

    /// The chest holds what the alliance has found for the player.
    void onPutClick() { alliance::AllianceDailyController::claimAll(); }
    void onRefreshClick();

    void onEnter() override;
    void onExit() override;

    std::shared_ptr<AllianceDailyPublishView_ui> ui;

private:
    using Uids = std::vector<std::string>;

    static Uids getMapData(DailyPage page);
    void showPage(DailyPage page);
    void showCounters();
    void showRefreshPrice();

    std::string uid_;
    DailyPage page_ = DailyPage::Own;
    // The uids as last drawn, one slot for each page by indexOf. Only setData writes them;
    // updateTime compares them with the host's.
    std::array<Uids, 3> uids_;
    WaitInterface cover_;
};

namespace {

const ScreenRows screens{{"AllianceDailyPublishView", creates<&AllianceDailyPublishView::create>, {}, Shown::Full}};

constexpr DailyPage kPages[] = {DailyPage::Own, DailyPage::Published, DailyPage::Help};
// Own = 1 gives 0 and Help = 3 gives 2. The arrays of pages, tabs and lists below rely on this
// order.
constexpr std::size_t indexOf(DailyPage page) { return static_cast<std::size_t>(page) - 1; }

// Both conditions must hold: a price of 50 with a refresh count of 0 is paid, while the same price
// with a count of 1 is free.
bool isRefreshPaid() {
    return AllianceDailyController::getRefreshNeedGold() > 0 && AllianceDailyController::refreshCount() < 1;
}

int shownRefreshPrice() {
    // The host's mark for the first price.
    constexpr int kFirstPriceMark = 1111, kFirstPrice = 100;
    // A price of 1111 is shown as 100, and 50 stays 50. The payment dialog gets its price from
    // here too, so the label and the dialog agree.
    const int price = AllianceDailyController::getRefreshNeedGold();
    return price == kFirstPriceMark ? kFirstPrice : price;
}

void showBadge(Node* badge, Label* label, int count) {
    badge->setVisible(count != 0);
    label->setString(std::to_string(count));
}

}  // namespace

std::shared_ptr<AllianceDailyPublishView> AllianceDailyPublishView::create(const std::string& uid) {
    constexpr int kSheets = 7;
    auto view = std::make_shared<AllianceDailyPublishView>();
    view->uid_ = uid;
    LuaController::doResourceByCommonIndex(kSheets, true);
    // The ui member is used on the next line, so a layout that could not be built has to end the
    // creation here.
    if (!AllianceDailyPublishView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    CCCommonUtilsForLua::makeBatchBG(view->ui->m_mainNode);
    return view;
}

void AllianceDailyPublishView::onEnter() {
    setTitleName(getLang("134000"));
    UIComponent::showPopupView(HudMode::Plain);
    AllianceDailyController::setIsNumTip(false);
    // Covers the chest button until the first tick of updateTime, or until the screen is left if
    // that comes sooner.
    showInterFaceCover(1);
    // With a uid the host is told which treasure is meant, and the list of the player's own batch
    // is not asked for here.
    if (uid_.empty()) AllianceDailyController::startGetSendQuests();
    else AllianceDailyController::setLocuuid(uid_);
    AllianceDailyController::startGetDailyQuests();
    scheduleInScene([this](float dt) { updateTime(dt); }, 1);
    CCSafeNotificationCenter::observe(this, MSG_TREASURES_CHANGED, [this] { setData(); });
    // Draws at once what the host already holds. Answers to the requests above are picked up by
    // updateTime.
    setData();
}

void AllianceDailyPublishView::onExit() {
    AllianceDailyController::setIsNumTip(false);
    showInterFaceCover(0);
}

void AllianceDailyPublishView::showInterFaceCover(int type) {
    // Zero removes the cover and any other value shows it. A cover that is already up is left
    // alone, so repeated calls do not stack.
    if (type == 0) cover_.remove();
    else if (!cover_) cover_.show(ui->m_putBtn);
}

/// The host's answers come without a word: the screen follows what it holds.
void AllianceDailyPublishView::updateTime(float) {
    showInterFaceCover(0);
    showCounters();
    // Compares all three pages, not just the open one, by content and order. The tables are
    // rebuilt only after a difference, while the counters above are renewed on each tick.
    const bool isSame =
        std::ranges::all_of(kPages, [this](DailyPage page) { return uids_[indexOf(page)] == getMapData(page); });
    if (!isSame) setData();
}

/// Another batch costs gold, unless the player has a free one left.
void AllianceDailyPublishView::onRefreshClick() {
    // Handed to the dialog as a function and not as a number, so that the price can be worked out
    // again after the dialog has opened.
    const auto price = [] { return isRefreshPaid() ? shownRefreshPrice() : 0; };
    // Zero stands for a free refresh, which goes out without asking the player.
    if (price() == 0) return alliance::AllianceDailyController::refreshBatch();
    askToPay(this, {.text = getLang("alliance_treasure_refresh"),
                    .button = getLang("134022"),
                    .price = price,
                    .pay = [](int) { alliance::AllianceDailyController::refreshBatch(); },
                    .needsGold = true});
}

void AllianceDailyPublishView::showPage(DailyPage page) {
    page_ = page;
    setData();
}

// Takes over the host's uids for all three pages, but fills only the table of the open one.
// Switching tabs comes through here as well, so a page is filled when it is opened.
void AllianceDailyPublishView::setData() {
    Node* const pages[] = {ui->m_pageNode1, ui->m_pageNode2, ui->m_pageNode3};
    Button* const tabs[] = {ui->m_tabBtn1, ui->m_tabBtn2, ui->m_tabBtn3};
    for (const DailyPage page : kPages) {
        const std::size_t i = indexOf(page);
        pages[i]->setVisible(page == page_);
        // The tab of the open page is disabled, so it cannot be tapped again.
        tabs[i]->setEnabled(page != page_);
        // Stores the new uids and keeps the old ones for the comparison below. A page that was
        // empty before does not count as changed under the finger, since it had no row to tap.
        const Uids before = std::exchange(uids_[i], getMapData(page));
        // The next row has moved under the finger.
        if (!before.empty() && before != uids_[i]) underFinger::changedByItself(*pages[i]);
    }
    showCounters();
    const bool isEmpty = uids_[indexOf(page_)].empty();
    ui->m_emptyLabel->setVisible(isEmpty);
    ui->m_emptyLabel->setString(isEmpty ? getLang("134045") : "");
    initDataView();
}

// Published treasures are the keys of a map, in the map's order. The other two pages come as
// arrays of uids, in the order the host gives.
AllianceDailyPublishView::Uids AllianceDailyPublishView::getMapData(DailyPage page) {
    Uids uids;
    if (page == DailyPage::Published) {
        for (const auto& [uid, task] : AllianceDailyController::myDailyMap()) uids.push_back(uid);
        return uids;
    }
    const Array listed =
        page == DailyPage::Own ? AllianceDailyController::dailySendMapData() : AllianceDailyController::dailyMapData();
    for (const Value& uid : listed) {
        // An entry without text would become a row that has no treasure to look up.
        if (!uid.text().empty()) uids.push_back(uid.text());
    }
    return uids;
}

void AllianceDailyPublishView::showCounters() {
    showRefreshPrice();
    // A negative count is shown as 0.
    ui->m_sendCountLabel->setString(getLang("134077", std::max(0, AllianceDailyController::sendCount())));
    // Once the day's end has passed, the difference turns negative: an end of 1000 at time 1005
    // gives 0 and not -5.
    const double left = std::max(0.0, GlobalData::endOfDay() - getTimeStamp());
    ui->m_refreshTimeLabel->setString(getLang("102164") + " " + format_time(left));
    changeTaskNum();
    changeHelpTaskNum();
}

void AllianceDailyPublishView::showRefreshPrice() {
    const bool costs = isRefreshPaid();
    ui->m_priceNode->setVisible(costs);
    // The button's own title gives way to the price node, so only one of the two is seen.
    ui->m_refreshBtn->setTitle(costs ? "" : getLang("134022"));
    ui->m_priceLabel->setString(std::to_string(shownRefreshPrice()));
}

void AllianceDailyPublishView::initDataView() {
    TableView* const lists[] = {ui->m_infoList1, ui->m_infoList2, ui->m_infoList3};
    TableView* list = lists[indexOf(page_)];
    std::vector<AllianceDailyCell::Row> rows;
    for (const std::string& uid : uids_[indexOf(page_)]) rows.push_back({uid, page_});
    // Rows are updated in place while their number stays the same, as when five uids replace five
    // others. Going from five to four sets the data source anew.
    if (list->getCellCount() == static_cast<int>(rows.size()))
        ui->updateTableViewDataSource<AllianceDailyCell>(list, std::move(rows));
    else ui->setTableViewDataSource<AllianceDailyCell>(list, std::move(rows));
}

void AllianceDailyPublishView::changeTaskNum() {
    showBadge(ui->m_taskNumNode, ui->m_taskNumLabel, AllianceDailyController::getMydailyTaskNum());
}

void AllianceDailyPublishView::changeHelpTaskNum() {
    showBadge(ui->m_helpNumNode, ui->m_helpNumLabel, AllianceDailyController::getHelpRewardNum());
}
