// The barter event: what the player uses of one kind of goods is counted, and each stage of that total brings a reward.
#include <algorithm>
#include <cmath>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "ResExchangeResBoxCell_ui.h"
#include "ResExchangeResCell_ui.h"
#include "ResExchangeResView_ui.h"
#include "engine/Label.h"
#include "game/controller/ActivityController.h"
#include "game/utility/EventPictures.h"
#include "game/utility/Particles.h"
#include "game/utility/RewardLines.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/RewardData.h"
#include "host/UIComponent.h"
#include "host/YesNoDialog.h"

namespace {

constexpr char kEvent[] = "57195";

// The distance between reward icons, and also the height that a further line of them adds to a
// row. The list's cell sizes and the stretched row backgrounds both use it, so they have to change
// together.
constexpr float kLine = 84;

/// What is counted: the time of speed-ups, or the pieces of one item.
struct Goods {
    // For type 1, `type2` picks a field of record 99040: a kind of 3 reads "k3". Otherwise `type2`
    // is itself the id of the record whose name is read.
    explicit Goods(const Dictionary& reply) : isTime(tonumber(reply["type"]) == 1) {
        const std::string kind = reply.text("type2");
        name = getLang(isTime ? fieldOf("99040", "k" + kind) : fieldOf(kind, "name"));
    }
    Goods() = default;

    bool isTime = false;
    std::string name;
};

struct Stage {
    // The numbers are those the server sends as `getAward`, so they can't be reordered.
    enum State : int { Ahead = 0, Reached = 1, Claimed = 2 };

    Stage(const Dictionary& record, double before)
        : stage(record.integer("stage")),
          stageValue(tonumber(record["stageValue"])),
          preStageValue(before),
          getAward(static_cast<int>(tonumber(record["getAward"]))),
          reward(record.text("reward")) {
        readReward();
        // No entries means the details can't be read yet, so they are asked for. The view's
        // refreshData reads them again when MSG_GET_REWARD_DETAIL_BACK names this reward.
        if (rwdData.empty()) GlobalData::checkAndRequestRewardData(reward);
    }
    void readReward() { rwdData = rewardsOf(reward); }

    int stage;
    /// The total at which it is reached, and that of the stage before it.
    double stageValue, preStageValue;
    // A plain int, so a number outside State is kept as it came: the strip then draws the chest
    // open, and the button in the list stays off.
    int getAward;
    std::string reward;
    std::vector<RewardEntry> rwdData;
};

// What a cell needs to draw itself, so that both tables can be fed from one list. Goods and total
// are repeated from the same reply in each entry.
struct StageEntry {
    Stage data;
    Goods goods;
    double sumNum;
    /// Claims the reward of a stage.
    std::function<void(int stage)> getRewardFun;
};

// Keeps the fraction, 5400 seconds being 1.5 hours; rounding is left to the caller.
double hours(double seconds) { return seconds / SEC_OF_HOUR; }

/// Claims a stage's reward, which arrives whether or not the screen is still open.
class RExGetRewardCMD : public LuaCommandBase {
public:
    RExGetRewardCMD(int stage, std::function<void()> claimed)
        : LuaCommandBase("goodsExchangeGoods.getAward"), claimed_(std::move(claimed)) {
        putParam("stage", stage);
    }

private:
    void onReply(const Dictionary& reply) override {
        // Without `rewardData` nothing was granted as far as the screen is concerned: no reward
        // flies and the stage keeps its state.
        if (!reply.has("rewardData")) return;
        createTableFlyReward(reply.array("rewardData"));
        claimed_();
    }

    std::function<void()> claimed_;
};

/// A stage in the strip: its chest, and how far it is from the one before.
class ResExchangeResBoxCell : public TableViewCell {
public:
    void refreshCell(const StageEntry& info);

    std::shared_ptr<ResExchangeResBoxCell_ui> ui;
};

/// A stage in the list: what it asks for, what it brings, and the button for that.
class ResExchangeResCell : public TableViewCell {
public:
    static std::shared_ptr<ResExchangeResCell> create();

    void refreshCell(const StageEntry& info);
    /// Off until the list is drawn anew.
    void onButton2Click() {
        ui->m_Button2->setEnabled(false);
        getRewardFun_(stage_);
    }

    std::shared_ptr<ResExchangeResCell_ui> ui;

private:
    GrowingRow row_;
    int stage_ = 0;
    std::function<void(int stage)> getRewardFun_;
};

class ResExchangeResView : public PopupBaseView {
public:
    static std::shared_ptr<ResExchangeResView> create();

