/*
 * Fills one card with a fighter's frame, portrait, troop type, level and stars. Heroes come from
 * the hero hall and monsters from a configuration row, and both end in show(), which writes the
 * widgets.
 */
#include "game/empireHero/battle/EmpireHeroEmbattleHeroCell.h"

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/HeroMarks.h"
#include "host/DBXMLManager.h"

std::shared_ptr<EmpireHeroEmbattleHeroCell> EmpireHeroEmbattleHeroCell::create() {
    auto cell = std::make_shared<EmpireHeroEmbattleHeroCell>();
    return EmpireHeroEmbattleHeroCell_ui::create(*cell) ? cell : nullptr;
}

void EmpireHeroEmbattleHeroCell::setData(const std::string& heroId) {
    const EmpireHeroPtr hero = heroHall().getHeroInfoById(heroId);
    // An unknown id hides the card and leaves its old contents; the next known hero makes it
    // visible again.
    setVisible(hero != nullptr);
    if (!hero) return;
    show(std::to_string(hero->getQulity()), hero->getIcon(), hero->getArmySmallIcon(), hero->getLevel(),
         hero->getStar());
}

void EmpireHeroEmbattleHeroCell::setMonster(const std::string& monsterId) {
    const Dictionary row = DBXMLManager::getObjectByKey(monsterId);
    if (row.empty()) return;
    constexpr const char* kTypes[] = {"n_icon_guaji_bubing.png", "n_icon_guaji_qibing.png",
                                      "n_icon_guaji_gongbing.png"};
    const int type = row.integer("type", 1);
    // A type outside 1 to 3 falls back to the first icon, so 2 gives the second and 7 the first.
    // The portrait gets its ".png" here, because show() takes full frame names; only the rank is
    // put into a name there.
    show(row.text("rank", "1"), row.text("icon", "face_214001") + ".png", kTypes[type >= 1 && type <= 3 ? type - 1 : 0],
         row.integer("level", 1), row.integer("star", 1));
}

void EmpireHeroEmbattleHeroCell::show(const std::string& rank, const std::string& portrait, const std::string& typeIcon,
                                      int level, int stars) {
    constexpr float kStar = 0.5f;
    ui->mCardBg->setFrame("n_kuang_pingjie" + rank + ".png");
    ui->mHeroIcon->setFrame(portrait);
    ui->mTypeIcon->setFrame(typeIcon);
    ui->m_herolv->setString(getLang("700262") + std::to_string(level));
    showHeroStars(ui->mStarNode, stars, kStar);
}
