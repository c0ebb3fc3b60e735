// The extra round of the knockout: all its battles, one below the other.
#include <algorithm>
#include <array>
#include <optional>
#include <ranges>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "DragonWorldCupPVPCell_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "game/dragonWorldCup/DragonWorldCupNotifications.h"
#include "game/dragonWorldCup/KnockoutBattles.h"
#include "game/dragonWorldCup/KnockoutPage.h"
#include "game/dragonWorldCup/WorldCupParts.h"
#include "game/utility/Particles.h"
#include "game/utility/ScrollColumn.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"

namespace {

// Shows the extra round as a scrolling column of pairs, built from the groups in the manager's
// record. The page reuses the bracket's layout from KnockoutPage, hides what it doesn't need and
// makes a cell for each two neighbouring teams. A cell keeps its own copies of both teams and of
// their battle, refreshes the battle's clock each second, and turns taps into support, an
// alliance's page or watching. Support comes back as a notification, upon which the cell copies
// the team from the record again.
const WorldCupInfo& info() { return worldCup().getWorldCupData(); }

class DragonWorldCupExtraKnockView : public KnockoutPage {
public:
    static std::shared_ptr<DragonWorldCupExtraKnockView> create();

    // Passes no argument, so the reward screen opens with the false of its own row: the rounds of
    // the knockout, not those of the final.
    void onAgainstClick() { openFull("DragonWorldCupKnockRewardView"); }

private:
    void addFires() const;
    void refreshView() override;
};

/// Two alliances and their battle. A tap on a hand supports its side, one on an alliance opens its way through the knockout.
class DragonWorldCupPVPCell : public Layer {
public:
    static std::shared_ptr<DragonWorldCupPVPCell> create(const WorldCupTeam& left, const WorldCupTeam& right,
                                                         const Node* page);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override { return touch.isWithin(10); }
    void onTap(float x, float y) override;
    void onLiveClickRed() { watchBattle(page_, battle_); }
    void onClickShare() { openDialog("DragonWorldCupShareView"); }

    std::shared_ptr<DragonWorldCupPVPCell_ui> ui;

private:
    struct Side {
        Label *group, *name, *kingdom, *support;
        Node *flag, *team, *hand;
        Color3 more;
    };
    // Pairs the layout's nodes by side, so that the other methods can loop instead of naming left
    // and right. Index 0 is left and 1 is right, the same order as in `teams_`; the two must stay
    // in step.
    std::array<Side, 2> sides() const;
    void tick();
    void support(const WorldCupTeam& team) const;