    void onEnter() override;
    void onTipBtnClick() { YesNoDialog::show(getLang("9440559")); }
    Size cellSizeForTable(TableView* table, int idx) const;
    void tableCellTouched(TableView* table, TableViewCell* cell);

    std::shared_ptr<ResExchangeResView_ui> ui;

private:
    void getDataBack(const Dictionary& reply);
    void showTotal(double total);
    void showStages();
    void getRewardFun(int stage);
    void claimed(int stage);
    void refreshData(const std::string& reward);

    Goods goods_;
    std::vector<StageEntry> m_dataInfo;
};

const ScreenRows screens{{"ResExchangeResView", creates<&ResExchangeResView::create>, {}, Shown::Full}};

void ResExchangeResBoxCell::refreshCell(const StageEntry& info) {
    const Stage& stage = info.data;
    // Speed-up thresholds come in seconds and are shown in whole hours, rounded down; an item
    // count is shown as it is.
    ui->m_numLabel->setString(info.goods.isTime ? getLang("164335", numberText(std::floor(hours(stage.stageValue))))
                                                : CC_ITOA(stage.stageValue));
    const double step = stage.stageValue - stage.preStageValue;
    // The share of the way from the previous stage to this one. With stages at 100 and 300, a
    // total of 150 gives (150 - 100) / 200 = 0.25, while a total of 50 would be negative and is
    // raised to 0. Two stages with the same value do no harm: a total that reaches them takes the
    // first branch, and a smaller one divides to minus infinity, which also becomes 0.
    const double part = info.sumNum >= stage.stageValue ? 1 : std::max(0.0, (info.sumNum - stage.preStageValue) / step);
    ui->m_progress->setVisible(part > 0);
    ui->m_progress->setScaleX(static_cast<float>(part));

    const bool isClosed = stage.getAward == Stage::Ahead || stage.getAward == Stage::Reached;
    ui->m_closeBox->setVisible(isClosed);
    ui->m_openBox->setVisible(!isClosed);
    // The cell may be drawn again for another stage or state, so the old glow goes first;
    // otherwise glows would pile up or stay on a claimed chest.
    ui->m_particleNode->removeAllChildren();
    if (stage.getAward == Stage::Reached) addGlow(*ui->m_particleNode);
}

std::shared_ptr<ResExchangeResCell> ResExchangeResCell::create() {
    auto cell = std::make_shared<ResExchangeResCell>();
    if (!ResExchangeResCell_ui::create(*cell)) return nullptr;
    // Takes nodes of the layout, so it can't be built before the layout has filled `ui`.
    cell->row_ = GrowingRow({cell->ui->m_bg1, cell->ui->m_bg2}, cell->ui->m_nameLabel);
    return cell;
}

void ResExchangeResCell::refreshCell(const StageEntry& info) {
    const Stage& stage = info.data;
    // The click handler gets no entry of its own. It acts on the stage and callback stored here,
    // which must therefore change with each drawing.
    stage_ = stage.stage;
    getRewardFun_ = info.getRewardFun;
    ui->m_nameLabel->setString(info.goods.isTime
                                   ? getLang("9440182", decimals(hours(stage.stageValue), 0), info.goods.name)
                                   : getLang("9440183", CC_ITOA(stage.stageValue), info.goods.name));
    // Must match the height that cellSizeForTable gives for the same number of rewards.
    row_.growFor(stage.rwdData.size(), kLine);
    showRewardIcons(*ui->m_iconNode, stage.rwdData, {.pitch = kLine});
    // Drawing also undoes the switch-off made by a click, provided the stage is still Reached.
    ui->m_Button2->setEnabled(stage.getAward == Stage::Reached);
    CCCommonUtilsForLua::setButtonTitle(ui->m_Button2, getLang(stage.getAward == Stage::Claimed ? "140238" : "138029"));
}

std::shared_ptr<ResExchangeResView> ResExchangeResView::create() {
    constexpr float kBelowMiddle = 30;
    auto view = std::make_shared<ResExchangeResView>();
    if (!ResExchangeResView_ui::create(*view)) return nullptr;
    // Stands in until the reply comes; showTotal then writes the same text with the amount and the
    // name filled in.
    view->ui->m_desLabel->setString(getLang("9440181"));
    eventPictures::addAdvert(*view->ui->m_picNode, ActivityController::getActObj(kEvent), kBelowMiddle);
    return view;
}

void ResExchangeResView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    // Observed before the request goes out, because building the stages from the reply may ask for
    // reward details whose answer is awaited here.
    CCSafeNotificationCenter::observe(this, MSG_GET_REWARD_DETAIL_BACK,
                                      [this](const Value& reward) { refreshData(reward.text()); });
    request(this, "goodsExchangeGoods.openUi", {}, [this](const Dictionary& reply) { getDataBack(reply); });
}

