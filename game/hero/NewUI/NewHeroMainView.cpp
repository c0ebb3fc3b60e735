// One hero on the whole window: picture, level, stars and equipment, or what it takes to win, free or revive him.
// A swipe across the picture goes on to the next hero of the list that opened the screen.
#include <algorithm>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "HeroMainView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/hero/HeroManager.h"
#include "game/hero/HeroNotifications.h"
#include "game/hero/NewUI/HeroEquipArea.h"
#include "game/hero/NewUI/HeroLockedArea.h"
#include "game/hero/NewUI/HeroParts.h"
#include "game/hero/NewUI/HeroRecruitArea.h"
#include "game/hero/NewUI/HeroStarUpView.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/DynamicResourceController2.h"
#include "host/FunBuildController.h"
#include "host/ImperialScene.h"
#include "host/ItemId.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/UIComponent.h"

// updateView draws the whole screen from the hero's present data. Code that changes the hero or
// the page posts kHeroesChanged, and the observer set in onEnter then redraws.
class NewHeroMainView : public PopupBaseView {
public:
    /// `heroIds` may end in places without a hero ("lock", "empty").
    static std::shared_ptr<NewHeroMainView> create(const ItemId& heroId, std::vector<std::string> heroIds);

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float x, float y) override;

    void onEquipClick();
    void onTalentClick();
    void onPropertyClick();
    void onClickExperience();
    void onClickTupo();
    /// Goes to the building that the hero guards.
    void onClickInfo();

    void onClickEquip1() { equipment_->select(0); }
    void onClickEquip2() { equipment_->select(1); }
    void onClickEquip3() { equipment_->select(2); }
    void onClickEquip4() { equipment_->select(3); }
    void onClickEquip5() { equipment_->select(4); }
    void onClickEquip6() { equipment_->select(5); }
    void onTakeOffClick1() { equipment_->takeOff(0); }
    void onTakeOffClick2() { equipment_->takeOff(1); }
    void onTakeOffClick3() { equipment_->takeOff(2); }
    void onTakeOffClick4() { equipment_->takeOff(3); }
    void onTakeOffClick5() { equipment_->takeOff(4); }
    void onTakeOffClick6() { equipment_->takeOff(5); }

    void onClickNewFragment() { recruiting_->recruit(); }
    void onKillHeroClick() { locked_->letDie(); }
    void onClickRevive() {
        locked_->revive(tied(this, [this] { locked_->hideRevival(); }));
    }

    std::shared_ptr<HeroMainView_ui> ui;

private:
    // What the touch began on. It is settled in onTouchBegan and holds until the finger lifts, so
    // a drag that starts on the picture can't end as a tap on the stars.
    enum class Touching { Nothing, Stars, Picture };

    void setUp();
    HeroPtr hero() const;
    void updateView();
    void resetPage();
    void showPicture(const NewHeroInfo& hero);
    void showBackground(const NewHeroInfo& hero);
    void showExperience(const NewHeroInfo& hero);
    void showState(const NewHeroInfo& hero);
    void showStars(const HeroPtr& hero);
    void showHero(const std::string& heroId);
    void startClock();
    void tick();

    std::string heroId_;
    std::vector<std::string> heroIds_;
    // The index of heroId_ in heroIds_, found anew by showPicture. A hero who isn't in the list
    // leaves it unchanged.
    std::size_t place_ = 0;
    // This and the optionals below are empty until setUp, because they are built from nodes of the
    // layout. The click handlers use them without a test, so no view may be handed out before
    // setUp has run.
    std::optional<HeroSwipe> swipe_;
    std::optional<HeroEquipArea> equipment_;
    std::optional<HeroRecruitArea> recruiting_;
    std::optional<HeroLockedArea> locked_;
    std::optional<HeroBadge> talentBadge_, refineBadge_;
    /// The hero shown last, unless he was locked, is the player's.
    bool owned_ = false;
    // 0 means that no clock runs. startClock depends on it to avoid starting a second one.
    int timer_ = 0;
    Touching touching_ = Touching::Nothing;
};

