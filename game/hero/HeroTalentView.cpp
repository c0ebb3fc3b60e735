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
#include "game/hero/HeroTalentCell.h"
#include "game/hero/HeroTalents.h"
#include "game/utility/TalentPlan.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/ParticleController.h"
#include "host/PopupBaseView.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

namespace {

constexpr int kResetItem = 200040;

// --- The grid. A talent's lines start at its middle.
constexpr float kColumn = 80, kRow = 244;
constexpr Vec2 kMiddle{82, 140};

struct Theme {
    Color3 shown, other, ground;
    const char* particles;
};
constexpr std::array<Theme, 3> kThemes{{{{255, 186, 170}, {255, 238, 208}, {255, 206, 196}, "particle/SkillBG_R_"},
                                        {{170, 226, 255}, {255, 238, 208}, {196, 226, 255}, "particle/SkillBG_B_"},
                                        {{214, 255, 150}, {255, 238, 208}, {218, 255, 196}, "particle/SkillBG_G_"}}};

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
    TalentTree tree(std::size_t tab) const { return {heroId_, groups_[tab], static_cast<int>(tab) + 1}; }
    void showTab(std::size_t tab);
    void showTheme();
    void showTree();
    /// Those that the hero can reach; the tree ends before the first one beyond.
    std::vector<PlannedTalent> shownTalents() const;
    void addLines(const PlannedTalent& talent, const std::vector<PlannedTalent>& shown, Vec2 from);
    void addLine(Vec2 from, Vec2 to, bool isLit, bool grows);
    void addKnob(Vec2 at);
    void showPoints();
    void refresh();

    std::string heroId_, target_;
    std::array<std::string, 3> groups_;
    std::size_t tab_ = 0;
};

const ScreenRow screens[] = {
    {"HeroTalentView", creates<&HeroTalentView::create>, {"53501", ""}, Shown::Full},
    {"HeroTalentView.skill", creates<&HeroTalentView::create>, {"53501", "86203"}, Shown::Full},
};
const ScreenRows rows(screens);

int resetItems() { return ToolController::getToolInfoByIdForLua(kResetItem).getCNT(); }
int resetGold() { return CCCommonUtilsForLua::getGoldBuyItem(kResetItem); }

/// The talent that was mastered last, while the tree still celebrates it.
bool isCelebrated(const TalentTree& tree, const std::string& skillId) {
    return HeroManager::getInstance().nowSkillId == skillId && tree.isMastered(skillId);
}

}  // namespace

std::shared_ptr<HeroTalentView> HeroTalentView::create(const std::string& heroId, const std::string& skillId) {
    constexpr int kWithoutTitleBar = 1;
    const HeroPtr hero = HeroManager::getInstance().getHeroInfoById(heroId);
    auto view = std::make_shared<HeroTalentView>();
    if (!hero || !HeroTalentViewLua_ui::create(*view, kWithoutTitleBar)) return nullptr;
    view->setHDPanelFlag(true);
    view->heroId_ = heroId;
    view->target_ = skillId;
    const auto groups = splitString(hero->field("general_ab"), ";");
    std::copy_n(groups.begin(), std::min(groups.size(), view->groups_.size()), view->groups_.begin());
    const auto target = std::find(view->groups_.begin(), view->groups_.end(), CCCommonUtilsForLua::getPropById(skillId, "general_ab"));
    if (!skillId.empty() && target != view->groups_.end()) view->tab_ = static_cast<std::size_t>(target - view->groups_.begin());
    HeroManager::getInstance().nowSkillId.clear();

    view->ui->m_nameTxt->setString(hero->getName());
    const std::array titles{view->ui->m_tabTxt1, view->ui->m_tabTxt2, view->ui->m_tabTxt3};
    for (std::size_t i = 0; i < titles.size(); ++i) titles[i]->setString(getLang(CCCommonUtilsForLua::getPropById(view->groups_[i], "name")));
    view->showTheme();
    view->showTree();
    view->showPoints();
    return view;
}

void HeroTalentView::onEnter() {
    CCSafeNotificationCenter::observe(this, kHeroesChanged, [this] { refresh(); });
    refresh();
}

void HeroTalentView::refresh() {
    const Vec2 offset = ui->m_scrollView->getContentOffset();
    showTree();
    ui->m_scrollView->setContentOffset(offset);
    showPoints();
}

