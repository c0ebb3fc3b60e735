// Asks before a hero of the hall rises to the next quality: what it costs, and the skill that it unlocks.
#include <algorithm>
#include <memory>
#include <string>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "EmpireHeroUpQualityView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/EmpireHeroNotifications.h"
#include "game/empireHero/EmpireHeroSkills.h"
#include "game/empireHero/HeroEffects.h"
#include "game/empireHero/HeroMarks.h"
#include "game/utility/PanelPopup.h"
#include "host/AsksBeforeBack.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/ZKHyperlinkText.h"

// Asks, waits and celebrates in turn: the button sends the request through the hall,
// MSG_HERO_QUAUP starts the effect, and the end of the effect calls finish, which posts
// MSG_HERO_SHOWRANKUP and closes the screen.
class EmpireHeroUpQualityView : public PanelPopup, public AsksBeforeBack {
public:
    /// Nothing for an unknown hero.
    static std::shared_ptr<EmpireHeroUpQualityView> create(const ItemId& heroId);

    void onEnter() override;
    void onUpQualityClick();
    void onCloseClick();
    /// Only the effect tells the hero's screen that he has risen.
    bool takesBack() override { return stopClose || isRequested("newheroes.upQuality"); }
    void onAddCardClick() { openDialog("ItemGetMethodView", {EmpireHeroAwardItemID}); }

    std::shared_ptr<EmpireHeroUpQualityView_ui> ui;

private:
    // A tap outside obeys the same guard as the close button.
    void touchedOutside() override { onCloseClick(); }
    void initView(const EmpireHeroInfo& hero);
    void showUnlockedSkill(const EmpireHeroInfo& hero, int quality);
    void showRankUpEffect();
    void finish();

    std::string heroId_;
    /// What the step costs, and what the player had of it when he was asked.
    int needNum = 0, ownNum = 0;
    /// The effect plays: the screen closes when it ends.
    bool stopClose = false;
    /// The hero has risen: the button has done its work.
    bool isShowAni = false;
};

namespace {

const ScreenRows screens{{"EmpireHeroUpQualityView", creates<&EmpireHeroUpQualityView::create>, {4130002}}};

}  // namespace

std::shared_ptr<EmpireHeroUpQualityView> EmpireHeroUpQualityView::create(const ItemId& heroId) {
    const EmpireHeroPtr hero = heroHall().getHeroInfoById(heroId);
    auto view = std::make_shared<EmpireHeroUpQualityView>();
    // The hero is tested first, so no panel is built for an unknown one.
    if (!hero || !EmpireHeroUpQualityView_ui::create(*view)) return nullptr;
    view->heroId_ = heroId.text();
    view->ui->m_titleLabel->setString(getLang("700268"));
    view->watchOutside(view->ui->m_touchNode);
    view->initView(*hero);
    return view;
}

void EmpireHeroUpQualityView::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_HERO_QUAUP, [this] { showRankUpEffect(); });
}

void EmpireHeroUpQualityView::initView(const EmpireHeroInfo& hero) {
    constexpr float kIcon = 40;
    // A copy one step higher, so that the hero's own getters tell the next icon and level cap
    // while the shared record stays unchanged.
    EmpireHeroInfo next = hero;
    next.obtain = true;
    next.quality = hero.getQulity() + 1;
    ui->m_qualityIcon->setFrame(hero.getQulityIcon());
    ui->m_nextQualityIcon->setFrame(next.getQulityIcon());
    ui->m_maxLvLabel->setString(hero.getMaxLevel());
    ui->m_nextMaxLvLabel->setString(next.getMaxLevel());

    // Read once: onUpQualityClick compares these same numbers, so what it decides matches the
    // label.
    needNum = hero.getQulityItemNeed();
    ownNum = hero.getQulityItemNum();
    ui->m_qualityItemLabel->setString(std::to_string(ownNum) + "/" + std::to_string(needNum));
    ui->m_qualityItemIcon->setFrame(hero.getQulityItemIcon());
    CCCommonUtilsForLua::setSpriteMaxSize(ui->m_qualityItemIcon, kIcon);
    // With 7 of 10 the label reads "7/10" and the way to get more appears; with 10 of 10 it is
    // hidden.
    ui->m_statAddCardNode->setVisible(needNum > ownNum);
    showUnlockedSkill(hero, next.quality);
}

void EmpireHeroUpQualityView::showUnlockedSkill(const EmpireHeroInfo& hero, int quality) {
    constexpr float kWidth = 400, kHeight = 60;
    // Looks for the first entry whose unlockLv is exactly the next quality; skills of lower or
    // higher qualities are passed over.
    const auto entry = std::ranges::find(hero.skillInfos, quality, &EmpireHeroSkillEntry::unlockLv);
    const EmpireHeroSkill skill(entry == hero.skillInfos.end() ? "" : entry->skillId);
    if (!skill) return;
    showSkillIconIn(ui->m_skillIconNode, skill.getIcon());
    ui->m_skillName->setString(skill.getName());
    // The value is that of the hero's present star, since this step raises his quality and not his
    // star. The last tag returns to the colour the sentence starts with.
    const std::string value = "  <c 029e12ff>" + skill.getValueText(hero.getStar()) + "<c 6c452fff>";
    const NodePtr text =
        ZKHyperlinkText::create("<s 22><c 6c452fff>" + skill.getDescription(value), kWidth, false, false, kHeight);
    if (!text) return;
    text->setAnchorPoint(0.5f, 1);
    text->setPosition(ui->m_skillDes->getPosition());
    ui->m_skillDes->getParent()->addChild(text);
}

void EmpireHeroUpQualityView::onUpQualityClick() {
    // Having exactly enough passes. Once the hero has risen the button is silent, so a click
    // during the effect does not ask for another step.
    if (needNum > ownNum) CCCommonUtilsForLua::flyHint(getLang("700267"));
    else if (!isShowAni) heroHall().doHeroUpQuality(heroId_);
}

void EmpireHeroUpQualityView::onCloseClick() {
    // finish calls closeSelf directly, so the end of the effect is not held back by this test.
    if (!stopClose) closeSelf();
}

void EmpireHeroUpQualityView::showRankUpEffect() {
    isShowAni = true;
    // When no effect could be started, none will end and call finish: stopClose is then false and
    // the player can close the screen himself.
    stopClose = playHeroEffect(ui->m_effectNode, "Hero_RankUp_Up", 2, [this] { finish(); }) != nullptr;
}

/// The hero's screen shows his new quality from now on.
void EmpireHeroUpQualityView::finish() {
    // Taken in window coordinates, because the point is used outside this panel, and before
    // closing, while the node is still in place. Fractions are cut: 320.7 and 480.2 give
    // "320;480".
    const Vec2 from = ui->m_effectNode->convertToWorldSpace({0, 0});
    CCSafeNotificationCenter::postNotification(
        MSG_HERO_SHOWRANKUP, Value(static_cast<int>(from.x)).text() + ";" + Value(static_cast<int>(from.y)).text());
    closeSelf();
}
