/*
 * Lets the player raise a hero's star for the price of an item. `refreshView` draws the whole
 * state: stars, next skill, price and button. A tap passes through `onStarUpButtonClick` to the
 * hero manager; when `kStarRaised` arrives, `onStarRaised` animates the new star and refreshes the
 * view a second later. `stars_` holds plain pointers to cells that sit under `m_starMountNode`, so
 * the two must be emptied together.
 */
#include "game/hero/NewUI/HeroStarUpView.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "Editor/ScreenBinding.h"
#include "engine/AnimationManager.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/hero/HeroManager.h"
#include "game/hero/HeroNotifications.h"
#include "game/hero/NewUI/HeroCost.h"
#include "game/hero/NewUI/HeroParts.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"

namespace {

HeroPtr find(const ItemId& heroId) { return heroes().getHeroInfoById(heroId); }

const ScreenRows screens{
    {"HeroStarUpView", creates<&HeroStarUpView::create>, {"53501"}, Shown::Full},
    {"HeroStarCell", creates<&HeroStarCell::create>, {"53501", 3}, Shown::Node},
};

}  // namespace

// `lv` counts from 1, and the cell is lit when the hero has at least that many stars: with three
// stars, cells 1 to 3 are lit. An unknown hero or a layout that fails to load gives null.
std::shared_ptr<HeroStarCell> HeroStarCell::create(const ItemId& heroId, int lv) {
    const HeroPtr hero = find(heroId);
    auto cell = std::make_shared<HeroStarCell>();
    if (!hero || !CCBReaderLoad<HeroStarCell_ui>(*cell)) return nullptr;
    cell->addChild(cell->ui->nodeccb);
    cell->ui->m_star->setVisible(hero->getCurStar() >= lv);
    return cell;
}

void HeroStarCell::showUpAni() {
    ui->m_starNode->removeAllChildren();
    // Kept in a member so that the loaded layout outlives this call while its animation plays. If
    // loading fails, the star's place stays empty.
    newStar_ = CCBReaderLoad<HeroStarUpCell_ui>(*this);
    if (!newStar_) return;
    ui->m_starNode->addChild(newStar_->nodeccb);
    newStar_->mAnimationManager->runAnimationsForSequenceNamed("Default Timeline");
}

std::shared_ptr<HeroStarUpView> HeroStarUpView::create(const ItemId& heroId) {
    if (!find(heroId)) return nullptr;
    for (const char* pack : {"newHero", "science"}) CCLoadSprite::loadDynamicResourceByName(pack);
    auto view = std::make_shared<HeroStarUpView>();
    if (!HeroStarUpView_ui::create(*view)) return nullptr;
    // Must be set before the view is entered, because `refreshView` finds the hero by this id.
    view->heroId_ = heroId.text();
    showHeroFigure(*view->ui->img_heroBg, *view->ui->img_heroBody, heroId);
    return view;
}

void HeroStarUpView::onEnter() {
    setTitleName(getLang("169833"));
    refreshView();
    CCSafeNotificationCenter::observe(this, kStarRaised, [this] { onStarRaised(); });
}

void HeroStarUpView::refreshView() {
    // A hero who can't be found leaves no stars, both labels empty and the button hidden.
    const HeroPtr hero = find(heroId_);
    showStars(hero ? hero->getMaxStar() : 0);
    const bool canRise = hero && hero->getCurStar() < hero->getMaxStar();
    ui->m_maxLabel->setString(hero && !canRise ? getLang("169842") : "");
    ui->m_nextLabel->setString(canRise ? getLang("169835") : "");
    ui->m_btnNode->setVisible(canRise);
    ui->m_itemNode->setVisible(canRise);
    // Undoes the disabling by `onStarUpButtonClick` and `onStarRaised`.
    ui->m_starUpButton->setEnabled(true);
    showNextSkill(canRise ? hero->getNextStarUnlockSkillId() : "");
    // The price is asked for only when there is a next star.
    if (!canRise) return;

    const ItemCost cost = hero->getNextStarCostIdAndNum();
    ui->m_btnStarLabel->setString(getLang("169833"));
    showIcon(ui->m_btnIcon, cost.itemId, 45);
    ui->m_btnNumLabel->setString(CC_CMDITOA(cost.count));

    constexpr float kAfterCount = 31;
    showIcon(ui->m_iconNode, cost.itemId, 45);
    // A negative result is no count, so the label then keeps its text.
    if (const int held = heldOf(cost); held >= 0) ui->m_numLabel->setString(CC_CMDITOA(held));
    // Taken after the count is set, since a longer number pushes the add button further right.
    const float x = ui->m_numLabel->getPositionX() + ui->m_numLabel->getContentSize().width + kAfterCount;
    ui->m_addBtn->setPositionX(x);
    ui->m_addSpr->setPositionX(x);
}

