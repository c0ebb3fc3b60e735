// Who holds the kingdom's throne while it is fought for, and for how long everybody has held it.
#include <algorithm>
#include <optional>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "NewKingdomWarCell_ui.h"
#include "NewKingdomWarView_ui.h"
#include "engine/Sprite.h"
#include "game/NewKingdomWar/NewKingdomRankCmd.h"
#include "game/NewKingdomWar/NewKingdomWarNotifications.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameClock.h"
#include "host/HFHeadImgNode.h"
#include "host/PopupBaseView.h"

namespace {

/// Time on the throne. It runs on for the holder, until the fight is over.
struct ThroneTime {
    // Seconds on the throne, as the server gave them.
    double told = 0;
    /// When the server told the time; 0 when it doesn't run on, as for all but the present holder.
    double since = 0;
    // When the fight is over; a running time stands still from then on.
    double end = 0;

    // Told 100 at 1000 with the end at 1050, it reads 130 at 1030 and 150 at any time from 1050
    // on. The outer max keeps it from falling below what was told when the end lies before since.
    double now() const { return since > 0 ? told + std::max(0.0, std::min(getTimeStamp(), end) - since) : told; }
};

// What one cell shows. It carries its whole ThroneTime, not just a number, so that the cell can
// count on by itself between two answers.
struct ThroneRow {
    int type = 0;
    std::string id;
    std::string name;
    int rank = 0;
    std::string icon;
    int picVer = 0;
    ThroneTime time;
};

class NewKingdomWarCell : public TableViewCell {
public:
    void onEnter() override {
        // Each cell renews only its own label, so the list needn't be rebuilt every second.
        scheduleInScene([this](float) { showTime(); }, 1);
    }

    void refreshCell(const ThroneRow& row) {
        constexpr float kHead = 60;
        constexpr int kAlliance = 1, kMedals = 3;
        time_ = row.time;
        showTime();
        ui->m_allianceLabel->setString(row.name);
        // Ranks 1 to 3 show a medal in place of the number; any other rank, 0 included, shows the
        // number.
        const bool hasMedal = row.rank >= 1 && row.rank <= kMedals;
        ui->m_numSprite1->setVisible(row.rank == 1);
        ui->m_numSprite2->setVisible(row.rank == 2);
        ui->m_numSprite3->setVisible(row.rank == 3);
        ui->m_numLabel->setVisible(!hasMedal);
        ui->m_numLabel->setString(std::to_string(row.rank));
        ui->m_headNode->removeAllChildren();
        // Used when the row names no icon: one picture for alliances, another for all other types.
        const std::string usual = row.type == kAlliance ? "Allance_flay.png" : "g044.png";
        addPicture(*ui->m_headNode, CCLoadSprite::createSprite(row.icon.empty() ? usual : row.icon + ".png"), kHead);
        // A new one for each row: the picture of the former may still be on its way.
        head_ = HFHeadImgNode::create();
        head_.load(ui->m_headNode, row.id, row.picVer, kHead);
    }

    std::shared_ptr<NewKingdomWarCell_ui> ui;

private:
    void showTime() const { ui->m_timeLabel->setString(format_time(time_.now())); }

    ThroneTime time_;
    HFHeadImgNode head_;
};

// The server is asked once at creation and again when the order may have changed, at the latest
// 100 seconds after an answer. In between, the shown times are counted on from the last answer.
// getDataBack() takes an answer in, and onEnterFrame() runs each second to renew the times and to
// ask again.
class NewKingdomWarView : public PopupBaseView {
public:
    static std::shared_ptr<NewKingdomWarView> create();

    void onEnter() override;
    void onTabButton1Click() { showTab(true); }
    void onTabButton2Click() { showTab(false); }

    std::shared_ptr<NewKingdomWarView_ui> ui;

private:
    void showTab(bool isLog);
    void getDataBack(const Dictionary& board);
    void onEnterFrame();
    void showTimes();

    // The longest wait in seconds before the board asks again.
    static constexpr double kLongest = 100;

