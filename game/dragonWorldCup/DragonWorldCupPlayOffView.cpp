// The final of the tournament: two alliances, their supporters, and the battle between them.
#include <array>
#include <string>
#include <utility>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "DragonWorldCupPlayOffAwardCell_ui.h"
#include "DragonWorldCupPlayOffView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "game/dragonWorldCup/DragonWorldCupNotifications.h"
#include "game/dragonWorldCup/KnockoutBattles.h"
#include "game/dragonWorldCup/WorldCupParts.h"
#include "game/utility/Particles.h"
#include "game/utility/RewardLook.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/PopupBaseView.h"

namespace {

// Shows the final from a copy of the manager's record and lets the player watch it, support a side
// or, as a finalist, join it. create() asks for the record if it is not yet known, and
// refreshView() copies it into playoff_ on entering and after each kWorldCupData. Names, flags,
// support and rewards are drawn from that copy, while tick() runs once a second for what depends
// on the clock. Touches on the two hands go through onTouchBegan(), which notes the side, to
// onTap(), which supports it.
class DragonWorldCupPlayOffAwardCell : public Layer {
public:
    void refreshCell(const RewardEntry& reward) {
        const RewardLook look = prizeLook(reward);
        ui->m_colorBg->setFrame(CCLoadSprite::loadResource(CCCommonUtilsForLua::getToolBgByColor(look.color)));
        ui->m_iconSp->setFrame(CCLoadSprite::loadResource(look.icon));
        ui->m_numLabel->setString(reward.amountText());
    }

    std::shared_ptr<DragonWorldCupPlayOffAwardCell_ui> ui;
};

class DragonWorldCupPlayOffView : public PopupBaseView {
public:
    /// Nothing while there is no final.
    static std::shared_ptr<DragonWorldCupPlayOffView> create();

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override { return touch.isWithin(10); }
    void onTap(float, float) override;

    void onBtnLiveBlueClick() { watch(playoff_.blue); }
    void onBtnLiveRedClick() { watch(playoff_.red); }
    void onFightClick();
    void onManageClick() { openFull("DragonWorldCupManagerView", {worldCup().canNotModifyBattleList()}); }
    void onSelectTimeClick() { openFull("DragonWorldCupKPMatchView"); }
    void onRewardClick();
    void onShareBtnClick() { openDialog("DragonWorldCupShareView"); }

    std::shared_ptr<DragonWorldCupPlayOffView_ui> ui;

private:
    // Ties one team to the nodes of its half of the window, so both halves are filled by the same
    // loop. The team is a reference into playoff_, so a Side is meant for use on the spot and must
    // not outlive the view.
    struct Side {
        const WorldCupTeam& team;
        Label *group, *name, *kingdom, *support;
        Node *flag, *country;
        Color3 more;
    };
    std::array<Side, 2> sides() const;
    // The id may stay empty where only the times count, as in tick(); watching and supporting pass
    // the alliance concerned.
    WorldCupBattle battle(const std::string& allianceId = {}) const {
        return {allianceId, playoff_.startTime, playoff_.endTime, playoff_.ticketPayed};
    }
    void addEffects() const;
    void refreshView();
    void tick();
    void watch(const WorldCupTeam& side) { watchBattle(this, battle(side.allianceId)); }