namespace {

constexpr Color3 kBusy{234, 211, 148};
constexpr Color3 kFree{53, 195, 46};

NodePtr open(const Args& args) {
    std::vector<std::string> heroIds;
    for (const Value& id : args.array(1)) heroIds.push_back(id.text());
    return NewHeroMainView::create(args.value(0), std::move(heroIds));
}

const Array kSampleList{"53501", "53502", "53503", "53504", "53506", "53507", "53505", "lock", "lock"};
constexpr std::string_view kExcuses =
    "m_equipTab: closes a list that is closed already; m_propertyTab: only for the player's own heroes";
const ScreenRows screens{
    {"NewHeroMainView", open, {"53501", kSampleList}, Shown::Full, kExcuses},
    {"NewHeroMainView.recruit", open, {"53505", kSampleList}, Shown::Full, kExcuses},
    {"NewHeroMainView.dead", open, {"53506", kSampleList}, Shown::Full, kExcuses},
    {"NewHeroMainView.captured", open, {"53507", kSampleList}, Shown::Full, kExcuses},
};

// Ownership isn't looked at here. Callers that mean only the player's own heroes must test
// isObtain as well.
bool isLocked(const NewHeroInfo& hero) { return hero.state == HeroState::Captured || hero.state == HeroState::Dead; }
/// The lists that open the screen are filled up with places that hold no hero.
bool isHero(const std::string& entry) { return entry != "lock" && entry != "empty"; }

}  // namespace

std::shared_ptr<NewHeroMainView> NewHeroMainView::create(const ItemId& heroId, std::vector<std::string> heroIds) {
    for (const int sheets : {100, 305}) LuaController::doResourceByCommonIndex(sheets, true);
    auto view = std::make_shared<NewHeroMainView>();
    if (!HeroMainView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->heroId_ = heroId.text();
    view->heroIds_ = std::move(heroIds);
    // This comes after the id and the list are stored, since setUp draws the hero at once and
    // looks for him in the list.
    view->setUp();
    return view;
}

void NewHeroMainView::setUp() {
    constexpr std::uint8_t kListGround = 204;
    // The helpers come first: resetPage below closes the equipment list, and updateView uses all
    // of them.
    swipe_.emplace(ui->img_heroBody, ui->nodeccb->getContentSize().width, 0.25f);
    equipment_.emplace(*ui);
    recruiting_.emplace(*ui);
    locked_.emplace(*ui);
    talentBadge_ = HeroBadge{ui->m_talentPtNodeMain, ui->m_talentPtLabelMain, ui->m_talentPtNodeMain->getPositionY()};
    refineBadge_ =
        HeroBadge{ui->m_propertyPtNodeMain, ui->m_propertyPtLabelMain, ui->m_propertyPtNodeMain->getPositionY()};
    ui->m_equipBgNode->addChild(LayerColor::create({0, 0, 0, kListGround}, ui->m_equipBgNode->getContentSize()));
    ui->m_labelLevelUp->setString(getLang("102104"));
    ui->m_labelEquip->setString(getLang("111758"));
    ui->m_labelSkill->setString(getLang("102539"));
    ui->m_labelProperty->setString(getLang("102136"));
    setTouchEnabled(true);
    resetPage();
    updateView();
    locked_->hideRevival();
}

// Looked up at each call and not kept, so the data is current. It may be null, which callers have
// to test.
HeroPtr NewHeroMainView::hero() const { return heroes().getHeroInfoById(heroId_); }

// Goes back to the first tab and drops what the others had opened. The experience bar is left
// hidden, so an updateView has to follow; setUp calls it directly, while showHero and onTouchBegan
// post a notification for it.
void NewHeroMainView::resetPage() {
    ui->m_pageSelected1->setVisible(true);
    ui->m_pageSelected2->setVisible(false);
    ui->m_pageSelected3->setVisible(false);
    ui->m_talentNode->setVisible(false);
    ui->m_talentNode->removeAllChildren();
    ui->m_expNode->setVisible(false);
    ui->node_scroll->setVisible(true);
    equipment_->close();
}

void NewHeroMainView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    // Equipment and breakthroughs change both the hero's figures and the pieces on offer, so the
    // open list is refreshed along with the page.
    CCSafeNotificationCenter::observe(this, {kHeroesChanged, MSG_EQUIP_PUTON, MSG_EQUIP_TAKEOFF, kBreakthrough},
                                      [this] {
                                          updateView();
                                          equipment_->refreshList();
                                      });
    // setUp has drawn the page already, but the hero may have changed while another screen lay on
    // top.
    updateView();
    startClock();
}

void NewHeroMainView::startClock() {
    if (timer_ == 0) timer_ = schedule([this](float) { tick(); }, 1);
}

void NewHeroMainView::onExit() {
    ui->m_talentPtNodeMain->stopAllActions();
    // Setting timer_ to 0 in the same step lets the next onEnter start the clock again.
    unschedule(std::exchange(timer_, 0));
}

