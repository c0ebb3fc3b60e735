#include "game/empireHero/EmpireHeroCards.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/EmpireHeroSkills.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"

namespace {

void showStarRow(Node& holder, int stars) {
    constexpr float kApart = 18, kLargest = 20;
    holder.removeAllChildren();
    for (int i = 0; i < stars; ++i) {
        const auto star = CCLoadSprite::createSprite("n_icon_xingji.png");
        if (!star) return;
        CCCommonUtilsForLua::setSpriteMaxSize(star.get(), kLargest);
        star->setPosition((static_cast<float>(i) - static_cast<float>(stars - 1) / 2) * kApart, 0);
        holder.addChild(star);
    }
}

/// What both cards show of a hero.
template <class Ui>
void showHero(const Ui& ui, const EmpireHeroInfo& hero) {
    constexpr float kPicture = 88;
    ui.m_frame->setFrame("n_kuang_pingjie" + std::to_string(hero.getQulity()) + ".png");
    ui.m_iconNode->removeAllChildren();
    addPicture(*ui.m_iconNode, CCLoadSprite::createSprite(hero.getIcon()), kPicture);
    ui.m_lvLabel->setString("Lv" + std::to_string(hero.getLevel()));
    ui.m_nameLabel->setString(hero.getName());
    showStarRow(*ui.m_starNode, hero.getStar());
}

EmpireHeroPtr find(int heroId) {
    return EmpireHeroManager::getInstance().getHeroInfoById(heroId);
}

void showSkill(const HeroSkillPlace& place, const std::string& icon, bool isLocked) {
    constexpr float kIcon = 62;
    place.icon->removeAllChildren();
    place.lock->setVisible(isLocked);
    if (!icon.empty()) addPicture(*place.icon, EmpireHeroManager::showSkillIcon(icon), kIcon);
}

}  // namespace

std::shared_ptr<EmpireHeroSelectHeroCell> EmpireHeroSelectHeroCell::create() {
    auto cell = std::make_shared<EmpireHeroSelectHeroCell>();
    if (!CCBLoadFile<EmpireHeroSelectHeroCell_ui>(*cell)) return nullptr;
    cell->ui->m_defendLabel->setString(getLang("700342"));
    return cell;
}

void EmpireHeroSelectHeroCell::setData(int heroId, bool tellsPost) {
    const EmpireHeroPtr hero = find(heroId);
    setVisible(hero != nullptr);
    if (!hero) return;
    showHero(*ui, *hero);
    ui->m_typeIcon->setFrame(hero->getTypeIcon());
    ui->m_defendNode->setVisible(tellsPost && hero->isInGarrison());
}

std::shared_ptr<EmpireHeroBattleHeroCell> EmpireHeroBattleHeroCell::create(std::function<void()> removed) {
    auto cell = std::make_shared<EmpireHeroBattleHeroCell>();
    if (!CCBLoadFile<EmpireHeroBattleHeroCell_ui>(*cell)) return nullptr;
    cell->removed_ = std::move(removed);
    return cell;
}

void EmpireHeroBattleHeroCell::setData(int heroId) {
    const EmpireHeroPtr hero = find(heroId);
    setVisible(hero != nullptr);
    if (!hero) return;
    showHero(*ui, *hero);
    ui->m_energyLabel->setString(CC_CMDITOA(hero->getHeroEnergy()));
    ui->m_maxEnergyLabel->setString(CC_CMDITOA(EmpireHeroManager::getInstance().heroMaxEnergy));
}

void EmpireHeroBattleHeroCell::onDeleteClick() {
    if (removed_) removed_();
}

void showHeroSkills(const EmpireHeroInfo& hero, std::span<const HeroSkillPlace> skills, const HeroSkillPlace& talent) {
    for (std::size_t i = 0; i < skills.size(); ++i) {
        if (i >= hero.skillInfos.size()) {
            showSkill(skills[i], "", false);
            continue;
        }
        const EmpireHeroSkillEntry& entry = hero.skillInfos[i];
        const EmpireHeroSkill skill(entry.skillId);
        showSkill(skills[i], skill ? skill.getIcon() : "", hero.getQulity() < entry.unlockLv);
    }
    const std::string talentId = hero.getTalentID();
    const EmpireHeroTalent known(talentId);
    showSkill(talent, known ? known.getIcon() : "", talentId.empty());
}

void showStars(std::initializer_list<Node*> row, int stars) {
    int number = 0;
    for (Node* star : row) star->setVisible(++number <= stars);
}
