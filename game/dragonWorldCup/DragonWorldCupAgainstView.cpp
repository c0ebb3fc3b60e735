// The knockout: groups of eight alliances, one bracket at a time.
#include <algorithm>
#include <array>
#include <cmath>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "DragonWorldCupAgainstCell_ui.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "game/dragonWorldCup/DragonWorldCupNotifications.h"
#include "game/dragonWorldCup/KnockoutBattles.h"
#include "game/dragonWorldCup/KnockoutPage.h"
#include "game/dragonWorldCup/WorldCupParts.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"

namespace {

// Draws the bracket of one group from the shared tournament data and lets the player turn to other
// groups, support a team or open its details. refreshView() chooses the player's own group,
// updateAgainstView() builds the cells and lines for currentIndex, and pageChange() moves
// currentIndex and has the bracket rebuilt while it is out of sight. Each cell asks the page
// through getEngageTeam() who its opponent is. A team's march, with one result per round, decides
// the lines, the points, the group's winner and the pairing.
constexpr std::size_t kSlots = 8;
// Results as they stand in a team's march. The code takes any other value as a round that is not
// decided yet.
constexpr int kWon = 1, kLost = -1;

const WorldCupInfo& info() { return worldCup().getWorldCupData(); }

bool hasLost(const WorldCupTeam& team) { return std::ranges::count(team.march, kLost) > 0; }
int winsOf(const WorldCupTeam& team) { return static_cast<int>(std::ranges::count(team.march, kWon)); }
// The winner has won every round in its march, so one undecided round is enough to make this
// false.
bool isGroupWinner(const WorldCupTeam& team) { return winsOf(team) == static_cast<int>(team.march.size()); }

class DragonWorldCupAgainstView : public KnockoutPage {
public:
    static std::shared_ptr<DragonWorldCupAgainstView> create();

    /// The one that the team in this slot meets next; nothing when that is not known.
    const WorldCupTeam* getEngageTeam(std::size_t slot) const;

    void onAgainstClick();

    // A finger that moves sideways turns the page, also when it began on a team.
    bool onTouchBegan(float, float) override;
    void touchMoved(const Touch& touch) override;

private:
    void refreshView() override;
    void updateAgainstView();
    void updateShareNode(const WorldCupGroup& group);
    void showWay(const WorldCupTeam& team, std::size_t slot);
    void showMarks();
    void pageChange(int step);

    /// The group that is shown.
    std::size_t currentIndex = 0;
    // True from pageChange() until the bracket has come to rest again, so that a second turn
    // cannot start a sequence on top of the first.
    bool isTurning_ = false;
    // Belongs to one finger: set when it has turned the page and cleared when a new touch begins,
    // so one long swipe turns one page and not several.
    bool hasTurned_ = false;
};

/// One team: a tap on its hand supports it, one elsewhere opens its way through the knockout.
class DragonWorldCupAgainstCell : public Layer {
public:
    static std::shared_ptr<DragonWorldCupAgainstCell> create(const WorldCupTeam& team, std::size_t slot,
                                                             DragonWorldCupAgainstView* page);

    void onEnter() override;
    /// The place of the watch button is its own, also while it is hidden.
    bool onTouchBegan(float x, float y) override {
        return isTouchInside(this, x, y) && !isTouchInside(ui->m_btnLive, x, y);
    }
    // The limit lies below the 15 that touchMoved() needs for a turn, so a distance that turns the
    // page is too long for a tap.
    bool isTap(const Touch& touch) const override { return touch.isWithin(10); }
    void onTap(float x, float y) override;
    void onLiveClick() { watchBattle(page_, battleOf(team_), EndedBattle::IsAskedFor); }

    std::shared_ptr<DragonWorldCupAgainstCell_ui> ui;

private:
    void thumbUp() const;