void NewHeroMainView::tick() {
    const HeroPtr shown = hero();
    // Nobody tells when a captured hero has died.
    if (shown && shown->state == HeroState::Dead && ui->m_btnKill->isVisible()) updateView();
    // The clock goes on as long as countDown returns false. Once it returns true, the clock stops
    // and the page is drawn a last time. The hero may be null here, if he is gone.
    if (!locked_->countDown(shown)) return;
    unschedule(std::exchange(timer_, 0));
    updateView();
}

// Draws either the page of a captured or dead hero, or the usual one with equipment. The usual one
// splits again: experience and state for an owned hero, the terms of recruiting for another. An
// unknown hero leaves the screen as it is.
void NewHeroMainView::updateView() {
    const HeroPtr shown = hero();
    if (!shown) return;
    const bool locked = isLocked(*shown);
    const bool owned = shown->isObtain();
    showPicture(*shown);
    showBackground(*shown);
    talentBadge_->show(owned ? shown->talentPoint : 0);
    refineBadge_->show(owned ? heroes().getRefineCanUseNum() : 0);
    if (locked) {
        locked_->show(*shown);
    } else {
        owned_ = owned;
        equipment_->show(shown);
        if (owned) {
            showExperience(*shown);
            showState(*shown);
        } else {
            recruiting_->show(*shown);
        }
        ui->node_heroUnlockShow->setVisible(owned);
        ui->node_heroLockShow->setVisible(!owned);
        // An open equipment list keeps the experience bar from coming back on a redraw.
        // onEquipClick shows the bar again when it closes the list.
        if (!equipment_->isOpen()) ui->m_expNode->setVisible(owned);
    }
    locked_->showCaptor(*shown);
    ui->m_heroHaveNode->setVisible(!locked);
    ui->m_heroTimeNode->setVisible(locked);
    showStars(shown);
}

void NewHeroMainView::showPicture(const NewHeroInfo& hero) {
    constexpr float kAroundPicture = 300;
    constexpr std::uint8_t kFaint = 120;
    constexpr float kFadeIn = 0.3f;
    ui->m_labelTitle->setString(hero.getName());
    ui->img_heroBody->removeAllChildren();
    const auto entry = std::find(heroIds_.begin(), heroIds_.end(), heroId_);
    // Without a place in the list there is no position for the picture, so only the name is shown.
    if (entry == heroIds_.end()) return;
    place_ = static_cast<std::size_t>(entry - heroIds_.begin());
    const float height = ui->nodeccb->getContentSize().height - kAroundPicture;
    const bool isDead = hero.isObtain() && hero.state == HeroState::Dead;
    if (const NodePtr body = HeroManager::createHeroBody(heroId_, height, isDead)) {
        // Each hero has his own position along the strip, given by his index. showPlace below then
        // brings the strip to that position.
        body->setPosition(swipe_->at(place_), 0);
        // The picture starts faint and not invisible, so a redraw of the same hero doesn't blink
        // from nothing.
        body->setOpacity(kFaint);
        body->runAction(actions::fadeIn(kFadeIn));
        if (isDead) CCCommonUtilsForLua::setSpriteGray(body.get(), true);
        ui->img_heroBody->addChild(body);
    }
    swipe_->showPlace(place_);
}

void NewHeroMainView::showBackground(const NewHeroInfo& hero) {
    std::shared_ptr<Sprite> background;
    if (hero.isObtain() && hero.state == HeroState::Captured) {
        background = createHeroPlace("hero_prison_bg.png");
        showParticles(*ui->node_particle, {"HeroJail_0", "HeroJail_1"});
    } else if (hero.isObtain() && hero.state == HeroState::Dead) {
        background = createHeroPlace("hero_graveyard_bg.png");
        showParticles(*ui->node_particle, {"HeroJail_rain"});
    } else {
        showParticles(*ui->node_particle, {"HeroSelectbg_0", "HeroSelectbg_1", "HeroSelectbg_2"});
    }
    // Taken for a hero who is neither captured nor dead, and also when the special picture above
    // couldn't be made.
    if (!background) background = HeroManager::createHeroBackground(heroId_);
    ui->img_heroBg->removeAllChildren();
    if (background) ui->img_heroBg->addChild(background);
}