void ResExchangeResView::getDataBack(const Dictionary& reply) {
    // Set before showTotal, which reads `goods_` to choose between hours and a plain count.
    goods_ = Goods(reply);
    const double total = tonumber(reply["sumNum"]);
    showTotal(total);
    m_dataInfo.clear();
    double before = 0;
    for (const Dictionary& record : reply.array("goods").records()) {
        m_dataInfo.push_back({Stage(record, before), goods_, total, [this](int stage) { getRewardFun(stage); }});
        // Chains the thresholds: stages at 100, 300 and 600 get 0, 100 and 300 as their previous
        // values. The records are used in the order they are sent; nothing here sorts them.
        before = m_dataInfo.back().data.stageValue;
    }
    showStages();
}

// A time is split into hours and minutes, and leftover seconds are dropped: 9000 gives 2 hours and
// 30 minutes, while 7250 gives just 2 hours, as its 50 seconds make no full minute.
void ResExchangeResView::showTotal(double total) {
    std::string amount = CC_ITOA(total);
    if (goods_.isTime) {
        const std::string full = numberText(std::floor(hours(total)));
        const double minutes = std::floor(std::fmod(total, SEC_OF_HOUR) / SEC_OF_MIN);
        amount = minutes > 0 ? getLang("9440337", full, numberText(minutes)) : getLang("164335", full);
    }
    ui->m_desLabel->setString(getLang("9440181", amount, goods_.name));
}

void ResExchangeResView::showStages() {
    ui->updateTableViewDataSource<ResExchangeResCell>(ui->m_listTableView, m_dataInfo);
    ui->updateTableViewDataSource<ResExchangeResBoxCell>(ui->m_boxListTableView, m_dataInfo);
}

void ResExchangeResView::getRewardFun(int stage) {
    // The callback that touches the view is tied to it, while the command shows the reward by
    // itself.
    std::make_shared<RExGetRewardCMD>(stage, tied(this, [this, stage] { claimed(stage); }))->send();
}

// Marks the stage in the data already held instead of asking the server again, then redraws both
// tables, since chest and button both depend on the state.
void ResExchangeResView::claimed(int stage) {
    for (StageEntry& entry : m_dataInfo) {
        if (entry.data.stage == stage) entry.data.getAward = Stage::Claimed;
    }
    showStages();
}

// Several stages may bring the same reward, so the search goes on after a match. The message can
// also concern a reward from elsewhere, in which case nothing is redrawn. The strip shows no
// rewards and is left as it is.
void ResExchangeResView::refreshData(const std::string& reward) {
    bool isShown = false;
    for (StageEntry& entry : m_dataInfo) {
        if (entry.data.reward != reward) continue;
        entry.data.readReward();
        isShown = true;
    }
    if (isShown) ui->updateTableViewDataSource<ResExchangeResCell>(ui->m_listTableView, m_dataInfo);
}

// A row grows with its icons: two further lines make it 150 + 2 * 84 = 318 high. `idx` must be a
// valid index into `m_dataInfo` for the list, whereas chests have a fixed size.
Size ResExchangeResView::cellSizeForTable(TableView* table, int idx) const {
    constexpr Size kBox{100, 100}, kRow{640, 150};
    if (table == ui->m_boxListTableView) return kBox;
    const int lines = furtherIconLines(m_dataInfo[idx].data.rwdData.size());
    return {kRow.width, kRow.height + static_cast<float>(lines) * kLine};
}

/// A chest in the strip brings its stage to the top of the list.
void ResExchangeResView::tableCellTouched(TableView* table, TableViewCell* cell) {
    if (table != ui->m_boxListTableView) return;
    TableView& list = *ui->m_listTableView;
    float above = 0;
    // Rows differ in height, so those above the target are added up one by one.
    for (int i = 0; i < cell->getIdx(); ++i) above += cellSizeForTable(&list, i).height;
    const float top = list.minContainerOffset().y;
    // The minimum offset shows the first row at the top, and adding the height above the target
    // moves that one there. With a minimum of -900 and two rows of 150 above, the offset becomes
    // -600. The inner limit stops at the end of the list for the last rows; the outer one keeps a
    // list shorter than its window at its top.
    list.setContentOffset({0, std::max(top, std::min(top + above, list.maxContainerOffset().y))});
}

}  // namespace
