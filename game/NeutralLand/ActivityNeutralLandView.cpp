// The page of the neutral land's event: where the cycle stands, what the player carries, the lands with the way there,
// and the way home.
#include "ActivityNeutralLandView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/NeutralLand/ActivityNeutralKingdomCell.h"
#include "game/NeutralLand/NeutralLandManager.h"
#include "game/utility/ActivityDetailBase.h"
#include "game/utility/ActivityScrollLabelwidget.h"
#include "game/utility/ActivityShowCell.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/NeutralLandValues.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"
#include "host/ServerInfo.h"
#include "host/TipsEventController.h"
#include "host/ZKHyperlinkText.h"

namespace {

/// A reply, with its parameters: the neutral lands.
constexpr Notification kNeutralLandsTold{"activity_neutral_kingdome_info"};

// The reply goes out as a notification, so the command holds no pointer to the page that sent it.
class ActivityNeutralKingdomCmd : public LuaCommandBase {
public:
    ActivityNeutralKingdomCmd() : LuaCommandBase("neutral.worldinfo.list") {}

private:
    void onReply(const Dictionary& reply) override {
        CCSafeNotificationCenter::postNotification(kNeutralLandsTold, reply);
    }
};

}  // namespace

// create() settles the phase once and fills what doesn't move; onEnter() then starts the clock and
// listens for the lands. The request for the lands leaves in changeState(), before the observer is
// there, so a reply is shown only if it comes after onEnter().
class ActivityNeutralLandView : public ActivityDetailBase, public ActivityShowCellViewDelegate {
public:
    using ActivityDetailBase::ActivityDetailBase;

    static std::shared_ptr<ActivityDetailBase> create(const std::string& id);

    void callHelp() override { LuaController::showFAQ("45255"); }
    NodePtr createAd(Size area) const override;
    int cellCount(const ActivityShowCellView&) const override { return static_cast<int>(rewards_.size()); }
    NodePtr createCellAtIdx(const ActivityShowCellView&, int idx) const override {
        constexpr int kSheets = 6;
        CCLoadSprite::doResourceByCommonIndex(kSheets, true);
        const std::string item = rewards_[idx].text();
        const int color = Value(fieldOf(item, "color")).integer();
        return createRewardCell(item, CCCommonUtilsForLua::getToolBgByColor(color));
    }

    void onClickBtn();
    void onKingdomClick() { openDialog("WorldMineListView"); }
    void onRewardClick();
    void onTipBtnClick() { openDialog("TipsLongPopupView", {getLang("165159"), getLang("165158")}); }

    void onEnter() override;

    std::shared_ptr<ActivityNeutralLandView_ui> ui;

private:
    void changeState(NeutralLandState state);
    void showLoad();
    void showLands(const Dictionary& reply);
    void describe();
    void onEnterFrame();

    /// The cycle's phase that the page shows, and when the event ended by then. Neither follows a later one.
    NeutralLandState m_nowState = NeutralLandInit;
    double end_ = 0;
    std::string m_stateText;
    /// The phase line as it is shown now.
    std::string shownLine_;
    Array rewards_;
};

namespace {

const ActivityDetailPage page("57131", ActivityNeutralLandView::create);
const ScreenRows screens{
    {"ActivityNeutralLandView", creates<&ActivityNeutralLandView::create>, {"57131"}, Shown::Node}};

}  // namespace

/// Whoever is there finds the way home here, even when the event is over.
std::shared_ptr<ActivityDetailBase> ActivityNeutralLandView::create(const std::string& id) {
    auto page = std::make_shared<ActivityNeutralLandView>(id);
    const ActivityEventObj event = page->getObj();
    const bool isThere = GlobalData::isOnNeutralServer();
    // A missing event counts as ended: with 0 as its end it isn't running, and the page then opens
    // only for a player who is on a neutral server.
    page->end_ = event ? event.endTime() : 0;
    const bool isRunning = page->end_ > getWorldTime();
    if ((!isRunning && !isThere) || !ActivityNeutralLandView_ui::create(*page)) return nullptr;
    page->setShowHelpBtn(true);
    auto& ui = *page->ui;
    ui.m_btn->setVisible(isThere);
    // Filled before changeState(), as an idle phase builds the strip from rewards_ at once.
    page->rewards_ = neutralLandValues::rewards();
    page->changeState(ActivityController::neutralState());
    return page;
}

// The page has three looks. Idle shows rank, load limit, description and rewards; carrying shows
// the load and its bonus along with the lands; the other phases show the lands without those two
// lines.
void ActivityNeutralLandView::changeState(NeutralLandState state) {
    m_nowState = state;
    // This rests on the order of the enum: whatever lies below NeutralLandPreFight counts as idle.
    const bool isIdle = state < NeutralLandPreFight, isHarvest = state == NeutralLandCarry;
    for (Node* node : {static_cast<Node*>(ui->txt_myCarry), static_cast<Node*>(ui->txt_kingdomCarry)})
        node->setVisible(isIdle || isHarvest);
    ui->m_tipBtn->setVisible(isHarvest);
    // Without those lines the phase stands in their middle.
    constexpr float kOverLines = 503, kAlone = 486;
    // Idle gets kAlone although the two lines show, which makes no difference, since its phase
    // text is empty and nothing is added to the node.
    ui->m_stateNode->setPositionY(isHarvest ? kOverLines : kAlone);
    ui->m_listNode->setVisible(isIdle);
    ui->m_jumpNode->setVisible(isIdle);
    ui->m_kingdomListNode->setVisible(!isIdle);
    m_stateText.clear();
    if (state == NeutralLandPreFight) m_stateText = getLang("165164", getLang("165150"), getLang("165146"));
    if (state == NeutralLandFight) m_stateText = getLang("165144", getLang("165146"));
    if (state == NeutralLandPreCarry) m_stateText = getLang("165164", getLang("165151"), getLang("165145"));
    if (state == NeutralLandCarry) m_stateText = getLang("165144", getLang("165145"));
    if (isIdle) describe();
    if (isHarvest) showLoad();
    if (!isIdle) std::make_shared<ActivityNeutralKingdomCmd>()->send();
}

