// The event about single purchases: each of its products brings a reward as often as its row says.
#include <algorithm>
#include <functional>
#include <string>
#include <vector>

#include "CommonLib/Analytics.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "OneRechargeCell_ui.h"
#include "OneRechargeView_ui.h"
#include "engine/Label.h"
#include "game/controller/ActivityController.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/EventPictures.h"
#include "game/utility/RewardLines.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/RewardData.h"
#include "host/YesNoDialog.h"

namespace {

// Lists the products of a single-purchase event and lets the player buy one or claim what a
// purchase has earned. On entering, the view asks for singlePay.info and builds a Row from each
// record; the rows feed the cells, and a cell sends the claim itself. The claim's reply comes back
// through the callback stored in the row, which raises that row's count and draws the list anew.
// Rewards whose contents aren't cached yet are requested when the row is built and filled in when
// MSG_GET_REWARD_DETAIL_BACK names them.
constexpr char kEvent[] = "57190";
constexpr char kLog[] = "single_charge_click";
// Serves both as the distance between icons and as the height of a further line of them. growFor
// and cellSizeForTable have to use the same value, or a cell's background and its place in the
// list would differ in height.
constexpr float kLine = 84;

struct Row {
    explicit Row(const Dictionary& record)
        : productId(record.text("productId")),
          reward(record.text("reward")),
          totalRecNum(record.integer("totalRecNum")),
          canRecNum(record.integer("canRecNum")),
          hasRecNum(record.integer("hasRecNum")) {
        readReward();
        // An empty list means that the reward's contents aren't known here yet. The row is shown
        // without icons until refreshData reads them again.
        if (rwdData.empty()) GlobalData::checkAndRequestRewardData(reward);
    }
    void readReward() { rwdData = rewardsOf(reward); }

    std::string productId;
    std::string reward;
    // hasRecNum counts the rewards claimed, canRecNum those earned so far, and totalRecNum those
    // the product can bring at most. The buttons are chosen by comparing the three.
    int totalRecNum, canRecNum, hasRecNum;
    std::vector<RewardEntry> rwdData;
    /// Hears which product's reward was claimed.
    std::function<void(const std::string& productId)> claimed;
};

/// The reward arrives whether or not the screen is still open.
class ItemGetRewardInfo : public LuaCommandBase {
public:
    ItemGetRewardInfo(const std::string& productId, std::function<void(const std::string&)> claimed)
        : LuaCommandBase("singlePay.receive"), claimed_(std::move(claimed)) {
        putParam("productId", productId);
    }

private:
    void onReply(const Dictionary& reply) override {
        // Shown before the callback runs and without help from the view, so the player sees the
        // reward even when the callback has no screen left to update.
        createTableFlyReward(reply.array("reward"));
        claimed_(reply.dictionary("infoDic").text("productId"));
    }

    std::function<void(const std::string&)> claimed_;
};

class OneRechargeCell : public TableViewCell {
public:
    static std::shared_ptr<OneRechargeCell> create();

    void refreshCell(const Row& row);
    void onButton1Click();
    /// Off until the list is drawn anew.
    void onButton2Click() {
        ui->m_Button2->setEnabled(false);
        std::make_shared<ItemGetRewardInfo>(productId_, claimed_)->send();
    }

    std::shared_ptr<OneRechargeCell_ui> ui;

private:
    std::string productId_;
    // The cell's own copy, so it stays usable when getDataBack clears rows_ and builds them anew.
    std::function<void(const std::string&)> claimed_;
    GrowingRow row_;
};

class OneRechargeView : public PopupBaseView {
public:
    static std::shared_ptr<OneRechargeView> create();

    void onEnter() override;
    void onHelpButtonClick() { YesNoDialog::show(getLang("9440132")); }
    Size cellSizeForTable(TableView*, int idx) const;

    std::shared_ptr<OneRechargeView_ui> ui;

private:
    void update() const;
    void getDataBack(const Dictionary& reply);
    void getRewardBack(const std::string& productId);
    void refreshData(const std::string& reward);
    void showList() { ui->updateTableViewDataSource<OneRechargeCell>(ui->m_listTableView, rows_); }

