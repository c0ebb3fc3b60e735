/*
 * Draws one row of the science tree, either the head of a floor or a science, and turns a tap on
 * it into a notification, a hint, a dialog or the start of a research. refreshCell takes the row
 * and has to come first, since it decides which of the two is drawn. showScience then works out
 * whether the science is locked or being researched, and the fires, the clock and onTap go by
 * these flags. A timer moves the clock each second, and news of the science draws the row again.
 */
#include "game/alliance/AllianceScienceCell.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Action.h"
#include "engine/AnimationManager.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/alliance/AllianceNotifications.h"
#include "game/alliance/StarBar.h"
#include "game/utility/RewardPicture.h"
#include "host/AllianceManager.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/ParticleController.h"

namespace {

constexpr float kTimeBar = 400;

// A whole of zero or less gives 0 instead of a division by zero. The clamp holds the rest in
// range: 30 of 120 gives 0.25, 150 of 120 gives 1.
float shareOf(double part, double whole) {
    return whole > 0 ? static_cast<float>(std::clamp(part / whole, 0.0, 1.0)) : 0;
}

}  // namespace

void AllianceScienceCell::openDonation(int scienceId) {
    openDialog("AllianceScienceDonateView", {scienceId, false});
    if (ScienceController::science(scienceId).choice(1).amount <= 0) ScienceController::startDonateRefresh(scienceId);
}

void AllianceScienceCell::onEnter() {
    scheduleInScene([this](float) { showTime(); }, 1);
    CCSafeNotificationCenter::observe(this, MSG_AL_SCIENCE_PUSH, [this](const Value& scienceId) {
        // Heads of floors have id 0 and take no part. showScience runs before the test of
        // isResearching_, because it sets that flag from the new data.
        if (row_.scienceId == 0 || scienceId.integer() != row_.scienceId) return;
        showScience();
        if (isResearching_) ui->mAnimationManager->runAnimationsForSequenceNamed("research");
    });
}

void AllianceScienceCell::refreshCell(const ScienceRow& row) {
    row_ = row;
    // row_.isLocked keeps the lock of the floor, while showScience may lift isLocked_. The
    // difference between the two marks a science that has opened on its own.
    isLocked_ = row.isLocked;
    ui->m_floorNode->setVisible(row.scienceId == 0);
    ui->m_scienceNode->setVisible(row.scienceId != 0);
    // showScience can show this button but never hides it, so without this line it would stay from
    // the science the row held before.
    ui->m_researchBtn->setVisible(false);
    if (row.scienceId == 0) showFloor();
    else showScience();
}

void AllianceScienceCell::showFloor() {
    constexpr float kSeconds = 0.2F, kDown = 90;
    isResearching_ = false;
    ui->m_floorLabel->setString("R" + std::to_string(row_.floor));
    const int points = ScienceController::getTotalAllScPoints();
    std::string title;
    if (row_.isLocked) {
        const Array sciences = ScienceController::floors().array(std::to_string(row_.floor));
        // The first science of a floor stands for the whole floor: its points are the ones the
        // alliance has to reach.
        title = getLang("115162", points, ScienceController::science(sciences[0].integer()).lockPoints());
    } else if (row_.isLast) {
        title = getLang("115578", points);
    }
    ui->m_titleLabel->setString(title);
    // Ends a turn that is still running, so that two quick presses don't pull the arrow both ways.
    ui->m_arrowSpr->stopAllActions();
    ui->m_arrowSpr->runAction(actions::rotateTo(kSeconds, row_.isOpen ? kDown : 0));
}

void AllianceScienceCell::showScience() {
    constexpr float kIcon = 110, kUnlockedIcon = 130;
    const AllianceScience science = ScienceController::science(row_.scienceId);
    const bool isMaster = science.isAtMaximum();
    isResearching_ = !isMaster && science.finishTime() > getWorldTime();
    // What opens just now shows its progress from the next news on.
    const bool hasProgress = !isLocked_;
    if (!isMaster && !isResearching_ && !science.isFullyDonated())
        isLocked_ = isLocked_ && science.lockPoints() > ScienceController::getTotalAllScPoints();
    const auto icon = CCLoadSprite::createSprite(science.icon());
    ui->m_iconNode->removeAllChildren();
    addPicture(*ui->m_iconNode, icon, row_.isLocked && !isLocked_ ? kUnlockedIcon : kIcon);
    if (icon) CCCommonUtilsForLua::setSpriteGray(icon.get(), isLocked_);
    ui->m_recommendNode->setVisible(science.isRecommended());

    ui->m_nameLabel->setString(getLang(science.name()));
    ui->m_levelLabel->setString(getLang("102272", science.level()));
    ui->m_fromLabel->setString(getLang("102272", science.level()));
    ui->m_toLabel->setString(getLang("102272", science.level() + 1));
    ui->m_stateNode->setVisible(!isResearching_);
    ui->m_timeNode->setVisible(isResearching_);
    ui->m_masterLabel->setVisible(isMaster);
    // Once shown it goes only with a research that is started from it.
    if (!isMaster && !isResearching_ && science.isFullyDonated() && AllianceInfo::own().isOfficer()) {
        // Undoes what startResearch leaves behind: a button shrunk to 0.1 and hidden. Its actions
        // are stopped first, or a pending hide would still take the button away.
        ui->m_researchBtn->stopAllActions();
        ui->m_researchBtn->setScale(1);
        ui->m_researchBtn->setVisible(true);
    }
    showStars(science, hasProgress);
    // Has to come before showTime, which places the fires made here.
    showFires();
    showTime();
}

