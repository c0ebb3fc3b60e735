// How past stages of the expedition ended: the kingdoms, and the best lords with what their places won.
#include <algorithm>
#include <cmath>
#include <iterator>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "FortressHistoryCell_ui.h"
#include "FortressHistoryView_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/fortress/FortressController.h"
#include "game/fortress/FortressNotifications.h"
#include "game/fortress/FortressParts.h"
#include "game/utility/HeadPicture.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDates.h"
#include "host/GameClock.h"
#include "host/HFHeadImgNode.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/RewardData.h"

namespace {

// One flat type stands for four kinds of row, so a single table can show them all. Times and
// headings fill only the text; the other fields keep their defaults, and an empty reward later
// marks a row that takes no taps.
struct Row {
    enum Kind { kTime, kHeading, kKingdom, kLord };

    Kind kind = kTime;
    /// What a time or a heading says, otherwise the name.
    std::string text = {};
    int rank = 0;
    int server = 0;
    /// A kingdom's flag or a lord's head.
    std::string picture = {};
    std::string uid = {};
    int picVer = -1;
    /// What a lord's place won; empty for nothing.
    std::string reward = {};
};

// Turns one result into its rows, in the order they are shown: the time, a heading, the kingdoms,
// a second heading, the lords. Both headings are there even when the list under them is empty.
std::vector<Row> rowsOf(const FortressResult& result) {
    const std::string date = CCCommonUtilsForLua::timeStampToUTCDate(std::floor(secondsOf(result.begintime)));
    std::vector<Row> rows{{.kind = Row::kTime, .text = getLang("170973", date)},
                          {.kind = Row::kHeading, .text = getLang("150468")}};
    for (const FortressKingdom& kingdom : result.kingdomlist) {
        // The rank of a kingdom is not read from the record: the winner gets 1 and a kingdom that
        // hasn't won gets 2. Both lie within the top places, so kingdoms have the red ground.
        rows.push_back({.kind = Row::kKingdom,
                        .text = kingdom.name,
                        .rank = kingdom.hasWon ? 1 : 2,
                        .server = kingdom.serverid,
                        .picture = kingdom.banner});
    }
    rows.push_back({.kind = Row::kHeading, .text = getLang("170972")});
    for (const FortressResult::Lord& lord : result.userlist) {
        // A lord "Ann" with the abbreviation "XYZ" shows as "(XYZ)Ann", without one as plain
        // "Ann". The reward is looked up for the stage of this result, not for the present one.
        rows.push_back({.kind = Row::kLord,
                        .text = lord.abbr.empty() ? lord.name : "(" + lord.abbr + ")" + lord.name,
                        .rank = lord.ranking,
                        .server = lord.serverId,
                        .picture = lord.pic,
                        .uid = lord.uid,
                        .picVer = lord.picVer,
                        .reward = FortressController::getRwdIdByRankAndStage(lord.ranking, result.stage)});
    }
    return rows;
}

class FortressHistoryCell : public TableViewCell {
public:
    static Size sizeOf(const Row& row) { return {620, row.kind == Row::kTime ? 45.0f : 60.0f}; }
    void refreshCell(const Row& row);
    void onEnter() override;
    // Only a row with a reward takes the touch, so onTap can rely on reward_ not being empty.
    bool onTouchBegan(float x, float y) override { return !reward_.empty() && isTouchInside(ui->m_rankNode, x, y); }
    void onTap(float x, float y) override;

    std::shared_ptr<FortressHistoryCell_ui> ui;

private:
    void showPlace(const Row& row);
    void showReward();

    std::string reward_;
    // True between a tap and the answer with the reward's definition. Showing another row ends the
    // wait, so a late answer opens nothing for a row that is gone.
    bool isWaiting_ = false;
    HFHeadImgNode headLoader_;
};

class FortressHistoryView : public PopupBaseView {
public:
    static std::shared_ptr<FortressHistoryView> create();
    void onEnter() override;

