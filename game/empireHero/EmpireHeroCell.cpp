/*
 * Draws one hero of the hall and answers taps on him. The static create fills the cell once, in
 * one of two forms: level and stars for an owned hero, or the count of fragments for one still to
 * be called. Only the id is kept, so a tap looks the hero up again and goes by his state at that
 * moment, either composing him or opening his details.
 */
#include "game/empireHero/EmpireHeroCell.h"

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/HeroMarks.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"

namespace {

constexpr Color3 kGreen = colors::kGreen;

const ScreenRows screens{
    {"EmpireHeroCell", creates<&EmpireHeroCell::create>, {"4130001"}, Shown::Node},
};

}  // namespace

std::shared_ptr<EmpireHeroCell> EmpireHeroCell::create(const std::string& heroId) {
    const EmpireHeroPtr hero = heroHall().getHeroInfoById(heroId);
    auto cell = std::make_shared<EmpireHeroCell>();
    // An unknown id gives no cell, so the code below can use the hero without checks.
    if (!hero || !EmpireHeroCell_ui::create(*cell)) return nullptr;
    cell->heroId_ = heroId;
    cell->setName(heroId);
    constexpr float kPortrait = 100;
    const EmpireHeroCell_ui& ui = *cell->ui;
    ui.mCardBg->setFrame("n_kuang_pingjie" + std::to_string(hero->getQulity()) + ".png");
    ui.mHeroIcon->setFrame(hero->getIcon());
    CCCommonUtilsForLua::setSpriteMaxSize(ui.mHeroIcon, kPortrait, true);
    ui.mTypeIcon->setFrame(hero->getArmySmallIcon());
    ui.mHeroName->setString(hero->getName());
    ui.mLevelLbl->setString(hero->getLevel());

    const bool canCompose = hero->fracEnough();
    ui.m_levelNode->setVisible(hero->obtain);
    ui.mCardNode->setVisible(!hero->obtain);
    ui.mRecruNode->setVisible(canCompose);
    // The tip needs an owned hero who has enough items for his next star.
    ui.m_tipSprite->setVisible(hero->obtain && hero->getEnoughStarItem());
    if (hero->obtain) {
        showHeroStars(ui.mStarNode, hero->getStar());
    } else {
        ui.mRecruLbl->setString(getLang("700244"));
        ui.mNumLbl->setString(std::to_string(hero->getFracNum()) + "/" + std::to_string(hero->getFracTotal()));
        // Green tells that the count, such as 30/30, suffices; otherwise the layout's colour
        // stays.
        if (canCompose) ui.mNumLbl->setColor(kGreen);
    }
    return cell;
}

bool EmpireHeroCell::onTouchBegan(float x, float y) { return ui->m_touchlayer->isPointInside({x, y}); }

void EmpireHeroCell::onTouchEnded(float, float) {
    // Posted at the end of every touch this cell took, cancelled ones included, and not only after
    // a tap.
    CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, "NewHero_Hall_" + heroId_);
}
void EmpireHeroCell::onTouchCancelled(float x, float y) { onTouchEnded(x, y); }

void EmpireHeroCell::onTap(float, float) {
    const EmpireHeroPtr hero = heroHall().getHeroInfoById(heroId_);
    if (!hero) return;
    // Enough fragments lead straight to composing, without the detail view.
    if (hero->fracEnough()) heroHall().doHeroCompose(hero->field("mixture"));
    else openFull("EmpireHeroDetailView", {heroId_});
}
