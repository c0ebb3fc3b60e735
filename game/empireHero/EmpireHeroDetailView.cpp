// One hero of the hall: his values and skills, and what raises his level, star and quality. Of a hero who is still to be
// found it shows the seals that call him.
#include <algorithm>
#include <cmath>
#include <iterator>
#include <span>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "EmpireHeroDetailView_ui.h"
#include "engine/Action.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/EmpireHeroNotifications.h"
#include "game/empireHero/EmpireHeroSkills.h"
#include "game/empireHero/HeroEffects.h"
#include "game/empireHero/HeroMarks.h"
#include "game/utility/Particles.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"
#include "host/ParticleController.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/ToolController.h"

// Keeps only the hero's id and looks him up anew for each action through hero(), which may give
// null, so the handlers check it. Notifications drive the drawing: each redraws the parts that its
// event can change, while browsing redraws everything.
class EmpireHeroDetailView : public PopupBaseView {
public:
    /// `page` 2 is the star page.
    static std::shared_ptr<EmpireHeroDetailView> create(const std::string& heroId, int page);

    void onEnter() override;
    Node* getGuideNode(std::string_view key) override;

    void onClickBtn1() { choosePage(1); }
    void onClickBtn2() { choosePage(2); }
    void onClickLeft() { browse(-1); }
    void onClickRight() { browse(1); }
    void onLvUpClick();
    void onRankUpClick() { openDialog("EmpireHeroUpQualityView", {heroId_}); }
    void onUpStarBtn() { openDialog("EmpireHeroUpStarView", {heroId_}); }
    void onAddCardClick();
    // Cards for a new star and seals for a hero to be found are looked for through the same item.
    void onRecruitAddCardClick() { onAddCardClick(); }
    void onCloseAllClick() { PopupViewController::removeAllPopupView(); }
    void onSkillClick(Node* sender, int event);

    std::shared_ptr<EmpireHeroDetailView_ui> ui;

private:
    HeroSkillSlots slots() const { return skillSlotsOf(*ui); }
    EmpireHeroPtr hero() const { return heroHall().getHeroInfoById(heroId_); }

    void findOthers();
    void browse(int by);
    void choosePage(int page);
    /// Another hero.
    void show();
    /// The hero's power, and what the player has for all heroes.
    void showTop(const EmpireHeroInfo& hero);
    void showStars(const EmpireHeroInfo& hero) const;
    void showLevelPage(const EmpireHeroInfo& hero);
    void showStarPage(const EmpireHeroInfo& hero);
    void showRecruitPart(const EmpireHeroInfo& hero);
    /// Items have come.
    void showItems();

    void onLevelUp();
    void onStarUp();
    void onQualityUp(const std::string& from);
    void playLevelUp(const HeroStats& now);
    void flySkill(const EmpireHeroSkillEntry& skill, Node* slot, const std::string& from);

    std::string heroId_;
    /// Those among whom the arrows lead: owned heroes, or heroes to be found.
    std::vector<std::string> others_;
    // Index of the shown hero in others_, or 0 if he is not among them.
    std::ptrdiff_t position_ = 0;
    /// As last shown on the level page.
    HeroStats shown_;
};

namespace {

constexpr Color3 kWhite{255, 255, 255};
constexpr Color3 kRed = colors::kRed;
constexpr float kIcon = 74;
// The item whose sources are offered when experience is short.
constexpr char kExperienceItem[] = "215002";

const ScreenRows screens{
    {"EmpireHeroDetailView", creates<&EmpireHeroDetailView::create>, {"4130001", 1}, Shown::Full},
};

std::string ofWhole(double part, double whole) { return CC_ITOA(part) + "/" + CC_ITOA(whole); }
// Stops at 100 when more is held than needed: 5 of 20 gives 25, 30 of 20 gives 100. A whole of 0
// gives 0 and avoids the division.
float share(double part, double whole) { return whole > 0 ? static_cast<float>(std::min(1.0, part / whole) * 100) : 0; }
/// The critical chance comes in tenths of a percent.
std::string percent(double tenths) { return Value(tenths / 10).text() + "%"; }

void showStats(const HeroStats& stats, Label* attack, Label* defence, Label* health, Label* speed, Label* critical) {
    attack->setString(CC_ITOA(stats.atk));
    defence->setString(CC_ITOA(stats.def));
    health->setString(CC_ITOA(stats.hp));
    speed->setString(CC_ITOA(stats.spd));
    critical->setString(percent(stats.cri));
}

void putAfter(const Label* caption, Label* value) {
    constexpr float kGap = 5;
    // Takes the caption's position as its left edge and uses its present width, so captions of any
    // length in any language fit.
    value->setPositionX(caption->getPositionX() + caption->getContentSize().width + kGap);
}

void putItem(Sprite* sprite, const std::string& frame) {
    sprite->setFrame(frame);
    // Comes after the frame, since the scale depends on the size of the new picture.
    CCCommonUtilsForLua::setSpriteMaxSize(sprite, kIcon, true);
}

}  // namespace

