/*
 * Drives the bar that the knockout pages have in common: its buttons and its countdown. make()
 * calls begin() once, which sets the titles and listens for new data; onEnter() then starts a tick
 * each second. tick() derives everything in the bar from the current phase, the manager's data and
 * inFight_, so it can be called at any time. A derived page redraws its own part in refreshView()
 * and reports through setInFight() whether the player's alliance still plays.
 */
#include "game/dragonWorldCup/KnockoutPage.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "game/dragonWorldCup/DragonWorldCupNotifications.h"
#include "game/dragonWorldCup/KnockoutBattles.h"
#include "game/dragonWorldCup/WorldCupParts.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/GameController.h"

namespace {

// The order matters: tick() uses the first three values as indices into its table of countdowns
// and compares with kBattle to leave out the last two.
enum Phase : int { kChoosing, kMatched, kBattle, kOver, kUnknown };

// The first yes wins, so the questions stay in the order of the tournament. kUnknown is left when
// the manager confirms none of them.
Phase currentPhase() {
    if (worldCup().isBeforeMatch()) return kChoosing;
    if (worldCup().isBeforeBattle()) return kMatched;
    if (worldCup().isInBattle()) return kBattle;
    return worldCup().isBattleOver() ? kOver : kUnknown;
}

}  // namespace

void KnockoutPage::onPrizeClick() { openFull("DragonWorldCupKnockRewardView"); }

void KnockoutPage::share() { openDialog("DragonWorldCupShareView"); }

void KnockoutPage::begin() {
    const std::pair<Button*, const char*> titles[] = {{ui->m_btnAgainst, "140267"},
                                                      {ui->m_btnSelectTime, "140274"},
                                                      {ui->m_btnFight, "140013"},
                                                      {ui->m_btnPrize, "133005"},
                                                      {ui->m_btnManageFight, "140043"}};
    for (const auto& [button, title] : titles) CCCommonUtilsForLua::setButtonTitle(button, getLang(title));
    // Also what comes while the page has long been covered.
    CCSafeNotificationCenter::registerScriptObserver(
        this, [this](const Value&) { refreshView(); }, kWorldCupData);
    // Asked only after the observer is registered, so that the answer finds the page listening.
    if (!worldCup().getWorldCupData().isKnown) worldCup().requestActivityData();
}

void KnockoutPage::onEnter() {
    // The waiting sign of the way into a battle goes with the page; one that the next page has put up stays.
    atExit([] {
        if (isRequested("worldcup.enter")) GameController::removeWaitInterface();
    });
    setTitleName(getLang("5200108"));
    thankForShares(this);
    scheduleInScene([this](float) { tick(); }, 1);
    // Fills the bar at once instead of leaving it as laid out until the timer first fires.
    tick();
}

void KnockoutPage::setInFight(bool inFight) {
    inFight_ = inFight;
    // m_btnFight is missing here because it also depends on the phase; the tick() below sets it
    // without waiting for the next second.
    for (Button* button : {ui->m_btnSelectTime, ui->m_btnManageFight}) button->setEnabled(inFight);
    tick();
}

void KnockoutPage::tick() {
    const WorldCupInfo& info = worldCup().getWorldCupData();
    const Phase phase = currentPhase();
    // An unknown phase is treated like choosing, so exactly one of the buttons for time and fight
    // is visible.
    const bool isOpen = phase == kChoosing || phase == kUnknown;
    ui->m_btnSelectTime->setVisible(isOpen);
    ui->m_btnFight->setVisible(!isOpen);
    ui->m_btnManageFight->setVisible(phase != kOver);
    ui->m_btnFight->setEnabled(phase == kBattle && inFight_);

    const std::pair<const char*, double> ends[] = {
        {"140275", info.matchStartTime}, {"140276", info.battleBeginTime}, {"140060", info.battleEndTime}};
    // Keeps the index below inside the table: it has entries 0 to 2, and kOver would be 3. In
    // kMatched, index 1 counts down to battleBeginTime: if that is 1000 and the clock says 940, 60
    // seconds are shown.
    const bool counts = inFight_ && phase <= kBattle;
    ui->m_timeBG->setVisible(counts);
    ui->m_timeLabel->setVisible(counts);
    if (counts)
        ui->m_timeLabel->setString(getLang(ends[phase].first, format_time(ends[phase].second - getTimeStamp())));
}

void KnockoutPage::onSelectTimeClick() { openDialog("DragonWorldCupKPMatchView"); }

void KnockoutPage::onFightClick() {
    // Without an alliance the id is empty and the tap does nothing.
    if (const std::string own = ownWorldCupAlliance(); !own.empty()) worldCup().enterDragonBattle(own);
}

void KnockoutPage::onManageClick() { openFull("DragonWorldCupManagerView", {worldCup().canNotModifyBattleList()}); }
