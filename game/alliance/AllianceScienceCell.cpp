#include "game/alliance/AllianceScienceCell.h"

#include <algorithm>
#include <string>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Action.h"
#include "engine/AnimationManager.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/alliance/StarBar.h"
#include "game/utility/RewardPicture.h"
#include "host/AllianceManager.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/ParticleController.h"

namespace {

constexpr int kFires = 5;

float shareOf(double part, double whole) {
    return whole > 0 ? static_cast<float>(std::clamp(part / whole, 0.0, 1.0)) : 0;
}

}  // namespace

std::shared_ptr<AllianceScienceCell> AllianceScienceCell::create(int) {
    auto cell = std::make_shared<AllianceScienceCell>();
    return AllScienceCell_lua_ui::create(*cell) ? cell : nullptr;
}

void AllianceScienceCell::onEnter() {
    scheduleInScene([this](float) { showTime(); }, 1);
}

void AllianceScienceCell::refreshCell(const ScienceRow& row, int) {
    const bool isSame = row_.scienceId == row.scienceId;
    const bool wasResearching = isSame && isResearching_;
    row_ = row;
    ui->m_floorNode->setVisible(row.scienceId == 0);
    ui->m_scienceNode->setVisible(row.scienceId != 0);
    if (row.scienceId == 0) return showFloor();
    showScience();
    if (isSame && isResearching_ && !wasResearching) ui->mAnimationManager->runAnimationsForSequenceNamed("research");
}

void AllianceScienceCell::showFloor() {
    constexpr float kSeconds = 0.2F, kDown = 90;
    isResearching_ = false;
    ui->m_floorLabel->setString("R" + std::to_string(row_.floor));
    const int points = ScienceController::getTotalAllScPoints();
    std::string title;
    if (row_.isLocked) {
        const Array sciences = ScienceController::floors().array(std::to_string(row_.floor));
        title = getLang("115162", points, ScienceController::science(sciences[0].integer()).lockPoints());
    } else if (row_.isLast) {
        title = getLang("115578", points);
    }
    ui->m_titleLabel->setString(title);
    ui->m_arrowSpr->stopAllActions();
    ui->m_arrowSpr->runAction(actions::rotateTo(kSeconds, row_.isOpen ? kDown : 0));
}

void AllianceScienceCell::showScience() {
    constexpr float kIcon = 104, kStar = 34;
    const AllianceScience science = ScienceController::science(row_.scienceId);
    const auto icon = CCLoadSprite::createSprite(science.icon());
    ui->m_iconNode->removeAllChildren();
    addPicture(*ui->m_iconNode, icon, kIcon);
    if (icon) CCCommonUtilsForLua::setSpriteGray(icon.get(), row_.isLocked);
    ui->m_nameLabel->setString(getLang(science.name()));
    ui->m_recommendNode->setVisible(science.isRecommended());

    const bool isMaster = science.isAtMaximum();
    isResearching_ = !isMaster && science.finishTime() > getWorldTime();
    ui->m_levelLabel->setString(isResearching_
                                    ? getLang("102272", science.level()) + " > " + std::to_string(science.level() + 1)
                                    : getLang("102272", science.level()));
    ui->m_masterLabel->setVisible(isMaster);
    ui->m_timeNode->setVisible(isResearching_);
    ui->m_researchBtn->setVisible(!isMaster && !isResearching_ && !row_.isLocked && science.isFullyDonated() &&
                                  AllianceInfo::own().isOfficer());

    ui->m_starNode->removeAllChildren();
    if (!isMaster && !isResearching_) {
        const auto stars = StarBar::create(science.sumStars(), kStar);
        stars->setAnchorPoint(0, 0.5F);
        if (!row_.isLocked) stars->setProgress(science.curStar(), shareOf(science.currentPro(), science.needPro()));
        ui->m_starNode->addChild(stars);
    }
    ui->m_fireNode->removeAllChildren();
    if (!isResearching_) return;
    for (int i = 1; i <= kFires; ++i) {
        if (const NodePtr fire = ParticleController::createParticle("ShowFire_" + std::to_string(i)))
            ui->m_fireNode->addChild(fire);
    }
    showTime();
}

/// What is left of a research; the fires stand at its end.
void AllianceScienceCell::showTime() {
    if (!isResearching_) return;
    const AllianceScience science = ScienceController::science(row_.scienceId);
    const double left = science.finishTime() - getWorldTime();
    const float share = shareOf(left, science.finishTime() - science.researchTime());
    ui->m_timeBar->setPercentage(share * 100);
    ui->m_fireNode->setPositionX(share * ui->m_timeNode->getContentSize().width);
    ui->m_timeLabel->setString(left > 0 ? format_time(left) : "");
    if (left > 0) return;
    isResearching_ = false;
    ui->m_fireNode->removeAllChildren();
}

void AllianceScienceCell::onResearchClick() {
    constexpr float kSeconds = 0.2F;
    if (!ScienceController::startResearchAllSc(row_.scienceId)) return;
    for (const char* glow : {"UIGlow_1", "UIGlow_2"}) {
        if (const NodePtr effect = ParticleController::createParticle(glow)) {
            effect->setPosition(ui->m_researchBtn->getPosition());
            effect->scheduleOnce([effect = effect.get()] { effect->removeFromParent(); }, kSeconds);
            ui->m_scienceNode->addChild(effect);
        }
    }
}
