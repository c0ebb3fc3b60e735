// The editor's page of talents: they are planned here, and learned when the loadout is put on.
#include <algorithm>
#include <array>

#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "QuickEquipmentDetailTalentView_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/QuickEquipment/QuickEquipmentPage.h"
#include "game/hero/HeroTalentTree.h"
#include "game/utility/TalentColors.h"
#include "host/CommonConfig.h"
#include "host/GeneralManager.h"

namespace {

constexpr std::size_t kTrees = 3;
// In the order of the tabs. They are the trees that teachLord resets when a loadout is put on.
constexpr std::array kLordsTrees{"50000", "50001", "50002"};

// The plan is held twice: page() is the controller's copy, sorted by tree, which gets saved; plan_
// has the same levels without trees, for drawing. Whatever changes one has to change the other, as
// raise and reset do, and then call count before showTree.
class QuickEquipmentDetailTalentView : public QuickEquipmentPage {
public:
    explicit QuickEquipmentDetailTalentView(const PageParam& param) : QuickEquipmentPage(param) {}
    static std::shared_ptr<QuickEquipmentDetailTalentView> create(const PageParam& param);

    void onShow() override;
    void reset() override;
    void saveData() override;

    void onTabClick1() { showTab(0); }
    void onTabClick2() { showTab(1); }
    void onTabClick3() { showTab(2); }

    std::shared_ptr<QuickEquipmentDetailTalentView_ui> ui;

private:
    // Tabs count from 0 here, but the tree is given its number from 1. It shares plan_, so it sees
    // later changes.
    TalentTree tree(std::size_t tab) const { return {member_.id(), groups_[tab], static_cast<int>(tab) + 1, plan_}; }
    // Asks without a refresh, so it returns the plan as edited so far and not the stored one.
    TalentPlan& page() const { return loadouts().getCloneSettingSkillData(member_.id()); }
    int allPoints() const;
    void showTab(std::size_t tab);
    void showTree(const std::string& raised, bool stays);
    void count();
    void raise(const std::string& skillId, int levels);

