// The event about buying gold every day: each day has a reward of its own, and claimed days open chests.
#include <algorithm>
#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "RechargeContinuousCell_ui.h"
#include "RechargeContinuousView_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/Particles.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/RewardData.h"
#include "host/YesNoDialog.h"

namespace {

// Shows the days of a recharge event as a list and up to three chests along a progress bar. The
// rows come from the everyday_recharge table, and the reply to continuePay.info adds how each
// stands. Days and chests share the Row type and the claim command; a claim's callback marks the
// row and passes the new number of claimed days to setProgress. Rows are held by shared pointers,
// so view, cells and open dialogs see the same status.
constexpr int kSlots = 3;

enum class Status { Closed, Claimable, Claimed };

/// A day, or a chest that so many claimed days open.
struct Row {
    Row(const std::string& rowId, const Dictionary& row)
        : id(rowId),
          isDay(row.text("type") == "1"),
          num(row.integer("num")),
          gold_count(row.number("gold_count", 1)),
          reward(row.text("reward")) {
        readReward();
        // The details come later, under the name of the reward, and refreshData reads them then.
        if (rwdData.empty()) GlobalData::checkAndRequestRewardData(reward);
    }
    void readReward() { rwdData = rewardsOf(reward); }
    // Overwrites only what the server tells; the fields read from the table stay as they are.
    void take(const Dictionary& progress) {
        goldCount = tonumber(progress["goldCount"]);
        const double told = tonumber(progress["status"]);
        // 1 is claimable and 2 claimed; any other number leaves the row closed, so an unknown
        // status can't be claimed.
        status = told == 1 ? Status::Claimable : told == 2 ? Status::Claimed : Status::Closed;
        isToday = tonumber(progress["isToday"]) == 1;
    }

    std::string id;
    bool isDay;
    int num;
    /// What must be bought on the day, in dollars.
    double gold_count;
    std::string reward;

    double goldCount = 0;
    Status status = Status::Closed;
    /// Nothing until the server has told it.
    std::optional<bool> isToday;
    std::vector<RewardEntry> rwdData;
};
using RowPtr = std::shared_ptr<Row>;

/// Hears the id of the row whose reward was claimed.
using Claimed = std::function<void(const std::string& id)>;

/// The reward arrives whether or not the screen is still open.
class RCGetRewardCMD : public LuaCommandBase {
public:
    RCGetRewardCMD(const std::string& row, Claimed claimed)
        : LuaCommandBase("continuePay.receive"), claimed_(std::move(claimed)) {
        putParam("productId", row);
    }

private:
    void onReply(const Dictionary& reply) override {
        const Dictionary claimed = reply.dictionary("infoDic");
        // A reply without a reward or without the row's id is dropped whole: nothing flies, and no
        // row is marked as claimed.
        if (!reply.has("reward") || !claimed.has("productId")) return;
        createTableFlyReward(reply.array("reward"));
        claimed_(claimed.text("productId"));
    }

    Claimed claimed_;
};

// The one gate for days and chests alike. It reads the status at the time of the click, so a row
// that is closed or already claimed sends nothing.
void getRewardFun(const Row& row, const Claimed& claimed) {
    if (row.status == Status::Claimable) std::make_shared<RCGetRewardCMD>(row.id, claimed)->send();
}

// What a cell needs for a day. The row is shared and not copied, so a change of status shows at
// the next drawing.
struct DayEntry {
    RowPtr row;
    Claimed claimed;
};

class RechargeContinuousCell : public TableViewCell {
public:
    void refreshCell(const DayEntry& day);
    /// Off until the list is drawn anew.
    void onGetButtonClick() {
        ui->m_getButton->setEnabled(false);
        getRewardFun(*row_, claimed_);
    }
    void onRechargeButtonClick() { packs().showLiBaoView("showGoldBuyPanel"); }

    std::shared_ptr<RechargeContinuousCell_ui> ui;

private:
    void showRewards() const;
    void showState() const;

    RowPtr row_;
    Claimed claimed_;
};

class RechargeContinuousView : public PopupBaseView {
public:
    static std::shared_ptr<RechargeContinuousView> create();