    std::vector<Row> rows_;
};

const ScreenRows screens{
    {"OneRechargeView",
     creates<&OneRechargeView::create>,
     {},
     Shown::Full,
     "left open: what was earned can be claimed after the event, too"},
};

std::shared_ptr<OneRechargeCell> OneRechargeCell::create() {
    auto cell = std::make_shared<OneRechargeCell>();
    if (!OneRechargeCell_ui::create(*cell)) return nullptr;
    cell->row_ = GrowingRow({cell->ui->m_bg1, cell->ui->m_bg2}, cell->ui->m_nameLabel);
    return cell;
}

// Sets every part again, visibility and enabled state included, because a cell may have shown
// another product before, or had its button switched off by a click.
void OneRechargeCell::refreshCell(const Row& row) {
    productId_ = row.productId;
    claimed_ = row.claimed;
    row_.growFor(row.rwdData.size(), kLine);
    ui->m_nameLabel->setString(getLang("9440107", LuaController::getDollarString("", row.productId)));
    // What is left, then the total: with 2 of 5 claimed the numbers are 3 and 5.
    ui->m_surplusLabel->setString(getLang("113070", row.totalRecNum - row.hasRecNum, row.totalRecNum));
    showRewardIcons(*ui->m_iconNode, row.rwdData, {.pitch = kLine});

    const bool canClaim = row.hasRecNum < row.canRecNum;
    // Buying is offered only when nothing waits to be claimed and more can still be earned. With
    // has 1, can 2, total 5 the claim button shows; after the claim, 2, 2, 5 brings the buy
    // button; at 5, 5, 5 the claim button returns, disabled and with its other title.
    const bool canBuy = row.hasRecNum == row.canRecNum && row.canRecNum < row.totalRecNum;
    ui->m_Button1->setVisible(canBuy);
    CCCommonUtilsForLua::setButtonTitle(ui->m_Button1, getLang("9440106"));
    ui->m_Button2->setVisible(!canBuy);
    ui->m_Button2->setEnabled(canClaim);
    CCCommonUtilsForLua::setButtonTitle(ui->m_Button2, getLang(canClaim ? "164234" : "164236"));
}

void OneRechargeCell::onButton1Click() {
    postEventLog(kLog, {{"type", 2}});
    packs().showLiBaoView("showGoldBuyPanel");
}

std::shared_ptr<OneRechargeView> OneRechargeView::create() {
    constexpr float kBelowMiddle = 60;
    auto view = std::make_shared<OneRechargeView>();
    if (!OneRechargeView_ui::create(*view)) return nullptr;
    postEventLog(kLog, {{"type", 1}});
    eventPictures::addAdvert(*view->ui->m_picNode, ActivityController::getActObj(kEvent), kBelowMiddle);
    return view;
}

void OneRechargeView::onEnter() {
    setTitleName(getLang("9440104"));
    // Observed before the request goes out, because the rows built from its reply may ask for
    // reward details that this has to hear of.
    CCSafeNotificationCenter::observe(this, MSG_GET_REWARD_DETAIL_BACK,
                                      [this](const Value& reward) { refreshData(reward.text()); });
    scheduleInScene([this](float) { update(); }, 1);
    // Fills in the time at once; the schedule alone would leave the label as it was for the first
    // second.
    update();
    request(this, "singlePay.info", {}, [this](const Dictionary& reply) { getDataBack(reply); });
}

void OneRechargeView::update() const {
    const ActivityObj event = ActivityController::getActObj(kEvent);
    if (event) ui->m_timeLeftLbl->setString(format_time(event.endTime() - getWorldTime()));
}

void OneRechargeView::getDataBack(const Dictionary& reply) {
    // The reply replaces the whole list, so entering the screen again doesn't double the rows.
    rows_.clear();
    for (const Dictionary& record : reply.array("singlePays").records()) {
        Row& row = rows_.emplace_back(record);
        row.claimed = tied(this, [this](const std::string& productId) { getRewardBack(productId); });
    }
    showList();
}

// Counts one claim locally instead of asking for the list again. An empty or unknown id changes
// nothing, and hasRecNum never passes canRecNum here.
void OneRechargeView::getRewardBack(const std::string& productId) {
    const auto row = std::ranges::find(rows_, productId, &Row::productId);
    // A newer record may count it already.
    if (productId.empty() || row == rows_.end() || row->hasRecNum >= row->canRecNum) return;
    ++row->hasRecNum;
    showList();
}

// Several products may share one reward, so the search goes on after the first match, and the list
// is drawn once at the end.
void OneRechargeView::refreshData(const std::string& reward) {
    bool isShown = false;
    for (Row& row : rows_) {
        if (row.reward != reward) continue;
        row.readReward();
        isShown = true;
    }
    if (isShown) showList();
}

Size OneRechargeView::cellSizeForTable(TableView*, int idx) const {
    constexpr float kWidth = 640, kHeight = 150;
    // Must follow what refreshCell draws. Two further lines, for example, make the cell 150 + 2 *
    // 84 = 318 high.
    const int lines = furtherIconLines(rows_[idx].rwdData.size());
    return {kWidth, kHeight + static_cast<float>(lines) * kLine};
}

}  // namespace
