// Up to four tabs about an event: rankings of players, and the rewards for their places. Whoever opens it says which
// commands of the server fill them.
#include <algorithm>
#include <array>
#include <string>
#include <vector>

#include "ActivityRankListView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/rank/ActivityRankListCells.h"
#include "game/rank/ActivityRankListController.h"
#include "game/rank/RankNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"

// Choosing a tab sends its command. The reply comes back as a notification with the tab's index,
// and the view then draws from what the controller stored. An index other than the chosen one is
// ignored, so a late reply for a tab that was left doesn't draw over the present one.
class ActivityRankListView : public PopupBaseView {
public:
    /// "titleName", and a tab in each of "view1" to "view4": its "viewType" (1 for a ranking, 2 for rewards), the commands
    /// "viewInfoMsg" and "viewHideMsg", "btnName", and the "endTime" to count down to.
    static std::shared_ptr<ActivityRankListView> create(const Dictionary& data);

    void onTabButtonClick1() { changeBtn(1); }
    void onTabButtonClick2() { changeBtn(2); }
    void onTabButtonClick3() { changeBtn(3); }
    void onTabButtonClick4() { changeBtn(4); }
    void onRankingButtonClick();
    void onEnter() override;

    std::shared_ptr<ActivityRankListView_ui> ui;

private:
    // A "viewType" of 1 makes a ranking; other numbers are treated as rewards.
    struct Tab {
        explicit Tab(const Dictionary& view)
            : isRanking(view.integer("viewType") == 1),
              infoMsg(view.text("viewInfoMsg")),
              hideMsg(view.text("viewHideMsg")),
              name(view.text("btnName")),
              endTime(view.number("endTime")) {}

        bool isRanking;
        std::string infoMsg, hideMsg, name;
        /// In seconds of the world clock; 0 for none.
        double endTime;
    };

    void initView(const Dictionary& data);
    std::array<Button*, 4> tabButtons() const {
        return {ui->m_tabButton1, ui->m_tabButton2, ui->m_tabButton3, ui->m_tabButton4};
    }
    /// The chosen one, or nothing.
    const Tab* chosen() const { return m_curBtnIndex > 0 ? &viewInfoList[m_curBtnIndex - 1] : nullptr; }
    void changeBtn(int index);
    void showTab(int index);
    void showHidden(int index);
    void drawRanking(const Dictionary& reply);
    void drawRewards(const Dictionary& reply);
    void showHideButton(const Dictionary& reply) const;
    void tick() const;

    std::string title_;
    // In the order of the keys but without gaps: if "view2" is missing, "view3" becomes tab 2. Tab
    // n is at n - 1.
    std::vector<Tab> viewInfoList;
    /// From 1; 0 until a tab is chosen.
    int m_curBtnIndex = 0;
};

namespace {

const Dictionary kSampleRanking{{"viewType", 1},
                                {"viewInfoMsg", "paytotal.ranking"},
                                {"viewHideMsg", "paytotal.hideking"},
                                {"btnName", "Ranking"},
                                {"endTime", 1798770000}};
const Dictionary kSampleRewards{{"viewType", 2}, {"viewInfoMsg", "paytotal.global.reward"}, {"btnName", "Rewards"}};

const ScreenRows screens{
    {"ActivityRankListView",
     creates<&ActivityRankListView::create>,
     {Dictionary{{"titleName", "Gold spent"}, {"view1", kSampleRanking}, {"view2", kSampleRewards}}},
     Shown::Full},
};

bool isHidden(const Dictionary& record, const char* key) { return record.text(key) == "1"; }

// A band of a single place shows one number: "min" 1 and "max" 1 give "1", while 4 and 10 give
// "4-10".
std::string bandOf(const Dictionary& band) {
    const std::string first = band.text("min"), last = band.text("max");
    return first == last ? first : first + "-" + last;
}

}  // namespace

// The ui comes first, because initView sets up the buttons and nodes in it.
std::shared_ptr<ActivityRankListView> ActivityRankListView::create(const Dictionary& data) {
    auto view = std::make_shared<ActivityRankListView>();
    if (!ActivityRankListView_ui::create(*view)) return nullptr;
    view->initView(data);
    return view;
}

void ActivityRankListView::initView(const Dictionary& data) {
    title_ = data.text("titleName");
    for (const char* key : {"view1", "view2", "view3", "view4"}) {
        if (data[key].isDictionary()) viewInfoList.emplace_back(data.dictionary(key));
    }
    // The tabs share a width of 640: two of them are 320 wide and stand at x 160 and 480. The max
    // keeps the division from zero when no tab was given.
    const float width = 640 / static_cast<float>(std::max<std::size_t>(1, viewInfoList.size()));
    std::size_t i = 0;
    for (Button* button : tabButtons()) {
        button->setVisible(i < viewInfoList.size());
        if (i < viewInfoList.size()) {
            CCCommonUtilsForLua::setButtonTitle(button, viewInfoList[i].name);
            button->setContentSize(Size{width, button->getContentSize().height});
            button->setPositionX(width * (static_cast<float>(i) + 0.5F));
        }
        ++i;
    }
    // Both halves stay hidden until a reply tells which of them the tab needs.
    ui->m_rankingNode->setVisible(false);
    ui->m_awardListNode->setVisible(false);
}

void ActivityRankListView::onEnter() {
    setTitleName(title_);
    // Without tabs this does nothing: the index stays 0, and then chosen() gives null, which the
    // handlers and tick check for.
    changeBtn(1);
    CCSafeNotificationCenter::observe(this, kActivityRanking, [this](const Value& index) { showTab(index.integer()); });
    CCSafeNotificationCenter::observe(this, kActivityNameHidden,
                                      [this](const Value& index) { showHidden(index.integer()); });
    scheduleInScene([this](float) { tick(); }, 1);
    // Sets the countdown at once instead of leaving it to the first run of the schedule.
    tick();
}