std::shared_ptr<EmpireHeroDetailView> EmpireHeroDetailView::create(const std::string& heroId, int page) {
    // Checked before anything is built, because findOthers uses the hero without a check of its
    // own.
    if (!heroHall().getHeroInfoById(heroId)) return nullptr;
    auto view = std::make_shared<EmpireHeroDetailView>();
    if (!EmpireHeroDetailView_ui::create(*view, ViewType::IdleBattle)) return nullptr;
    view->heroId_ = heroId;
    view->findOthers();
    view->ui->m_starText->setString(getLang("700279") + "\n" + getLang("700280"));
    // Any page number other than 2 opens the level page. The hero himself is drawn later, by
    // onEnter.
    view->choosePage(page == 2 ? 2 : 1);
    return view;
}

void EmpireHeroDetailView::onEnter() {
    // A hero just called turns from sought to owned, so the whole view is drawn again and the
    // recruit part gives way to the details.
    CCSafeNotificationCenter::observe(this, MSG_HERO_COMPOSE, [this] { show(); });
    CCSafeNotificationCenter::observe(this, MSG_HERO_LEVELUP, [this] { onLevelUp(); });
    CCSafeNotificationCenter::observe(this, MSG_HERO_STARUP, [this] { onStarUp(); });
    // The value sent along is the point from which the new skill flies, as text; onQualityUp
    // accepts an empty one.
    CCSafeNotificationCenter::observe(this, MSG_HERO_SHOWRANKUP,
                                      [this](const Value& from) { onQualityUp(from.text()); });
    CCSafeNotificationCenter::observe(this, {PAYMENT_COMMAND_RETURN, MSG_TOOL_CHANGE, MSG_REFREASH_TOOL_DATA},
                                      [this] { showItems(); });
    // The first drawing happens here, and again each time the view is entered.
    show();
}

void EmpireHeroDetailView::findOthers() {
    const bool isObtained = hero()->obtain;
    others_.clear();
    for (const auto& [id, other] : heroHall().HeroInfos()) {
        // An owned hero leads to all owned ones. A sought one leads only to those who still lack
        // seals, so one who could be called already is not among them.
        if (isObtained ? other->obtain : !other->obtain && other->getFracNum() < other->getFracTotal()) {
            others_.push_back(id);
        }
    }
    std::ranges::sort(others_, [&](const std::string& a, const std::string& b) { return heroHall().sort(a, b); });
    const auto at = std::ranges::find(others_, heroId_);
    // The shown hero himself may be missing, if his seals are complete; the arrows then count from
    // the first.
    position_ = at == others_.end() ? 0 : at - others_.begin();
    // With one hero or none the arrows would lead nowhere.
    for (Node* arrow : {ui->m_leftBtn, ui->m_rightBtn}) arrow->setVisible(others_.size() > 1);
}

void EmpireHeroDetailView::browse(int by) {
    const auto count = std::ssize(others_);
    // Adding the count keeps the result from going negative: of five heroes, one step left from 0
    // gives 4, and one step right from 4 gives 0. The list must not be empty, which holds because
    // the arrows appear only for more than one hero.
    position_ = (position_ + by + count) % count;
    heroId_ = others_[position_];
    show();
    // Each new hero starts on the level page, even if the star page was open.
    choosePage(1);
}

void EmpireHeroDetailView::choosePage(int page) {
    // The button of the open page is disabled, so it can't be pressed again and marks where the
    // player is.
    ui->m_btn1->setEnabled(page != 1);
    ui->m_btn2->setEnabled(page != 2);
    ui->m_lvNode->setVisible(page == 1);
    ui->m_starNode->setVisible(page == 2);
}