    /// Of the fight. The first answer tells it.
    std::optional<double> m_endTime;
    /// The last one that was told.
    std::string m_curName;
    // As its end is still 0, this reads 0 until an answer fills it.
    ThroneTime m_occupyTime{.since = getTimeStamp()};
    /// When the board asks by itself.
    double askAt_ = getTimeStamp() + kLongest;
};

const ScreenRows screens{{"NewKingdomWarView", creates<&NewKingdomWarView::create>, {}, Shown::Full}};

std::shared_ptr<NewKingdomWarView> NewKingdomWarView::create() {
    auto view = std::make_shared<NewKingdomWarView>();
    if (!NewKingdomWarView_ui::create(*view)) return nullptr;
    auto& ui = *view->ui;
    for (const auto& [label, text] : {std::pair{ui.m_titleLabel, "138293"},
                                      {ui.m_desLabel, "138296"},
                                      {ui.m_topLabel, "170008"},
                                      {ui.m_allianceLabel, "102161"},
                                      {ui.m_inTimeLabel, "138338"}}) {
        label->setString(getLang(text));
    }
    view->showTab(true);
    view->showTimes();
    std::make_shared<NewKingdomRankCmd>()->send();
    return view;
}

void NewKingdomWarView::onEnter() {
    setTitleName(getLang("138293"));
    CCSafeNotificationCenter::observe(this, kKingdomWarRanking,
                                      [this](const Value& board) { getDataBack(board.dictionary()); });
    // The timer first fires after a second, so the times are brought up to date here at once.
    onEnterFrame();
    scheduleInScene([this](float) { onEnterFrame(); }, 1);
}

void NewKingdomWarView::showTab(bool isLog) {
    ui->m_warLogNode->setVisible(isLog);
    ui->m_explainNode->setVisible(!isLog);
    // The button of the open tab is disabled, which leaves only the other one to tap.
    ui->m_tabButton1->setEnabled(!isLog);
    ui->m_tabButton2->setEnabled(isLog);
}

void NewKingdomWarView::onEnterFrame() {
    const double now = getTimeStamp();
    // While no end is known, value_or() gives now itself and the board goes on. Once the end has
    // passed, the times stay as they are and no more requests are sent.
    if (m_endTime.value_or(now) < now) return;
    showTimes();
    // getDataBack() sets the next time to ask.
    if (now > askAt_) std::make_shared<NewKingdomRankCmd>()->send();
}

void NewKingdomWarView::getDataBack(const Dictionary& board) {
    // An empty reply changes nothing, so the board keeps what it shows.
    if (board.empty()) return;
    const double now = getTimeStamp();
    const double end = secondsOf(board["endTime"]);
    const std::string holder = board.text("curId");
    m_endTime = end;
    // Name and time are optional in an answer; where one is missing, the former value stays.
    if (board.has("curName")) m_curName = board.text("curName");
    if (board.has("curTime")) m_occupyTime = {secondsOf(board["curTime"]), now};
    // Set in either case: a time just told starts with an end of 0 and wouldn't run on, and a kept
    // one may hold an older end.
    m_occupyTime.end = end;

    std::vector<ThroneRow> rows;
    double pause = kLongest;
    for (const Dictionary& row : board.array("list").records()) {
        const double held = secondsOf(row["time"]);
        // When nobody holds the throne, curId is empty; without the first check, a row with an
        // empty id would then pass for the holder and run on.
        const bool isHolder = !holder.empty() && row.text("id") == holder;
        rows.push_back({row.integer("type"), row.text("id"), row.text("name"), row.integer("rank"), row.text("icon"),
                        row.integer("picVer"), isHolder ? ThroneTime{held, now, end} : ThroneTime{held}});
        // The order changes when the holder overtakes the next one.
        if (const double ahead = held - m_occupyTime.now(); ahead > 0) pause = std::min(pause, ahead);
    }
    // With the holder at 500 seconds and others at 530 and 900, the leads are 30 and 400, so the
    // board asks again after 30 seconds. Rows level with the holder or behind don't count, and
    // without any lead the wait is kLongest.
    askAt_ = now + pause;
    ui->updateTableViewDataSource<NewKingdomWarCell>(ui->m_listTableView, rows);
    ui->m_nowLabel->setString(getLang("138298", m_curName));
    // Leaves the time blank for a throne without a name; showTimes() fills it in when there is
    // one.
    ui->m_timeLabel->setString(getLang("138299", ""));
    showTimes();
}

void NewKingdomWarView::showTimes() {
    ui->m_overTimeLabel->setString(getLang("138297", format_time(m_endTime.value_or(0) - getTimeStamp())));
    // Without a name nobody's time is running, and the label keeps its text.
    if (!m_curName.empty()) ui->m_timeLabel->setString(getLang("138299", format_time(m_occupyTime.now())));
}

}  // namespace