void ActivityRankListView::changeBtn(int index) {
    // Keeps the rule that chosen() relies on: an index above 0 has its entry in viewInfoList.
    if (index < 1 || index > static_cast<int>(viewInfoList.size())) return;
    if (index == m_curBtnIndex) return;
    m_curBtnIndex = index;
    // The rows of the tab before would otherwise stand under the new tab's button until its reply
    // arrives.
    ui->m_rankingNode->setVisible(false);
    ui->m_awardListNode->setVisible(false);
    int each = 0;
    // The chosen tab's button is the one that can't be pressed: for index 2, buttons 1, 3 and 4
    // are enabled.
    for (Button* button : tabButtons()) button->setEnabled(++each != index);
    // Asks anew at each change of tab, even if an earlier reply to the command is still stored.
    ActivityRankListController::getRankListInfoCmd(chosen()->infoMsg, index);
}

void ActivityRankListView::showTab(int index) {
    if (index != m_curBtnIndex || !chosen()) return;
    const auto answer = ActivityRankListController::getInstance().getRankListData(chosen()->infoMsg);
    // Nothing is stored when the answer was about an event that has closed.
    if (!answer) return;
    const Dictionary& reply = *answer;
    const bool isRanking = chosen()->isRanking;
    ui->m_rankingNode->setVisible(isRanking);
    ui->m_awardListNode->setVisible(!isRanking);
    // Rewards end here, as the hide button and the player's own place belong to rankings.
    if (!isRanking) return drawRewards(reply);
    showHideButton(reply);
    drawRanking(reply);
}

// The title follows "myHide", so it changes with the state the server confirmed and not with the
// press. Enabling the button ends the lock that onRankingButtonClick set.
void ActivityRankListView::showHideButton(const Dictionary& reply) const {
    CCCommonUtilsForLua::setButtonTitle(ui->m_rankingButton, getLang(isHidden(reply, "myHide") ? "140495" : "140478"));
    ui->m_rankingButton->setEnabled(true);
}

void ActivityRankListView::drawRanking(const Dictionary& reply) {
    const Array players = reply.array("rankList");
    const std::string place = reply.text("myRank"), self = GlobalData::playerInfo().uid();
    // A place of -1 means that the player isn't listed: with 100 players in the list it shows
    // "100+".
    ui->m_myRankingLabel->setString(getLang("170902") + (place == "-1" ? std::to_string(players.size()) + "+" : place));
    std::vector<ActivityRankListRankCell::Row> rows;
    for (const Dictionary& player : players.records()) {
        const bool isOwn = player.text("uid") == self;
        // The player's own row goes by the reply's "myHide", which is the value that hiding
        // updates in the stored ranking. The "hideKing" in his row stays as it was fetched and
        // would show the old state.
        const bool hides = isOwn ? isHidden(reply, "myHide") : isHidden(player, "hideKing");
        const std::string name = player.text("name");
        // Who hides gets a general text in place of the name, and the line about him stays empty,
        // since it contains the name as well.
        rows.push_back(
            {hides ? getLang("140473") : name, hides ? "" : getLang("111895", name), player.text("val"), isOwn});
    }
    ui->updateTableViewDataSource<ActivityRankListRankCell>(ui->m_rankTable, std::move(rows));
}

// The button is locked until the answer, so that a second press doesn't send the command again
// meanwhile. The tab's "infoMsg" goes along because the ranking to be changed is stored under it.
void ActivityRankListView::onRankingButtonClick() {
    if (!chosen() || !chosen()->isRanking) return;
    ui->m_rankingButton->setEnabled(false);
    ActivityRankListController::hideRankNameCmd(chosen()->hideMsg, m_curBtnIndex, chosen()->infoMsg);
}

// The stored ranking already has the new "myHide" when this runs, so it is drawn again from there
// without another request.
void ActivityRankListView::showHidden(int index) {
    if (index != m_curBtnIndex || !chosen()) return;
    const auto answer = ActivityRankListController::getInstance().getRankListData(chosen()->infoMsg);
    if (!answer) return;
    const Dictionary& reply = *answer;
    showHideButton(reply);
    // Further down the player has no row that would change.
    if (reply.integer("myRank") <= static_cast<int>(reply.array("rankList").size())) drawRanking(reply);
}

// Lays the bands out as one flat list, a heading and then its rewards: a band of places 1 to 3
// with two rewards makes three rows.
void ActivityRankListView::drawRewards(const Dictionary& reply) {
    std::vector<ActivityRankListRewardCell::Row> rows;
    for (const Dictionary& band : reply.array("rewardArr").records()) {
        rows.push_back({bandOf(band)});
        for (const RewardEntry& reward : readRewards(band.array("reward"))) {
            rows.push_back({"", reward});
        }
    }
    ui->setTableViewDataSource<ActivityRankListRewardCell>(ui->m_rewardTable, std::move(rows));
}

// A tab without an end hides the label. After the end the label stays visible but empty: an end at
// 1000 shows 60 seconds at 940 and nothing from 1000 on.
void ActivityRankListView::tick() const {
    const bool counts = chosen() && chosen()->endTime > 0;
    ui->m_timeLabel->setVisible(counts);
    if (!counts) return;
    const double left = chosen()->endTime - getWorldTime();
    ui->m_timeLabel->setString(left > 0 ? format_time(left) : "");
}