void EmpireHeroDetailView::show() {
    const EmpireHeroPtr hero = this->hero();
    if (!hero) return;
    ui->m_detailNode->setVisible(hero->obtain);
    ui->m_powerNode->setVisible(hero->obtain);
    ui->m_starRow->setVisible(hero->obtain);
    ui->m_recruitNode->setVisible(!hero->obtain);
    // Only the part that is visible gets filled; the other keeps old contents while hidden.
    if (hero->obtain) {
        showStars(*hero);
        showLevelPage(*hero);
        showStarPage(*hero);
    } else {
        showRecruitPart(*hero);
    }
    showHeroSkills(slots(), *hero);
    ui->m_heroNameLabel->setString(hero->getName());
    ui->m_typeIcon->setFrame(hero->getArmyIcon());
    ui->m_typeLabel->setString(hero->getArmyString());
    ui->m_backHeroBg->setFrame(hero->getQulityBgIcon());
    ui->m_heroIcon->setFrame(hero->getFaceIcon());
    const Size area = ui->m_backHeroBg->getContentSize();
    constexpr float kAbove = 80;
    // Fits the portrait to the background less 80 at the top: with a background of 480 and a
    // picture of 800 the scale is 0.5. Both frames must be set before, as the sizes come from
    // them.
    ui->m_heroIcon->setScale((area.height - kAbove) / ui->m_heroIcon->getContentSize().height);
    showTop(*hero);
}

void EmpireHeroDetailView::showTop(const EmpireHeroInfo& hero) {
    ui->m_powerLabel->setString(CC_ITOA(hero.getPower()));
    const double pool = heroHall().playerExp;
    ui->m_ownExpLabel->setString(CC_ITOA(pool));
    ui->m_expOwnLabel->setColor(pool >= hero.getExpNeed() - hero.exp ? kWhite : kRed);
    ui->m_ownItemLabel->setString(CC_ITOA(ToolController::getToolInfoByIdForLua(EmpireHeroAwardItemID).getCNT()));
}

// The leading colons inside reach the free function of the same name; without them the call would
// find this member.
void EmpireHeroDetailView::showStars(const EmpireHeroInfo& hero) const {
    ::showStars({ui->m_star1, ui->m_star2, ui->m_star3, ui->m_star4, ui->m_star5}, hero.getCurStar());
}

void EmpireHeroDetailView::showLevelPage(const EmpireHeroInfo& hero) {
    ui->m_lvLabel->setString(ofWhole(hero.getLevel(), hero.getMaxLevel()));
    ui->m_rankLabel->setString(hero.getQulity());
    putAfter(ui->m_lvTitle, ui->m_lvLabel);
    putAfter(ui->m_rankTile, ui->m_rankLabel);
    ui->m_rankIcon->setFrame(hero.getQulityIcon());
    // Remembered as the basis for the next level-up effect, so playLevelUp has to run before this
    // line.
    shown_ = hero.stats;
    showStats(shown_, ui->m_dAttLabel, ui->m_dDefLabel, ui->m_dHealLabel, ui->m_dAgileLabel, ui->m_dCriticalLabel);

    const bool canRise = hero.getLevel() < hero.getMaxLevel();
    ui->m_expNode->setVisible(canRise);
    // Quality can be raised only at the highest level. At the highest level and quality both the
    // experience and this button are gone.
    ui->m_RankUpBtn->setVisible(!canRise && hero.getQulity() < hero.getMaxQuality());
    // A negative need leaves the label as it was.
    if (const double need = hero.getExpNeed(); need >= 0) ui->m_expOwnLabel->setString(ofWhole(hero.exp, need));
}

void EmpireHeroDetailView::showStarPage(const EmpireHeroInfo& hero) {
    // No need, or a negative one, means that no further star can be had, and the page shows its
    // full state.
    const int need = std::max(hero.getStarItemNeedNum(), 0);
    const int held = hero.getStarItemNum();
    const bool canRise = need > 0;
    // With 20 needed and 5 held the bar stands at 25, the button is disabled and the way to more
    // cards is shown. With 20 held the button and its tip light up and that way disappears.
    const bool isEnough = canRise && held >= need;
    ui->m_carBarNode->setVisible(canRise);
    ui->m_carMaxNode->setVisible(!canRise);
    ui->m_starUpBtn->setVisible(canRise);
    ui->m_starUpBtn->setEnabled(isEnough);
    ui->m_starTipSprite->setVisible(isEnough);
    ui->m_statAddCardNode->setVisible(canRise && !isEnough);
    ui->m_cardLabel->setString(ofWhole(held, need));
    ui->m_cardbar->setPercentage(share(held, need));
    putItem(ui->m_starIcon, hero.getStarItemIcon());
}

