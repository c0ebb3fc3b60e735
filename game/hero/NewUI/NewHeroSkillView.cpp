// A hero's skills: the gifts that come with his stars and are raised with items, and the active ones from his talents.
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "HeroSkillLayer_New_ui.h"
#include "engine/Control.h"
#include "game/hero/HeroManager.h"
#include "game/hero/HeroNotifications.h"
#include "game/hero/HeroSkillCell.h"
#include "game/hero/NewUI/HeroParts.h"
#include "game/hero/NewUI/NewHeroSkillBaseCell.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PopupBaseView.h"

namespace {

// Two pages share one screen: page_ says which is open, and refresh derives the buttons, the
// visible list and its contents from it. A change of page and a change of the hero therefore take
// the same path.
class NewHeroSkillView : public PopupBaseView {
public:
    static std::shared_ptr<NewHeroSkillView> create(const std::string& heroId);

    void onEnter() override;
    // Leads to the gifts, while the button below leads to the active skills.
    void onInitiativeButtonClick() { showPage(1); }
    void onProprietaryButtonClick() { showPage(2); }
    void onClickTalent() { openFull("HeroTalentView", {heroId_, ""}); }

    std::shared_ptr<HeroSkillLayer_New_ui> ui;

private:
    void showPage(int page);
    void refresh();

    std::string heroId_;
    /// 1 for gifts, 2 for active skills.
    int page_ = 1;
};

const ScreenRows screens{{"NewHeroSkillView", creates<&NewHeroSkillView::create>, {"53501"}, Shown::Full}};

std::shared_ptr<NewHeroSkillView> NewHeroSkillView::create(const std::string& heroId) {
    // Checked before any pack is loaded: an unknown hero gets no screen at all. refresh still
    // checks again, since the hero may go while the screen is open.
    if (!heroes().getHeroInfoById(heroId)) return nullptr;
    for (const char* pack : {"newHero", "dragonCave", "science", "goods"})
        CCLoadSprite::loadDynamicResourceByName(pack);
    auto view = std::make_shared<NewHeroSkillView>();
    if (!HeroSkillLayer_New_ui::create(*view)) return nullptr;
    view->setTitleName(getLang("102539"));
    view->heroId_ = heroId;
    showHeroFigure(*view->ui->img_heroBg, *view->ui->img_heroBody, heroId);
    return view;
}

void NewHeroSkillView::onEnter() {
    CCSafeNotificationCenter::observe(this, kHeroesChanged, [this] { refresh(); });
    refresh();
}

void NewHeroSkillView::showPage(int page) {
    // Must come before refresh, which reads it.
    page_ = page;
    refresh();
}

void NewHeroSkillView::refresh() {
    const HeroPtr hero = heroes().getHeroInfoById(heroId_);
    // Both are false without a hero, so both lists are hidden before the early return below.
    const bool hasGifts = hero && page_ == 1, hasSkills = hero && page_ == 2;
    const auto skills = hasSkills ? heroes().getListedSkillIds(heroId_) : std::vector<std::string>();
    // The button of the open page is switched off and the other one stays on, even when there is
    // no hero.
    ui->m_initiativeButton->setEnabled(page_ != 1);
    ui->m_proprietaryButton->setEnabled(page_ != 2);
    ui->m_baseList->setVisible(hasGifts);
    ui->m_infoList->setVisible(hasSkills);
    if (!hero) return;
    showTalentButton(*ui, *hero);
    // Only the list on show gets new data. The other may grow stale while hidden, which does no
    // harm, as showPage refreshes before it is seen again.
    if (hasGifts) ui->setTableViewDataSource<NewHeroSkillBaseCell>(ui->m_baseList, hero->getAllBaseSkillInfo());
    else ui->setTableViewDataSource<NewHeroSkillLayerCell>(ui->m_infoList, skills);
}

}  // namespace
