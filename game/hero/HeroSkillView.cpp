// The active skills of all heroes, with a tab for each thing that they are for.
#include <algorithm>
#include <array>
#include <iterator>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "HeroSkillView_ui.h"
#include "engine/Control.h"
#include "game/hero/HeroManager.h"
#include "game/hero/HeroNotifications.h"
#include "game/hero/HeroSkillCell.h"
#include "game/hero/NewUI/HeroParts.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/PopupBaseView.h"

namespace {

/// What a skill is for, as its row has it in "where".
enum Where : int { kAll = 0, kWar = 1, kLand = 2, kSupport = 3, kInborn = 4 };

// Holds the ids in skills_ and the chosen tab in where_; the list is always derived from these
// two. A tab button changes where_ through showTab, a change of the heroes keeps it, and both end
// in showSkills.
class HeroSkillView : public PopupBaseView {
public:
    static std::shared_ptr<HeroSkillView> create();

    void onEnter() override;
    void onBtnAllClick() { showTab(kAll); }
    void onBtnBornClick() { showTab(kInborn); }
    void onBtnWarClick() { showTab(kWar); }
    void onBtnDevClick() { showTab(kLand); }
    void onBtnAssClick() { showTab(kSupport); }
    Size cellSizeForTable(TableView*, int) const { return {640, 145}; }

    std::shared_ptr<HeroSkillView_ui> ui;

private:
    void showTab(Where where);
    void showSkills();

    /// In the order in which they were when the list was opened.
    std::vector<std::string> skills_;
    Where where_ = kAll;
};

const ScreenRows screens{{"HeroSkillView", creates<&HeroSkillView::create>, {}, Shown::Full}};

std::shared_ptr<HeroSkillView> HeroSkillView::create() {
    // The packs are requested before the layout and its cells are created, so that their pictures
    // can come from them.
    for (const char* pack : {"newHero", "science", "goods"}) CCLoadSprite::loadDynamicResourceByName(pack);
    auto view = std::make_shared<HeroSkillView>();
    if (!HeroSkillView_ui::create(*view)) return nullptr;
    view->setTitleName(getLang("169621"));
    showHeroGround(*view->ui->m_bgNode);
    // Read once per view. Later refills filter this same list, so rows keep their places while
    // skills are used.
    view->skills_ = heroes().getListedSkillIds();
    // Comes last, since it needs both the ui and skills_ to fill the first list.
    view->showTab(kAll);
    return view;
}

void HeroSkillView::onEnter() {
    // Fills the list again for the current tab, so the cells pick up new states.
    CCSafeNotificationCenter::observe(this, kHeroesChanged, [this] { showSkills(); });
}

void HeroSkillView::showTab(Where where) {
    where_ = where;
    // The order must match the values of Where, because the index is compared with the tab: kLand
    // is 2 and m_btnDev stands at index 2. The chosen tab's button is disabled and the other four
    // are enabled.
    const std::array buttons{ui->m_btnAll, ui->m_btnWar, ui->m_btnDev, ui->m_btnAss, ui->m_btnBorn};
    for (std::size_t i = 0; i < buttons.size(); ++i) buttons[i]->setEnabled(static_cast<int>(i) != where);
    showSkills();
}

void HeroSkillView::showSkills() {
    std::vector<std::string> shown;
    std::copy_if(skills_.begin(), skills_.end(), std::back_inserter(shown), [this](const std::string& id) {
        // kAll skips the comparison. A row whose "where" is 0 therefore appears under that tab
        // alone.
        return where_ == kAll || Value(fieldOf(id, "where")).integer() == where_;
    });
    ui->setTableViewDataSource<HeroSkillCell>(ui->m_infoList, shown);
}

}  // namespace
