// The treasure wheel of a VIP level. The day's first draw is free, the others cost more and more tickets.
#include <algorithm>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "VipTreasureBoxView_ui.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/generalTreasureBox/VipTreasureBoxNode.h"
#include "game/utility/gameConst.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/DayEnd.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/ToolController.h"

namespace {

constexpr Color3 kRed{236, 39, 0};

void tell(std::string_view text) {
    constexpr float kSeconds = 6;
    LuaController::flyHint("", "", getLang(text), {}, {}, kSeconds);
}

/// What somebody has won, in as many lines as it takes.
struct RecordLine {
    std::string text;
    float width = 0, height = 0;
};

// Serves both to measure a line and to draw it, so a cell's height fits its text. The height of 0
// lets the label grow with the wrapped lines.
std::shared_ptr<Label> createRecord(const std::string& text, float width) {
    constexpr float kFont = 22;
    auto label = Label::create(text, kFont);
    label->setDimensions({width, 0});
    label->setAlignment(HAlign::Left);
    return label;
}

class RewardRecordCell : public TableViewCell {
public:
    static std::shared_ptr<RewardRecordCell> create() { return std::make_shared<RewardRecordCell>(); }
    static Size sizeOf(const RecordLine& line) { return {line.width, line.height}; }
    void refreshCell(const RecordLine& line) {
        // The table uses its cells again for other lines, so the former label must go.
        removeAllChildren();
        const auto label = createRecord(line.text, line.width);
        label->setAnchorPoint(0, 0);
        addChild(label);
    }
};

}  // namespace

// Joins the controller's wheel to the panel. A click starts the light and sends the draw,
// kVipWheelDrawn passes the won slot to the panel, and drawEnded shows the prize and draws the
// wheel anew. While the light runs, an arriving wheel isn't drawn, since that would stop the turn.
class VipTreasureBoxView : public PopupBaseView {
public:
    static std::shared_ptr<VipTreasureBoxView> create(const Dictionary& data);

    void onEnter() override;
    void onCostClick();

    std::shared_ptr<VipTreasureBoxView_ui> ui;

private:
    static const std::optional<VipWheel>& wheel() { return vipWheels().getReawrdData(); }
    // Reads the wheel unchecked, so it may be called only after the wheel has arrived.
    static int tickets() { return ToolController::getToolInfoByIdForLua(wheel()->ticket).getCNT(); }

    void initPanelData();
    void initBtnData() const;
    void showCost() const;
    void showRecords();
    void update(float dt);

    void refreshRewardData();
    void drawEnded(bool isShown);

    VipTreasureBoxNode* panel_ = nullptr;
    int curVipIndex = 0, curVipLevel = 0;
    std::string title_;
    /// 0 until the wheel has arrived.
    double nextReset_ = 0;
};

namespace {

const ScreenRows screens{
    {"VipTreasureBoxView", creates<&VipTreasureBoxView::create>, {Dictionary()}, Shown::Full},
    {"VipTreasureBoxView.higher",
     creates<&VipTreasureBoxView::create>,
     {Dictionary{{"vipIndex", 8}, {"vipLevel", 4}}},
     Shown::Full},
};

}  // namespace

std::shared_ptr<VipTreasureBoxView> VipTreasureBoxView::create(const Dictionary& data) {
    constexpr float kOnTablets = 0.65f;
    auto view = std::make_shared<VipTreasureBoxView>();
    if (!VipTreasureBoxView_ui::create(*view)) return nullptr;
    // A ticket brings its own VIP level. Without one the player's level decides; at level 0 the first wheel is shown.
    view->curVipLevel = data.integer("vipLevel", GlobalDataCtr::getPlayerVipLevel());
    view->curVipIndex = data.integer("vipIndex", std::max(1, view->curVipLevel));
    view->title_ = data.text("vipDes");

    const VipTreasureBoxView_ui& ui = *view->ui;
    const auto panel = VipTreasureBoxNode::create();
    if (!panel) return nullptr;
    // m_nodeReward owns the panel as its child; this pointer is good for as long as it stays
    // there.
    view->panel_ = panel.get();
    ui.m_nodeReward->addChild(panel);
    if (CCCommonUtilsForLua::isIosAndroidPad()) ui.m_nodeReward->setScale(kOnTablets);
    ui.m_remainTime->setString("");
    return view;
}

