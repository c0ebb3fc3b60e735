// Asks before a hero of the hall rises to the next quality: what it costs, and the skill that it unlocks.
#include <algorithm>
#include <memory>
#include <string>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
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
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"
#include "host/ZKHyperlinkText.h"

class EmpireHeroUpQualityView : public PanelPopup {
public:
    /// Nothing for an unknown hero.
    static std::shared_ptr<EmpireHeroUpQualityView> create(const ItemId& heroId);

    void onEnter() override;
    void onUpQualityClick();
    void onCloseClick();
    void onAddCardClick();

    std::shared_ptr<EmpireHeroUpQualityView_ui> ui;

private:
    void touchedOutside() override { onCloseClick(); }
    EmpireHeroPtr hero() const { return EmpireHeroManager::getInstance().getHeroInfoById(heroId_); }
    void initView();
    void showCost();
    void showUnlockedSkill(const EmpireHeroInfo& hero);
    void onQualityRaised();
    void showRankUpEffect();
    void finish();

    std::string heroId_;
    /// What the player sees as the next.
    int nextQulity = 0;
    Node* skillText_ = nullptr;
    /// The effect plays: the screen closes when it ends.
    bool stopClose = false;
};

namespace {

const ScreenRows screens{{"EmpireHeroUpQualityView", creates<&EmpireHeroUpQualityView::create>, {4130002}}};

}  // namespace

std::shared_ptr<EmpireHeroUpQualityView> EmpireHeroUpQualityView::create(const ItemId& heroId) {
    if (!EmpireHeroManager::getInstance().getHeroInfoById(heroId)) return nullptr;
    auto view = std::make_shared<EmpireHeroUpQualityView>();
    if (!EmpireHeroUpQualityView_ui::create(*view)) return nullptr;
    view->heroId_ = heroId.text();
    const EmpireHeroUpQualityView_ui& ui = *view->ui;
    ui.m_titleLabel->setString(getLang("700268"));
    ui.m_button->setTitle(getLang("700273"));
    view->watchOutside(ui.m_touchNode);
    view->initView();
    return view;
}

void EmpireHeroUpQualityView::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_HERO_QUAUP, [this] { onQualityRaised(); });
    CCSafeNotificationCenter::observe(this, {MSG_TOOL_CHANGE, MSG_REFREASH_TOOL_DATA}, [this] { showCost(); });
    CCSafeNotificationCenter::observe(this, MSG_HERO_HALL_REFRESH, [this] {
        if (!stopClose) initView();
        showCost();
    });
    showCost();
}

void EmpireHeroUpQualityView::initView() {
    const EmpireHeroPtr shown = hero();
    if (!shown) return;
    nextQulity = shown->getQulity() + 1;
    ui->m_qualityIcon->setFrame(shown->getQulityIcon());
    ui->m_nextQualityIcon->setFrame(EmpireHeroInfo::getQulityIconByLv(nextQulity));
    ui->m_maxLvLabel->setString(shown->getMaxLevel());
    EmpireHeroInfo next = *shown;
    next.obtain = true;
    next.quality = nextQulity;
    ui->m_nextMaxLvLabel->setString(next.getMaxLevel());
    showUnlockedSkill(*shown);
}

void EmpireHeroUpQualityView::showCost() {
    constexpr float kIcon = 40;
    const EmpireHeroPtr shown = hero();
    // Once it is paid the record names the price of the step after this one.
    if (!shown || stopClose || shown->getQulity() + 1 != nextQulity) return;
    const int held = shown->getQulityItemNum(), needed = shown->getQulityItemNeed();
    ui->m_qualityItemLabel->setString(std::to_string(held) + "/" + std::to_string(needed));
    ui->m_qualityItemIcon->setFrame(shown->getQulityItemIcon());
    CCCommonUtilsForLua::setSpriteMaxSize(ui->m_qualityItemIcon, kIcon);
    ui->m_statAddCardNode->setVisible(needed > held);
}

void EmpireHeroUpQualityView::showUnlockedSkill(const EmpireHeroInfo& shown) {
    constexpr float kWidth = 380;
    const auto entry = std::ranges::find(shown.skillInfos, nextQulity, &EmpireHeroSkillEntry::unlockLv);
    const bool unlocksOne = entry != shown.skillInfos.end() && EmpireHeroSkill(entry->skillId);
    ui->m_skillBox->setVisible(unlocksOne);
    ui->m_noSkillLabel->setVisible(!unlocksOne);
    if (!unlocksOne) return;
    const EmpireHeroSkill skill(entry->skillId);
    showSkillIconIn(ui->m_skillIconNode, skill.getIcon());
    ui->m_skillName->setString(skill.getName());
    const std::string value = "  <c 029e12ff>" + skill.getValueText(shown.getStar()) + "<c 6c452fff>";
    if (skillText_) skillText_->removeFromParent();
    const NodePtr text = ZKHyperlinkText::create("<s 22><c 6c452fff>" + skill.getDescription(value), kWidth);
    skillText_ = text.get();
    if (!text) return;
    text->setAnchorPoint(0.5f, 1);
    text->setPosition(ui->m_skillDes->getPosition());
    ui->m_skillDes->getParent()->addChild(text);
}

void EmpireHeroUpQualityView::onUpQualityClick() {
    const EmpireHeroPtr shown = hero();
    if (!shown || !shown->isObtain() || stopClose || shown->getQulity() + 1 != nextQulity) return;
    if (shown->getQulityItemNeed() > shown->getQulityItemNum()) {
        CCCommonUtilsForLua::flyHint(getLang("700267"));
        return;
    }
    EmpireHeroManager::getInstance().doHeroUpQuality(heroId_);
}

void EmpireHeroUpQualityView::onAddCardClick() {
    const EmpireHeroPtr shown = hero();
    if (!shown) return;
    const int item = shown->getQulityCost().itemId;
    openDialog("ItemGetMethodView", {item > 0 ? item : EmpireHeroAwardItemID});
}

void EmpireHeroUpQualityView::onCloseClick() {
    if (!stopClose) closeSelf();
}

void EmpireHeroUpQualityView::onQualityRaised() {
    // Another hero may have risen.
    const EmpireHeroPtr shown = hero();
    if (shown && !stopClose && shown->getQulity() >= nextQulity) showRankUpEffect();
}

void EmpireHeroUpQualityView::showRankUpEffect() {
    stopClose = true;
    if (!playHeroEffect(ui->m_effectNode, "Hero_RankUp_Up", 2, [this] { finish(); })) finish();
}

void EmpireHeroUpQualityView::finish() {
    const Vec2 from = ui->m_effectNode->convertToWorldSpace({0, 0});
    CCSafeNotificationCenter::postNotification(
        MSG_HERO_SHOWRANKUP, Value(static_cast<int>(from.x)).text() + ";" + Value(static_cast<int>(from.y)).text());
    closeSelf();
}
