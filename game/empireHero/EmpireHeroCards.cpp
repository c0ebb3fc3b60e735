/*
 * Fills two kinds of small hero card from the hall's data. Both setData methods look the hero up
 * by id, hide the card if there is none, and leave the common part to showHero before adding their
 * own: type and garrison mark on one, energy on the other. The cards don't keep the hero, so
 * setData has to be called again when his values change.
 */
#include "game/empireHero/EmpireHeroCards.h"

#include "CommonLib/Format.h"
#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/HeroMarks.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"

namespace {

/// What both cards show of a hero.
template <class Ui>
void showHero(const Ui& ui, const EmpireHeroInfo& hero) {
    constexpr float kPicture = 88;
    ui.m_frame->setFrame("n_kuang_pingjie" + std::to_string(hero.getQulity()) + ".png");
    // The picture is added as a child, so the last hero's has to go first or they would pile up.
    ui.m_iconNode->removeAllChildren();
    addPicture(*ui.m_iconNode, CCLoadSprite::createSprite(hero.getIcon()), kPicture);
    ui.m_lvLabel->setString(std::to_string(hero.getLevel()));
    ui.m_nameLabel->setString(hero.getName());
    constexpr float kStar = 0.5f, kStarsApart = 18;
    showHeroStars(ui.m_starNode, hero.getStar(), kStar, kStarsApart);
}

EmpireHeroPtr find(int heroId) { return heroHall().getHeroInfoById(heroId); }

}  // namespace

std::shared_ptr<EmpireHeroSelectHeroCell> EmpireHeroSelectHeroCell::create() {
    auto cell = std::make_shared<EmpireHeroSelectHeroCell>();
    if (!EmpireHeroSelectHeroCell_ui::create(*cell)) return nullptr;
    return cell;
}

void EmpireHeroSelectHeroCell::setData(int heroId, bool tellsPost) {
    const EmpireHeroPtr hero = find(heroId);
    // Set on both outcomes, so a card hidden for an unknown id comes back with the next known one.
    setVisible(hero != nullptr);
    if (!hero) return;
    showHero(*ui, *hero);
    ui->m_typeIcon->setFrame(hero->getTypeIcon());
    // The mark needs both: a garrisoned hero goes without it where the caller doesn't want posts
    // told.
    ui->m_defendNode->setVisible(tellsPost && hero->isInGarrison());
}

std::shared_ptr<EmpireHeroBattleHeroCell> EmpireHeroBattleHeroCell::create(std::function<void()> removed) {
    auto cell = std::make_shared<EmpireHeroBattleHeroCell>();
    if (!EmpireHeroBattleHeroCell_ui::create(*cell)) return nullptr;
    cell->removed_ = std::move(removed);
    return cell;
}

void EmpireHeroBattleHeroCell::setData(int heroId) {
    const EmpireHeroPtr hero = find(heroId);
    setVisible(hero != nullptr);
    if (!hero) return;
    showHero(*ui, *hero);
    ui->m_energyLabel->setString(CC_ITOA(hero->getHeroEnergy()));
    ui->m_maxEnergyLabel->setString("/" + CC_ITOA(heroHall().heroMaxEnergy));
}

void EmpireHeroBattleHeroCell::onDeleteClick() {
    // The card only reports the tap and doesn't empty itself; the function may be empty.
    if (removed_) removed_();
}