    std::shared_ptr<FortressHistoryView_ui> ui;

private:
    void showRows();
};

const ScreenRows screens{{"FortressHistoryView", creates<&FortressHistoryView::create>, {}, Shown::Full}};

// The layout must exist before its labels and ground are touched. The results are requested here,
// and their arrival is handled by what onEnter observes.
std::shared_ptr<FortressHistoryView> FortressHistoryView::create() {
    auto view = std::make_shared<FortressHistoryView>();
    if (!FortressHistoryView_ui::create(*view)) return nullptr;
    view->ui->m_info2Label->setString(getLang("150315"));
    fortressParts::coverGround(*view->ui);
    FortressController::startGetHistoryData();
    return view;
}

// Shows at once what the controller already holds, then again whenever results arrive.
void FortressHistoryView::onEnter() {
    setTitleName(getLang("150314"));
    CCSafeNotificationCenter::observe(this, kFortressHistory, [this] { showRows(); });
    showRows();
}

// Builds the whole list anew from all results, one after the other. Each begins with its own time
// row, which sets it apart from the one before.
void FortressHistoryView::showRows() {
    std::vector<Row> rows;
    for (const FortressResult& result : expedition().historyData())
        std::ranges::move(rowsOf(result), std::back_inserter(rows));
    ui->setTableViewDataSource<FortressHistoryCell>(ui->m_listNode, std::move(rows));
}

void FortressHistoryCell::onEnter() {
    // The answer names the reward it belongs to, and several cells may be listening. Both tests
    // are needed: two lords can have won the same reward, and only the tapped one should open it.
    CCSafeNotificationCenter::observe(this, MSG_GET_REWARD_DETAIL_BACK, [this](const Value& reward) {
        if (isWaiting_ && reward.text() == reward_) showReward();
    });
}

void FortressHistoryCell::refreshCell(const Row& row) {
    const bool isPlace = row.kind == Row::kKingdom || row.kind == Row::kLord;
    ui->m_titleNode->setVisible(row.kind == Row::kTime);
    ui->m_topNode->setVisible(row.kind == Row::kHeading);
    ui->m_rankNode->setVisible(isPlace);
    ui->m_titleLabel->setString(row.text);
    ui->m_topLabel->setString(row.text);
    // Picture, head loader, wait and reward are reset for every kind of row, so nothing of the row
    // shown before remains.
    ui->m_iconNode->removeAllChildren();
    headLoader_ = {};
    isWaiting_ = false;
    reward_ = row.reward;
    constexpr int kTop = 3;
    // Places 1 to 3 have the red ground, 4 and beyond the green one. A rank of 0 or less counts as
    // not at the top.
    const bool isTop = row.rank >= 1 && row.rank <= kTop;
    ui->m_bgRed->setVisible(isPlace && isTop);
    ui->m_bgGreen->setVisible(isPlace && !isTop);
    if (isPlace) showPlace(row);
}

void FortressHistoryCell::showPlace(const Row& row) {
    constexpr float kFlag = 60, kHead = 45;
    ui->m_rankLabel->setString(std::to_string(row.rank));
    ui->m_playerLabel->setString(row.text);
    ui->m_serverLabel->setString("#" + std::to_string(row.server));
    // A kingdom ends here: it has no head, and the loader stays as refreshCell emptied it.
    if (row.kind == Row::kKingdom) return fortressParts::showFlag(ui->m_iconNode, row.picture, kFlag);
    addHead(ui->m_iconNode, row.picture, kHead);
    headLoader_ = HFHeadImgNode::create();
    headLoader_.load(ui->m_iconNode, row.uid, row.picVer, kHead);
}

void FortressHistoryCell::onTap(float, float) {
    // Set before the request, so that an answer is accepted however soon it comes. If the
    // definition is already cached, showReward clears it again.
    isWaiting_ = true;
    if (!GlobalData::getCachedRewardData(reward_).empty()) showReward();
    else GlobalData::requestRewardData(reward_);
}

// Ends the wait first, even if the cache turns out empty. Then no dialog opens, and the next tap
// asks again.
void FortressHistoryCell::showReward() {
    isWaiting_ = false;
    const Array reward = GlobalData::getCachedRewardData(reward_);
    if (!reward.empty()) openDialog("RewardShowView", {reward, getLang("140041")});
}

}  // namespace
