/*
 * Fills a row with the two sides of a battle and keeps its live button and time in step with the
 * clock. refreshCell() stores the row and shows both sides; showLive() then works from the stored
 * row, also once a second while the cell is on screen. A press on the button checks the times
 * again by itself, as they may have passed since the last tick.
 */
#include "game/utility/BattlePvpCell.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/AllianceManager.h"
#include "host/CommonHints.h"
#include "host/CommonLetters.h"
#include "host/CommonNodes.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

namespace {

constexpr int kLeft = 10;

// `longest` only decides whether to cut; what remains is set by kLeft. With 20, a text of 20 bytes
// stays whole, while one of 21 is cut by kLeft and gets "...".
std::string shortened(const std::string& text, std::size_t longest = kLeft) {
    return text.size() > longest ? CCCommonUtilsForLua::subStrByUtf8(text, 0, kLeft) + "..." : text;
}

struct SideNodes {
    Label *rank, *rate, *score, *alliance, *kingdom;
    Node* flag;
};

void show(const BattleSide& side, const SideNodes& nodes, std::size_t kingdomLength) {
    constexpr float kUsualFlag = 0.71f;
    // A side that isn't there gets blank labels rather than captions without a value.
    const auto told = [&](const char* text, const std::string& value) {
        return side.isThere ? getLang(text, value) : std::string();
    };
    nodes.rank->setString(told("132484", side.rank));
    nodes.rate->setString(told("132485", side.rate));
    nodes.score->setString(told("132486", side.score));
    nodes.alliance->setString(side.isThere ? shortened("(" + side.abbr + ")" + side.name) : std::string());
    nodes.kingdom->setString(shortened(side.kingdom, kingdomLength));
    // Clears the flag of the row shown before, ahead of the early return, so that a missing side
    // doesn't keep it.
    nodes.flag->removeAllChildren();
    const NodePtr flag =
        side.isThere ? AllianceFlagPar::create((side.icon.empty() ? "Allance_flay" : side.icon) + ".png") : nullptr;
    if (!flag) return;
    flag->setScale(side.icon.empty() ? kUsualFlag : 1);
    const Size place = nodes.flag->getContentSize();
    flag->setPosition(place.width / 2, place.height / 2);
    nodes.flag->addChild(flag);
}

}  // namespace

void BattlePvpCell::refreshCell(const BattleRow& row) {
    // Stored first, because showLive() reads row_ and not the argument.
    row_ = row;
    const std::size_t kingdom = row.watching->kingdomLength;
    show(row.battle.sides[0],
         {ui->m_leftRank, ui->m_leftRate, ui->m_leftScore, ui->m_leftAlaName, ui->m_leftKingdom, ui->m_leftFlagNode},
         kingdom);
    show(row.battle.sides[1],
         {ui->m_rightRank, ui->m_rightRate, ui->m_rightScore, ui->m_rightAlaName, ui->m_rightKingdom,
          ui->m_rightFlagNode},
         kingdom);
    showLive();
}

void BattlePvpCell::onEnter() {
    scheduleInScene([this](float) { showLive(); }, 1);
    // The timer first fires after a second; this call spares the cell from showing an outdated
    // state until then.
    showLive();
}

void BattlePvpCell::showLive() {
    const WatchedBattle& battle = row_.battle;
    const bool isShown = row_.watching && battle.hasTimes() && row_.watching->isOn();
    const double now = getTimeStamp();
    // With begins at 1000 and ends at 1600: at 900 the button shows with a countdown of 100
    // seconds, from 1000 on the live text replaces the countdown, and at 1600 the button goes and
    // the text for a finished battle stays.
    const bool isToWatch = isShown && now < battle.ends;
    const bool isComing = isToWatch && now < battle.begins;
    ui->m_btnLiveRed->setVisible(isToWatch);
    ui->m_liveTime->setVisible(isShown);
    ui->m_iconTime->setVisible(isComing);
    if (!isShown) return;
    ui->m_liveTime->setString(isComing ? format_time(battle.begins - now)
                                       : getLang(isToWatch ? "140364" : row_.watching->over));
    const float icon = ui->m_iconTime->getContentSize().width * ui->m_iconTime->getScale();
    // Has to follow setString(), as the width depends on the text. With both nodes anchored in
    // their middle, a label 60 wide at 100 and an icon 20 wide put the icon at 60, touching the
    // label's left edge.
    ui->m_iconTime->setPositionX(ui->m_liveTime->getPositionX() - (ui->m_liveTime->getContentSize().width + icon) / 2);
}

void BattlePvpCell::onLiveClickRed() const {
    const WatchedBattle& battle = row_.battle;
    if (!row_.watching || !battle.hasTimes()) return;
    const BattleWatching& watching = *row_.watching;
    const double now = getTimeStamp();
    // The button is already visible before the start; a press then only tells how long is left.
    if (now < battle.begins) {
        YesNoDialog::show(getLang("140365", format_time(battle.begins - now)));
        return;
    }
    if (now >= battle.ends) return;
    // `watching` is held by reference and must still exist when the dialog calls this. The
    // alliance id is copied, so a later refreshCell() can't change which battle is entered.
    const auto enter = [&watching, allianceId = battle.sides[0].allianceId] { watching.enter(allianceId); };
    // A paid battle opens without asking for a ticket again.
    if (battle.isPaid) return enter();
    const ToolInfo ticket = ToolController::getToolInfoByIdForLua(watching.ticket);
    // With no text for a missing ticket the count isn't checked here, and the question is asked
    // even at 0.
    if (!watching.noTicket.empty() && ticket.getCNT() <= 0)
        return CCCommonUtilsForLua::flyHint(getLang(watching.noTicket));
    YesNoDialog::show(getLang("140366", ticket.getName(), ticket.getCNT()), tied(row_.screen, enter));
}