    // Copies, so a new record from the server doesn't change them or leave them dangling. The
    // price is that the cell has to fetch changes itself, as onEnter() does for support.
    std::array<WorldCupTeam, 2> teams_;
    WorldCupBattle battle_;
    const Node* page_ = nullptr;
    /// The side whose hand the finger pressed.
    std::optional<std::size_t> hand_;
};

std::shared_ptr<DragonWorldCupPVPCell> DragonWorldCupPVPCell::create(const WorldCupTeam& left,
                                                                     const WorldCupTeam& right, const Node* page) {
    auto cell = std::make_shared<DragonWorldCupPVPCell>();
    if (!DragonWorldCupPVPCell_ui::create(*cell)) return nullptr;
    cell->teams_ = {left, right};
    // Both teams share one battle, so it is read from the left one. The ticket may be noted on
    // either team, though: with "0" on the left and "1" on the right, the battle still counts as
    // paid.
    cell->battle_ = battleOf(left);
    cell->battle_.ticketPayed = left.ticketPayed != "0" || right.ticketPayed != "0";
    cell->page_ = page;
    const auto sides = cell->sides();
    for (std::size_t i = 0; i < sides.size(); ++i) {
        const WorldCupTeam& team = cell->teams_[i];
        const std::string letter = groupLetter(team.groupIndex);
        // Without a letter the label is emptied, since the text would otherwise be filled with
        // nothing.
        sides[i].group->setString(letter.empty() ? "" : getLang("5200107", letter));
        sides[i].name->setString("(" + team.abbr + ") " + team.name);
        sides[i].kingdom->setString(team.kingdomName);
        showSupport(*sides[i].support, team);
        showAllianceFlag(*sides[i].flag, team.icon);
    }
    for (const auto& [name, y] :
         {std::pair{"RankingFirst4_up", cell->getContentSize().height}, {"RankingFirst4_down", 0.0f}})
        addParticle(*cell->ui->m_effectNode, name, {0, y});
    return cell;
}

std::array<DragonWorldCupPVPCell::Side, 2> DragonWorldCupPVPCell::sides() const {
    return {Side{ui->m_leftGroup,
                 ui->m_leftName,
                 ui->m_leftKingdom,
                 ui->m_leftSupportLabel,
                 ui->m_leftFlagNode,
                 ui->m_leftTouchNode,
                 ui->m_leftHandTouchNode,
                 {144, 207, 224}},
            Side{ui->m_rightGroup,
                 ui->m_rightName,
                 ui->m_rightKingdom,
                 ui->m_rightSupportLabel,
                 ui->m_rightFlagNode,
                 ui->m_rightTouchNode,
                 ui->m_rightHandTouchNode,
                 {236, 222, 156}}};
}

// The notification reaches each cell on the page, so a cell first compares the alliance with its
// own two. The team is then copied from the record before its support is counted, as the label has
// to show the new number. If the record no longer has the team, the old copy stays in use.
void DragonWorldCupPVPCell::onEnter() {
    CCSafeNotificationCenter::observe(this, kWorldCupSupported, [this](const Value& allianceId) {
        const auto sides = this->sides();
        for (std::size_t i = 0; i < sides.size(); ++i) {
            if (teams_[i].allianceId != allianceId.text()) continue;
            if (const WorldCupTeam* team = info().team(teams_[i].allianceId)) teams_[i] = *team;
            countSupport(*sides[i].support, teams_[i], sides[i].more);
        }
    });
    scheduleInScene([this](float) { tick(); }, 1);
    // The timer's first call comes a second later; without this one the cell would show the
    // layout's own time and button until then.
    tick();
}

// Everything here follows from the clock and the stored battle, so the watch button appears and
// goes without a message from the server.
void DragonWorldCupPVPCell::tick() {
    ui->m_liveTime->setString(battle_.timeText());
    ui->m_iconTime->setVisible(battle_.phase() != WorldCupBattle::Phase::NotSet);
    ui->m_btnLiveRed->setVisible(battle_.isToWatch());
}

// Hands are tested before alliances, so a hand wins where the two overlap. The earlier press is
// forgotten first; otherwise a tap on an alliance could still support the side pressed before. A
// touch that meets neither is refused and left to others.
bool DragonWorldCupPVPCell::onTouchBegan(float x, float y) {
    const auto sides = this->sides();
    hand_.reset();
    for (std::size_t i = 0; i < sides.size() && !hand_; ++i) {
        if (isTouchInside(sides[i].hand, x, y)) hand_ = i;
    }
    return hand_ || std::ranges::any_of(sides, [&](const Side& side) { return isTouchInside(side.team, x, y); });
}

// The hand is taken from the press, not tested again, so a finger that slides slightly off it
// still supports that side. An alliance is looked up at the point of the tap.
void DragonWorldCupPVPCell::onTap(float x, float y) {
    if (hand_) return support(teams_[*hand_]);
    const auto sides = this->sides();
    for (std::size_t i = 0; i < sides.size(); ++i) {
        if (isTouchInside(sides[i].team, x, y))
            return void(openFull("DragonWorldCupAllianceMessageView", {teams_[i].allianceId}));
    }
}

// The second argument is true only while the player has supported nobody in the record and neither
// team of this pair is marked; one supported side therefore blocks its opponent too. The third
// tells whether this very team is no longer free.
void DragonWorldCupPVPCell::support(const WorldCupTeam& team) const {
    const auto isFree = [](const WorldCupTeam& each) { return each.thumbUpState == false; };
    supportTeam(battleOf(team), !info().hasSupported() && std::ranges::all_of(teams_, isFree), !isFree(team));
}

std::shared_ptr<DragonWorldCupExtraKnockView> DragonWorldCupExtraKnockView::create() {
    constexpr int kSheets = 205;
    constexpr float kButtons[] = {120, 320, 520}, kBar = 164, kTop = 40;
    auto view = make<DragonWorldCupExtraKnockView>();
    if (!view) return nullptr;
    auto& ui = *view->ui;
    // The bracket's own: there are only pairs here, and the rewards take the place of the alliance's record.
    for (Node* node : {ui.m_baseBackNode, ui.m_pageNode, static_cast<Node*>(ui.m_btnPrize)}) node->setVisible(false);
    // Without the marks of pages there is more room.
    const float room = ui.m_baseMoveNode->getPositionY() - kBar;
    // The distance had to be taken before this move, or it would be zero. With the node at 300,
    // `room` is 136: the node goes down to 164 and its height grows by 136 + 40 = 176.
    ui.m_baseMoveNode->setPositionY(kBar);
    ui.m_baseMoveNode->setContentSize(
        {ui.m_baseMoveNode->getContentSize().width, ui.m_baseMoveNode->getContentSize().height + room + kTop});
    // Comes before the fires and cells are made, so that the sheets are requested before anything
    // is drawn on this page.
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    view->addFires();
    CCCommonUtilsForLua::setButtonTitle(ui.m_btnAgainst, getLang("133005"));
    ui.m_btnAgainst->setPositionX(kButtons[0]);
    ui.m_btnManageFight->setPositionX(kButtons[1]);
    // Both buttons get the same place, so showing them at once would put one over the other.
    for (Button* button : {ui.m_btnSelectTime, ui.m_btnFight}) button->setPositionX(kButtons[2]);
    // Needs the node's final size from above, because the column is fitted into it.
    view->refreshView();
    return view;
}

// Without the downloaded pack the plain flames burn in the layout's own bowls. With it the bowl
// gets another frame, and bowl and flame move up by 80 and 20. These shifts add to the present
// position, so the method may run only once per view.
void DragonWorldCupExtraKnockView::addFires() const {
    constexpr float kBowl = 80, kFlame = 20;
    const bool hasPack = hasWorldCupPack();
    ui->m_fireNode->setVisible(true);
    for (const auto& [bowl, fire] : {std::pair{ui->m_fireSp1, ui->m_fireNode1}, {ui->m_fireSp2, ui->m_fireNode2}}) {
        if (!hasPack) {
            addParticles(*fire, "UiFire_", 4, 1);
            continue;
        }
        bowl->setFrame("dragonFire.png");
        bowl->setPositionY(bowl->getPositionY() + kBowl);
        fire->setPositionY(fire->getPositionY() + kFlame);
        addParticle(*fire, "RankingFirst4_fire");
    }
    addParticle(*ui->m_centreNode, "RankingFirst4_centre");
}

// Builds the cells from the current record and replaces the earlier column, so it can run again
// after a change. Whether the player's alliance is found in the record decides what setInFight()
// is told.
void DragonWorldCupExtraKnockView::refreshView() {
    constexpr float kGap = 4;
    setInFight(info().team(ownWorldCupAlliance()) != nullptr);
    std::vector<NodePtr> pairs;
    for (const WorldCupGroup& group : info().groups) {
        // Takes pairs from the end of a group. Four teams give (2, 3) and then (0, 1); with five,
        // (3, 4) and (1, 2) are paired and team 0 is left out. The condition also keeps the
        // unsigned index from running below zero, and skips groups with fewer than two teams.
        for (std::size_t second = group.teamArr.size(); second >= 2; second -= 2) {
            if (const auto pair =
                    DragonWorldCupPVPCell::create(group.teamArr[second - 2], group.teamArr[second - 1], this))
                pairs.push_back(pair);
        }
    }
    ui->m_baseMoveNode->removeAllChildren();
    const auto column = ScrollColumn::create();
    // Walking backwards undoes the order of collection within a group, so (0, 1) is added before
    // (2, 3); the groups themselves go in last to first.
    for (const NodePtr& pair : std::views::reverse(pairs)) {
        pair->setAnchorPoint(0, 0);
        // With the anchor in the lower left corner, half the width to the left centres the cell on
        // the column's origin.
        pair->setPositionX(-pair->getContentSize().width / 2);
        // `pairs.front()` is the last to be added here, and the only one without a gap.
        column->add(pair, pair == pairs.front() ? 0 : kGap);
    }
    column->showIn(*ui->m_baseMoveNode);
}

const ScreenRows screens{
    {"DragonWorldCupExtraKnockView", creates<&DragonWorldCupExtraKnockView::create>, {}, Shown::Full}};

}  // namespace
