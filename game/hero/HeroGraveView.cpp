// The player's fallen heroes, and how long each stays away.
#include <algorithm>
#include <array>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "YingXiongGraveView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/hero/HeroHeadPortrait.h"
#include "game/hero/HeroManager.h"
#include "game/hero/HeroNotifications.h"
#include "game/hero/NewUI/HeroParts.h"
#include "game/utility/CountDown.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"

// Shows one fallen hero at a time, picked from a strip of heads. News of the heroes makes
// showHeads build a new strip, which picks a hero while it is being built and so calls select;
// select then fills the rest of the page from the hero's record. A tick each second asks the
// server about the picked hero once his time is up. The strip, the tick and the buttons share
// heroId_, which is empty until a pick is made.
class HeroGraveView : public PopupBaseView {
public:
    /// Shows itself, and closes when nobody is left.
    static std::shared_ptr<HeroGraveView> create();

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;

    void onClickSkill1() { showSkillTip(0); }
    void onClickSkill2() { showSkillTip(1); }
    void onClickInfo() { openDialog("HeroEffectView", {heroId_}); }
    void onClickTalent() { openFull("HeroTalentView", {heroId_, ""}); }
    void onTipBtnClick() { LuaController::showFAQ("45248"); }

    std::shared_ptr<YingXiongGraveView_ui> ui;

private:
    void showHeads();
    void askWhenOver();
    void select(const std::string& heroId);
    void showSkills(const NewHeroInfo& hero);
    void showSkillTip(std::size_t skill);

    std::string heroId_;
    /// The server is asked once whether somebody may return, until there is news of the heroes.
    bool isAsked_ = false;
    // Indices 0 and 1 match the two skill places, and showSkillTip reads by the same index.
    std::vector<std::string> skills_;
};

namespace {

const ScreenRows screens{{"HeroGraveView", creates<&HeroGraveView::create>, {}, Shown::Self}};

}  // namespace

