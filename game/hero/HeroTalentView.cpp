// A hero's talents: three trees whose talents open one after the other, and taking all points back.
#include <algorithm>
#include <array>
#include <vector>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "HeroTalentViewLua_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/hero/HeroNotifications.h"
#include "game/hero/HeroTalentTree.h"
#include "game/hero/HeroTalents.h"
#include "game/utility/TalentColors.h"
#include "game/utility/TalentPlan.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/PopupBaseView.h"
#include "host/ToolController.h"

namespace {

constexpr int kResetItem = 200040;

// Shows one tree at a time, and `group_` decides which: tab() looks up its place in `groups_`, and
// the theme and the tree follow from the two. A tap on a tab changes the group and draws anew from
// the top, while a change of the heroes goes through refresh, which keeps the scroll position.
class HeroTalentView : public PopupBaseView {
public:
    /// `skillId` is pointed out; empty for none.
    static std::shared_ptr<HeroTalentView> create(const std::string& heroId, const std::string& skillId);

    void onEnter() override;
    void onTabClick1() { showTab(0); }
    void onTabClick2() { showTab(1); }
    void onTabClick3() { showTab(2); }
    void onSkillReset();

    std::shared_ptr<HeroTalentViewLua_ui> ui;

private:
    // TalentTree counts tabs from 1, tab() from 0. The number is that of the tree in sight,
    // whichever group is passed; spent() and points() don't read it.
    TalentTree tree(const std::string& group) const { return {heroId_, group, static_cast<int>(tab()) + 1}; }
    /// The first one also lends its look to a tree that isn't the hero's.
    std::size_t tab() const;
    void showTab(std::size_t tab);
    void showTheme();
    void showTree();
    /// Those that the hero can reach; the tree ends before the first one beyond.
    std::vector<PlannedTalent> shownTalents() const;
    void showPoints();
    void refresh();

    std::string heroId_, target_;
    // Places stay empty when the hero names fewer than three groups.
    std::array<std::string, 3> groups_;
    /// The tree in sight.
    std::string group_;
};

const ScreenRows screens{
    {"HeroTalentView", creates<&HeroTalentView::create>, {"53501", ""}, Shown::Full},
    {"HeroTalentView.skill", creates<&HeroTalentView::create>, {"53501", "86203"}, Shown::Full},
};

int resetItems() { return ToolController::getToolInfoByIdForLua(kResetItem).getCNT(); }
int resetGold() { return CCCommonUtilsForLua::getGoldBuyItem(kResetItem); }

}  // namespace

