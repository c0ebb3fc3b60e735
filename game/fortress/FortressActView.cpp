// The expedition under way: the two kingdoms, the milestones that the player and his alliance reach, the thrones, and
// how points are earned.
#include <algorithm>
#include <optional>
#include <tuple>
#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Display.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "FortressActPointCell_ui.h"
#include "FortressView_new_ui.h"
#include "game/controller/UiCompoentControoller.h"
#include "game/fortress/ExpeditionIcon.h"
#include "game/fortress/FortressNotifications.h"
#include "game/fortress/FortressParts.h"
#include "game/fortress/FortressProView.h"
#include "game/utility/navigation.h"
#include "host/AllianceManager.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/ExpeditionValues.h"
#include "host/FunBuildController.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/UIComponent.h"
#include "host/WorldController.h"
#include "host/ZKHyperlinkText.h"

namespace {

// A row of the ways takes kRow of height, placeAfter leaves kGap between neighbours, and the text
// of the player's rank has to end at the x of kBeforeButton.
constexpr float kRow = 50, kGap = 5, kBeforeButton = 434;
constexpr char kOutOfPlace[] = "5,000+";

// Reads the width that the left neighbour has at this moment, so that one needs its text and its
// place first, and a chain of labels is laid from left to right. A neighbour at x 100 that is 60
// wide puts the node at 165.
void placeAfter(Node* node, const Node* before) {
    node->setPositionX(before->getPosition().x + before->getContentSize().width + kGap);
}

/// A way to earn points, with the way there.
class FortressActPointCell : public Node {
public:
    // Gives null when the layout can't be built, and refreshView then leaves the way out. The id
    // is a key of configuration; the target read here waits in target_ until the button is
    // pressed.
    static NodePtr create(const std::string& id) {
        auto cell = std::make_shared<FortressActPointCell>();
        if (!FortressActPointCell_ui::create(*cell)) return nullptr;
        const auto field = [&](const char* name) { return fieldOf(id, name); };
        cell->ui->m_nameLabel->setString(getLang(field("name")));
        const std::string points = field("points");
        // A way without points leaves the label as the layout has it. A "show" of "1" puts a plus
        // before the points, and any other value a minus.
        if (!points.empty())
            cell->ui->m_scoreLabel->setString((field("show") == "1" ? "+ " : "- ") + CC_CMDITOA(points));
        cell->target_ = {field("gotype"), field("go")};
        return cell;
    }
    void onClickBtn() {
        // The pair is copied before the popups close, because the view that holds this cell goes
        // with them and target_ may go too.
        const auto [type, id] = target_;
        PopupViewController::removeAllPopupView();
        jumpToTarget(type, id);
    }

    std::shared_ptr<FortressActPointCell_ui> ui;

private:
    std::pair<std::string, std::string> target_;
};

// Draws what the expedition controller holds and keeps no points of its own. Creation asks the
// server for news and builds the milestone strips; entering the scene draws the page and starts
// listening. A notification about points redraws everything, while one about a claimed reward
// redraws just the player's part or the alliance's. The strips outlive such redraws until the
// stage or the castle changes.
class FortressActView : public PopupBaseView {
public:
    static std::shared_ptr<FortressActView> create();
    void onEnter() override;
    void onExit() override;
    // Takes the touch just when it begins on the area that leads to the rank rewards. onTap checks
    // the place once more, as the finger may have moved off it.
    bool onTouchBegan(float x, float y) override { return ui->m_btnTouchNode->isPointInside({x, y}); }
    void onTap(float x, float y) override {
        if (ui->m_btnTouchNode->isPointInside({x, y})) openFull("FortressRankRwdView");
    }

    void onHelpBtnClick() { LuaController::showFAQ("45262"); }
    void onClickJoinAllBtn() { AllianceManager::openJoinAllianceView(); }
    void onClickGotoBtn();
    void onTipsClick();

    std::shared_ptr<FortressView_new_ui> ui;

private:
    void refreshView();
    void buildStrips();
    void stack(float waysHeight);
    void refreshMyProNode();
    void showThrones();
    void refreshAllProNode();