void EmpireHeroDetailView::showRecruitPart(const EmpireHeroInfo& hero) {
    putItem(ui->m_recruitIcon, hero.getFracIcon());
    ui->m_recNeedLabel->setString(ofWhole(hero.getFracNum(), hero.getFracTotal()));
    ui->m_bar->setPercentage(share(hero.getFracNum(), hero.getFracTotal()));
    // Without such values the labels are left untouched.
    if (const auto stats = heroHall().getStatus(heroId_, 1)) {
        showStats(*stats, ui->m_rAtkLabel, ui->m_rDefLabel, ui->m_rHpLabel, ui->m_rSpdLabel, ui->m_rCriLabel);
    }
}

void EmpireHeroDetailView::showItems() {
    const EmpireHeroPtr hero = this->hero();
    if (!hero) return;
    showTop(*hero);
    // Redraws only what depends on items, so the chosen page, the portrait and the level values
    // stay as they are.
    if (hero->obtain) showStarPage(*hero);
    else showRecruitPart(*hero);
}

void EmpireHeroDetailView::onLvUpClick() {
    // The guide hears of the press before anything is checked, so it goes on whether or not a
    // level follows.
    CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, "NewHero_Detail_upLv");
    const EmpireHeroPtr hero = this->hero();
    if (!hero) return;
    if (heroHall().playerExp < hero->getExpNeed()) openDialog("ItemGetMethodView", {kExperienceItem});
    else heroHall().doHeroLevelup(heroId_);
}

void EmpireHeroDetailView::onAddCardClick() {
    if (const EmpireHeroPtr hero = this->hero()) openDialog("ItemGetMethodView", {hero->getStarItem()});
}

void EmpireHeroDetailView::onSkillClick(Node* sender, int) {
    if (const EmpireHeroPtr hero = this->hero()) explainHeroSkill(slots(), *hero, sender);
}

void EmpireHeroDetailView::onLevelUp() {
    const EmpireHeroPtr hero = this->hero();
    if (!hero) return;
    // Has to come before showLevelPage, which overwrites the old values that the effect compares
    // with.
    playLevelUp(hero->stats);
    showLevelPage(*hero);
    showTop(*hero);
}

void EmpireHeroDetailView::playLevelUp(const HeroStats& now) {
    constexpr float kAfterBody = 0.9f;
    // If the effect on the body can't be played, the particles and the value effects are left out
    // too.
    if (!playHeroEffect(ui->m_upBodyEffectNode, "Hero_Level_Up_Body")) return;
    addParticle(*ui->m_particleNode, "Hero_Level_Up");
    // Only values that rose get an effect: if attack goes from 100 to 110 and speed stays, attack
    // alone lights up.
    const std::pair<bool, Node*> values[] = {{now.atk > shown_.atk, ui->m_dAtkEffNode},
                                             {now.def > shown_.def, ui->m_dDefEffNode},
                                             {now.hp > shown_.hp, ui->m_dHpEffNode},
                                             {now.spd > shown_.spd, ui->m_dSpdEffNode},
                                             {now.cri > shown_.cri, ui->m_dCriEffNode}};
    for (const auto& [rose, at] : values) {
        // Waits 0.9 seconds so that the body effect is seen first. It is scheduled on the very
        // node it draws in, and holds nothing else.
        if (rose) at->scheduleOnce([at] { playHeroEffect(at, "Hero_Level_Up_Icon"); }, kAfterBody);
    }
}

