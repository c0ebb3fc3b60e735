/*
 * Fills a list row for one active skill and keeps its state current while it is on screen.
 * refreshCell draws what depends on the skill alone, then showState works out the status from the
 * learned record and the clock, and a timer repeats that every second. The status decides which
 * button is seen: use for a learned skill, view for one that isn't. Both click handlers compare
 * the touch event with actsOn_, which the variant for one hero's list sets to touch-down. That
 * variant also draws the name as rich text with a note on the level needed.
 */
#include "game/hero/HeroSkillCell.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/hero/HeroManager.h"
#include "game/skill/ActiveSkills.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/ParticleController.h"
#include "host/ZKHyperlinkText.h"

namespace {

/// As on the popup of all active skills.
constexpr Color3 kActive{255, 225, 58}, kResting{58, 216, 255};

NewHeroActiveSkillInfo skillOf(const std::string& id) { return heroes().getActiveSkillInfoById(id); }

/// One that was never used doesn't rest, whatever its times say.
activeSkills::Status statusOf(const std::string& id) {
    const auto& learned = heroes().getHeroSkillInfo();
    const auto* skill = findIn(learned, id);
    if (!skill) return {activeSkills::State::NotLearned};
    // Has to come before the times are read: state 0 means ready here, so actTime and endTime are
    // passed on only for a skill that has been used.
    if (skill->state == 0) return {activeSkills::State::Ready};
    return activeSkills::running(skill->actTime, skill->endTime, getTimeStamp());
}

}  // namespace

void openTalentOfSkill(const std::string& skillId) {
    openFull("HeroTalentView", {skillOf(skillId).getHeroId(), skillId});
}

void HeroSkillCell::refreshCell(const std::string& skillId) {
    constexpr float kPicture = 80;
    // Set before showName and showState, because the override of showName and statusOf both read
    // skillId_.
    skillId_ = skillId;
    showName(CCCommonUtilsForLua::getNameById(skillId));
    ui->m_desLabel->setString(skillOf(skillId).getDesStr());
    ui->m_picNode->removeAllChildren();
    if (const auto picture = CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(skillId))) {
        CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kPicture, true);
        ui->m_picNode->addChild(picture);
    }
    // Reset together with the particles below. If the former skill was active and the new one is
    // too, a flag left at true would make showState return early and leave m_parNode empty.
    isActive_ = false;
    ui->m_parNode->removeAllChildren();
    // Comes after the picture is added, since it greys the children of m_picNode.
    showState();
}

void HeroSkillCell::showName(const std::string& name) { ui->m_nameLabel->setString(name); }

void HeroSkillCell::onEnter() {
    showState();
    scheduleInScene([this](float) { showState(); }, 1);
}

void HeroSkillCell::showState() {
    using enum activeSkills::State;
    const activeSkills::Status status = statusOf(skillId_);
    const bool isActive = status.state == Active;
    for (const NodePtr& picture : ui->m_picNode->getChildren())
        CCCommonUtilsForLua::setSpriteGray(picture.get(), status.state == NotLearned);
    ui->m_btnUse->setVisible(status.state != NotLearned);
    ui->m_btnUse->setEnabled(status.state == Ready);
    CCCommonUtilsForLua::setButtonTitle(ui->m_btnUse, status.state == Ready ? getLang("169631") : "");
    ui->m_btnView->setVisible(status.state == NotLearned);
    ui->m_timeNode->setVisible(isActive || status.state == Resting);
    ui->m_timeTxt->setString(getLang(isActive ? "169629" : "169630") + "\n" + format_time(status.seconds));
    ui->m_timeTxt->setColor(isActive ? kActive : kResting);
    // Stores the new value and compares the old one. Without this return the particles would be
    // removed and created anew every second; now that happens just when the skill starts or stops
    // being active.
    if (std::exchange(isActive_, isActive) == isActive) return;
    ui->m_parNode->removeAllChildren();
    for (const char* effect : {"particle/HeroSkill_0", "particle/HeroSkill_1"}) {
        const NodePtr particle = isActive ? ParticleController::createParticleForLua(effect) : nullptr;
        if (particle) ui->m_parNode->addChild(particle);
    }
}

void HeroSkillCell::onBtnUseClick(Node*, int event) {
    const auto& learned = heroes().getHeroSkillInfo();
    const auto* skill = findIn(learned, skillId_);
    // The hero who uses the skill comes from the learned record's ownerId, not from the skill's
    // own row. A skill missing from the records is ignored.
    if (event == actsOn_ && skill) skillOf(skillId_).useBy(skill->ownerId);
}

void HeroSkillCell::onBtnViewClick(Node*, int event) {
    if (event == actsOn_) openTalentOfSkill(skillId_);
}

std::shared_ptr<NewHeroSkillLayerCell> NewHeroSkillLayerCell::create() {
    auto cell = std::make_shared<NewHeroSkillLayerCell>();
    // Replaces the default kTouchUpInside, so the same two handlers react as soon as the finger
    // goes down.
    cell->actsOn_ = kTouchDown;
    return HeroSkillCell_ui::create<HeroSkillCell>(*cell) ? cell : nullptr;
}

void NewHeroSkillLayerCell::showName(const std::string& name) {
    constexpr float kWidth = 300;
    ui->nodeccb->setVisible(!name.empty());
    ui->node_cellTitle->removeAllChildren();
    std::string title = "<s 18><c d5be7fff>" + name;
    const NewHeroActiveSkillInfo skill = skillOf(skillId_);
    const std::string needed = fieldOf(skillId_, "learn_lv");
    // The note appears just for a skill not yet learned whose row has a learn_lv. With "20", a
    // hero of level 20 gets the green text and one of level 19 the red text that names the 20. A
    // missing hero counts as not reached.
    if (!skill.isObtain() && !needed.empty()) {
        const HeroPtr hero = skill.getHeroInfo();
        const bool isReached = hero && hero->level >= tonumber(needed);
        title += isReached ? " <c 00ff00ff>" + getLang("169770") : " <c ff0000ff>" + getLang("169771", needed);
    }
    const NodePtr text = ZKHyperlinkText::create(title, kWidth);
    if (!text) return;
    text->setAnchorPoint(0, 0.5f);
    ui->node_cellTitle->addChild(text);
}