NodePtr ActivityNeutralLandView::createAd(Size area) const {
    constexpr float kBelow = 100;
    const NodePtr picture = ActivityDetailBase::createAd(area);
    if (!picture) return nullptr;
    // From the corner as anchor the shift is 100 down, whatever the picture's size.
    picture->setAnchorPoint(0, 0);
    picture->setPosition(0, -kBelow);
    return picture;
}

void ActivityNeutralLandView::showLoad() {
    // One bonus serves both lines: at 20, loadLimit() reckons with 100 + 20 percent and the second
    // line names the 20.
    const double bonus = neutralLandValues::totalAdd();
    ui->txt_myCarry->setString(getLang(
        "165153", CC_ITOA_K(neutralLandValues::carry()) + "/" + CC_ITOA_K(NeutralLandManager::loadLimit(bonus))));
    ui->txt_kingdomCarry->setString(getLang("165154", CC_ITOA_1(bonus) + "%"));
}

void ActivityNeutralLandView::showLands(const Dictionary& reply) {
    CCLoadSprite::loadDynamicResourceByName("NeutralKing");
    ui->updateTableViewDataSource<ActivityNeutralKingdomCell>(ui->m_stepList, readNeutralLands(reply));
}

void ActivityNeutralLandView::describe() {
    // A rank of 0 or less means no place, and text 150290 stands in for the number.
    const int rank = neutralLandValues::myRank();
    ui->txt_myCarry->setString(getLang("165438", rank > 0 ? std::to_string(rank) : getLang("150290")));
    ui->txt_kingdomCarry->setString(getLang("165153", CC_ITOA_K(neutralLandValues::loadLimit())));
    ui->m_listNode->removeAllChildren();
    ui->m_listNode->addChild(
        ActivityScrollLabelwidget::create(getLang("165148"), ui->m_listNode->getContentSize(), HAlign::Left));
    ui->m_jumpNode->removeAllChildren();
    // The strip takes the page as its delegate: reloadData() asks cellCount() and
    // createCellAtIdx() for the rewards. Without a strip the node stays empty.
    if (const auto strip = ActivityShowCellView::create(*this)) {
        strip->setTitle(getLang("165444"));
        strip->reloadData();
        ui->m_jumpNode->addChild(strip);
    }
}

void ActivityNeutralLandView::onEnter() {
    constexpr float kOften = 0.5f;
    // Raised here and lowered at the exit, so the two have to stay a pair.
    TipsEventController::setNeutralActivityCanOpen(true);
    atExit([] { TipsEventController::setNeutralActivityCanOpen(false); });
    // Called once by hand, so that the line doesn't wait half a second for the first tick.
    onEnterFrame();
    scheduleInScene([this](float) { onEnterFrame(); }, kOften);
    CCSafeNotificationCenter::observe(this, kNeutralLandsTold,
                                      [this](const Value& reply) { showLands(reply.dictionary()); });
}

void ActivityNeutralLandView::onEnterFrame() {
    constexpr float kWidth = 500;
    const double left = end_ - getWorldTime();
    std::string line;
    if (!m_stateText.empty()) line = "<s 18><c fdf2c0ff>" + m_stateText;
    // Once the time has run out the phase stands alone, without a countdown. For a fight with 90
    // seconds left the line is the phase, the 90 seconds as format_time() writes them, and text
    // 165147.
    if (!line.empty() && left > 0) {
        line += " <c 00cf00ff>" + format_time(left);
        if (m_nowState == NeutralLandFight || m_nowState == NeutralLandCarry)
            line += " <c fdf2c0ff>" + getLang("165147");
    }
    // The tick comes twice a second, and the text is built anew only when it reads differently.
    // shownLine_ starts empty, so an idle page stops here.
    if (line == shownLine_) return;
    shownLine_ = line;
    ui->m_stateNode->removeAllChildren();
    if (line.empty()) return;
    const NodePtr text = ZKHyperlinkText::create(line, kWidth, true);
    // Hung by the middle of its top edge, so a text that wraps at 500 grows downward.
    text->setAnchorPoint(0.5f, 1);
    ui->m_stateNode->addChild(text);
}

void ActivityNeutralLandView::onClickBtn() {
    // Checked at the tap as well, since the player may have gone home after create() settled
    // whether the button shows.
    if (!GlobalData::playerInfo().isAwayFromHome()) return;
    NeutralLandManager::askToGoHome();
}

void ActivityNeutralLandView::onRewardClick() {
    // The last popup is closed before the new view opens, so that the new one can't be the last
    // and be closed instead.
    PopupViewController::removeLastPopupView();
    openFull("WorldMineRankView", {}, {.needLayout = true});
}
