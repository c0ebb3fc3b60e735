// Refines a hero's attributes: opens and locks their slots, rolls new kinds for gold and new values for fragments.
#include <algorithm>
#include <map>
#include <set>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "HeroPropertyLayerXLForLua_ui.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/hero/HeroManager.h"
#include "game/hero/HeroNotifications.h"
#include "game/hero/HeroRecruiting.h"
#include "game/hero/HeroRefining.h"
#include "game/hero/NewUI/HeroCost.h"
#include "game/hero/NewUI/HeroParts.h"
#include "game/hero/NewUI/NewHeroXLViewCell.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/KeyValueStore.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"
#include "host/PlayerStatus.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"
#include "host/YesNoDialog.h"

namespace {

constexpr Color3 kPrice = colors::kHeading, kTooMuch = colors::kRed;
constexpr int kTen = 10;
/// Until when the reminder of unsaved values stays silent; until which daily reset ten refines are not asked about.
constexpr char kTipsKey[] = "HERO_XL_TIPS", kTenKey[] = "setHeroXLDayTomorrowTime";

// A press runs through checks in a fixed order: can the player pay, has he agreed to this price,
// would something be lost. Only then does a send method pass the request to heroes(). Nothing is
// redrawn at that point: the screen waits for the notifications set up in onEnter, and each of
// them carries a type that tells the cells what to animate.
class NewHeroXLView : public PopupBaseView {
public:
    static std::shared_ptr<NewHeroXLView> create(const std::string& heroId);

    void onEnter() override;
    void onXLClick() { showPage(true); }
    void onSXClick() { showPage(false); }
    void onXLSXClick();
    void onXLSXClick_10();
    void onXLCTClick();
    void onBackClick() { heroes().heroRefineBack(id()); }
    void onFragmentClick();
    void onClickXLPopUp() { openDialog("NewHeroXLPopUpView", {heroId_}); }
    void onClickTalent() { openFull("HeroTalentView", {heroId_, ""}); }

    std::shared_ptr<HeroPropertyLayerXLForLua_ui> ui;

private:
    using Step = void (NewHeroXLView::*)();

    HeroPtr hero() const { return heroes().getHeroInfoById(heroId_); }
    int id() const { return Value(heroId_).integer(); }
    // Free refines count for a single roll of values only; ten rolls and new kinds are priced in
    // full.
    static bool isFree() { return heroes().getRefineCanUseNum() > 0; }

    void showPage(bool isRefining);
    void placeButtons();
    void refreshView(HeroXLType type = HeroXLType::Other);
    void showFragments(const RefineCosts& costs);
    void showCosts(const RefineCosts& costs);
    void showSlots(const HeroPtr& hero, const RefineCosts& costs, HeroXLType type);
    void showRefined(const NewHeroInfo& hero);
    void onValuesRolled();

    /// Goes on at the "yes" if nothing has changed meanwhile, and otherwise asks anew.
    void ask(const std::string& text, Step again, Step next);
    bool isDearer(const RefineCosts& costs) const;
    void rollOnce();
    void rollTen();
    void rollTenConfirmed() { sendValues(kTen); }
    void sendValues(int times);
    void rollKinds();
    void sendKinds();