std::shared_ptr<HeroGraveView> HeroGraveView::create() {
    auto view = std::make_shared<HeroGraveView>();
    // The lines below reach into view->ui, so a layout that can't be made ends here, before the
    // popup is added.
    if (!YingXiongGraveView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->setFollowsChildTouches(true);
    CCCommonUtilsForLua::setSpriteGray(view->ui->img_talentNumBg, true);
    CCCommonUtilsForLua::setSpriteGray(view->ui->img_Talent, true);
    view->ui->img_heroBg->addChild(createHeroPlace("hero_graveyard_bg.png"));
    showParticles(*view->ui->node_particle, {"HeroJail_rain"});
    PopupViewController::addPopupInView(view, true);
    return view;
}

void HeroGraveView::onEnter() {
    CCSafeNotificationCenter::observe(this, {kHeroesChanged}, [this] { showHeads(); });
    scheduleInScene([this](float) { askWhenOver(); }, 1);
    showHeads();
}

void HeroGraveView::showHeads() {
    // Without this, select would take the new strip's pick for the hero already shown and return,
    // leaving his level, skills and countdown as they were.
    heroId_.clear();
    isAsked_ = false;
    const std::vector<std::string> dead = fallenHeroes();
    if (dead.empty()) return closeSelf();
    // select runs inside this call, before the strip is a child of the view. No earlier choice is
    // passed, so the first hero is picked.
    const auto heads = HeroListNode::create(
        ui->node_heroList->getContentSize().height, [this](const std::string& id) { select(id); }, dead);
    ui->node_heroList->removeAllChildren();
    ui->node_heroList->addChild(heads);
}

/// By the server's clock he may still be away: its answer lets the next second ask again.
void HeroGraveView::askWhenOver() {
    const HeroPtr hero = heroes().getHeroInfoById(heroId_);
    // The flag is exchanged last, so it is set only when the time is up: with a reviveTime of
    // 1000, second 999 leaves it alone, second 1000 asks, and second 1001 finds it set.
    if (hero && hero->reviveTime <= getTimeStamp() && !std::exchange(isAsked_, true)) heroes().heroCheckRelive(heroId_);
}

void HeroGraveView::select(const std::string& heroId) {
    constexpr float kFigure = 700, kFadeIn = 0.5f;
    // A second tap on the same head would otherwise restart the countdown and fade the figure in
    // again.
    if (heroId == heroId_) return;
    heroId_ = heroId;
    const HeroPtr hero = heroes().getHeroInfoById(heroId);
    if (!hero) return;
    ui->m_titleTxt->setString(getLang(hero->field("title")));
    ui->m_nameTxt->setString(hero->getName());
    ui->m_nNode->setVisible(hero->talentPoint > 0);
    ui->m_nLabel->setString(hero->talentPoint);
    ui->m_expLevelTxt->setString(hero->getLevel());
    showHeroExperience(*ui->m_expBar, *ui->m_expTxt, *hero, "exp");
    ui->node_skillTips->setVisible(false);
    showSkills(*hero);
    // The floor of 1 keeps a reviveTime of 0, which a hero has until the server tells one, from
    // reaching serverTime.
    countDown(ui->txt_heroStaleCount, serverTime(std::max(hero->reviveTime, 1.0)));
    // Emptied before the new figure is made, so a hero without one leaves the place bare instead
    // of showing the hero before him.
    ui->img_heroBody->removeAllChildren();
    const auto figure = HeroManager::createHeroBody(heroId, kFigure, true);
    if (!figure) return;
    // The fade starts from nothing; otherwise the figure could be seen whole before the action's
    // first step.
    figure->setOpacity(0);
    figure->runAction(actions::fadeIn(kFadeIn));
    ui->img_heroBody->addChild(figure);
}

void HeroGraveView::showSkills(const NewHeroInfo& hero) {
    constexpr float kIcon = 90;
    const std::array places{ui->m_skillNode1, ui->m_skillNode2};
    const std::array icons{ui->m_skillPicNode1, ui->m_skillPicNode2};
    skills_ = splitString(hero.field("base_skill"), ";");
    std::erase(skills_, "");
    constexpr float kFirst = 130;
    // A single skill sits in the middle: in a layout 640 wide its x is 320 instead of 130. The
    // place is reused for the next hero, so x is set both ways.
    ui->m_skillNode1->setPositionX(skills_.size() == 1 ? ui->nodeccb->getContentSize().width / 2 : kFirst);
    for (std::size_t i = 0; i < places.size(); ++i) {
        places[i]->setVisible(i < skills_.size());
        icons[i]->removeAllChildren();
        // An unused place is hidden and emptied first, so no icon of the previous hero stays
        // behind. Skills after the second get no place.
        if (i >= skills_.size()) continue;
        const auto icon = CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(skills_[i]));
        if (!icon) continue;
        CCCommonUtilsForLua::setSpriteGray(icon.get(), true);
        CCCommonUtilsForLua::setSpriteMaxSize(icon.get(), kIcon, true);
        icons[i]->addChild(icon);
    }
}

void HeroGraveView::showSkillTip(std::size_t skill) {
    constexpr float kBeside = 50, kAround = 90, kLeast = 150;
    // Also covers a tap before a hero has been shown, when skills_ is still empty.
    if (skill >= skills_.size()) return;
    ui->txt_skillTitle->setString(getLang(fieldOf(skills_[skill], "name")));
    ui->txt_skillContent->setString(getLang(fieldOf(skills_[skill], "description")));
    const float width = ui->spr_heroSkillBG->getContentSize().width;
    // Measured after the text is set, since its height decides the box: a text 100 high gives 190,
    // while one 40 high would give 130 and is raised to 150.
    const float height = std::max(ui->txt_skillContent->getContentSize().height + kAround, kLeast);
    ui->spr_heroSkillBG->setContentSize(width, height);
    // These three keep a fixed distance from the edge at y = height, so they must follow each
    // resize: at 190 they stand at 160, 134 and 122.
    ui->txt_skillTitle->setPositionY(height - 30);
    ui->spr_heroSkillLine->setPositionY(height - 56);
    ui->txt_skillContent->setPositionY(height - 68);
    const Node* place = skill == 0 ? ui->m_skillNode1 : ui->m_skillNode2;
    const Size size = place->getContentSize();
    // The first place moves with the number of skills, so the tip's position is worked out anew
    // from the place, through world coordinates into those of nodeccb.
    ui->node_skillTips->setPosition(
        ui->nodeccb->convertToNodeSpace(place->convertToWorldSpace({size.width / 2 + kBeside, 0})));
    ui->node_skillTips->setVisible(true);
}

bool HeroGraveView::onTouchBegan(float x, float y) {
    if (!isTouchInside(ui->spr_heroSkillBG, x, y)) ui->node_skillTips->setVisible(false);
    return true;
}
