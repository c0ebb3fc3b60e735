// Asks before a hero of the hall rises by a star, and shows what he and his skills will be.
#include <memory>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "EmpireHeroUpStarView_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/EmpireHeroSkillCell.h"
#include "game/empireHero/HeroMarks.h"
#include "game/utility/PanelPopup.h"
#include "host/CommonHints.h"

// The popup keeps the hero's id and the star it showed, not the hero himself, so the press looks
// him up again and compares what was shown with what he has by then.
class EmpireHeroUpStarView : public PanelPopup {
public:
    /// Nothing for an unknown hero.
    static std::shared_ptr<EmpireHeroUpStarView> create(const ItemId& heroId);

    void onUpClick();

    std::shared_ptr<EmpireHeroUpStarView_ui> ui;

private:
    void initView(const EmpireHeroInfo& hero);

    std::string heroId_;
    /// The star that the player sees as his hero's own.
    int star_ = 0;
};

namespace {

const ScreenRows screens{{"EmpireHeroUpStarView", creates<&EmpireHeroUpStarView::create>, {4130001}}};

}  // namespace

std::shared_ptr<EmpireHeroUpStarView> EmpireHeroUpStarView::create(const ItemId& heroId) {
    const EmpireHeroPtr hero = heroHall().getHeroInfoById(heroId);
    auto view = std::make_shared<EmpireHeroUpStarView>();
    // A hero unknown to the hall or a layout that can't be built gives null; the half-made view is
    // freed on return.
    if (!hero || !EmpireHeroUpStarView_ui::create(*view)) return nullptr;
    view->heroId_ = heroId.text();
    view->ui->m_titleLabel->setString(getLang("700282"));
    view->watchOutside(view->ui->m_touchNode);
    view->initView(*hero);
    return view;
}

void EmpireHeroUpStarView::initView(const EmpireHeroInfo& hero) {
    star_ = hero.getStar();
    showStars({ui->m_ownstar1, ui->m_ownstar2, ui->m_ownstar3, ui->m_ownstar4, ui->m_ownstar5}, star_);
    showStars({ui->m_nextStar1, ui->m_nextStar2, ui->m_nextStar3, ui->m_nextStar4, ui->m_nextStar5}, star_ + 1);

    // The star is raised on a copy, so the hall's own hero stays as he is. The copy still carries
    // the old stats until setHeroBattleProp() is called, which is why that comes after the star
    // and before the labels are filled.
    EmpireHeroInfo next = hero;
    next.star = star_ + 1;
    next.setHeroBattleProp();
    // Without a status for this level the right-hand labels aren't written and keep what the
    // layout gave them.
    const bool isKnown = heroHall().getStatus(heroId_, hero.level).has_value();
    const auto show = [&](Label* now, Label* then, double HeroStats::*value) {
        now->setString(CC_ITOA(hero.stats.*value));
        if (isKnown) then->setString(CC_ITOA(next.stats.*value));
    };
    show(ui->m_hpLabel, ui->m_hpLabel2, &HeroStats::hp);
    show(ui->m_atkLabel, ui->m_atkLabel2, &HeroStats::atk);
    show(ui->m_defLabel, ui->m_defLabel2, &HeroStats::def);
    show(ui->m_spdLabel, ui->m_spdLabel2, &HeroStats::spd);

    std::vector<EmpireHeroSkillCell::Row> skills;
    // Each skill is listed at the star to come. The flag says whether the hero's quality reaches
    // the skill's unlockLv: for unlockLv 3, quality 2 gives false and 3 gives true.
    for (const EmpireHeroSkillEntry& skill : hero.skillInfos) {
        skills.push_back({skill.skillId, star_ + 1, hero.getQulity() >= skill.unlockLv});
    }
    ui->setTableViewDataSource<EmpireHeroSkillCell>(ui->m_tableview, std::move(skills));
}

void EmpireHeroUpStarView::onUpClick() {
    const EmpireHeroPtr hero = heroHall().getHeroInfoById(heroId_);
    // Nobody pays for a star that he wasn't shown.
    if (hero && hero->getStar() == star_) heroHall().doHeroStarUp(heroId_);
    else CCCommonUtilsForLua::flyHint(getLang("changed_meanwhile"));
    closeSelf();
}
