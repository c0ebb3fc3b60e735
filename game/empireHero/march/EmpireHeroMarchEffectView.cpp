// What the skills of picked heroes do: those of a march, or those who guard the city.
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "EmpireHeroMarchEffectCell_ui.h"
#include "EmpireHeroMarchEffectView_ui.h"
#include "EmpireHeroMarchSkillCell_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/EmpireHeroSkills.h"
#include "game/empireHero/HeroMarks.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/StackedRows.h"

/// One skill with its value at the hero's star.
class EmpireHeroMarchSkillCell : public Node {
public:
    static std::shared_ptr<EmpireHeroMarchSkillCell> create(const EmpireHeroSkill& skill, int star);

    // The generated create fills this in; it is null until that has succeeded, so the labels can't
    // be touched before.
    std::shared_ptr<EmpireHeroMarchSkillCell_ui> ui;
};

/// One hero with his skills under his name.
class EmpireHeroMarchEffectCell : public Node {
public:
    static std::shared_ptr<EmpireHeroMarchEffectCell> create(const EmpireHeroInfo& hero);

    std::shared_ptr<EmpireHeroMarchEffectCell_ui> ui;
};

// Each block's height depends on how many skills it lists, so blocks are made in full first and
// stacked afterwards.
class EmpireHeroMarchEffectView : public PanelPopup {
public:
    /// "hero;hero"; without any, those picked for the march.
    static std::shared_ptr<EmpireHeroMarchEffectView> create(const std::string& heroes);

    std::shared_ptr<EmpireHeroMarchEffectView_ui> ui;
};

namespace {

const ScreenRows screens{
    {"EmpireHeroMarchEffectView", creates<&EmpireHeroMarchEffectView::create>, {"4130001;4130003"}}};

}  // namespace

// The value is the one at the given star, so a cell has to be made anew when the star changes.
std::shared_ptr<EmpireHeroMarchSkillCell> EmpireHeroMarchSkillCell::create(const EmpireHeroSkill& skill, int star) {
    auto cell = std::make_shared<EmpireHeroMarchSkillCell>();
    if (!EmpireHeroMarchSkillCell_ui::create(*cell)) return nullptr;
    showSkillIconIn(cell->ui->m_skillNode, skill.getIcon());
    cell->ui->m_skillNum->setString(skill.getValueText(star));
    cell->ui->m_skillDes->setString(skill.getShortDescription());
    return cell;
}

// Works in two passes: the first makes the skill rows and sums their heights, the second hangs
// them in the cell. The title can't be placed before the sum is known.
std::shared_ptr<EmpireHeroMarchEffectCell> EmpireHeroMarchEffectCell::create(const EmpireHeroInfo& hero) {
    constexpr int kOnMarches = 1;
    auto cell = std::make_shared<EmpireHeroMarchEffectCell>();
    if (!EmpireHeroMarchEffectCell_ui::create(*cell)) return nullptr;
    const EmpireHeroMarchEffectCell_ui& ui = *cell->ui;
    ui.m_myHeroLabel->setString(hero.getName());
    ui.m_lvLabel->setString(getLang("700337", hero.getLevel()));
    showStars({ui.m_ownstar1, ui.m_ownstar2, ui.m_ownstar3, ui.m_ownstar4, ui.m_ownstar5}, hero.getStar());

    std::vector<std::shared_ptr<EmpireHeroMarchSkillCell>> skills;
    float height = 0;
    for (const EmpireHeroSkillEntry& entry : hero.skillInfos) {
        const EmpireHeroSkill skill(entry.skillId);
        // The hero's quality, not his level, unlocks a skill, and an equal one is enough: quality
        // 3 shows a skill with unlockLv 3 but not one with 4.
        if (hero.getQulity() < entry.unlockLv || skill.getType() != kOnMarches) continue;
        // A row that can't be made adds no height either, so it leaves no gap.
        if (const auto row = EmpireHeroMarchSkillCell::create(skill, hero.getStar())) {
            skills.push_back(row);
            height += row->getContentSize().height;
        }
    }
    // Heights count from the foot, so the title moves up by the sum to leave room for the rows
    // under it.
    ui.m_titleCell->setPositionY(ui.m_titleCell->getPositionY() + height);
    const Size title = cell->getContentSize();
    cell->setContentSize({title.width, title.height + height});
    for (const auto& row : skills) {
        // Lowered before the row is placed, as a row stands on its lower edge. Three rows of 50
        // start from 150 and stand at 100, 50 and 0, the first skill on top.
        height -= row->getContentSize().height;
        row->setPosition(0, height);
        cell->addChild(row);
    }
    return cell;
}

std::shared_ptr<EmpireHeroMarchEffectView> EmpireHeroMarchEffectView::create(const std::string& heroes) {
    auto view = std::make_shared<EmpireHeroMarchEffectView>();
    if (!EmpireHeroMarchEffectView_ui::create(*view)) return nullptr;
    const EmpireHeroMarchEffectView_ui& ui = *view->ui;

    std::vector<NodePtr> blocks;
    // The hall's own list has the same form as the argument, ids parted by semicolons.
    for (const std::string& id : splitString(heroes.empty() ? heroHall().getTmpBattleHeroList() : heroes, ";")) {
        const EmpireHeroPtr hero = heroHall().getHeroInfoById(id);
        // An id without a hero, or a block that can't be made, is passed over and the others still
        // show.
        if (const auto block = hero ? EmpireHeroMarchEffectCell::create(*hero) : nullptr) blocks.push_back(block);
    }
    stackRows(*ui.m_scrollView, blocks);
    view->watchOutside(ui.m_touchNode);
    return view;
}