std::shared_ptr<HeroTalentView> HeroTalentView::create(const std::string& heroId, const std::string& skillId) {
    const HeroPtr hero = heroes().getHeroInfoById(heroId);
    auto view = std::make_shared<HeroTalentView>();
    if (!hero || !HeroTalentViewLua_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->heroId_ = heroId;
    view->target_ = skillId;
    const auto groups = splitString(hero->field("general_ab"), ";");
    // Takes three names at most: a hero with two leaves the last place empty, and a fourth is
    // ignored.
    std::copy_n(groups.begin(), std::min(groups.size(), view->groups_.size()), view->groups_.begin());
    // A skill opens the tree that its own row names. That need not be one of the hero's three, in
    // which case tab() answers 0.
    view->group_ = skillId.empty() ? view->groups_[0] : fieldOf(skillId, "general_ab");
    // Has to come before showTree, which would otherwise celebrate a talent mastered before this
    // view was opened.
    heroes().nowSkillId.clear();

    const std::array titles{view->ui->m_tabTxt1, view->ui->m_tabTxt2, view->ui->m_tabTxt3};
    for (std::size_t i = 0; i < titles.size(); ++i) titles[i]->setString(getLang(fieldOf(view->groups_[i], "name")));
    // These read the groups, the group in sight and the target, so all of them must be filled by
    // now.
    view->showTheme();
    view->showTree();
    view->showPoints();
    return view;
}

void HeroTalentView::onEnter() {
    CCSafeNotificationCenter::observe(this, kHeroesChanged, [this] { refresh(); });
    // Takes in what has changed between create and the start of observing.
    refresh();
}

void HeroTalentView::refresh() {
    // showTree scrolls to the top or to the target, so the offset is read before and put back
    // after. Without this each change of the heroes would move the tree under the player's finger.
    const Vec2 offset = ui->m_scrollView->getContentOffset();
    showTree();
    ui->m_scrollView->setContentOffset(offset);
    showPoints();
}

std::size_t HeroTalentView::tab() const {
    const auto place = std::find(groups_.begin(), groups_.end(), group_);
    return place == groups_.end() ? 0 : static_cast<std::size_t>(place - groups_.begin());
}

// Forgets the mastered talent and the target first, so that the new tree neither celebrates nor
// points out anything. The points needn't be shown again: for a tree without a preview, points()
// and canLearn() depend on the hero, not on the group.
void HeroTalentView::showTab(std::size_t tab) {
    heroes().nowSkillId.clear();
    target_.clear();
    group_ = groups_[tab];
    showTheme();
    showTree();
}

void HeroTalentView::showTheme() {
    const std::array buttons{ui->m_tab1, ui->m_tab2, ui->m_tab3};
    const std::array titles{ui->m_tabTxt1, ui->m_tabTxt2, ui->m_tabTxt3};
    const std::array values{ui->m_tabValue1, ui->m_tabValue2, ui->m_tabValue3};
    for (std::size_t i = 0; i < groups_.size(); ++i) {
        // The tab in sight is disabled, and the other two are enabled again by the same line.
        buttons[i]->setEnabled(i != tab());
        for (Label* label : {titles[i], values[i]})
            label->setColor(i == tab() ? kTalentColors[i].shown : kTalentColors[i].other);
    }
    ui->m_tipsNode->setString(getLang(fieldOf(group_, "description")));
    showTalentGround(*ui->node_repeatBg, *ui->m_parNode, tab());
}

std::vector<PlannedTalent> HeroTalentView::shownTalents() const {
    const HeroPtr hero = heroes().getHeroInfoById(heroId_);
    std::vector<PlannedTalent> talents = plannedTalents(group_);
    const auto isBeyond = [&](const PlannedTalent& talent) {
        return hero && Value(fieldOf(talent.id, "learn_lv")).integer() > hero->getMaxLevel();
    };
    // Cuts at the first talent that is too high, whatever follows: with learn levels 1, 10, 30, 20
    // and a hero who can reach 25, the first two remain. The search starts at the second, so the
    // first talent stays in any case, and the check for an empty list keeps begin() + 1 valid.
    // Without a hero nothing is cut.
    if (!talents.empty()) talents.erase(std::find_if(talents.begin() + 1, talents.end(), isBeyond), talents.end());
    return talents;
}

void HeroTalentView::showTree() {
    showTalentTree(*ui->m_scrollView, tree(group_), shownTalents(), heroes().nowSkillId, target_);
}

void HeroTalentView::showPoints() {
    const std::array values{ui->m_tabValue1, ui->m_tabValue2, ui->m_tabValue3};
    int spent = 0;
    for (std::size_t i = 0; i < values.size(); ++i) {
        const int points = tree(groups_[i]).spent();
        values[i]->setString(points);
        spent += points;
    }
    ui->m_expTxt->setString(getLang("105031") + ":" + std::to_string(tree(group_).points()));
    // Points in one of the three trees are enough, even if the tree in sight has none, but the
    // hero must not be away.
    ui->m_skillResetBtn->setEnabled(spent > 0 && tree(group_).canLearn());

    constexpr float kPicture = 0.4f;
    const bool hasItem = resetItems() > 0;
    // Without the item there is no picture; the node stays empty and the gold icon takes its
    // place.
    const auto picture = hasItem ? CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(kResetItem)) : nullptr;
    ui->m_resetNode->removeAllChildren();
    if (picture) {
        picture->setScale(kPicture);
        ui->m_resetNode->addChild(picture);
    }
    ui->m_goldIcon->setVisible(!hasItem);
    // A reset takes one item, so this says 1 however many the player holds.
    ui->m_btnReseValue->setString(hasItem ? 1 : resetGold());
}

// The price is a function that looks at the player's items whenever it is called, and it is 0 as
// long as one of them is there.
void HeroTalentView::onSkillReset() {
    // Nobody pays gold who was asked for the item.
    askToPay(this, {.text = getLang("169689"),
                    .price = [] { return resetItems() > 0 ? 0 : resetGold(); },
                    .pay =
                        [id = Value(heroId_).integer()](int) {
                            // The id is captured by value, so paying doesn't need the view. The
                            // mastered talent is forgotten before the reset, so that the redraw
                            // that follows has nothing to celebrate.
                            heroes().nowSkillId.clear();
                            heroes().resetTalent(id);
                        }});
}