    // A copy, so it does not follow the shared data by itself; the observer in onEnter() renews
    // it.
    WorldCupTeam team_;
    std::size_t slot_ = 0;
    // A plain pointer, because the page owns its cells as children and an owning pointer back
    // would make a cycle.
    DragonWorldCupAgainstView* page_ = nullptr;
};

std::shared_ptr<DragonWorldCupAgainstCell> DragonWorldCupAgainstCell::create(const WorldCupTeam& team, std::size_t slot,
                                                                             DragonWorldCupAgainstView* page) {
    auto cell = std::make_shared<DragonWorldCupAgainstCell>();
    if (!DragonWorldCupAgainstCell_ui::create(*cell, ViewType::OwnTitle)) return nullptr;
    cell->team_ = team;
    cell->slot_ = slot;
    cell->page_ = page;
    auto& ui = *cell->ui;
    ui.m_name1->setString(fullName(team));
    ui.m_name2->setString(team.kingdomName);
    showSupport(*ui.m_supportDesc, team);
    showCountryFlag(*ui.m_flagNode, team.country, hasWorldCupPack() ? 0.6f : 1);
    ui.m_failNode->setVisible(!hasLost(team));
    ui.m_winner->setVisible(isGroupWinner(team));
    ui.m_btnLive->setVisible(battleOf(team).isToWatch());
    return cell;
}

void DragonWorldCupAgainstCell::onEnter() {
    // The notice reaches every cell on the page, so each compares the alliance and only the one
    // concerned goes on. The team is then read again, since the copy still holds the count from
    // before; if the record no longer has the team, the old copy stays.
    CCSafeNotificationCenter::observe(this, kWorldCupSupported, [this](const Value& allianceId) {
        constexpr Color3 kMore{236, 222, 156};
        if (allianceId.text() != team_.allianceId) return;
        if (const WorldCupTeam* team = info().team(team_.allianceId)) team_ = *team;
        countSupport(*ui->m_supportDesc, team_, kMore);
    });
}

void DragonWorldCupAgainstCell::onTap(float x, float y) {
    if (isTouchInside(ui->m_handTouchNode, x, y)) thumbUp();
    else openFull("DragonWorldCupAllianceMessageView", {team_.allianceId});
}

void DragonWorldCupAgainstCell::thumbUp() const {
    const WorldCupTeam* const other = page_->getEngageTeam(slot_);
    // Support is for a battle still to come: a team that is out, one that has won the group, or
    // one without a known opponent has none, and the tap does nothing.
    if (hasLost(team_) || isGroupWinner(team_) || !other) return;
    // Support is possible only when the player has supported nobody yet and both teams' states are
    // known to be false. An unknown thumbUpState equals neither true nor false, so it blocks
    // support here, and value_or(true) passes it on as already supported.
    supportTeam(battleOf(team_), !info().hasSupported() && team_.thumbUpState == false && other->thumbUpState == false,
                team_.thumbUpState.value_or(true));
}

std::shared_ptr<DragonWorldCupAgainstView> DragonWorldCupAgainstView::create() {
    auto view = make<DragonWorldCupAgainstView>();
    if (!view) return nullptr;
    view->setFollowsChildTouches(true);
    view->ui->m_battleTeamTitle->setString(getLang("103657", ""));
    view->refreshView();
    return view;
}

void DragonWorldCupAgainstView::refreshView() {
    currentIndex = 0;
    bool inFight = false;
    const std::string own = ownWorldCupAlliance();
    // Without an alliance the loop does not run at all, and an alliance that is in no group
    // matches nothing. In both cases the first group is shown and the button to the own alliance
    // is disabled.
    for (std::size_t i = 0; i < info().groups.size() && !own.empty(); ++i) {
        const auto& teams = info().groups[i].teamArr;
        const auto team = std::ranges::find(teams, own, &WorldCupTeam::allianceId);
        if (team == teams.end()) continue;
        currentIndex = i;
        inFight = !hasLost(*team) && !isGroupWinner(*team);
    }
    ui->m_btnAgainst->setEnabled(inFight);
    setInFight(inFight);
    // Comes after the button and the fight state have been set, so these are right even when there
    // are no groups to draw.
    if (info().groups.empty()) return;
    updateAgainstView();
    showMarks();
}

void DragonWorldCupAgainstView::showMarks() {
    constexpr float kApart = 30;
    Node* const pages[] = {ui->m_page1, ui->m_page2, ui->m_page3, ui->m_page4,
                           ui->m_page5, ui->m_page6, ui->m_page7, ui->m_page8};
    Node* const marks[] = {ui->m_currSp1, ui->m_currSp2, ui->m_currSp3, ui->m_currSp4,
                           ui->m_currSp5, ui->m_currSp6, ui->m_currSp7, ui->m_currSp8};
    // There are eight marks, so further groups get none. The width below follows the number shown:
    // three groups make 90.
    const std::size_t count = std::min(info().groups.size(), std::size(pages));
    for (std::size_t i = 0; i < std::size(pages); ++i) {
        pages[i]->setVisible(i < count);
        marks[i]->setVisible(i != currentIndex);
    }
    ui->m_pageNode->setContentSize(kApart * static_cast<float>(count), ui->m_pageNode->getContentSize().height);
}

void DragonWorldCupAgainstView::updateAgainstView() {
    // A record without the group may have come while the page turned.
    if (currentIndex >= info().groups.size()) return;
    Node* const slots[kSlots] = {ui->m_playerNode_1, ui->m_playerNode_2, ui->m_playerNode_3, ui->m_playerNode_4,
                                 ui->m_playerNode_5, ui->m_playerNode_6, ui->m_playerNode_7, ui->m_playerNode_8};
    // The nodes are reused for every group, and showWay() only switches lines and points on.
    // Whatever is not cleared here would remain from the group shown before.
    for (Node* slot : slots) slot->removeAllChildren();
    for (Node* line :
         {ui->m_line1, ui->m_line2, ui->m_line3, ui->m_line4, ui->m_line5, ui->m_line6, ui->m_line7, ui->m_line8,
          ui->m_line12, ui->m_line34, ui->m_line56, ui->m_line78, ui->m_line1234, ui->m_line5678}) {
        line->setVisible(false);
    }
    for (Node* point : {ui->m_point12, ui->m_point34, ui->m_point56, ui->m_point78, ui->m_point1234, ui->m_point5678,
                        ui->m_point_final})
        point->setVisible(false);
    ui->m_winnerFlagNode->removeAllChildren();
    const WorldCupGroup& group = info().groups[currentIndex];
    ui->m_battleTeamDesc->setString(groupLetter(group.groupIndex));
    constexpr float kBelowFlag = 48, kAlone = 23;
    const float flag = ui->m_winnerFlagNode->getPositionY();
    // The text for an undecided group, closer to the flag's place because no flag is there. The
    // loop below replaces the text and moves it lower once it meets the group's winner.
    ui->m_winner_name->setString(getLang("140257"));
    ui->m_winner_name->setPositionY(flag - kAlone);
    updateShareNode(group);
    // A group may have fewer than eight teams, which leaves slots empty; teams beyond the eighth
    // are not drawn.
    for (std::size_t i = 0; i < std::min(group.teamArr.size(), kSlots); ++i) {
        const WorldCupTeam& team = group.teamArr[i];
        if (const auto cell = DragonWorldCupAgainstCell::create(team, i, this)) {
            cell->setPosition(-cell->getContentSize().width / 2, -cell->getContentSize().height / 2);
            slots[i]->addChild(cell);
        }
        showWay(team, i);
        if (!isGroupWinner(team)) continue;
        showCountryFlag(*ui->m_winnerFlagNode, team.country);
        ui->m_winner_name->setString(fullName(team));
        ui->m_winner_name->setPositionY(flag - kBelowFlag);
    }
}

/// How far the team has come: its lines, grey where it lost, and a point where its next battle waits.
void DragonWorldCupAgainstView::showWay(const WorldCupTeam& team, std::size_t slot) {
    Node* const first[] = {ui->m_line1, ui->m_line2, ui->m_line3, ui->m_line4,
                           ui->m_line5, ui->m_line6, ui->m_line7, ui->m_line8};
    Node* const second[] = {ui->m_line12, ui->m_line34, ui->m_line56, ui->m_line78};
    Node* const third[] = {ui->m_line1234, ui->m_line5678};
    Node* const firstPoint[] = {ui->m_point12, ui->m_point34, ui->m_point56, ui->m_point78};
    Node* const secondPoint[] = {ui->m_point1234, ui->m_point5678};
    // Halving the slot finds the line shared after each round. Slot 5 uses m_line6, then
    // second[2], which is m_line56, then third[1], which is m_line5678.
    const std::array<Node*, 3> lines = {first[slot], second[slot / 2], third[slot / 4]};
    const std::array<Node*, 3> points = {firstPoint[slot / 2], secondPoint[slot / 4], ui->m_point_final};
    constexpr Color3 kOn{255, 255, 255}, kOut{145, 145, 145};
    // The loop stops at the first round that was not won. With a march of 1, -1, 0 in slot 5,
    // m_line6 appears in grey and nothing more; with 1, 0, 0 it appears in white and m_point56
    // marks the waiting battle.
    for (std::size_t round = 0; round < lines.size() && team.march[round] == kWon; ++round) {
        // After the last round there is no next result, and 0 stands for undecided. A team with
        // three wins therefore gets its third line in white and the final point.
        const int next = round + 1 < lines.size() ? team.march[round + 1] : 0;
        lines[round]->setVisible(true);
        for (const NodePtr& part : lines[round]->getChildren()) part->setColor(next == kLost ? kOut : kOn);
        if (next != kWon && next != kLost) points[round]->setVisible(true);
    }
}

void DragonWorldCupAgainstView::updateShareNode(const WorldCupGroup& group) {
    Node* const buttons[] = {ui->m_share1Button, ui->m_share2Button, ui->m_share3Button, ui->m_share4Button,
                             ui->m_share5Button, ui->m_share6Button, ui->m_share7Button};
    // The battles of the rounds that have been reached.
    constexpr std::ptrdiff_t kBattles[] = {4, 6, 7, 7};
    std::ptrdiff_t played = 0;
    // Teams that went out early have played less, so the one that got furthest tells how far the
    // group is.
    for (const WorldCupTeam& team : group.teamArr) played = std::max(played, team.played);
    for (std::ptrdiff_t i = 0; i < std::ssize(buttons); ++i) buttons[i]->setVisible(i < kBattles[played]);
    ui->m_shareNode->setVisible(true);
}

// The result points into the shared record, so use it at once and do not keep it beyond a change
// of the data.
const WorldCupTeam* DragonWorldCupAgainstView::getEngageTeam(std::size_t slot) const {
    if (currentIndex >= info().groups.size()) return nullptr;
    const auto& teams = info().groups[currentIndex].teamArr;
    if (slot >= teams.size()) return nullptr;
    // Each win doubles the part of the bracket from which the next opponent comes.
    const int wins = winsOf(teams[slot]);
    // No win gives a part of 2, one win 4, two wins 8. For slot 5 with one win the part is slots 4
    // to 7, and of these the one that has not lost is returned, such as slot 7 after it beat slot
    // 6. After three wins the others have all lost, and nothing is found.
    const std::size_t part = std::size_t{2} << wins;
    const std::size_t from = slot / part * part;
    for (std::size_t i = from; i < std::min(from + part, teams.size()); ++i) {
        if (i != slot && (wins == 0 || !hasLost(teams[i]))) return &teams[i];
    }
    return nullptr;
}

void DragonWorldCupAgainstView::onAgainstClick() {
    if (const std::string own = ownWorldCupAlliance(); !own.empty())
        openFull("DragonWorldCupAllianceMessageView", {own});
}

bool DragonWorldCupAgainstView::onTouchBegan(float, float) {
    hasTurned_ = false;
    // With a single group there is nothing to turn to, so the page does not take the touch.
    return info().groups.size() > 1;
}

void DragonWorldCupAgainstView::touchMoved(const Touch& touch) {
    constexpr float kTurns = 15;
    // In a mirrored layout the direction is reversed. A finger going from 300 to 280 gives -20 and
    // leads to the next group, but when flipped gives 20 and leads to the previous one.
    const float way = (touch.location.x - touch.start.x) * (CCCommonUtilsForLua::isFlip() ? -1.0f : 1.0f);
    if (isTurning_ || hasTurned_ || info().groups.empty() || std::fabs(way) <= kTurns) return;
    // A cell may already hold this finger. Taking it over lets the page go on with the swipe.
    if (touch.taken) Director::getInstance().touches().takeOver(touch.id, *this);
    pageChange(way < 0 ? 1 : -1);
}

void DragonWorldCupAgainstView::pageChange(int step) {
    constexpr float kLeaves = 0.15f, kComes = 0.3f;
    const std::size_t count = info().groups.size();
    isTurning_ = hasTurned_ = true;
    // The count is added twice so that the unsigned sum cannot fall below zero: from index 0 of 4
    // a step of -1 gives 0 + 4 + 3 = 7, and 7 % 4 is 3, the last group. There must be at least one
    // group, which touchMoved() checks.
    currentIndex = (currentIndex + count + static_cast<std::size_t>(step + static_cast<int>(count))) % count;
    showMarks();
    Node& bracket = *ui->m_baseMoveNode;
    const float width = bracket.getParent()->getContentSize().width, y = bracket.getPositionY();
    const float before = -width / 2, after = width * 1.5f;
    // The bracket slides out on one side, jumps to the other, is rebuilt there and slides in to
    // the middle. With a width of 640 and a step of 1 it goes to -320, jumps to 960 and ends at
    // 320. The rebuilding has to stay between the jump and the return, or the change would be
    // seen.
    bracket.runAction(actions::sequence({
        actions::moveTo(kLeaves, {step > 0 ? before : after, y}),
        actions::place({step > 0 ? after : before, y}),
        actions::call([this] { updateAgainstView(); }),
        actions::moveTo(kComes, {width / 2, y}),
        actions::call([this] { isTurning_ = false; }),
    }));
}

const ScreenRows screens{{"DragonWorldCupAgainstView", creates<&DragonWorldCupAgainstView::create>, {}, Shown::Full}};

}  // namespace
