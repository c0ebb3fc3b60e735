// The tournament's page while alliances sign up, during the group stage, and after the season.
#include <algorithm>
#include <utility>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "DragonWorldCupView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/command/DragonWorldCupCommands.h"
#include "game/dragonWorldCup/WorldCupParts.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/DynamicResourceController2.h"
#include "host/FaqHelper.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/UIComponent.h"
#include "host/YesNoDialog.h"

// refreshView is the heart of the page: it runs on entering, every second, and on each of three
// announcements. It hides what belongs to a stage, lets showStage uncover the parts that fit the
// record and the clock, and has placeButtons arrange what is visible then. The click handlers
// don't change the page themselves; they open other pages, or send requests whose results come
// back through the record.
class DragonWorldCupView : public PopupBaseView {
public:
    static std::shared_ptr<DragonWorldCupView> create();

    void onEnter() override;

    void onClickSignUpBtn();
    void onClickSelectTime();
    void onClickEngage() { openDialog("DragonWorldCupMatchInfoView"); }
    void onClickEnter();
    void onClickHelp() { openFull("DragonWorldCupObListView"); }
    void onTipBtnClick() { FaqHelper::showSingleFAQ("45265"); }
    void onWarRankClick() { openFull("DragonWorldCupRankView"); }
    void onClickManager() { openFull("DragonWorldCupManagerView", {worldCup().canNotModifyBattleList()}); }

    std::shared_ptr<DragonWorldCupView_ui> ui;

private:
    /// Draws everything from the record and the clock: nothing stays from the state before.
    void refreshView();
    void showStage(const WorldCupInfo& info, double now);
    void placeButtons();
    void showSignUp(const WorldCupInfo& info, double now);
    void showTimes(const WorldCupInfo& info, double now);
    void showBattle(const WorldCupInfo& info, double now);
    void showMessage(const std::string& text);
    void showRest(const WorldCupInfo& info, double now);
    void showClock(const char* caption, double left);
    /// Asks for the opponents once, when they are drawn.
    void followMatchUp(const WorldCupInfo& info, double now);
    /// The knockout and the final have pages of their own.
    void handOver(std::string_view next);

    /// When a rest that the server goes on telling of may be asked about again.
    double mayAsk_ = 0;
    /// What the clock showed at the last look.
    double seen_ = getTimeStamp();
};