void VipTreasureBoxView::onEnter() {
    constexpr float kTick = 0.1f;
    setTitleName(getLang(title_.empty() ? "164535" : title_));
    CCSafeNotificationCenter::observe(this, kVipWheelTold, [this] {
        // A wheel that arrives during a turn isn't lost: the controller holds it, and drawEnded
        // calls initPanelData when the light has come to rest.
        if (!panel_->isTurning()) initPanelData();
    });
    scheduleInScene([this](float dt) { update(dt); }, kTick);
    // Nobody buys tickets for a draw that is free by now.
    followDay(this, [this] { VipTreasureBoxController::initReward(curVipIndex); });
    VipTreasureBoxController::initReward(curVipIndex);
    CCSafeNotificationCenter::observe(this, kVipWheelDrawn, [this] { refreshRewardData(); });
}

void VipTreasureBoxView::initPanelData() {
    if (!wheel()) return;
    // A value other than 0 also tells onCostClick that the wheel is there.
    nextReset_ = GlobalData::endOfDay();
    panel_->initPanelData(wheel()->slots);
    initBtnData();
    showRecords();
}

void VipTreasureBoxView::initBtnData() const {
    const VipWheel& wheel = *VipTreasureBoxView::wheel();
    // The wheel of another level can be looked at, but neither drawn from nor shared.
    const bool isOther = wheel.vip != wheel.playersVip;
    const bool isEmpty = wheel.won() >= static_cast<int>(wheel.slots.size());
    const bool canDraw = !isOther && !isEmpty;
    // The own wheel can be shared once the free draw is used, or when nothing is left to win.
    panel_->setShareVisible(!isOther && (isEmpty || !wheel.isFree));
    ui->m_btnCost->setVisible(canDraw);
    ui->m_costGoldSign->setVisible(canDraw && !wheel.isFree);
    // A price stands beside the ticket's icon and has its own layout. What follows places a plain
    // text over the button's middle instead.
    if (canDraw && !wheel.isFree) return showCost();
    ui->m_costGoldTxt->setAlignment(HAlign::Center);
    ui->m_costGoldTxt->setPositionX(ui->m_btnCost->getPositionX());
    ui->m_costGoldTxt->setColor(canDraw ? colors::kWhite : kRed);
    // The cases in order: a free draw, the own wheel with nothing left, a wheel below the player's
    // level, and one above it.
    ui->m_costGoldTxt->setString(getLang(canDraw                        ? "164536"
                                         : !isOther                     ? "164540"
                                         : wheel.vip < wheel.playersVip ? "164595"
                                                                        : "164594"));
}

void VipTreasureBoxView::showCost() const {
    const VipWheel& wheel = *VipTreasureBoxView::wheel();
    const int held = tickets(), cost = wheel.nextCost();
    // Three tickets at a price of 5 show as "3/5" in red. The text must be set before the label is
    // placed, because the position depends on its width.
    ui->m_costGoldTxt->setString(std::to_string(held) + "/" + std::to_string(cost));
    ui->m_costGoldTxt->setColor(held >= cost ? colors::kWhite : kRed);
    // Right of the ticket.
    ui->m_costGoldTxt->setAlignment(HAlign::Left);
    // With the icon at 100 and 40 wide and a text 60 wide, this gives 100 + 20 + 30 = 150, so the
    // text begins at 120, where the icon ends.
    ui->m_costGoldTxt->setPositionX(ui->m_costGoldSign->getPositionX() +
                                    ui->m_costGoldSign->getContentSize().width / 2 +
                                    ui->m_costGoldTxt->getContentSize().width / 2);
    // This runs again after each draw, and icons would pile up without it.
    ui->m_costGoldSign->removeAllChildren();
    CCCommonUtilsForLua::createGoodsIcon(wheel.ticket, ui->m_costGoldSign, ui->m_costGoldSign->getContentSize());
    if (Node* ground = ui->m_costGoldSign->getChildByTag(GOODS_BG_TAG)) ground->setVisible(false);
}