    // The tree of each tab, empty where a hero has fewer than three.
    std::array<std::string, kTrees> groups_;
    /// Spent or not.
    int points_ = 0;
    /// The levels of the planned page, as the trees show them.
    std::shared_ptr<TalentPreview> plan_ = std::make_shared<TalentPreview>();
    std::size_t tab_ = 0;
};

std::shared_ptr<QuickEquipmentDetailTalentView> QuickEquipmentDetailTalentView::create(const PageParam& param) {
    auto page = std::make_shared<QuickEquipmentDetailTalentView>(param);
    const auto ui = CCBReaderLoad<QuickEquipmentDetailTalentView_ui>(*page, 0, param.viewSize);
    if (!ui) return nullptr;
    ui->addTo(*page);
    if (page->member_.isLord()) {
        std::copy(kLordsTrees.begin(), kLordsTrees.end(), page->groups_.begin());
    } else {
        const auto groups = splitString(page->member_.hero->field("general_ab"), ";");
        // A hero with two trees leaves the last entry empty; from more than three, the first three
        // are taken.
        std::copy_n(groups.begin(), std::min(groups.size(), kTrees), page->groups_.begin());
    }
    const std::array titles{page->ui->m_tabTxt1, page->ui->m_tabTxt2, page->ui->m_tabTxt3};
    for (std::size_t i = 0; i < kTrees; ++i)
        titles[i]->setString(getLang(talentTreeField(page->groups_[i], "name")));
    // The page outlives its talents and their popup.
    page->plan_->onUpdateClick =
        tied(page.get(), [self = page.get()](const std::string& skillId, int levels) { self->raise(skillId, levels); });
    return page;
}

// All the points that the plan may spend. It starts from nothing, so points already spent on
// learned talents count as available again.
int QuickEquipmentDetailTalentView::allPoints() const {
    if (member_.isLord()) {
        constexpr int kBeforeLevels = 100100;
        // The table's rows are the level plus 100100: level 20 reads "endowment" from row
        // "100120".
        const std::string level = std::to_string(GlobalData::playerInfo().level() + kBeforeLevels);
        return Value(fieldOf(level, "endowment")).integer() + extraTalentPoints();
    }
    // Each learned level counts as one point: 4 free points and talents at levels 3 and 2 make 9.
    int points = member_.hero->talentPoint;
    if (const HeroTalents* talents = heroes().getHeroTalentInfo(member_.id())) {
        for (const auto& [talent, level] : *talents) points += level;
    }
    return points;
}

// Begins again from the stored preset and drops unsaved changes. points_ has to be set before
// count, which subtracts from it.
void QuickEquipmentDetailTalentView::onShow() {
    points_ = allPoints();
    plan_->talent.clear();
    for (const auto& [group, talents] : loadouts().getCloneSettingSkillData(member_.id(), true)) {
        // A tree that has no tab on this page is left out of the preview, but remains in the
        // controller's copy.
        if (std::find(groups_.begin(), groups_.end(), group) != groups_.end())
            plan_->talent.insert(talents.begin(), talents.end());
    }
    count();
    showTab(0);
    setChanged(false);
}

// The button of the open tab is disabled, so it can't be chosen twice. The tree is drawn last,
// because it depends on tab_.
void QuickEquipmentDetailTalentView::showTab(std::size_t tab) {
    const std::array buttons{ui->m_tab1, ui->m_tab2, ui->m_tab3};
    const std::array titles{ui->m_tabTxt1, ui->m_tabTxt2, ui->m_tabTxt3};
    const std::array values{ui->m_tabValue1, ui->m_tabValue2, ui->m_tabValue3};
    tab_ = tab;
    for (std::size_t i = 0; i < kTrees; ++i) {
        buttons[i]->setEnabled(i != tab);
        for (Label* label : {titles[i], values[i]})
            label->setColor(i == tab ? kTalentColors[i].shown : kTalentColors[i].other);
    }
    ui->m_tipsTxt->setString(getLang(talentTreeField(groups_[tab], "description")));
    showTalentGround(*ui->node_repeatBg, *ui->m_parNode, tab);
    showTree({}, false);
}

void QuickEquipmentDetailTalentView::showTree(const std::string& raised, bool stays) {
    // Each tree that was looked at belongs to the page.
    page().try_emplace(groups_[tab_]);
    // Read before the tree is drawn again, so that raising a talent far down doesn't make the view
    // jump.
    const Vec2 offset = ui->m_scrollView->getContentOffset();
    showTalentTree(*ui->m_scrollView, tree(tab_), plannedTalents(groups_[tab_]), raised);
    if (stays) ui->m_scrollView->setContentOffset(offset);
}

// With 20 points and 8, 5 and 0 spent in the trees, 7 are left. The trees read this number from
// plan_.
void QuickEquipmentDetailTalentView::count() {
    const std::array values{ui->m_tabValue1, ui->m_tabValue2, ui->m_tabValue3};
    int left = points_;
    const TalentPlan& planned = page();
    for (std::size_t i = 0; i < kTrees; ++i) {
        int spent = 0;
        // Looks the tree up without adding it, so counting doesn't change the plan.
        if (const auto* group = findIn(planned, groups_[i])) {
            for (const auto& [talent, level] : *group) spent += level;
        }
        values[i]->setString(spent);
        left -= spent;
    }
    plan_->leftPoint = left;
    ui->m_expTxt->setString(getLang("105031") + ":" + std::to_string(left));
}

// A talent that isn't planned yet starts from 0, so the first raise sets its level. It is booked
// under the open tab, to whose tree it has to belong.
void QuickEquipmentDetailTalentView::raise(const std::string& skillId, int levels) {
    plan_->talent[skillId] += levels;
    page()[groups_[tab_]][skillId] += levels;
    count();
    showTree(skillId, true);
    setChanged(true);
}

// Empties all trees, not just the one shown, which showTree then adds again without talents. The
// stored preset stays until saveData.
void QuickEquipmentDetailTalentView::reset() {
    page().clear();
    plan_->talent.clear();
    count();
    showTree({}, false);
    setChanged(true);
}

void QuickEquipmentDetailTalentView::saveData() {
    if (!checkChanged()) return;
    // The id is enough, because the controller already holds the plan that was edited through
    // page().
    loadouts().saveTalentData(member_.id());
    setChanged(false);
}

}  // namespace

// Gives the editor a page whose class is local to this file, or null when its layout doesn't load.
std::shared_ptr<QuickEquipmentPage> createTalentPage(const PageParam& param) {
    return QuickEquipmentDetailTalentView::create(param);
}