    /// What the boxes go by: the stage and the castle's level with its honour.
    std::optional<std::tuple<int, int, int>> builtFor_;
    // Null when no strip could be made for that kind of milestone. stack closes the gap then, and
    // creation fails when both are null.
    std::shared_ptr<FortressProView> ownStrip_, allianceStrip_;
};

const ScreenRows screens{{"FortressActView", creates<&FortressActView::create>, {}, Shown::Full}};

}  // namespace

// Gives null when the layout fails or when neither strip can be built, so a page without any
// milestones doesn't open.
std::shared_ptr<FortressActView> FortressActView::create() {
    CCLoadSprite::loadDynamicResourceByName("fortress_face");
    auto view = std::make_shared<FortressActView>();
    if (!FortressView_new_ui::create(*view)) return nullptr;
    fortressParts::coverGround(*view->ui);
    view->ui->m_titleTxt->setString(getLang("170947"));
    view->ui->m_noticeLabel->setString(getLang("170900"));
    fortressParts::addGifts(*view->ui->m_nodeTop, {320, 170});
    // The answer comes later and reaches the view as kFortressPoints. Until then the page shows
    // what the controller already knows.
    FortressController::startGetPointData();
    view->buildStrips();
    if (!view->ownStrip_ && !view->allianceStrip_) return nullptr;
    // The list lies above this layer, and its button takes the touches.
    view->setFollowsChildTouches(true);
    // No ways are listed yet, so their section stays hidden until refreshView has counted the
    // rows.
    view->stack(0);
    return view;
}

void FortressActView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    refreshView();
    // The remaining time is renewed each second by itself, without rebuilding the rest of the
    // page.
    scheduleInScene([this](float) { fortressParts::showTimeLeft(*ui); }, 1);
    CCSafeNotificationCenter::observe(this, kFortressPoints, [this] { refreshView(); });
    CCSafeNotificationCenter::observe(this, kFortressMyReward, [this] { refreshMyProNode(); });
    CCSafeNotificationCenter::observe(this, kFortressAllReward, [this] { refreshAllProNode(); });
}

void FortressActView::onExit() {
    // The main screen's entry glows while a reward waits.
    const auto icon = findHudIcon<ExpeditionIcon>();
    // The icon can be missing from the main screen, and it is drawn anew just while the expedition
    // has an entry there.
    if (icon && ExpeditionIcon::check_17_WK_State()) icon->reset_17_WK_Node();
}

// Safe to repeat: the old rows go before new ones are added. With a stage that configuration
// doesn't know, the list of ways stays empty and the other sections keep their last state.
void FortressActView::refreshView() {
    fortressParts::showTimeLeft(*ui);
    ui->m_pointNode->removeAllChildren();
    const FortressStageData* stage = expedition().getCurStageData();
    if (!stage) return;
    float height = 0;
    for (const std::string& way : stage->getEarnPointWayIds()) {
        const NodePtr row = FortressActPointCell::create(way);
        if (!row) continue;
        // The height grows before the row is placed, so rows hang below m_pointNode: three of them
        // stand at -50, -100 and -150, and 150 goes to stack. A row that couldn't be made takes no
        // space.
        height += kRow;
        row->setPosition(0, -height);
        ui->m_pointNode->addChild(row);
    }
    ui->m_subTitleLabel->setString(getLang("170906"));
    // The strips come before stack, which looks at whether they exist to find the height of their
    // sections.
    buildStrips();
    stack(height);
    fortressParts::showKingdoms(*ui, CCCommonUtilsForLua::getCountryIconByName);
    refreshMyProNode();
    refreshAllProNode();
}

// Milestones are chosen by these three values, so the strips are built anew just when one of them
// changes. builtFor_ starts empty, which makes the first call build in any case.
void FortressActView::buildStrips() {
    const std::tuple now{expedition().getCurStage(), FunBuildController::getMainCityLv(),
                         FunBuildController::getMainCityHonorLv()};
    if (builtFor_ == now) return;
    builtFor_ = now;
    // The result is stored even when it is null, so that the member doesn't hold on to a strip
    // already taken off the page.
    const auto build = [](Node* place, FortressMilestone::Type type) {
        place->removeAllChildren();
        const auto strip = FortressProView::create(expedition().getPointArrayByType(type));
        if (strip) place->addChild(strip);
        return strip;
    };
    ownStrip_ = build(ui->m_mountNode, FortressMilestone::kPersonal);
    allianceStrip_ = build(ui->m_allMountNode, FortressMilestone::kAlliance);
}