    /// The final as the server told it last.
    WorldCupPlayoff playoff_;
    // Set by refreshView() and read by tick(), which therefore need not compare the alliances
    // every second.
    bool isFinalist_ = false;
    /// The finger pressed the blue side's hand.
    bool onBlue_ = false;
};

std::shared_ptr<DragonWorldCupPlayOffView> DragonWorldCupPlayOffView::create() {
    const WorldCupInfo& info = worldCup().getWorldCupData();
    // Only a known record without a final stops the view. If nothing is known yet, it opens with
    // an empty playoff_ and is filled when the record requested below arrives.
    if (info.isKnown && !info.playoff) return nullptr;
    auto view = std::make_shared<DragonWorldCupPlayOffView>();
    if (!DragonWorldCupPlayOffView_ui::create(*view)) return nullptr;
    auto& ui = *view->ui;
    if (CCCommonUtilsForLua::isIosAndroidPad()) {
        // On a tablet the window is too low for the rewards.
        constexpr float kCloser = 118;
        ui.m_rewardNode->setVisible(false);
        // The sides move down by 118 into the room that the hidden rewards leave.
        ui.m_sidesNode->setPositionY(ui.m_sidesNode->getPositionY() - kCloser);
    }
    ui.m_listNode->setBounceable(false);
    ui.m_tileLabel->setString(getLang("5200109"));
    const std::pair<Button*, const char*> titles[] = {{ui.m_btnSelectTime, "140274"},
                                                      {ui.m_btnFight, "140013"},
                                                      {ui.m_btnManageFight, "140043"},
                                                      {ui.m_rewardBtn, "138003"}};
    for (const auto& [button, title] : titles) CCCommonUtilsForLua::setButtonTitle(button, getLang(title));
    view->addEffects();
    // The answer comes back as kWorldCupData, for which onEnter() registers refreshView().
    if (!info.isKnown) worldCup().requestActivityData();
    return view;
}

void DragonWorldCupPlayOffView::addEffects() const {
    const auto add = [](Node* to, const std::string& name, float rotation = 0) {
        // An effect that cannot be made is skipped, so the window opens without it.
        const NodePtr effect = addParticle(*to, name);
        if (!effect) return;
        effect->setRotation(rotation);
    };
    constexpr float kLeaning = 25;
    for (Node* fire : {ui->m_fireNode1, ui->m_fireNode2}) {
        // Both fire nodes get UiFire_1 to UiFire_4, eight effects in all.
        for (int i = 1; i <= 4; ++i) add(fire, "UiFire_" + std::to_string(i));
    }
    for (const auto& [node, name] :
         {std::pair{ui->m_iceFireEffectNode, "VersusIce"}, std::pair{ui->m_hotFireEffectNode, "VersusFire"}}) {
        // The horizontal effect is added twice at the same place, the vertical one once and turned
        // by 25 degrees. The ice node thus holds VersusIce_hor, VersusIce_hor and VersusIce_ver.
        for (int i = 0; i < 2; ++i) add(node, std::string(name) + "_hor");
        add(node, std::string(name) + "_ver", kLeaning);
    }
}

// Blue is always the left half and red the right one; onTouchBegan() relies on the same
// arrangement for the hands.
std::array<DragonWorldCupPlayOffView::Side, 2> DragonWorldCupPlayOffView::sides() const {
    return {Side{playoff_.blue,
                 ui->m_leftGroupLabel,
                 ui->m_leftName,
                 ui->m_leftKingdom,
                 ui->m_leftSupportLabel,
                 ui->m_leftFlag,
                 ui->m_LFlagNode,
                 {144, 207, 224}},
            Side{playoff_.red,
                 ui->m_rightGroupLabel,
                 ui->m_rightName,
                 ui->m_rightKingdom,
                 ui->m_rightSupportLabel,
                 ui->m_rightFlag,
                 ui->m_RFlagNode,
                 {236, 222, 156}}};
}

void DragonWorldCupPlayOffView::onEnter() {
    setTitleName(getLang("5200016"));
    thankForShares(this);
    CCSafeNotificationCenter::observe(this, kWorldCupSupported, [this](const Value& allianceId) {
        // playoff_ is a copy, so it has to be taken again before the labels are written. Otherwise
        // the count, and the thumbUpState that onTap() reads, would be those from before the
        // support.
        if (const auto& playoff = worldCup().getWorldCupData().playoff) playoff_ = *playoff;
        for (const Side& side : sides()) {
            // Only the side named by the notification is counted up; the label of the other one is
            // not touched.
            if (side.team.allianceId == allianceId.text()) countSupport(*side.support, side.team, side.more);
        }
    });
    // The phase of the battle changes with time and not with a notification, so the time text and
    // the buttons are checked every second.
    scheduleInScene([this](float) { tick(); }, 1);
    CCSafeNotificationCenter::observe(this, kWorldCupData, [this] { refreshView(); });
    // A record that was known before the view opened is not announced again on its account, so it
    // is drawn here straight away.
    refreshView();
}

void DragonWorldCupPlayOffView::refreshView() {
    // A record without the final leaves it as it was.
    if (const auto& playoff = worldCup().getWorldCupData().playoff) playoff_ = *playoff;
    const std::string own = ownWorldCupAlliance();
    // The check for an empty id matters: a player without an alliance would otherwise equal the
    // empty ids of a playoff_ not yet filled and pass for a finalist.
    isFinalist_ = !own.empty() && (playoff_.blue.allianceId == own || playoff_.red.allianceId == own);
    for (const Side& side : sides()) {
        const std::string letter = groupLetter(side.team.groupIndex);
        showAlliance({side.name, side.kingdom, side.flag, side.country}, side.team);
        side.name->setString(fullName(side.team));
        // Without a group letter the label is cleared rather than showing the sentence with a gap
        // in it.
        side.group->setString(letter.empty() ? "" : getLang("5200107", letter));
        showSupport(*side.support, side.team);
    }
    for (Button* button : {ui->m_btnSelectTime, ui->m_btnManageFight, ui->m_btnFight}) button->setEnabled(isFinalist_);
    ui->updateTableViewDataSource<DragonWorldCupPlayOffAwardCell>(ui->m_listNode, playoff_.reward);
}

void DragonWorldCupPlayOffView::tick() {
    const WorldCupBattle battle = this->battle();
    ui->m_timeLabel->setString(battle.timeText());
    for (Button* button : {ui->m_btnLiveBlue, ui->m_btnLiveRed}) button->setVisible(battle.isToWatch());
    ui->m_btnSelectTime->setVisible(false);
    // Narrows what refreshView() set: being a finalist is not enough, the battle has to be running
    // as well.
    ui->m_btnFight->setEnabled(isFinalist_ && battle.phase() == WorldCupBattle::Phase::Running);
}

bool DragonWorldCupPlayOffView::onTouchBegan(float x, float y) {
    // The side is noted at the press because onTap() ignores its coordinates. A press outside both
    // hands returns false.
    onBlue_ = isTouchInside(ui->m_leftHandTouchNode, x, y);
    return onBlue_ || isTouchInside(ui->m_rightHandTouchNode, x, y);
}

void DragonWorldCupPlayOffView::onTap(float, float) {
    const WorldCupTeam& team = onBlue_ ? playoff_.blue : playoff_.red;
    // thumbUpState may be unset, and an unset value does not equal false. Support is open only if
    // both sides are known to be without the player's thumb: false and false is open, true and
    // false is not, and neither is false and unset.
    const bool isOpen = playoff_.blue.thumbUpState == false && playoff_.red.thumbUpState == false;
    // An unset state is passed on as not supported, while isOpen has already become false for it.
    supportTeam(battle(team.allianceId), isOpen, team.thumbUpState.value_or(false));
}

void DragonWorldCupPlayOffView::onFightClick() {
    // A player without an alliance has no battle to enter, so the click does nothing.
    if (const std::string own = ownWorldCupAlliance(); !own.empty()) worldCup().enterDragonBattle(own);
}

void DragonWorldCupPlayOffView::onRewardClick() {
    constexpr bool kOfFinal = true;
    openFull("DragonWorldCupKnockRewardView", {kOfFinal});
}

const ScreenRows screens{{"DragonWorldCupPlayOffView", creates<&DragonWorldCupPlayOffView::create>, {}, Shown::Full}};

}  // namespace
