// An alliance's way through the knockout, round by round; from the player's own he also gets to its next battle.
#include <string>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "DragonWorldCupAllianceCell_ui.h"
#include "DragonWorldCupAllianceMessageView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/command/DragonWorldCupCommands.h"
#include "game/dragonWorldCup/KnockoutBattles.h"
#include "game/dragonWorldCup/WorldCupParts.h"
#include "game/utility/Particles.h"
#include "game/utility/ScrollColumn.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/GameController.h"
#include "host/PopupBaseView.h"

namespace {

// Asks for one alliance's knockout record and lists its rounds, one cell for each, with the latest
// on top. create() sends the command, and the answer is announced by a notification, on which
// showRounds() reads the shared record and builds the cells. A cell whose battle is the player's
// own and undecided checks the clock every second and shows the button for choosing a time or the
// one for entering the battle. The other cells do not tick.
class DragonWorldCupAllianceCell : public Layer {
public:
    static std::shared_ptr<DragonWorldCupAllianceCell> create(const WorldCupAlliance& alliance,
                                                              const WorldCupEnemy& enemy, bool isMyTeam);

    void onEnter() override;
    void onSelectTimeClick() { openDialog("DragonWorldCupKPMatchView"); }
    void onFightClick() { worldCup().enterDragonBattle(ownWorldCupAlliance()); }

    std::shared_ptr<DragonWorldCupAllianceCell_ui> ui;

private:
    void tick() const;

    /// The battle is the player's own, and still to come.
    bool isOpen_ = false;
};

std::shared_ptr<DragonWorldCupAllianceCell> DragonWorldCupAllianceCell::create(const WorldCupAlliance& alliance,
                                                                               const WorldCupEnemy& enemy,
                                                                               bool isMyTeam) {
    constexpr int kWon = 1, kLost = -1;
    constexpr float kFlag = 0.71f;
    auto cell = std::make_shared<DragonWorldCupAllianceCell>();
    if (!DragonWorldCupAllianceCell_ui::create(*cell)) return nullptr;
    auto& ui = *cell->ui;
    // A result of 0 is neither a win nor a loss. Both conditions are needed, since another
    // alliance's open battle must not offer the player its buttons.
    cell->isOpen_ = isMyTeam && enemy.result == 0;
    ui.m_labelTitleWin->setString(getLang("140268", enemy.round));
    ui.m_spriteWin->setVisible(enemy.result == kWon);
    ui.m_spriteLose->setVisible(enemy.result == kLost);
    if (enemy.result == kWon) addParticles(*ui.m_winEffectNode, "DragonBattleRewards_win_", 2);
    showAlliance({ui.m_labelAlaNameLeft, ui.m_kingNameLeft, ui.m_flagNodeLeft, ui.m_countryLeft}, alliance, kFlag);
    showAlliance({ui.m_labelAlaNameRight, ui.m_kingNameRight, ui.m_flagNodeRight, ui.m_countryRight}, enemy, kFlag);
    CCCommonUtilsForLua::setButtonTitle(ui.m_btnFight, getLang("140013"));
    CCCommonUtilsForLua::setButtonTitle(ui.m_btnSelectTime, getLang("140274"));
    return cell;
}

void DragonWorldCupAllianceCell::onEnter() {
    if (!isOpen_) return;
    scheduleInScene([this](float) { tick(); }, 1);
    // Sets the buttons at once instead of leaving them as they were built until the first
    // scheduled call.
    tick();
}

void DragonWorldCupAllianceCell::tick() const {
    const WorldCupInfo& info = worldCup().getWorldCupData();
    const double now = getTimeStamp();
    // The two buttons have separate times. With the match start at 100 and the battle from 200 to
    // 300, the choice of time shows before 100, neither from 100 to 200, and the fight button
    // after 200 and before 300. The limits themselves belong to neither.
    ui->m_btnSelectTime->setVisible(now < info.matchStartTime);
    ui->m_btnFight->setVisible(now > info.battleBeginTime && now < info.battleEndTime);
}

class DragonWorldCupAllianceMessageView : public PopupBaseView {
public:
    static std::shared_ptr<DragonWorldCupAllianceMessageView> create(const std::string& allianceId);

    void onEnter() override;

    std::shared_ptr<DragonWorldCupAllianceMessageView_ui> ui;

private:
    void showRounds();

    std::string allianceId_;
};

std::shared_ptr<DragonWorldCupAllianceMessageView> DragonWorldCupAllianceMessageView::create(
    const std::string& allianceId) {
    auto view = std::make_shared<DragonWorldCupAllianceMessageView>();
    if (!DragonWorldCupAllianceMessageView_ui::create(*view)) return nullptr;
    // The id is kept because the answer arrives in a record that all these views share, and
    // showRounds() has to tell whose it is.
    view->allianceId_ = allianceId;
    std::make_shared<DragonWorldCupChampionDetailCmd>(allianceId)->send({.covers = true});
    return view;
}

void DragonWorldCupAllianceMessageView::onEnter() {
    // Leaving before the answer has come would otherwise let the waiting sign stay behind.
    atExit(GameController::removeWaitInterface);
    // The command was already sent in create(), but its answer is heard only from here on, so the
    // view has to enter the scene before the answer arrives.
    CCSafeNotificationCenter::observe(this, kWorldCupAllianceRecord, [this] { showRounds(); });
}

void DragonWorldCupAllianceMessageView::showRounds() {
    const WorldCupChampionDetail& record = worldCup().getChampionDetailData();
    // Another alliance's may come late.
    if (!record.isKnown || (!record.allianceId.empty() && record.allianceId != allianceId_)) return;
    // The notification can come more than once while the view is open, and each time the list is
    // built anew instead of being added to.
    ui->m_listNode->removeAllChildren();
    const auto rounds = ScrollColumn::create();
    // The record holds the earliest round first, so it is walked backwards.
    for (auto enemy = record.enemy.rbegin(); enemy != record.enemy.rend(); ++enemy) {
        const auto row = DragonWorldCupAllianceCell::create(record, *enemy, allianceId_ == ownWorldCupAlliance());
        if (!row) continue;
        row->setAnchorPoint(0, 0);
        // With the anchor at the lower left corner, half the width to the left puts the middle of
        // the row at x = 0.
        row->setPositionX(-row->getContentSize().width / 2);
        rounds->add(row);
    }
    // The latest round stands at the top, also of a short way.
    rounds->showIn(*ui->m_listNode, VAlign::Top);
}

const ScreenRows screens{
    {"DragonWorldCupAllianceMessageView", creates<&DragonWorldCupAllianceMessageView::create>, {"w6"}, Shown::Full}};

}  // namespace