namespace {

const ScreenRows screens{{"DragonWorldCupView", creates<&DragonWorldCupView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<DragonWorldCupView> DragonWorldCupView::create() {
    auto view = std::make_shared<DragonWorldCupView>();
    if (!DragonWorldCupView_ui::create(*view)) return nullptr;
    auto& ui = *view->ui;
    const Size top = ui.m_topNode->getContentSize();
    if (CCLoadSprite::loadDynamicResourceByName("manual"))
        addPicture(*ui.m_dragonBg, CCLoadSprite::createSprite("manual_dragon.png"),
                   ui.m_dragonBg->getContentSize().height);
    constexpr std::string_view kGround = "dragonWorldCupDesktop.png";
    // The large ground needs all three: the resource is there, it loads, and it has this frame.
    // Otherwise m_fixbg is left as the layout has it.
    if (DynamicResourceController2::checkDynamicResource("dragonGlobal") &&
        CCLoadSprite::loadDynamicResourceByName("dragonGlobal") && CCLoadSprite::getSF(kGround)) {
        ui.m_fixbg->setFrame(kGround);
        // Enlarges the picture to the height of the page but never shrinks it: 1200 over a picture
        // of 1000 gives 1.2, while 800 gives 1. The frame must be set before, as the size is read
        // from it.
        ui.m_fixbg->setScale(std::max(1.0f, top.height / ui.m_fixbg->getContentSize().height));
        ui.m_fixbg->setVisible(true);
    }
    ui.m_titleTxt->setString(getLang("5200016"));
    ui.m_tileLabel->setString(getLang("5200025"));
    // The enter button works in both directions, into the battle and home again, so its title
    // depends on where the player is when the page is created.
    const std::pair<Button*, const char*> titles[] = {
        {ui.m_signUpBtn, "5200020"},
        {ui.m_selectTimeBtn, "5200029"},
        {ui.m_engageInfoBtn, "140021"},
        {ui.m_helpBtn, "132483"},
        {ui.m_historyBtn, "140034"},
        {ui.m_manageBtn, "140043"},
        {ui.m_enterBattleBtn, DragonWorldCupManager::isDragonGlobalServer() ? "140061" : "140013"}};
    for (const auto& [button, title] : titles) CCCommonUtilsForLua::setButtonTitle(button, getLang(title));
    // A record already known is drawn as it is; only without one does the page ask the server.
    if (!worldCup().getWorldCupData().isKnown) worldCup().requestActivityData();
    return view;
}

void DragonWorldCupView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    CCSafeNotificationCenter::observe(this, {kWorldCupData, kWorldCupSignedUp, kWorldCupTimeChosen},
                                      [this] { refreshView(); });
    // The countdowns and the changes that depend on the time alone need this; no announcement
    // comes for them.
    scheduleInScene([this](float) { refreshView(); }, 1);
    // Draws at once, rather than leaving the page unfinished until the first second is over.
    refreshView();
}

void DragonWorldCupView::refreshView() {
    const WorldCupInfo& info = worldCup().getWorldCupData();
    const double now = getTimeStamp();
    const bool isAway = DragonWorldCupManager::isDragonGlobalServer();
    // Each of these is uncovered again only by the branch that needs it, so a change of stage
    // leaves nothing of the former one behind.
    for (Node* node : {static_cast<Node*>(ui->m_signUpAndBattleNode), static_cast<Node*>(ui->m_selectNode),
                       static_cast<Node*>(ui->m_missNode), static_cast<Node*>(ui->m_signUpBtn),
                       static_cast<Node*>(ui->m_selectTimeBtn), static_cast<Node*>(ui->m_engageInfoBtn)}) {
        node->setVisible(false);
    }
    // Whoever is on the battlefield, also to watch, finds his way home here.
    ui->m_enterBattleBtn->setVisible(isAway);
    // showBattle may show and enable the button later in the same pass, also for a player who
    // isn't away.
    ui->m_enterBattleBtn->setEnabled(isAway);
    ui->m_zoneNode->setVisible(info.isKnown);
    ui->m_zoneBg->setVisible(!info.missZone);
    ui->m_zoneLabel->setString(getLang(worldCup().getZoneName(info.zone)));
    ui->m_battleProgress->setString(info.leftRounds > 0 ? getLang("5200114", info.leftRounds) : getLang("5200116"));
    ui->m_battleProgress->setVisible(!info.seasonOver);
    // While applyState is unknown it equals neither true nor false, so the roster isn't offered
    // yet.
    const bool hasRoster = info.applyState == true && !info.seasonOver;
    ui->m_manageBtn->setVisible(hasRoster);
    // The others stand in the middle without it.
    ui->m_helpBtn->setPositionX(hasRoster ? 320 : 216);
    // Without the roster, 216 and 424 lie 104 to either side of 320, the middle that placeButtons
    // uses too.
    ui->m_historyBtn->setPositionX(hasRoster ? 518 : 424);
    if (info.isKnown) showStage(info, now);
    // Has to come last, because it goes by the visibility that showStage has just set.
    placeButtons();
}

void DragonWorldCupView::showStage(const WorldCupInfo& info, double now) {
    // handOver removes this page, so it is put off a little instead of running in the middle of
    // refreshView. The wait is shorter than the second between two refreshes.
    constexpr float kBeforeNext = 0.2f;
    // False for an alliance that doesn't take part. Such a page shows its message even during a
    // rest, and never asks for opponents.
    const bool plays = !info.showNoJoinTag && info.miss != true;
    // Stands before the choice below so that the clock is followed whichever branch is taken.
    if (plays && !info.seasonOver) followMatchUp(info, now);
    // The first condition that holds decides, so the order matters: the end of the season goes
    // before everything, a rest before the stages, and the messages for those who don't play
    // before the stages that they would see. A sub-stage that none of them names shows nothing of
    // its own.
    if (info.seasonOver) showMessage(getLang("140225"));
    else if (plays && worldCup().isResting()) showRest(info, now);
    else if (info.missZone) showMessage(getLang("5200130"));
    else if (info.showNoJoinTag) showMessage(getLang("140138"));
    else if (info.miss == true) showMessage(getLang("140137"));
    else if (info.mainStage == DRAGON_WORLDCUP_SIGNUP_STAGE) showSignUp(info, now);
    else if (worldCup().isKnockBattle()) scheduleOnce([this] { handOver("DragonWorldCupAgainstView"); }, kBeforeNext);
    else if (worldCup().isPlayOff()) scheduleOnce([this] { handOver("DragonWorldCupPlayOffView"); }, kBeforeNext);
    else if (info.subStage == DRAGON_WORLDCUP_READY_SUBSTAGE) showTimes(info, now);
    else if (info.subStage == DRAGON_WORLDCUP_MATCH_SUBSTAGE || info.subStage == DRAGON_WORLDCUP_BATTLE_SUBSTAGE)
        showBattle(info, now);
}

void DragonWorldCupView::showRest(const WorldCupInfo& info, double now) {
    showMessage(getLang("5200139", format_time(info.turnEndTime - now)));
    constexpr double kPause = 10;
    // The server is asked when the rest should be over, then at most every ten seconds while the
    // record still tells of a rest. With an end at 1000 the first request goes out at 1000 and the
    // next at 1010; the refreshes between return here.
    if (now < std::max(info.turnEndTime, mayAsk_)) return;
    mayAsk_ = now + kPause;
    worldCup().requestActivityData();
}

/// One stands in the middle, two beside each other.
void DragonWorldCupView::placeButtons() {
    // The outer places lie 150 to either side of the middle.
    constexpr float kLeft = 170, kMiddle = 320, kRight = 470;
    const bool hasEnter = ui->m_enterBattleBtn->isVisible();
    bool hasOther = false;
    // At most one of the three is visible at a time, so all can be given the same place. During a
    // battle the engage button stands at 170 and the enter button at 470; either one alone stands
    // at 320.
    for (Button* button : {ui->m_signUpBtn, ui->m_selectTimeBtn, ui->m_engageInfoBtn}) {
        button->setPositionX(hasEnter ? kLeft : kMiddle);
        hasOther = hasOther || button->isVisible();
    }
    ui->m_enterBattleBtn->setPositionX(hasOther ? kRight : kMiddle);
}

void DragonWorldCupView::showMessage(const std::string& text) {
    ui->m_missNode->setVisible(true);
    ui->m_missLabel->setString(text);
}

void DragonWorldCupView::showClock(const char* caption, double left) {
    ui->m_signUpTimeLabel->setString(getLang(caption));
    // Zero is still shown; below it the number goes blank and the caption stays.
    ui->m_signUpTimeNumLabel->setString(left >= 0 ? format_time(left) : "");
}

void DragonWorldCupView::showSignUp(const WorldCupInfo& info, double now) {
    // Nothing while the server doesn't say whether the alliance has signed up.
    if (info.applyState != false) return;
    ui->m_signUpAndBattleNode->setVisible(true);
    ui->m_signUpBtn->setVisible(true);
    ui->m_eventLabel->setString(getLang("5200017"));
    // Both ends belong to the time for signing up.
    ui->m_signUpBtn->setEnabled(now >= info.applyStartTime && now <= info.applyEndTime);
    // Before the start one label counts down to it; from then on the caption and number of
    // showClock take its place.
    const bool isComing = now < info.applyStartTime;
    ui->m_signUpTimeLabel2->setVisible(isComing);
    // Once signing up has begun this difference is negative, but the label is hidden by then.
    ui->m_signUpTimeLabel2->setString(getLang("140162", format_time(info.applyStartTime - now)));
    ui->m_signUpTimeLabel->setVisible(!isComing);
    ui->m_signUpTimeNumLabel->setVisible(!isComing);
    // The last countdown stays.
    if (now <= info.applyEndTime) showClock("5200018", info.applyEndTime - now);
}

void DragonWorldCupView::showTimes(const WorldCupInfo& info, double now) {
    const double left = info.matchStartTime - now;
    ui->m_selectNode->setVisible(true);
    ui->m_selectTimeBtn->setVisible(true);
    ui->m_managerLabel->setString(getLang("5200104", info.managerTime));
    // Once a time is chosen the button stands beside the countdown.
    const Node& chosen = *ui->m_matchNode;
    // The countdown's place is counted from m_infoNode, so both heights are added: 300 and 40
    // would put the button at 340. Until a time is chosen it takes the height of the engage
    // button, which isn't shown at this stage.
    ui->m_selectTimeBtn->setPositionY(info.chooseTimeState == true
                                          ? ui->m_infoNode->getPositionY() + chosen.getPositionY()
                                          : ui->m_engageInfoBtn->getPositionY());
    ui->m_matchLabel->setString(getLang("5200028"));
    // Blank once the start has passed, until the record brings the next sub-stage.
    ui->m_matchTimeLabel->setString(left >= 0 ? format_time(left) : "");
}

void DragonWorldCupView::followMatchUp(const WorldCupInfo& info, double now) {
    const bool isChoosing = worldCup().isGroupBattle() && info.subStage == DRAGON_WORLDCUP_READY_SUBSTAGE;
    // Stored on every call, also when nobody is choosing, so that the next call compares with the
    // look just before it.
    const double before = std::exchange(seen_, now);
    // True only for the look that crosses the start: with a start at 1000, looks at 999.4 and
    // 1000.4 send the request, and 1000.4 and 1001.4 don't. A late refresh still catches it, and a
    // page created after the start doesn't ask here.
    if (isChoosing && before < info.matchStartTime && now >= info.matchStartTime) worldCup().requestActivityData();
}

void DragonWorldCupView::showBattle(const WorldCupInfo& info, double now) {
    const bool hasBegun = now >= info.battleBeginTime;
    ui->m_signUpAndBattleNode->setVisible(true);
    // An earlier showSignUp may have left this label visible, and it isn't among the nodes that
    // refreshView hides.
    ui->m_signUpTimeLabel2->setVisible(false);
    ui->m_eventLabel->setString(getLang("5200017"));
    ui->m_engageInfoBtn->setVisible(true);
    ui->m_enterBattleBtn->setVisible(true);
    // Before the beginning the button is visible but disabled, except on the battlefield, where it
    // is the way home.
    ui->m_enterBattleBtn->setEnabled(hasBegun || DragonWorldCupManager::isDragonGlobalServer());
    // Counts to the beginning first and then to the end: with 1000 and 1600, it shows 100 at 900
    // and 400 at 1200.
    const double left = (hasBegun ? info.battleEndTime : info.battleBeginTime) - now;
    showClock(hasBegun ? "5200102" : "5200103", left);
}

void DragonWorldCupView::handOver(std::string_view next) {
    // A covered page waits until the player is back.
    if (!isRunning()) return;
    // Removed before the next page opens, so that going back from there doesn't lead here. Nothing
    // of this page is used afterwards; next views a literal and stays valid.
    PopupViewController::removePopupView(this);
    openFull(next);
}

void DragonWorldCupView::onClickSignUpBtn() {
    const WorldCupInfo& info = worldCup().getWorldCupData();
    // Looked at again on the click, as the record may have changed since the button was drawn.
    // Besides the stage, the player must be allowed to lead; otherwise nothing happens.
    if (info.mainStage != DRAGON_WORLDCUP_SIGNUP_STAGE || info.applyState == true || !mayLeadWorldCup()) return;
    YesNoDialog::show(getLang("5200019"), tied(this, [] { std::make_shared<DragonWorldCupSignUpCmd>()->send(); }),
                      {.button = getLang("5200020")});
}

void DragonWorldCupView::onClickSelectTime() {
    // After a choice the list still opens, but only to look at: the flag becomes its enabled_. The
    // empty value means that no particular wish is meant.
    const bool mayChoose = worldCup().getWorldCupData().chooseTimeState != true;
    openFull("DragonWorldCupRoomListView", {Value(), mayChoose});
}

// Follows the place where the player is now. At home it enters the battle of the own alliance, and
// does nothing when there is none; on the battlefield it leads back.
void DragonWorldCupView::onClickEnter() {
    if (!DragonWorldCupManager::isDragonGlobalServer()) {
        if (const std::string own = ownWorldCupAlliance(); !own.empty()) worldCup().enterDragonBattle(own);
        return;
    }
    // While the battle runs the player is asked.
    if (!worldCup().isInBattle()) DragonWorldCupManager::leaveBattle();
    else YesNoDialog::show(getLang("140157"), tied(this, [] { DragonWorldCupManager::leaveBattle(); }));
}