/// Lays the sections one over the other, from the ways at the foot to the match.
void FortressActView::stack(float waysHeight) {
    // Visibility is settled first, since the loop below gives hidden sections no room.
    const bool isBattle = expedition().getCurStage() == FortressController::kThroneBattle;
    ui->m_gotoNode->setVisible(isBattle);
    ui->m_nodePersonOccupy->setVisible(isBattle);
    ui->m_waysNode->setVisible(waysHeight > 0);
    // onClickGotoBtn turns the button off after a tap; the next layout makes it usable again.
    ui->m_gotoBtn->setEnabled(true);
    CCCommonUtilsForLua::setButtonTitle(ui->m_gotoBtn,
                                        getLang(CCCommonUtilsForLua::isKuaFuWangZhan() ? "132169" : "170107"));

    const Size area = ui->m_listNode->getContentSize();
    // Everything is measured from the foot up. With 150 of ways outside the throne battle, top is
    // 5 + 150 = 155, and the rows that hang from there reach down to 5.
    float top = (isBattle ? ui->m_gotoNode->getContentSize().height : kGap) + waysHeight;
    ui->m_pointNode->setPosition(0, top);
    // The order runs from the lowest section to the highest; to move a section on the page, move
    // it here.
    for (Node* section : {ui->m_waysNode, ui->m_nodeGuild, ui->m_nodePerson, ui->m_nodePersonOccupy, ui->m_nodeTop}) {
        if (!section->isVisible()) continue;
        // The boxes stand at the foot of their section; without any, the next one moves up there.
        const bool lacksBoxes =
            (section == ui->m_nodePerson && !ownStrip_) ||
            (section == ui->m_nodeGuild && !allianceStrip_ && GlobalData::playerInfo().isInAlliance());
        // With a mount 120 high, a section of 300 without boxes is set 120 lower and adds 180 to
        // top. A player without an alliance keeps the full guild section, since refreshAllProNode
        // shows him m_noAllNode there.
        const float unused = lacksBoxes ? ui->m_mountNode->getContentSize().height : 0;
        section->setPosition(0, top - unused);
        top += section->getContentSize().height - unused;
    }
    // A short page hangs from the top.
    ui->m_listNode->setScrollSize({area.width, top});
    // An area of 800 with 600 of content gives an offset of 200. With 1000 of content it is -200,
    // so a long page opens at its upper end.
    ui->m_listNode->setContentOffset({0, area.height - top});
}

void FortressActView::refreshMyProNode() {
    const int rank = expedition().getMyCurRank();
    ui->m_sub2TitleLabel->setString(getLang("170901"));
    ui->m_cup1Label->setString(getLang("170902"));
    // A rank of 0 means no place, and the text of kOutOfPlace stands in for the number.
    ui->m_cup2Label->setString((rank > 0 ? std::to_string(rank) : kOutOfPlace) + getLang("170903"));
    placeAfter(ui->m_cup2Label, ui->m_cup1Label);
    // The width left runs from the label's own x, so it must be placed before. At x 134 it may
    // take 434 - 134 = 300.
    setMaxScaleXByWidth(ui->m_cup2Label, kBeforeButton - ui->m_cup2Label->getPosition().x);
    ui->m_scoreTLabel->setString(getLang("133105"));
    ui->m_scoreLabel->setString(CC_CMDITOA(expedition().getMyPoint()));
    placeAfter(ui->m_scoreLabel, ui->m_scoreTLabel);
    placeAfter(ui->m_scoreIcon, ui->m_scoreLabel);
    ui->m_cup3Label->setString(getLang("140041"));
    showThrones();
}