void HeroStarUpView::showStars(int stars) {
    constexpr float kDistance = 60;
    ui->m_starMountNode->removeAllChildren();
    // Removing the cells leaves these pointers without an owner, so they must go at the same time.
    stars_.clear();
    for (int i = 0; i < stars; ++i) {
        const auto cell = HeroStarCell::create(heroId_, i + 1);
        // Stopping at the first failure keeps entry i of `stars_` tied to star i + 1, on which
        // `onStarRaised` relies.
        if (!cell) return;
        // Centres the row around 0: five stars stand at -120, -60, 0, 60 and 120.
        cell->setPosition((static_cast<float>(i) - static_cast<float>(stars - 1) / 2) * kDistance, 0);
        ui->m_starMountNode->addChild(cell);
        stars_.push_back(cell.get());
    }
}

void HeroStarUpView::showNextSkill(const std::string& skillId) {
    ui->m_skillNode->setVisible(!skillId.empty());
    if (skillId.empty()) return;
    constexpr float kLongest = 380;
    constexpr float kGap = 5;
    const NewHeroBaseSkillInfo skill(skillId);
    ui->m_picNode->removeAllChildren();
    if (const auto icon = CCLoadSprite::createSprite(skill.getIconStr())) {
        CCCommonUtilsForLua::setSpriteMaxSize(icon.get(), 70, true);
        ui->m_picNode->addChild(icon);
    }
    Label* name = ui->m_nameLabel;
    // A width fixed for an earlier, longer name is lifted first, so that the natural width is
    // measured. Beyond 380 the width is fixed and the height left free, which makes the name wrap.
    name->setDimensions({});
    name->setString(skill.getPreDescription());
    if (name->getContentSize().width > kLongest) name->setDimensions({kLongest, 0});
    ui->m_nextNumLabel->setString(skill.getAddDescriptionByLevel(1));
    // Comes after the wrapping is settled, as that changes the width of the name.
    ui->m_nextNumLabel->setPositionX(name->getPositionX() + name->getContentSize().width + kGap);
    ui->m_lvLabel->setString(1);
}

void HeroStarUpView::onStarUpButtonClick() {
    const HeroPtr hero = find(heroId_);
    // Checked again, because the hero may have changed since the view was last drawn.
    if (!hero || hero->getCurStar() >= hero->getMaxStar()) return;
    const ItemCost cost = hero->getNextStarCostIdAndNum();
    const int held = heldOf(cost);
    if (held < 0) return;
    // Having exactly the price is enough; with less, the player is led to ways of getting the
    // item.
    if (held < cost.count) {
        openGetWay(cost, heroId_);
        return;
    }
    // Disabled before the call so that a second tap can't start another raise. On failure it is
    // enabled at once, on success it waits for `refreshView`.
    ui->m_starUpButton->setEnabled(false);
    if (!heroes().startUpStar(heroId_)) ui->m_starUpButton->setEnabled(true);
}

void HeroStarUpView::onAddClick() {
    if (const HeroPtr hero = find(heroId_)) openGetWay(hero->getNextStarCostIdAndNum(), heroId_);
}

void HeroStarUpView::onStarRaised() {
    const HeroPtr hero = find(heroId_);
    const int star = hero ? hero->getCurStar() : 0;
    // Guards the index below: star 4 uses entry 3, and a star without a cell is ignored.
    if (star < 1 || star > static_cast<int>(stars_.size())) return;
    stars_[star - 1]->showUpAni();
    ui->m_starUpButton->setEnabled(false);
    // `refreshView` replaces the cells, so calling it at once would remove the star that is being
    // animated. The button stays off for that second.
    performWithDelay(
        this, [this] { refreshView(); }, 1);
}