void AllianceScienceCell::showStars(const AllianceScience& science, bool hasProgress) {
    constexpr float kStar = 34;
    ui->m_starNode->removeAllChildren();
    if (science.isAtMaximum()) return;
    const auto stars = StarBar::create(science.sumStars(), kStar);
    stars->setAnchorPoint(0, 0.5F);
    if (science.isFullyDonated()) stars->setFull();
    else if (hasProgress) stars->setProgress(science.curStar(), shareOf(science.currentPro(), science.needPro()));
    ui->m_starNode->addChild(stars);
}

void AllianceScienceCell::showFires() {
    constexpr int kFires = 5;
    constexpr float kSize = 0.4F;
    ui->m_fireNode->removeAllChildren();
    // Without a research the loop doesn't run and the old fires are just cleared. A fire that
    // can't be made is skipped.
    for (int i = 1; isResearching_ && i <= kFires; ++i) {
        const NodePtr fire =
            ParticleController::createParticle("ShowFire_" + std::to_string(i), {{"x", 0}, {"y", 0}}, kTimeBar / 3);
        if (!fire) continue;
        fire->setScale(kSize);
        ui->m_fireNode->addChild(fire);
    }
}

/// What is left of a research, with the fires along it.
void AllianceScienceCell::showTime() {
    if (!isResearching_) return;
    constexpr float kBelow = -15;
    const AllianceScience science = ScienceController::science(row_.scienceId);
    const double left = science.finishTime() - getWorldTime();
    // The bar shrinks as time runs out. With finishTime 4600 and researchTime 1000 the whole is
    // 3600, so 900 seconds left give a share of 0.25 and a bar at 25.
    const float share = shareOf(left, science.finishTime() - science.researchTime());
    ui->m_timeBar->setPercentage(share * 100);
    const auto& fires = ui->m_fireNode->getChildren();
    for (std::size_t i = 0; i < fires.size(); ++i) {
        // Each fire stands in the middle of its slice of the filled part. Five fires at a share of
        // 0.25 divide 100 units and stand at 10, 30, 50, 70 and 90.
        const float along = (static_cast<float>(i) + 0.5F) / static_cast<float>(fires.size());
        fires[i]->setPosition(kTimeBar * share * along, kBelow);
    }
    if (left > 0) {
        ui->m_timeLabel->setString(format_time(left));
        return;
    }
    // Later ticks now return at the top. The other nodes of the row change only when showScience
    // runs again.
    isResearching_ = false;
    ui->m_fireNode->removeAllChildren();
}

/// The button is a part of the row: a touch counts wherever on the row it began.
bool AllianceScienceCell::onTouchBegan(float x, float y) {
    constexpr float kPressed = 1.2F;
    // A research has just been started.
    if (ui->m_researchBtn->getNumberOfRunningActions() > 0) return false;
    if (isOnButton(x, y)) ui->m_researchBtn->setScale(kPressed);
    return (row_.scienceId == 0 ? ui->m_floorNode : ui->m_scienceNode)->isPointInside({x, y});
}

bool AllianceScienceCell::isOnButton(float x, float y) const {
    return ui->m_researchBtn->isShown() && ui->m_researchBtn->isPointInside({x, y});
}

// Only the way up or down counts, so a drag that scrolls the list is no tap, while a sideways slip
// still is.
bool AllianceScienceCell::isTap(const Touch& touch) const { return std::fabs(touch.way().y) <= 20; }

void AllianceScienceCell::onTap(float x, float y) {
    if (row_.scienceId == 0) {
        CCSafeNotificationCenter::postNotification(MSG_UPDATE_ALL_SC_DA, row_.floor);
    } else if (isLocked_) {
        CCCommonUtilsForLua::flyHint(getLang("115806"));
    } else if (isOnButton(x, y)) {
        if (ScienceController::startResearchAllSc(row_.scienceId)) startResearch();
    } else {
        // Sent before the dialog opens: AllianceScienceView keeps this id, to open the same dialog
        // again when the player comes back with more of a resource.
        CCSafeNotificationCenter::postNotification(MSG_SCIENCE_LACKOF_RESOURCE, row_.scienceId);
        openDonation(row_.scienceId);
    }
}

/// The button goes; what is researched shows when the host tells of it.
void AllianceScienceCell::startResearch() {
    constexpr float kSeconds = 0.2F, kSmall = 0.1F;
    Node* button = ui->m_researchBtn;
    for (const char* glow : {"UIGlow_1", "UIGlow_2"}) {
        const NodePtr effect = ParticleController::createParticle(glow);
        if (!effect) continue;
        effect->setPosition(button->getContentSize().width / 2, button->getContentSize().height / 2);
        effect->scheduleOnce([effect = effect.get()] { effect->removeFromParent(); }, kSeconds);
        button->addChild(effect);
    }
    // While these actions run, onTouchBegan refuses touches, so the research can't be started
    // twice from the shrinking button.
    button->runAction(actions::sequence({actions::scaleTo(kSeconds, kSmall), actions::hide()}));
}