void NewHeroMainView::showExperience(const NewHeroInfo& hero) {
    showHeroExperience(*ui->m_expBar, *ui->m_expTxt, hero);
    ui->m_labelHeroLevel->setString("Lv." + std::to_string(hero.getLevel()));

    const int level = hero.getLevel();
    const int highest = hero.getMaxLevel();
    // With a level of 20, a next breach of 20 and a highest level of 60, the breakthrough button
    // replaces the one for experience. At level 60 it doesn't: the experience button stays, and a
    // tap on it only brings a hint.
    const bool breaksThrough = level < highest && level == hero.getNextBreach();
    const bool learns = level <= highest && !breaksThrough;
    // This replaces the text in the label that showHeroExperience was given above, so it must come
    // after that call.
    if (level == highest || breaksThrough) ui->m_expTxt->setString(getLang("169828"));
    ui->m_labelLevelUp->setString(getLang(breaksThrough ? "169830" : "102104"));
    for (Node* node : {static_cast<Node*>(ui->m_expBtn), static_cast<Node*>(ui->m_expSpr)}) node->setVisible(learns);
    for (Node* node : {static_cast<Node*>(ui->m_tupoBtn), static_cast<Node*>(ui->m_tupoSpr)})
        node->setVisible(breaksThrough);
}

void NewHeroMainView::showState(const NewHeroInfo& hero) {
    const auto show = [this](const char* textId, Color3 color) {
        ui->m_labelState->setString(getLang(textId));
        ui->m_labelState->setColor(color);
    };
    ui->node_property->setVisible(true);
    ui->node_equip->setVisible(true);
    switch (hero.state) {
        case HeroState::March: show("164883", kBusy); break;
        case HeroState::Garrison: show("169607", kBusy); break;
        case HeroState::Office: show("169931", kBusy); break;
        // Captured and dead heroes don't get here, as updateView sends them to the locked page.
        // What is left counts as free.
        default: show("164881", kFree); break;
    }
    ui->m_garrisonBtn->setVisible(!hero.buildUuid.empty());
}

void NewHeroMainView::showStars(const HeroPtr& hero) {
    constexpr float kStep = 60;
    // Hidden first, so each early return leaves the stars hidden. onTouchBegan asks for this
    // visibility before it takes a touch for them.
    ui->m_starNode->setVisible(false);
    if (!hero->isObtain() || isLocked(*hero) || !isFunOpenByKey("star_up")) return;
    ui->m_starNode->setVisible(true);
    ui->m_starMountNode->removeAllChildren();
    const int most = hero->getMaxStar();
    for (int star = 1; star <= most; ++star) {
        const auto cell = HeroStarCell::create(heroId_, star);
        if (!cell) continue;
        // The row is centred on the mount node. Five stars stand at -120, -60, 0, 60 and 120; four
        // stand at -90, -30, 30 and 90.
        cell->setPosition(-kStep / 2 * static_cast<float>(most - 1) + kStep * static_cast<float>(star - 1), 0);
        ui->m_starMountNode->addChild(cell);
    }
}

bool NewHeroMainView::onTouchBegan(float x, float y) {
    touching_ = Touching::Nothing;
    const HeroPtr shown = hero();
    if (!shown) return false;
    // For a hero not yet owned, a touch on this area returns to the first tab, except on the
    // second tab's own marker. The touch ends here and can't become a swipe.
    if (!shown->isObtain() && isTouchInside(ui->img_clickErea, x, y) && !isTouchInside(ui->m_pageSelected2, x, y)) {
        resetPage();
        CCSafeNotificationCenter::postNotification(kHeroesChanged);
        return false;
    }
    // The stars are tested before the picture, so where the two areas overlap the touch belongs to
    // the stars.
    if (shown->isObtain() && ui->m_starNode->isVisible() && isTouchInside(ui->m_starTouchNode, x, y)) {
        touching_ = Touching::Stars;
    } else if (isTouchInside(ui->m_talentNode, x, y)) {
        touching_ = Touching::Picture;
        swipe_->begin({x, y});
    }
    return touching_ != Touching::Nothing;
}

void NewHeroMainView::onTouchMoved(float x, float y) {
    // Outside the area the picture stops following the finger, but the swipe isn't over: it goes
    // on when the finger returns, or ends in onTouchEnded.
    if (touching_ == Touching::Picture && isTouchInside(ui->m_talentNode, x, y)) swipe_->follow({x, y});
}