void VipTreasureBoxView::showRecords() {
    constexpr float kApart = 6;
    const float width = ui->m_infoList->getViewSize().width;
    std::vector<RecordLine> lines;
    for (const VipRecord& record : vipWheels().getRewardRecordList()) {
        const std::string text =
            getLang("164539", record.name, CCCommonUtilsForLua::getNameById(record.itemId) + " X" + record.count);
        // The label is made only to learn how high the wrapped text gets; the cell makes its own
        // later.
        lines.push_back({text, width, createRecord(text, width)->getContentSize().height + kApart});
    }
    // The place counts from the list's end: whoever is there sees the newest one.
    const Vec2 offset = ui->m_infoList->getContentOffset();
    // Below 0 the content is higher than the view. This and the offset must be read before the new
    // lines replace the old ones. A list that wasn't long keeps the place that the new data gives
    // it.
    const bool isLong = ui->m_infoList->minContainerOffset().y < 0;
    ui->setTableViewDataSource<RewardRecordCell>(ui->m_infoList, std::move(lines));
    if (isLong) ui->m_infoList->setContentOffset(ui->m_infoList->limited(offset));
}

void VipTreasureBoxView::update(float dt) {
    constexpr float kCreep = 10;
    const double left = nextReset_ - getTimeStamp();
    // Before the first wheel nextReset_ is 0, so the time left is negative and no countdown shows.
    const bool isCounting = wheel() && wheel()->isDaily && left > 0;
    ui->m_remainTime->setString(isCounting ? getLang("164056", format_time(left)) : "");

    // The list shows by itself who won last.
    const Vec2 offset = ui->m_infoList->getContentOffset();
    // The list creeps by 10 units a second, about 1 in each tick. It holds still under the
    // player's finger and at its end, and the minimum below keeps the last step from going past
    // that end.
    if (ui->m_infoList->isDragging() || offset.y >= ui->m_infoList->maxContainerOffset().y) return;
    ui->m_infoList->setContentOffset(
        {offset.x, std::min(offset.y + kCreep * dt, ui->m_infoList->maxContainerOffset().y)});
}

void VipTreasureBoxView::onCostClick() {
    // No wheel has been drawn yet, and the lines below read it unchecked.
    if (nextReset_ == 0) return;
    if (getWorldTime() > GlobalDataCtr::getPlayerVipEndTime()) return tell("103053");
    if (curVipLevel < wheel()->vip) return tell("164579");
    // A free draw needs no tickets. Otherwise too few of them lead to the dialog for this item,
    // and nothing is sent.
    if (!wheel()->isFree && tickets() < wheel()->nextCost()) {
        openDialog("ItemGetMethodView", {wheel()->ticket});
        return;
    }
    // The next draw has another price.
    constexpr char kDraw[] = "draw of the VIP wheel";
    // Asked before the light starts, so a draw that is still unanswered can't be followed by a
    // second one.
    if (isAwaited(kDraw)) return tellAnswerAwaited();
    // Must come before the sending: it clears the old result and lists the slots left, among which
    // setTurnResult looks up the answer.
    panel_->startTurnPanel([this](bool isShown) { drawEnded(isShown); });
    // Stays off until drawEnded turns it on again.
    ui->m_btnCost->setEnabled(false);
    std::make_shared<VipTreasureUseItemCmd>()->send({.about = kDraw});
}

void VipTreasureBoxView::refreshRewardData() {
    // If the light is still running, this only sets its goal. The prize is shown later, through
    // drawEnded.
    panel_->setTurnResult(vipWheels().getCurTurnItemIndex());
    // An answer that came too late to be shown has changed the price.
    if (wheel() && !panel_->isTurning()) initBtnData();
}

void VipTreasureBoxView::drawEnded(bool isShown) {
    constexpr float kPause = 3;
    if (isShown) {
        vipWheels().showRewardTip();
        // The button stays off for three more seconds while the prize flies in.
        scheduleOnce(
            [this] {
                // A prize that was shown late: the next draw is under way.
                if (panel_->isTurning()) return;
                initBtnData();
                ui->m_btnCost->setEnabled(true);
            },
            kPause);
    } else {
        tell("E100168");
        // No answer came in time. The button works again, but onCostClick still checks whether the
        // old draw is awaited.
        ui->m_btnCost->setEnabled(true);
    }
    // Runs in both cases. It takes over whatever the controller has received during the turn and
    // sets the panel back to Idle at once.
    initPanelData();
}
