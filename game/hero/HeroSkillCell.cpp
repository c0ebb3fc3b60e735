#include "game/hero/HeroSkillCell.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/hero/HeroManager.h"
#include "game/skill/ActiveSkills.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/ParticleController.h"

namespace {

constexpr Color3 kReached = colors::kGreen, kAhead = colors::kRed;
/// As on the popup of all active skills.
constexpr Color3 kActive{255, 225, 58}, kResting{58, 216, 255};

NewHeroActiveSkillInfo skillOf(const std::string& id) { return HeroManager::getInstance().getActiveSkillInfoById(id); }

/// One that was never used doesn't rest, whatever its times say.
activeSkills::Status statusOf(const std::string& id) {
    const auto& learned = HeroManager::getInstance().getHeroSkillInfo();
    const auto skill = learned.find(id);
    if (skill == learned.end()) return {activeSkills::State::NotLearned};
    if (skill->second.state == 0) return {activeSkills::State::Ready};
    return activeSkills::running(skill->second.actTime, skill->second.endTime, getTimeStamp());
}

}  // namespace

void openTalentOfSkill(const std::string& skillId) {
    openFull("HeroTalentView", {skillOf(skillId).getHeroId(), skillId});
}

std::shared_ptr<HeroSkillCell> HeroSkillCell::create(int) {
    auto cell = std::make_shared<HeroSkillCell>();
    return HeroSkillCell_ui::create(*cell) ? cell : nullptr;
}

void HeroSkillCell::refreshCell(const std::string& skillId, int) {
    constexpr float kPicture = 80;
    skillId_ = skillId;
    const bool isLearned = skillOf(skillId).isObtain();
    const std::string name = CCCommonUtilsForLua::getNameById(skillId);
    ui->nodeccb->setVisible(!name.empty());
    ui->m_nameLabel->setString(name);
    ui->m_desLabel->setString(skillOf(skillId).getDesStr());
    ui->m_picNode->removeAllChildren();
    if (const auto picture = CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(skillId))) {
        CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kPicture, true);
        picture->setGray(!isLearned);
        ui->m_picNode->addChild(picture);
    }
    ui->m_learnLabel->setString("");
    if (!isLearned) showWhenLearnable();
    isActive_ = false;
    ui->m_parNode->removeAllChildren();
    showState();
}

void HeroSkillCell::showWhenLearnable() {
    constexpr float kBlank = 6;
    const std::string needed = CCCommonUtilsForLua::getPropById(skillId_, "learn_lv");
    if (needed.empty()) return;
    const HeroPtr hero = skillOf(skillId_).getHeroInfo();
    const bool isReached = (hero && hero->isObtain() ? hero->level : 0) >= tonumber(needed);
    ui->m_learnLabel->setString(isReached ? getLang("169770") : getLang("169771", needed));
    ui->m_learnLabel->setColor(isReached ? kReached : kAhead);
    ui->m_learnLabel->setPositionX(ui->m_nameLabel->getPositionX() + ui->m_nameLabel->getContentSize().width + kBlank);
}

void HeroSkillCell::onEnter() {
    showState();
    scheduleInScene([this](float) { showState(); }, 1);
}

void HeroSkillCell::showState() {
    using enum activeSkills::State;
    const activeSkills::Status status = statusOf(skillId_);
    const bool isActive = status.state == Active;
    ui->m_btnUse->setVisible(status.state != NotLearned);
    ui->m_btnUse->setEnabled(status.state == Ready);
    CCCommonUtilsForLua::setButtonTitle(ui->m_btnUse, status.state == Ready ? getLang("169631") : "");
    ui->m_btnView->setVisible(status.state == NotLearned);
    ui->m_timeNode->setVisible(isActive || status.state == Resting);
    ui->m_timeTxt->setString(getLang(isActive ? "169629" : "169630") + "\n" + format_time(status.seconds));
    ui->m_timeTxt->setColor(isActive ? kActive : kResting);
    if (std::exchange(isActive_, isActive) == isActive) return;
    ui->m_parNode->removeAllChildren();
    for (const char* effect : {"particle/HeroSkill_0", "particle/HeroSkill_1"}) {
        const NodePtr particle = isActive ? ParticleController::createParticleForLua(effect) : nullptr;
        if (particle) ui->m_parNode->addChild(particle);
    }
}

void HeroSkillCell::onBtnUseClick() { skillOf(skillId_).use(); }
void HeroSkillCell::onBtnViewClick() { openTalentOfSkill(skillId_); }