void NewHeroMainView::onTouchEnded(float x, float y) {
    const Touching was = std::exchange(touching_, Touching::Nothing);
    if (was == Touching::Stars) {
        const HeroPtr shown = hero();
        // A tap on the stars counts only if the finger also lifts there. The hero is looked up
        // again because he may have changed since the touch began.
        if (!shown || !shown->isObtain() || !isTouchInside(ui->m_starTouchNode, x, y)) return;
        postEventLog("open_HeroStarUpView_fromMainView");
        openFull("HeroStarUpView", {heroId_});
    } else if (was == Touching::Picture) {
        const int turn = swipe_->end({x, y});
        // place_ is unsigned, so it must be above 0 before 1 is taken off. Only the way forward
        // tests isHero, since places without a hero stand at the end. In kSampleList the seventh
        // entry is the last hero: a swipe onward meets "lock", and the picture goes back to rest.
        if (turn < 0 && place_ > 0) showHero(heroIds_[place_ - 1]);
        else if (turn > 0 && place_ + 1 < heroIds_.size() && isHero(heroIds_[place_ + 1]))
            showHero(heroIds_[place_ + 1]);
        else swipe_->rest();
    }
}

void NewHeroMainView::onTouchCancelled(float, float) {
    if (std::exchange(touching_, Touching::Nothing) == Touching::Picture) swipe_->rest();
}

void NewHeroMainView::showHero(const std::string& heroId) {
    // The id changes before the notification goes out, because the redraw it causes looks the hero
    // up by this id.
    heroId_ = heroId;
    resetPage();
    // It has stopped if the last one's time ran out.
    startClock();
    CCSafeNotificationCenter::postNotification(kHeroesChanged);
}

void NewHeroMainView::onEquipClick() {
    equipment_->close();
    ui->m_expNode->setVisible(owned_);
}

void NewHeroMainView::onTalentClick() {
    ui->m_talentNode->removeAllChildren();
    // The two screens take different arguments: the first a bare id, the other a dictionary that
    // holds it.
    if (isFunOpenByKey("star_up")) openFull("NewHeroSkillView", {heroId_});
    else openFull("NewHeroSkillLayer", {Dictionary{{"heroId", heroId_}}});
}

void NewHeroMainView::onPropertyClick() {
    const HeroPtr shown = hero();
    if (!shown || !shown->isObtain()) return;
    openFull(isFunOpenByKey("general_random_effect") ? "NewHeroXLView" : "NewHeroPropertyPanel",
             {Dictionary{{"heroId", heroId_}}});
}

void NewHeroMainView::onClickExperience() {
    const HeroPtr shown = hero();
    // Only an owned hero who is captured or dead is refused here. One who isn't owned passes this
    // test.
    if (!shown || (shown->isObtain() && isLocked(*shown))) return;
    if (shown->getLevel() >= shown->getMaxLevel()) LuaController::flyHint(getLang("169679"));
    else openFull("HeroUseItemView", {static_cast<int>(HeroUseItemType::HeroExp), heroId_});
}

void NewHeroMainView::onClickTupo() {
    const HeroPtr shown = hero();
    // Only the state is tested here. Ownership and the price are checked by the dialog's own
    // create, which returns nothing if either is lacking.
    if (shown && !(shown->isObtain() && isLocked(*shown))) openDialog("HeroTupoConfirmView", {heroId_});
}

void NewHeroMainView::onClickInfo() {
    constexpr std::string_view kArt = "newHero";
    const HeroPtr shown = hero();
    if (!shown) return;
    // While the pack is unpacked its archive still lies there.
    if (!DynamicResourceController2::checkDynamicResource(kArt) || CCCommonUtilsForLua::isTmpZipFileExist(kArt)) {
        LuaController::flyHint(getLang("169633"));
        return;
    }
    // The uuid is copied and the building found before the popups are removed. This screen is one
    // of them, so nothing below that call may touch a member.
    const std::string uuid = shown->buildUuid;
    const FunBuildInfo building = uuid.empty() ? FunBuildInfo() : FunBuildController::getFunBuildInfoByUuid(uuid);
    if (!building) return;
    const int buildId = building.itemId();
    PopupViewController::removeAllPopupView();
    const host::ImperialScene city = host::ImperialScene::getInstance();
    if (!city) return;
    // The city moves to the building first, and the garrison's screen then opens over it.
    city.onMoveToBuildAndOpen(buildId);
    openFull("HeroGarrisonView",
             {Dictionary{{"buildId", std::to_string(buildId)}, {"uuid", uuid}, {"garrisonState", true}}});
}