void HeroTalentView::showTab(std::size_t tab) {
    HeroManager::getInstance().nowSkillId.clear();
    target_.clear();
    tab_ = tab;
    showTheme();
    showTree();
}

void HeroTalentView::showTheme() {
    const std::array buttons{ui->m_tab1, ui->m_tab2, ui->m_tab3};
    const std::array titles{ui->m_tabTxt1, ui->m_tabTxt2, ui->m_tabTxt3};
    const std::array values{ui->m_tabValue1, ui->m_tabValue2, ui->m_tabValue3};
    for (std::size_t i = 0; i < kThemes.size(); ++i) {
        buttons[i]->setEnabled(i != tab_);
        for (Label* label : {titles[i], values[i]}) label->setColor(i == tab_ ? kThemes[i].shown : kThemes[i].other);
    }
    ui->m_viewBg->setColor(kThemes[tab_].ground);
    ui->m_tipsNode->setString(getLang(CCCommonUtilsForLua::getPropById(groups_[tab_], "description")));
    ui->m_parNode->removeAllChildren();
    constexpr int kParticles = 3;
    for (int i = 1; i <= kParticles; ++i) {
        if (const NodePtr particle = ParticleController::createParticleForLua(kThemes[tab_].particles + std::to_string(i))) ui->m_parNode->addChild(particle);
    }
}

// --- The tree.

std::vector<PlannedTalent> HeroTalentView::shownTalents() const {
    const HeroPtr hero = HeroManager::getInstance().getHeroInfoById(heroId_);
    std::vector<PlannedTalent> talents = plannedTalents(groups_[tab_]);
    const auto isBeyond = [&](const PlannedTalent& talent) {
        return hero && Value(CCCommonUtilsForLua::getPropById(talent.id, "learn_lv")).integer() > hero->getMaxLevel();
    };
    if (!talents.empty()) talents.erase(std::find_if(talents.begin() + 1, talents.end(), isBeyond), talents.end());
    return talents;
}

void HeroTalentView::showTree() {
    ScrollView& view = *ui->m_scrollView;
    view.getContainer()->removeAllChildren();
    const std::vector<PlannedTalent> shown = shownTalents();
    int lowest = 0;
    for (const PlannedTalent& talent : shown) lowest = std::max(lowest, talent.row);
    const Size area = view.getViewSize();
    const float height = std::max(area.height, kRow * static_cast<float>(lowest));
    const TalentTree tree = this->tree(tab_);
    view.setScrollSize({area.width, height});
    view.setContentOffset(view.minContainerOffset());
    for (const PlannedTalent& talent : shown) {
        const Vec2 at{kColumn * static_cast<float>(talent.column - 1), height - kRow * static_cast<float>(talent.row)};
        addLines(talent, shown, at);
        const auto cell = HeroTalentCell::create(talent.id, tree);
        if (!cell) continue;
        cell->setPosition(at);
        view.getContainer()->addChild(cell, 1, Value(talent.id).integer());
        const bool isOpened = std::any_of(shown.begin(), shown.end(), [&](const PlannedTalent& before) {
            return isCelebrated(tree, before.id) && std::find(before.next.begin(), before.next.end(), talent.id) != before.next.end();
        });
        if (isOpened) cell->burst();
        if (talent.id != target_) continue;
        constexpr int kGuides = 3;
        cell->ui->m_targetFrame->setVisible(true);
        for (int i = 0; i < kGuides; ++i) {
            const NodePtr guide = ParticleController::createParticle("NewPageGuid_" + std::to_string(i));
            if (!guide) continue;
            guide->setPosition(kMiddle);
            cell->addChild(guide);
        }
        const float middle = area.height / 2 - at.y - kMiddle.y;
        view.setContentOffset({0, std::clamp(middle, view.minContainerOffset().y, view.maxContainerOffset().y)});
    }
}