    void onEnter() override;
    void onBoxButton1Click() { touchBox(0); }
    void onBoxButton2Click() { touchBox(1); }
    void onBoxButton3Click() { touchBox(2); }
    void onHelpButtonClick() {
        // Names the first day's price as the example in the help text, or 1 when the table has no
        // days.
        YesNoDialog::show(getLang("9440044", days_.empty() ? "1" : numberText(days_.front()->gold_count)));
    }

    std::shared_ptr<RechargeContinuousView_ui> ui;

private:
    struct Slot {
        Node *node, *effect, *closed, *open;
        Label* label;
    };
    std::array<Slot, kSlots> slots() const;
    /// The first slots stay empty when there are fewer chests.
    std::size_t firstSlot() const { return kSlots - boxes_.size(); }

    void readRows();
    RowPtr find(const std::string& id) const;
    void getDataBack(const Dictionary& reply);
    void chooseToday();
    void setProgress(int claimed);
    void showBar(int claimed) const;
    void getRewardBack(const std::string& id);
    Claimed claimed() {
        return tied(this, [this](const std::string& id) { getRewardBack(id); });
    }
    void refreshData(const std::string& reward);
    void showDays();
    void touchBox(std::size_t slot);

    std::vector<RowPtr> days_, boxes_;
    /// The server has told how things stand.
    bool isKnown_ = false;
    int claimed_ = 0;
};

const ScreenRows screens{{"RechargeContinuousView", creates<&RechargeContinuousView::create>, {}, Shown::Full}};

void RechargeContinuousCell::refreshCell(const DayEntry& day) {
    row_ = day.row;
    claimed_ = day.claimed;
    showRewards();
    ui->m_desLabel->setString(getLang("9440043", row_->num, numberText(row_->gold_count)));
    showState();
}

void RechargeContinuousCell::showRewards() const {
    constexpr float kIcon = 80;
    struct Place {
        Node *node, *icon;
        Label* count;
    };
    // The cell has four places, so a fifth reward and those after it aren't shown. Unused places
    // are hidden each time, because the cell may have shown a day with more rewards before.
    const Place places[] = {{ui->m_Node1, ui->m_iconNode1, ui->m_Label1},
                            {ui->m_Node2, ui->m_iconNode2, ui->m_Label2},
                            {ui->m_Node3, ui->m_iconNode3, ui->m_Label3},
                            {ui->m_Node4, ui->m_iconNode4, ui->m_Label4}};
    std::size_t i = 0;
    for (const Place& place : places) {
        const bool isUsed = i < row_->rwdData.size();
        place.node->setVisible(isUsed);
        if (isUsed) {
            LibaoCommonFunc::createRewardItemTouchNode(
                row_->rwdData[i], {.iconNode = place.icon, .iconSize = kIcon, .numLabel = place.count});
        }
        ++i;
    }
}

void RechargeContinuousCell::showState() const {
    // A day of which it isn't known whether it is today is treated as another day.
    const bool isClosed = row_->status == Status::Closed, isToday = row_->isToday.value_or(false);
    // A closed day that isn't today shows neither progress nor button. Today, while closed, shows
    // progress and the buy button; a claimable or claimed day shows progress and the claim button.
    ui->m_progressLabel->setVisible(!isClosed || isToday);
    ui->m_progressLabel->setString(numberText(row_->goldCount) + "/" + numberText(row_->gold_count));
    // Green once the day's amount is reached: 5 bought of 5 is green, 4 of 5 red.
    ui->m_progressLabel->setColor(row_->goldCount >= row_->gold_count ? Color3{0, 215, 0} : Color3{215, 0, 0});
    ui->m_rechargeButton->setVisible(isClosed && isToday);
    CCCommonUtilsForLua::setButtonTitle(ui->m_rechargeButton, getLang("111910"));
    ui->m_getButton->setVisible(!isClosed);
    // Also undoes what onGetButtonClick switched off, if the day can still be claimed.
    ui->m_getButton->setEnabled(row_->status == Status::Claimable);
    CCCommonUtilsForLua::setButtonTitle(ui->m_getButton,
                                        getLang(row_->status == Status::Claimable ? "138029" : "140238"));
}

std::shared_ptr<RechargeContinuousView> RechargeContinuousView::create() {
    auto view = std::make_shared<RechargeContinuousView>();
    if (!RechargeContinuousView_ui::create(*view)) return nullptr;
    view->ui->m_detailLabel->setString(getLang("9440042"));
    // The bar stays empty until setProgress has real numbers.
    view->ui->m_progressSprite->setScaleX(0);
    view->readRows();
    return view;
}

// Appends without clearing, so it may run only once for a view; create does that.
void RechargeContinuousView::readRows() {
    for (const auto& [id, row] : getGroupByKey("everyday_recharge").records()) {
        const auto entry = std::make_shared<Row>(id, row);
        (entry->isDay ? days_ : boxes_).push_back(entry);
    }
    for (auto* rows : {&days_, &boxes_})
        std::stable_sort(rows->begin(), rows->end(), [](const RowPtr& a, const RowPtr& b) { return a->num < b->num; });
    // Keeps the three chests that need the fewest days. More would make firstSlot, an unsigned
    // difference, wrap around.
    if (boxes_.size() > kSlots) boxes_.resize(kSlots);
}

void RechargeContinuousView::onEnter() {
    setTitleName(getLang("9440041"));
    CCSafeNotificationCenter::observe(this, MSG_GET_REWARD_DETAIL_BACK,
                                      [this](const Value& reward) { refreshData(reward.text()); });
    request(this, "continuePay.info", {}, [this](const Dictionary& reply) { getDataBack(reply); });
}

RowPtr RechargeContinuousView::find(const std::string& id) const {
    for (const auto* rows : {&days_, &boxes_}) {
        for (const RowPtr& row : *rows) {
            if (row->id == id) return row;
        }
    }
    // The server may name a row that the table doesn't have, or a chest that was cut off, so
    // callers have to check for null.
    return nullptr;
}

void RechargeContinuousView::getDataBack(const Dictionary& reply) {
    const Array progress = reply.array("continuePays");
    // Counted from nothing at each reply, so it replaces the earlier total instead of adding to
    // it.
    int claimed = 0;
    for (const Dictionary& entry : progress.records()) {
        const RowPtr row = find(entry.text("productId"));
        if (!row) continue;
        row->take(entry);
        if (row->isDay && row->status == Status::Claimed) ++claimed;
    }
    // An empty reply means that no day has been begun, which makes the first one today.
    if (progress.empty() && !days_.empty()) days_.front()->isToday = true;
    chooseToday();
    // Set before anything is drawn. Until then chests ignore touches, and refreshData draws
    // nothing.
    isKnown_ = true;
    showDays();
    setProgress(claimed);
}

/// Without a day that is marked as today, it is the first one that the server has not told of.
void RechargeContinuousView::chooseToday() {
    for (const RowPtr& day : days_) {
        if (!day->isToday) day->isToday = true;
        // By here the day has a value, as the line before fills in a lacking one. Days told as not
        // being today are passed over: with false, false and nothing told, the third becomes
        // today.
        if (*day->isToday) return;
    }
}

void RechargeContinuousView::showDays() {
    std::vector<DayEntry> entries;
    for (const RowPtr& day : days_) entries.push_back({day, claimed()});
    ui->updateTableViewDataSource<RechargeContinuousCell>(ui->m_listTableView, entries);
}

std::array<RechargeContinuousView::Slot, kSlots> RechargeContinuousView::slots() const {
    return {{{ui->m_boxNode1, ui->m_effectNode1, ui->m_closeSprite1, ui->m_openSprite1, ui->m_boxLabel1},
             {ui->m_boxNode2, ui->m_effectNode2, ui->m_closeSprite2, ui->m_openSprite2, ui->m_boxLabel2},
             {ui->m_boxNode3, ui->m_effectNode3, ui->m_closeSprite3, ui->m_openSprite3, ui->m_boxLabel3}}};
}

// Stores the number of claimed days and redraws chests and bar from it. Runs after a chest is
// claimed, too, with an unchanged number, so that the chest is drawn open.
void RechargeContinuousView::setProgress(int claimed) {
    constexpr float kWidth = 500;
    claimed_ = claimed;
    // Hides all three first, because the loop below reaches only the slots that have a chest.
    for (const Slot& slot : slots()) slot.node->setVisible(false);
    for (std::size_t i = 0; i < boxes_.size(); ++i) {
        Row& box = *boxes_[i];
        // With two chests firstSlot is 1, so they take the second and third slot, at x 250 and
        // 500.
        const Slot slot = slots()[firstSlot() + i];
        if (claimed > box.num && box.status == Status::Closed) box.status = Status::Claimable;
        slot.node->setVisible(true);
        slot.node->setPositionX(kWidth / static_cast<float>(boxes_.size()) * static_cast<float>(i + 1));
        // The first number stops at the chest's own: 9 claimed days on a chest for 7 read 7/7.
        slot.label->setString(std::to_string(std::min(claimed, box.num)) + "/" + std::to_string(box.num));
        slot.closed->setVisible(box.status != Status::Claimed);
        slot.open->setVisible(box.status == Status::Claimed);
        // Particles from the last call would otherwise pile up, or go on shining on a claimed
        // chest.
        slot.effect->removeAllChildren();
        if (box.status == Status::Claimable) addParticles(*slot.effect, "LimitChestUI_", 3);
    }
    showBar(claimed);
}

/// Each chest stands at the end of an equal part of the bar.
void RechargeContinuousView::showBar(int claimed) const {
    float part = 0;
    int mark = 0;
    const auto count = static_cast<float>(boxes_.size());
    for (const RowPtr& box : boxes_) {
        // With chests at 3 and 7 days and 5 claimed, the first gives 0.5 and the second (5 - 3) /
        // (7 - 3) / 2 = 0.25, so the bar stands at 0.75. The division can't be by zero, as claimed
        // lies above mark and below num there.
        if (claimed >= box->num) part += 1 / count;
        else if (claimed > mark)
            part += static_cast<float>(claimed - mark) / static_cast<float>(box->num - mark) / count;
        mark = box->num;
    }
    ui->m_progressSprite->setScaleX(std::min(part, 1.0F));
}

void RechargeContinuousView::getRewardBack(const std::string& id) {
    const RowPtr row = find(id);
    // A newer info reply may have marked the row already; counting it again would put the progress
    // one day too high.
    if (!row || row->status == Status::Claimed) return;
    // Marked before anything is drawn, since the list and the chests both read the status.
    row->status = Status::Claimed;
    if (row->isDay) showDays();
    // Only days move the bar; a claimed chest leaves the number alone.
    setProgress(claimed_ + (row->isDay ? 1 : 0));
}

void RechargeContinuousView::refreshData(const std::string& reward) {
    bool isShown = false;
    for (const auto* rows : {&days_, &boxes_}) {
        for (const RowPtr& row : *rows) {
            if (row->reward != reward) continue;
            row->readReward();
            // Chests don't ask for a redraw, because their contents aren't on the screen; touchBox
            // fetches them when the dialog opens.
            isShown = isShown || row->isDay;
        }
    }
    if (isShown && isKnown_) showDays();
}

void RechargeContinuousView::touchBox(std::size_t slot) {
    // Slots before firstSlot have no chest, and the subtraction below would wrap around for them.
    if (!isKnown_ || slot < firstSlot()) return;
    const RowPtr box = boxes_[slot - firstSlot()];
    const char* const button = box->status == Status::Claimable ? "138029"
                               : box->status == Status::Claimed ? "140238"
                                                                : "101274";
    // Holds the row itself and not its index. The status is checked again when the button is
    // pressed, so the dialog of a closed chest sends no claim while it stays closed.
    const std::function<void()> claim = tied(this, [this, box] { getRewardFun(*box, claimed()); });
    openDialog("RewardListShowView", {Dictionary{{"reward", GlobalData::getCachedRewardData(box->reward)},
                                                 {"titleName", getLang("9440161")},
                                                 {"btnName", getLang(button)},
                                                 {"callBack", callback(claim)}}});
}

}  // namespace