// The lines are emptied first, so they stay blank when thrones can't be taken yet or when the two
// kingdoms aren't both known. The code below reads kingdoms 0 and 1 and must not run with fewer.
void FortressActView::showThrones() {
    constexpr float kWidth = 588;
    Node* const lines[] = {ui->m_occupyNode1, ui->m_occupyNode2, ui->m_occupyNode3, ui->m_occupyNode4};
    for (Node* line : lines) line->removeAllChildren();
    const bool canBeTaken = isFunOpenByKey("17_wk_throne");
    ui->m_tipsBtn->setVisible(canBeTaken);
    ui->m_linshiLabel->setString(canBeTaken ? "" : getLang("170992"));
    const auto& kingdoms = expedition().countryData();
    if (!canBeTaken || kingdoms.size() != 2) return;

    const auto state = [](bool isTaken) {
        return isTaken ? "<c f42300ff>" + getLang("170985") : "<c 00bb00ff>" + getLang("170986");
    };
    // A kingdom loses points just while its throne is taken: at a rate of 0.25, a score of 40,000
    // costs it 10,000. Otherwise the line shows 0.
    const auto loss = [](bool isTaken, const FortressKingdom& kingdom) {
        return "<c ffe9b5ff>" + CC_ITOA_K(isTaken ? expedition().throneRate * kingdom.score : 0);
    };
    const bool own = expedition().isSelfThroneOccupied(), other = expedition().isOpponentThroneOccupied();
    // The texts match the four lines by index: state and loss of the own kingdom, then of the
    // other. This rests on the controller putting the player's kingdom first.
    const std::string texts[] = {getLang("170983") + state(own), getLang("170987") + loss(own, kingdoms[0]),
                                 getLang("170984") + state(other), getLang("170988") + loss(other, kingdoms[1])};
    for (std::size_t i = 0; i < std::size(lines); ++i) {
        const NodePtr text = ZKHyperlinkText::create("<s 18><c d4a66fff>" + texts[i], kWidth);
        if (!text) continue;
        text->setAnchorPoint(0, 0.5f);
        lines[i]->addChild(text);
    }
}

void FortressActView::onTipsClick() {
    if (expedition().countryData().size() != 2) return;
    // The rate is a fraction, so 0.25 is told as 25%. A configured value outside 0 to 1 is held at
    // 0% or 100%.
    const double percent = std::clamp(expedition().throneRate * 100, 0.0, 100.0);
    CCCommonUtilsForLua::flyText(getLang("170989", Value(percent).text() + "%"));
}

// The alliance's points and the offer to join one exclude each other. For a player without an
// alliance the score texts are emptied as well, since those labels aren't hidden.
void FortressActView::refreshAllProNode() {
    const bool isMember = GlobalData::playerInfo().isInAlliance();
    ui->m_allMountNode->setVisible(isMember);
    ui->m_noAllNode->setVisible(!isMember);
    ui->m_scoreIconAll->setVisible(isMember);
    ui->m_sub2TitleLabelAll->setString(getLang("170904"));
    ui->m_scoreTLabelAll->setString(isMember ? getLang("170905") : "");
    ui->m_scoreLabelAll->setString(isMember ? CC_CMDITOA(expedition().getMyAlliancePoint()) : "");
    placeAfter(ui->m_scoreLabelAll, ui->m_scoreTLabelAll);
    placeAfter(ui->m_scoreIconAll, ui->m_scoreLabelAll);
    ui->m_noAllTip->setString(getLang("170907"));
    CCCommonUtilsForLua::setButtonTitle(ui->m_joinAll, getLang("115001"));
}

/// To the throne of the enemy's kingdom, or home from there.
void FortressActView::onClickGotoBtn() {
    constexpr int kThrone = 600;
    if (expedition().getCurStage() != FortressController::kThroneBattle) return;
    // While isKuaFuWangZhan holds, the way leads back to the player's own server. Otherwise it
    // leads to the opponent's, which is 0 as long as no other kingdom is known, and a hint is
    // shown then.
    const int server = CCCommonUtilsForLua::isKuaFuWangZhan() ? FortressController::getMyOwnServerId()
                                                              : expedition().getTargetServerId();
    if (server == 0) return CCCommonUtilsForLua::flyHint(getLang("170946"));
    ui->m_gotoBtn->setEnabled(false);
    // The server is chosen before the jump, because the tile's index is made from x and y alone
    // and names no server.
    expeditionValues::watchServer(server);
    goToWorldTile(WorldController::getIndexByPoint(Dictionary{{"x", kThrone}, {"y", kThrone}}));
}