/// Up to the talents before it, down to those after it, and along between the rows to the columns where these stand.
void HeroTalentView::addLines(const PlannedTalent& talent, const std::vector<PlannedTalent>& shown, Vec2 from) {
    const TalentTree tree = this->tree(tab_);
    const Vec2 middle{from.x + kMiddle.x, from.y + kMiddle.y}, foot{middle.x, from.y};
    const auto leadsTo = [](const PlannedTalent& one, const std::string& id) { return std::find(one.next.begin(), one.next.end(), id) != one.next.end(); };
    if (talent.id != shown.front().id) {
        const bool grows = std::any_of(shown.begin(), shown.end(), [&](const PlannedTalent& before) { return leadsTo(before, talent.id) && isCelebrated(tree, before.id); });
        addLine({middle.x, from.y + kRow}, middle, tree.isLearnable(talent.id), grows);
    }
    int left = talent.column, right = talent.column;
    bool leads = false;
    for (const PlannedTalent& next : shown) {
        if (!leadsTo(talent, next.id)) continue;
        leads = true;
        left = std::min(left, next.column);
        right = std::max(right, next.column);
    }
    if (!leads) return;
    const bool isLit = tree.isLearnable(talent.id) && tree.isMastered(talent.id), grows = isCelebrated(tree, talent.id);
    addLine(middle, foot, isLit, grows);
    addKnob(foot);
    for (const int column : {left, right}) {
        if (column == talent.column) continue;
        const Vec2 end{foot.x + kColumn * static_cast<float>(column - talent.column), foot.y};
        addLine(foot, end, isLit, grows);
        addKnob(end);
    }
}

void HeroTalentView::addLine(Vec2 from, Vec2 to, bool isLit, bool grows) {
    constexpr float kGrow = 1, kStart = 0.1f;
    const bool isUpright = from.x == to.x;
    const float length = isUpright ? from.y - to.y : std::abs(to.x - from.x);
    for (const bool isOverlay : {false, true}) {
        const auto line = isOverlay && !isLit ? nullptr : CCLoadSprite::createSprite(isOverlay ? "UI_Skill_line_03.png" : "UI_Skill_line_01.png");
        if (!line) continue;
        const float scale = length / line->getContentSize().width;
        line->setAnchorPoint(0, 0.5f);
        line->setPosition(from);
        line->setRotation(isUpright ? 90 : to.x < from.x ? 180 : 0);
        line->setScaleX(scale);
        if (isOverlay && grows) {
            line->setScaleX(scale * kStart);
            line->runAction(actions::scaleTo(kGrow, scale, 1));
        }
        ui->m_scrollView->getContainer()->addChild(line, isOverlay ? -1 : -2);
    }
}

void HeroTalentView::addKnob(Vec2 at) {
    const auto knob = CCLoadSprite::createSprite("UI_Skill_line_02.png");
    if (!knob) return;
    knob->setPosition(at);
    ui->m_scrollView->getContainer()->addChild(knob);
}

// --- Points.

void HeroTalentView::showPoints() {
    const std::array values{ui->m_tabValue1, ui->m_tabValue2, ui->m_tabValue3};
    int spent = 0;
    for (std::size_t i = 0; i < values.size(); ++i) {
        const int points = tree(i).spent();
        values[i]->setString(points);
        spent += points;
    }
    ui->m_expTxt->setString(getLang("105031") + ": " + std::to_string(tree(tab_).points()));
    ui->m_skillResetBtn->setEnabled(spent > 0 && tree(tab_).canLearn());

    constexpr float kPicture = 35;
    const bool hasItem = resetItems() > 0;
    const auto picture = hasItem ? CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(kResetItem)) : nullptr;
    ui->m_resetNode->removeAllChildren();
    if (picture) {
        CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kPicture, true);
        ui->m_resetNode->addChild(picture);
    }
    ui->m_goldIcon->setVisible(!hasItem);
    ui->m_btnReseValue->setString(hasItem ? 1 : resetGold());
}

void HeroTalentView::onSkillReset() {
    const auto reset = [id = Value(heroId_).integer()] {
        HeroManager::getInstance().nowSkillId.clear();
        HeroManager::getInstance().resetTalent(id);
    };
    if (resetItems() == 0) {
        askToPay(this, {.text = getLang("169689"), .button = getLang("105447"), .price = resetGold, .holds = [] { return resetItems() == 0; },
                        .pay = [reset](int) { reset(); }});
        return;
    }
    YesNoDialog::show(getLang("169689"), tied(this, [this, reset] {
        // Nobody pays gold who was asked for the item.
        if (resetItems() > 0) reset();
        else onSkillReset();
    }));
}