void EmpireHeroDetailView::onStarUp() {
    const EmpireHeroPtr hero = this->hero();
    if (!hero) return;
    Node* const stars[] = {ui->m_star1, ui->m_star2, ui->m_star3, ui->m_star4, ui->m_star5};
    // Kept between 1 and 5 so that the index below is valid: 0 counts as the first star, anything
    // above 5 as the fifth.
    const int star = std::clamp<int>(hero->getCurStar(), 1, std::size(stars));
    constexpr float kSlotScale = 2;
    Node* const effect = playHeroEffect(ui->m_starRow, "hero_star_up", 1, [this] {
        const HeroSkillSlots all = slots();
        for (const HeroSkillSlot& slot : std::span(all).first(kHeroSkills)) {
            // The locks are read when this function runs, so only skills open at that moment light
            // up.
            if (!slot.lock->isVisible()) playHeroEffect(slot.effect, "Hero_RankUp_Down", kSlotScale);
        }
    });
    // The effect may be missing; the new values are shown all the same.
    if (effect) effect->setPosition(stars[star - 1]->getPosition());
    showStars(*hero);
    // Also stores the present values in shown_, so the next level-up is compared with them and not
    // with those before the star.
    showLevelPage(*hero);
    showStarPage(*hero);
    showTop(*hero);
}

void EmpireHeroDetailView::onQualityUp(const std::string& from) {
    const EmpireHeroPtr hero = this->hero();
    if (!hero) return;
    // The new skill is the first whose unlock level equals the quality just reached. If skills
    // open at 1, 3 and 5 and the quality is now 3, the index is 1.
    const auto unlocked = std::ranges::find(hero->skillInfos, hero->quality, &EmpireHeroSkillEntry::unlockLv);
    const auto i = static_cast<std::size_t>(unlocked - hero->skillInfos.begin());
    // Covers two cases: no skill opens at this quality, where the index equals the size, and a
    // skill for which the view has no slot.
    if (i < std::min(kHeroSkills, hero->skillInfos.size())) {
        constexpr float kFlight = 1, kSlotScale = 2;
        Node* slot = slots()[i].effect;
        if (!from.empty()) flySkill(*unlocked, slot, from);
        // Delayed by the time of the flight, so the slot lights up as the icon arrives. The delay
        // is the same when nothing flies.
        slot->scheduleOnce([slot] { playHeroEffect(slot, "Hero_RankUp_Down", kSlotScale); }, kFlight);
    }
    showLevelPage(*hero);
    // Opens the new skill's slot at once, without waiting for the flight.
    showHeroSkills(slots(), *hero);
    showTop(*hero);
}

void EmpireHeroDetailView::flySkill(const EmpireHeroSkillEntry& entry, Node* slot, const std::string& from) {
    constexpr float kFlight = 1, kShrink = 0.5f, kSlot = 84;
    // Expects a point on the screen as text, such as 320;480. With fewer than two parts there is
    // no flight.
    const auto point = splitString(from, ";");
    if (point.size() < 2) return;
    const Vec2 start = convertToNodeSpace(
        {static_cast<float>(Value(point[0]).number()), static_cast<float>(Value(point[1]).number())});
    // Start and target are both brought into this view's own space, because the flying nodes
    // become its children.
    const Vec2 target = convertToNodeSpace(slot->convertToWorldSpace({0, 0}));
    const auto fly = [&](const NodePtr& node, ActionPtr move) {
        // The particles may fail to load; the icon then flies alone.
        if (!node) return;
        node->setPosition(start);
        addChild(node);
        // The node removes itself on arrival; otherwise each new skill would leave one behind.
        node->runAction(actions::sequence({std::move(move), actions::removeSelf()}));
    };
    const NodePtr skill = Node::create();
    showSkillIconIn(skill.get(), EmpireHeroSkill(entry.skillId).getIcon());
    // The order of -1 puts the background behind the icon.
    skill->addChild(Scale9Sprite::create("n_bg_jineng.png", {kSlot, kSlot}), -1);
    // Both actions start together, but the shrinking takes 0.5 seconds and the flight 1, so the
    // icon vanishes halfway and the particles alone reach the slot.
    fly(skill, actions::spawn({actions::moveTo(kFlight, target), actions::scaleTo(kShrink, 0)}));
    fly(ParticleController::createParticle("Hero_Rank_Up_Particle"), actions::moveTo(kFlight, target));
}

Node* EmpireHeroDetailView::getGuideNode(std::string_view key) {
    // The added underscore lets the bare key match as well as keys with a further part, such as
    // NewHero_Detail_upLv_2, but not a longer word like NewHero_Detail_upLvX.
    return std::string(key).append("_").starts_with("NewHero_Detail_upLv_") ? ui->m_lvUpBtn : nullptr;
}