    std::string heroId_;
    // Decided in onEnter, before placeButtons uses it.
    bool hasTen_ = false;
    /// The last refresh offered a free refine; its fragments and the gold for new kinds are what the player has agreed to.
    bool wasFree_ = false;
    // Empty means that nothing is agreed yet, so the next price shown is taken over. A value of -1
    // matches no real price and so forces a new question.
    std::optional<int> fragments_, gold_;
    // The price of one roll at the last refresh; it becomes the agreed one when the rolled values
    // arrive.
    int shownFragments_ = 0;
    // Places whose value has reached its highest during a roll; showSlots no longer flips them on
    // later rolls.
    std::set<int> full_;
    // Bar lengths by place, from 0 to 1. They live here because the cells are thrown away on each
    // refresh, and a new cell needs the old length to start its animation from.
    std::map<int, float> shares_;
};

const ScreenRows screens{
    {"NewHeroXLView",
     [](const Args& args) { return NewHeroXLView::create(args.dictionary(0).text("heroId")); },
     {Dictionary{{"heroId", "53501"}}},
     Shown::Full,
     "m_openLockBtn, m_canOpenBtn: act as soon as they are touched; m_kindBtn: each press changes the kinds again"},
};

// Red only when the price is above what is held: 50 of 50 is still payable.
void showPrice(Label* label, int price, double held) {
    label->setString(CC_ITOA(price));
    label->setColor(price > held ? kTooMuch : kPrice);
}

// Never below zero, whatever the count comes back as, so labels and price checks can use it
// directly.
int heldFragments(const RefineCosts& costs) { return std::max(heldOf({Value(costs.fragment).integer(), 0}), 0); }

std::shared_ptr<NewHeroXLView> NewHeroXLView::create(const std::string& heroId) {
    auto view = std::make_shared<NewHeroXLView>();
    if (!HeroPropertyLayerXLForLua_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->heroId_ = heroId;
    showHeroFigure(*view->ui->img_heroBg, *view->ui->img_heroBody, heroId);
    // The screen opens on the refining page; the slots themselves are filled in by onEnter.
    view->showPage(true);
    return view;
}

void NewHeroXLView::onEnter() {
    constexpr int kTenStatus = 509047;
    UIComponent::showPopupView(HudMode::Heroes);
    // Ten rolls at once need both the feature switch and the player's status.
    hasTen_ = isFunOpenByKey("general_random_effect_10times") && GlobalData::hasStatus(kTenStatus);
    placeButtons();
    // What is shown now is what the player agrees to.
    gold_.reset();
    // While a refine is free no fragment price is on show, so there is nothing new to agree to and
    // the earlier agreement stands.
    if (!isFree()) fragments_.reset();
    const auto shows = [this](Notification notification, HeroXLType type) {
        CCSafeNotificationCenter::observe(this, notification, [this, type] { refreshView(type); });
    };
    shows(kHeroesChanged, HeroXLType::Other);
    shows(kRefineActivated, HeroXLType::Active);
    shows(kRefineKinds, HeroXLType::Kinds);
    shows(kRefineLocked, HeroXLType::Lock);
    shows(kRefineRolledBack, HeroXLType::Saved);
    // Rolled values take their own way, because the agreed price has to be recorded before the
    // redraw.
    CCSafeNotificationCenter::observe(this, kRefineValues, [this] { onValuesRolled(); });
    CCSafeNotificationCenter::observe(this, kSaveRefined, [this] { onBackClick(); });
    // Posted by rollOnce when a press would overwrite unsaved gains.
    CCSafeNotificationCenter::observe(this, kRemindToSave, [] { openDialog("HeroXLTips"); });
    // Comes after the resets above, so that showCosts takes over the prices now on show.
    refreshView();
    // The list of bonuses is filled on entering only; refreshView leaves it alone.
    if (const HeroPtr hero = this->hero()) showBonusList(*ui->m_otherList, bonusesOf(*hero, false));
}

void NewHeroXLView::placeButtons() {
    std::vector<Node*> buttons{ui->m_kindsNode, ui->m_valuesNode};
    if (hasTen_) buttons.push_back(ui->m_tenNode);
    ui->m_tenNode->setVisible(hasTen_);
    // Each button stands in the middle of an equal column. With a width of 600, three buttons
    // stand at 100, 300 and 500, and two at 150 and 450.
    const float width = ui->nodeccb->getContentSize().width / static_cast<float>(buttons.size());
    for (std::size_t i = 0; i < buttons.size(); ++i) buttons[i]->setPositionX(width * (static_cast<float>(i) + 0.5f));
}

void NewHeroXLView::showPage(bool isRefining) {
    // The tab of the open page is switched off, so that a press always leads to the other page.
    ui->m_refineTab->setEnabled(!isRefining);
    ui->m_bonusTab->setEnabled(isRefining);
    ui->m_refinePage->setVisible(isRefining);
    ui->m_bonusPage->setVisible(!isRefining);
}

void NewHeroXLView::refreshView(HeroXLType type) {
    const HeroPtr hero = this->hero();
    if (!hero) return;
    const RefineCosts costs(*hero);
    ui->m_backBtn->setVisible(hero->canBack);
    // The screen is filled as far as the data goes: without a fragment only the back button is
    // set, and without slots only the fragments are added.
    if (costs.fragment.empty()) return;
    showFragments(costs);
    if (!hero->hasSlots) return;
    showCosts(costs);
    showSlots(hero, costs, type);
    showRefined(*hero);
}

void NewHeroXLView::showFragments(const RefineCosts& costs) {
    constexpr float kIcon = 36, kButtonIcon = 32;
    const int item = Value(costs.fragment).integer();
    showIcon(ui->m_fragmentNode, item, kIcon);
    ui->m_fragmentLabel->setString(heldFragments(costs));
    for (Sprite* icon : {ui->m_valueIcon, ui->m_tenIcon}) {
        icon->setFrame(CCCommonUtilsForLua::getIcon(item));
        CCCommonUtilsForLua::setSpriteMaxSize(icon, kButtonIcon, true);
    }
}

void NewHeroXLView::showCosts(const RefineCosts& costs) {
    const int held = heldFragments(costs);
    // Kept for onValuesRolled: when the values arrive, the free refine may be used up, and isFree
    // would no longer tell how that roll was paid for.
    wasFree_ = isFree();
    shownFragments_ = costs.fragments;
    // Taken over only when empty. If locking a slot later changes the price, the old one stays
    // here and the difference makes onXLCTClick ask.
    if (!gold_) gold_ = costs.gold;
    if (!fragments_ && !wasFree_) fragments_ = costs.fragments;

    ui->m_kindBtn->setEnabled(costs.open > 0);
    // Rolling values needs an open slot and something left to gain; new kinds need only the open
    // slot.
    for (Button* button : {ui->m_valueBtn, ui->m_tenBtn}) button->setEnabled(costs.open > 0 && !costs.isAtTop);
    showPrice(ui->m_kindPrice, costs.gold, GlobalData::playerInfo().gold());
    showPrice(ui->m_valuePrice, costs.fragments, held);
    showPrice(ui->m_tenPrice, costs.fragments * kTen, held);
    ui->m_valueIcon->setVisible(!wasFree_);
    // In the middle, where no icon stands beside it.
    ui->m_valuePrice->setAnchorPoint(wasFree_ ? 0.5f : 0, 0.5f);
    ui->m_valuePrice->setPositionX(wasFree_ ? ui->m_valueLabel->getPositionX() : ui->m_tenPrice->getPositionX());
    // The word for a free roll has to be written last, as showPrice has already put a number
    // there, perhaps in red.
    if (!wasFree_) return;
    ui->m_valuePrice->setString(getLang("103672"));
    ui->m_valuePrice->setColor(kPrice);
}

void NewHeroXLView::showSlots(const HeroPtr& hero, const RefineCosts& costs, HeroXLType type) {
    constexpr float kSlot = 100;
    ScrollView& list = *ui->m_infoList;
    const Size view = list.getViewSize();
    const float before = list.getScrollSize().height,
                height = std::max(view.height, kSlot * static_cast<float>(costs.slots));
    // With the same height the player keeps his place in the list. Otherwise it goes to the top: a
    // view of 400 over six slots, 600 high, gets an offset of -200.
    const Vec2 offset = before == height ? list.getContentOffset() : Vec2{0, view.height - height};
    list.getContainer()->removeAllChildren();
    list.setScrollSize({view.width, height});
    for (int place = 1; place <= costs.slots; ++place) {
        const auto cell = NewHeroXLViewCell::create(place, hero, type, shares_);
        if (!cell) continue;
        // Heights count from the bottom, places from the top: in a list 600 high, place 1 lies at
        // 500 and place 6 at 0.
        cell->setPosition(0, height - kSlot * static_cast<float>(place));
        list.getContainer()->addChild(cell, 0, place);
        const bool isOpen = place <= costs.open;
        // The slot just opened is the last of the open ones.
        const bool isNew = type == HeroXLType::Active && place == costs.open;
        // One that has reached its highest value turns for the last time.
        if (isNew || (type == HeroXLType::Values && isOpen && !full_.contains(place))) NewHeroXLViewCell::flip(*cell);
        if (!isOpen || type != HeroXLType::Values) continue;
        const RefineSlot& slot = hero->propertyList[place - 1];
        // Noted after the flip above has been decided, so the roll that reaches the top is still
        // shown.
        if (slot.value >= slot.maxvalue) full_.insert(place);
    }
    // Set only after the list has its new size and cells, since the offset was worked out for that
    // size.
    list.setContentOffset(offset);
}

void NewHeroXLView::showRefined(const NewHeroInfo& hero) {
    const auto kinds = refineKinds(heroId_);
    std::vector<HeroBonus> refined;
    for (const RefineSlot& slot : hero.propertyList) {
        // A slot whose kind is not in the table is left out.
        if (const auto* kind = findIn(kinds, slot.id))
            refined.push_back({getLang(kind->text("name")), bonusText(*kind, CC_ITOA_1(slot.value))});
    }
    showBonusList(*ui->m_refinedList, refined);
}

void NewHeroXLView::onValuesRolled() {
    // Must come before the refresh, which overwrites both values read here. After a free roll the
    // agreed price is 0, so if the next one costs 20 the player is asked before he pays for the
    // first time.
    fragments_ = wasFree_ ? 0 : shownFragments_;
    refreshView(HeroXLType::Values);
}

void NewHeroXLView::ask(const std::string& text, Step again, Step next) {
    // Callers have made sure that there is a hero; the costs below are read from him without
    // another check.
    const HeroPtr hero = this->hero();
    YesNoDialog::show(text, tied(this, [this, hero, before = RefineCosts(*hero), again, next] {
                          // The dialog may stay open while slots are locked or opened. The answer
                          // counts only if the hero object and all his costs are the same as when
                          // the question was put.
                          const bool holds = this->hero() == hero && RefineCosts(*hero) == before;
                          // What he agreed to earlier was for other slots.
                          if (!holds) gold_ = fragments_ = -1;
                          (this->*(holds ? next : again))();
                      }));
}

/// Another price than the player paid last.
bool NewHeroXLView::isDearer(const RefineCosts& costs) const {
    // A lower price counts too: agreed 20 and now 10 leads to a question as well. With nothing
    // agreed, a free roll, or values already at the top there is nothing to ask.
    return fragments_ && *fragments_ != costs.fragments && !isFree() && !costs.isAtTop && !costs.isRolledAtTop;
}

void NewHeroXLView::onXLSXClick() {
    const HeroPtr hero = this->hero();
    if (!hero) return;
    const RefineCosts costs(*hero);
    // Comes first, so that a player without fragments can still use a free roll.
    if (isFree()) return rollOnce();
    if (heldFragments(costs) < costs.fragments) return onFragmentClick();
    if (!isDearer(costs)) return rollOnce();
    // On a "yes" the roll goes ahead without a second look at the price; if the costs have
    // changed, the whole check starts over.
    ask(getLang("169812", costs.unlocked, costs.fragments, CCCommonUtilsForLua::getNameById(costs.fragment)),
        &NewHeroXLView::onXLSXClick, &NewHeroXLView::rollOnce);
}

/// What made the hero stronger and isn't saved would be lost: the player is reminded once.
void NewHeroXLView::rollOnce() {
    const HeroPtr hero = this->hero();
    if (!hero) return;
    // The mark is cleared by the very act of reading it, even if the reminder is silenced. So the
    // first press only reminds, and the next one sends.
    if (std::exchange(hero->growvalue, false) && KeyValueStore::number(kTipsKey) < getWorldTime()) {
        return CCSafeNotificationCenter::postNotification(kRemindToSave);
    }
    sendValues(1);
}

void NewHeroXLView::onXLSXClick_10() {
    const HeroPtr hero = this->hero();
    if (!hero) return;
    const RefineCosts costs(*hero);
    // All ten rolls must be covered by fragments; free refines are not taken off.
    if (heldFragments(costs) < costs.fragments * kTen) return onFragmentClick();
    if (!isDearer(costs)) return rollTen();
    // The question names the price of all ten, although isDearer compares the price of one.
    ask(getLang("169812", costs.unlocked, costs.fragments * kTen, CCCommonUtilsForLua::getNameById(costs.fragment)),
        &NewHeroXLView::onXLSXClick_10, &NewHeroXLView::rollTen);
}

void NewHeroXLView::rollTen() {
    const double reset = GlobalDataCtr::getTomorrowTime();
    // The stored time is the reset for which the player was last asked. While it is still the
    // coming one he isn't asked again; after the reset the two differ.
    if (KeyValueStore::number(kTenKey) == reset) return rollTenConfirmed();
    // Stored before the dialog opens, so cancelling also counts as having been asked for that day.
    KeyValueStore::set(kTenKey, CC_ITOA(reset));
    // Worked out at each call rather than once, so that text and price follow the hero's present
    // costs; without a hero it is 0.
    const auto cost = [this] {
        const HeroPtr hero = this->hero();
        return hero ? RefineCosts(*hero).fragments * kTen : 0;
    };
    askToPay(this, {.text = [cost] { return getLang("9400934", cost()); },
                    .price = cost,
                    .pay = [this](int) { rollTenConfirmed(); },
                    .canCancel = true});
}

void NewHeroXLView::sendValues(int times) {
    const HeroPtr hero = this->hero();
    if (!hero) return;
    // One roll and ten both pass here, so neither is sent while the rolled values are already at
    // their highest.
    if (RefineCosts(*hero).isRolledAtTop) return CCCommonUtilsForLua::flyHint(getLang("169801"));
    heroes().heroRefineSX(id(), times);
}

void NewHeroXLView::onFragmentClick() {
    if (const HeroPtr hero = this->hero()) showWhatHeroNeeds(heroId_, false, RefineCosts(*hero).fragment);
}

void NewHeroXLView::onXLCTClick() {
    const HeroPtr hero = this->hero();
    if (!hero) return;
    const RefineCosts costs(*hero);
    // Gold is checked before any question: there is no use in agreeing to a price that can't be
    // paid.
    if (GlobalData::playerInfo().gold() < costs.gold)
        return LuaController::openPopViewInLua({{"name", "GoldExchangeView_NEW"}});
    // After a changed answer gold_ is -1, which equals no price, so this way is closed until he
    // agrees anew.
    if (!gold_ || *gold_ == costs.gold) return rollKinds();
    ask(getLang("169811", costs.locked, costs.gold), &NewHeroXLView::onXLCTClick, &NewHeroXLView::rollKinds);
}

void NewHeroXLView::rollKinds() {
    const HeroPtr hero = this->hero();
    if (!hero) return;
    const auto& slots = hero->propertyList;
    // Looks for two slots of the same kind of which at least one is open to change. Two locked
    // ones stay as they are and don't count; one locked and one unlocked do. Slots are compared by
    // address, so that none is taken for its own double.
    const bool isTwice = std::any_of(slots.begin(), slots.end(), [&](const RefineSlot& one) {
        return std::any_of(slots.begin(), slots.end(), [&](const RefineSlot& other) {
            return &one != &other && one.id == other.id && !(one.isLock && other.isLock);
        });
    });
    if (!isTwice) return sendKinds();
    // A change during this question leads back to the start, where gold and price are checked
    // again.
    ask(getLang("169813"), &NewHeroXLView::onXLCTClick, &NewHeroXLView::sendKinds);
}

void NewHeroXLView::sendKinds() {
    const HeroPtr hero = this->hero();
    if (!hero) return;
    // Whatever way led here, this price is now the agreed one, and the next press at the same
    // price goes through without a question.
    gold_ = RefineCosts(*hero).gold;
    heroes().heroRefineCZ(id());
}

}  // namespace
