/*
 * Shows one research as an icon with a progress ring, a percentage and, while it runs, a countdown
 * with a glow. The cell keeps only the id and looks the research up again for each redraw, so it
 * always shows the controller's present state. onEnter() draws it first, then a timer renews the
 * countdown and notifications cause full redraws.
 */
#include "game/HighTech/HighTechOneCell.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/HighTech/HighTechController.h"
#include "game/HighTech/HighTechNotifications.h"
#include "game/HighTech/ProgressRing.h"
#include "game/utility/Particles.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"

std::shared_ptr<HighTechOneCell> HighTechOneCell::create(const std::string& scienceId) {
    constexpr float kIcon = 110;
    const HighTechData* research = sciences().getScienceDataById(scienceId);
    auto cell = std::make_shared<HighTechOneCell>();
    if (!research || !HighTechOneCell_ui::create(*cell)) return nullptr;
    cell->scienceId_ = scienceId;
    cell->setName("research_" + scienceId);
    cell->setTouchEnabled(true);
    cell->ring_ = ProgressRing::addTo(*cell->ui->m_barNode);
    cell->icon_ = CCLoadSprite::createSprite(research->getIconName(), CCLoadSpriteType_SCIENCE);
    addPicture(*cell->ui->m_iconNode, cell->icon_, kIcon);
    cell->ui->m_nameLabel->setString(getLang(research->getName()));
    return cell;
}

void HighTechOneCell::onEnter() {
    refreshView();
    scheduleInScene([this](float) { showTime(); }, 1);
    CCSafeNotificationCenter::observe(this, {kResearchBegan, kResearchCancelled}, [this](const Value& research) {
        // The notification carries the id of its research and reaches each cell, so the others
        // have to ignore it.
        if (research.text() == scienceId_) refreshView();
    });
}

void HighTechOneCell::refreshView() {
    const HighTechData* research = sciences().getScienceDataById(scienceId_);
    if (!research) return;
    // A running research keeps its colours even if isLocked() would hold.
    const bool isStudying = research->isStudying(), isGray = !isStudying && research->isLocked();
    ui->m_percentLabel->setString(research->percent(research->getCurLevel()));
    ring_->setShare(research->share());
    CCCommonUtilsForLua::setSpriteGray(ui->m_quan, isGray);
    if (icon_) CCCommonUtilsForLua::setSpriteGray(icon_.get(), isGray);
    ui->m_timeBg->setVisible(isStudying);
    ui->m_timeLabel->setVisible(isStudying);
    // Comes before the early return so that a cancelled research loses its glow, and before the
    // particles are added so that repeated redraws don't pile them up.
    ui->m_parNode->removeAllChildren();
    if (!isStudying) return;
    // Fills the label now; the timer would leave it stale for up to a second.
    showTime();
    for (const char* glow : {"NewbeePackage_0", "NewbeePackage_1", "NewPageGuid_0", "NewPageGuid_1", "NewPageGuid_2"}) {
        addParticle(*ui->m_parNode, glow);
    }
}

void HighTechOneCell::showTime() {
    const HighTechData* research = sciences().getScienceDataById(scienceId_);
    if (research && research->isStudying())
        ui->m_timeLabel->setString(format_time(research->finishTime - getWorldTime()));
}

bool HighTechOneCell::onTouchBegan(float x, float y) { return isTouchInside(ui->m_touchNode, x, y); }

void HighTechOneCell::onTap(float x, float y) {
    // Tested again because the finger may have left the node since onTouchBegan().
    if (isTouchInside(ui->m_touchNode, x, y)) openDialog("HighTechUpView", {scienceId_});
}
