/*
 * Shows a popup in which the player picks one hero for a slot and confirms the choice. The static
 * create lays out the view, shows the hero who stands in the slot and fills a table with rows of
 * the heroes on offer. A tap in a row goes to addHeroInTemp, which may ask first, and then to
 * choose, which stores the id, tells the rows to move their mark and redraws the chosen hero. The
 * rows hold no choice of their own: they read it from the view through chosen(). The caller hears
 * of the choice only from onOkClick.
 */
#include "game/empireHero/EmpireHeroBattleSelectHeroView.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "EmpireHeroSelectHeroItemCell_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroCards.h"
#include "game/empireHero/EmpireHeroNotifications.h"
#include "game/empireHero/HeroMarks.h"
#include "game/empireHero/HeroPlaces.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/YesNoDialog.h"

namespace {

/// Another hero was marked in the list.
constexpr Notification MSG_REF_SELECTHERO{"MSG_REF_SELECTHERO"};

// Data for one row of the table. The view is held by plain pointer, so a row must not be used
// after its view is gone.
struct HeroRow {
    std::vector<int> heroes;
    EmpireHeroBattleSelectHeroView* picker = nullptr;
    bool tellsPost = true;
};

/// Up to four heroes.
class EmpireHeroSelectHeroItemCell : public TableViewCell {
public:
    static std::shared_ptr<EmpireHeroSelectHeroItemCell> create() {
        auto cell = std::make_shared<EmpireHeroSelectHeroItemCell>();
        if (!EmpireHeroSelectHeroItemCell_ui::create(*cell)) return nullptr;
        // The places are hung into the layout, so the layout has to be built first.
        cell->places_.addTo(*cell->ui);
        return cell;
    }
    void refreshCell(const HeroRow& row) {
        // The view has to be stored before showMarks, which asks it for the chosen hero.
        picker_ = row.picker;
        places_.show(row.heroes, [&](EmpireHeroSelectHeroCell& card, int hero) { card.setData(hero, row.tellsPost); });
        showMarks();
    }

    void onEnter() override {
        // With this the mark moves from the old hero to the new one without the table being filled
        // again.
        CCSafeNotificationCenter::observe(this, MSG_REF_SELECTHERO, [this] { showMarks(); });
    }
    // A touch beside the heroes, where heroAt gives 0, is not taken.
    bool onTouchBegan(float x, float y) override { return places_.heroAt(x, y) != 0; }
    /// The finger stays on one hero and doesn't scroll.
    bool isTap(const Touch& touch) const override {
        // Height matters only in a list that scrolls. In a short list the finger may move up or
        // down freely, as long as it ends on the hero where it began.
        return (!picker_->scrolls() || std::fabs(touch.way().y) <= Touch::tremble()) &&
               places_.heroAt(touch.start.x, touch.start.y) == places_.heroAt(touch.location.x, touch.location.y);
    }
    void onTap(float x, float y) override {
        const int heroId = places_.heroAt(x, y);
        // A tap on the hero already chosen does nothing, so the garrison question is not asked
        // twice for him.
        if (heroId != 0 && heroId != picker_->chosen()) picker_->addHeroInTemp(heroId);
    }

    std::shared_ptr<EmpireHeroSelectHeroItemCell_ui> ui;

private:
    void showMarks() {
        places_.mark([this](int hero) { return hero == picker_->chosen(); });
    }

    HeroPlaces<EmpireHeroSelectHeroCell> places_;
    EmpireHeroBattleSelectHeroView* picker_ = nullptr;
};

/// Higher ones come first; equal ones go by their ids as text.
using Order = std::tuple<int, int, int, int>;
Order orderOf(EmpireHeroSelectType use, const EmpireHeroInfo& hero) {
    // For offices the job type leads. Otherwise free heroes give 1 and those in the garrison 0, so
    // a free hero of level 10 stands before a garrisoned one of level 30.
    const int first = use == EmpireHeroSelectType::Appoint ? hero.fieldNumber("jobtype") : !hero.isInGarrison();
    return {first, hero.getLevel(), hero.getQulity(), hero.getStar()};
}

const ScreenRows screens{
    {"EmpireHeroBattleSelectHeroView",
     [](const Args& args) -> NodePtr {
         const auto use = static_cast<EmpireHeroSelectType>(args.integer(0, 1));
         // Opened by name, the view takes the heroes picked for battle as its picks, whatever the
         // use is.
         return EmpireHeroBattleSelectHeroView::create(use, args.integer(1), args.function<int>(),
                                                       heroHall().tmpBattleHero());
     },
     {1, 0}},
};

}  // namespace

std::shared_ptr<EmpireHeroBattleSelectHeroView> EmpireHeroBattleSelectHeroView::create(EmpireHeroSelectType use,
                                                                                       int heroId, CallBack callBack,
                                                                                       const HeroPicks& picks) {
    auto view = std::make_shared<EmpireHeroBattleSelectHeroView>();
    const auto card = EmpireHeroSelectHeroCell::create();
    if (!card || !EmpireHeroBattleSelectHeroView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    const EmpireHeroBattleSelectHeroView_ui& ui = *view->ui;
    view->use_ = use;
    view->callBackFunc = std::move(callBack);
    // A negative id counts as an empty slot.
    view->m_currentHeroId = std::max(0, heroId);
    // Only a plain pointer is kept: the node the card is added to has to keep it alive.
    view->card_ = card.get();
    ui.m_heroNode->addChild(card);
    ui.m_button->setTitle(getLang("700239"));
    ui.m_titleLabel->setString(getLang("700334"));
    ui.m_myHeroLabel->setString(getLang("700212"));
    ui.m_emptyLabel->setString(getLang("700344"));
    ui.m_mainEnergyNode->setVisible(use != EmpireHeroSelectType::Appoint);
    view->watchOutside(ui.m_touchNode);
    view->initEnergyTip();
    // Needs card_, use_ and the current id, so it comes after they are set.
    view->refreshView();
    view->showList(picks);
    return view;
}

void EmpireHeroBattleSelectHeroView::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_REF_HERO_ENERGY, [this] { showEnergy(); });
}

// Null stands for an empty slot, and the display methods check for it.
EmpireHeroPtr EmpireHeroBattleSelectHeroView::hero() const {
    const EmpireHeroPtr chosen = heroHall().getHeroInfoById(m_currentHeroId);
    // After another player's login the chosen hero may not be his.
    return chosen && chosen->isObtain() ? chosen : nullptr;
}

void EmpireHeroBattleSelectHeroView::showList(const HeroPicks& picks) {
    std::vector<EmpireHeroPtr> listed;
    for (const auto& [id, hero] : heroHall().HeroInfos()) {
        const int number = Value(id).integer();
        const bool isAway = use_ != EmpireHeroSelectType::Appoint && hero->isMarching();
        // With heroes 7 and 9 in the picks and 7 in this slot, 9 is left out and 7 stays on offer.
        // A marching hero is left out even if he stands in this slot, except for offices.
        if (!hero->isObtain() || isAway || (picks.has(number) && number != m_currentHeroId)) continue;
        listed.push_back(hero);
    }
    // The roster is in the order of ids already.
    std::ranges::stable_sort(listed, [this](const EmpireHeroPtr& a, const EmpireHeroPtr& b) {
        return orderOf(use_, *a) > orderOf(use_, *b);
    });
    const bool tellsPost = use_ != EmpireHeroSelectType::Appoint;
    // One empty row to begin with keeps back() valid. A further row is added only when a hero
    // finds the last one full: with four to a row, nine heroes make rows of 4, 4 and 1, and no
    // heroes leave one empty row.
    std::vector<HeroRow> list{{{}, this, tellsPost}};
    for (const EmpireHeroPtr& hero : listed) {
        if (list.back().heroes.size() == kHeroesInRow) list.push_back({{}, this, tellsPost});
        list.back().heroes.push_back(Value(hero->id()).integer());
    }
    ui->setTableViewDataSource<EmpireHeroSelectHeroItemCell>(ui->m_pTableView13, std::move(list));
    // Asked after the table has its rows, because scrolls() compares their height with the visible
    // part.
    ui->m_pTableView13->setDragEnabled(scrolls());
}

bool EmpireHeroBattleSelectHeroView::scrolls() const {
    return ui->m_pTableView13->getScrollSize().height > ui->m_pTableView13->getViewSize().height;
}

void EmpireHeroBattleSelectHeroView::refreshView() {
    const EmpireHeroPtr chosen = hero();
    ui->m_emptyNode->setVisible(!chosen);
    ui->m_selectNode->setVisible(chosen != nullptr);
    // Without a hero the card, skills and energy keep their old contents, but their node is
    // hidden.
    if (!chosen) return;
    card_->setData(m_currentHeroId);
    showHeroSkills(skillSlotsOf(*ui), *chosen);
    showEnergy();
}

void EmpireHeroBattleSelectHeroView::showEnergy() {
    const EmpireHeroPtr chosen = hero();
    if (!chosen) return;
    const double most = heroHall().heroMaxEnergy, energy = chosen->getHeroEnergy();
    // The numbers are doubles, so 30 of 120 gives 25 and not 0. A maximum of 0 gives an empty bar
    // instead of a division by zero.
    ui->m_energyBar->setPercentage(most > 0 ? static_cast<float>(energy / most * 100) : 0);
    ui->m_heroEnergyLabel->setString(CC_ITOA(energy) + "/" + CC_ITOA(most));
}

void EmpireHeroBattleSelectHeroView::addHeroInTemp(int heroId) {
    const EmpireHeroPtr tapped = heroHall().getHeroInfoById(heroId);
    if (!tapped) return;
    // Only taking a hero out of the garrison for battle needs a confirmation; every other choice
    // takes effect at once.
    if (use_ != EmpireHeroSelectType::Battle || !tapped->isInGarrison()) return choose(heroId);
    const auto question = YesNoDialog::show(getLang("700335"), tied(this, [this, heroId] { choose(heroId); }));
    question.showCancelButton();
    question.setYesButtonTitle("confirm");
}

void EmpireHeroBattleSelectHeroView::choose(int heroId) {
    // Stored before the notification, since the rows read chosen() while they answer it.
    m_currentHeroId = heroId;
    CCSafeNotificationCenter::postNotification(MSG_REF_SELECTHERO);
    refreshView();
}

void EmpireHeroBattleSelectHeroView::onOkClick() {
    // Called before closing, which may release the view and the function with it. The id is 0 when
    // no hero was chosen.
    if (callBackFunc) callBackFunc(m_currentHeroId);
    closeSelf();
}

void EmpireHeroBattleSelectHeroView::onAddEnergyBtn() {
    // The id is copied, so the question keeps to the hero it was asked for even if another is
    // chosen meanwhile. The same test decides whether to ask at all and is handed on as the
    // condition that has to hold.
    const auto isTired = [id = m_currentHeroId] {
        const EmpireHeroPtr hero = heroHall().getHeroInfoById(id);
        return hero && hero->isObtain() && hero->getHeroEnergy() < heroHall().heroMaxEnergy;
    };
    if (!isTired()) return;
    const auto price = [id = m_currentHeroId] {
        return static_cast<int>(heroHall().getEnergyPrice(*heroHall().getHeroInfoById(id)));
    };
    askToPay(this, {.text = [price] { return getLang("700333", price()); },
                    .button = getLang("700228"),
                    .price = price,
                    .holds = isTired,
                    .pay = [id = m_currentHeroId](int) { heroHall().recoverEnergy(std::to_string(id)); },
                    .needsGold = true});
}

void EmpireHeroBattleSelectHeroView::onSkillClick(Node* sender, int) {
    if (const EmpireHeroPtr chosen = hero()) explainHeroSkill(skillSlotsOf(*ui), *chosen, sender);
}

void EmpireHeroBattleSelectHeroView::initEnergyTip() {
    constexpr int kRecoveryEffect = 10106;
    constexpr float kAround = 50;
    // The effect is added to a base of 100: an effect of 25 gives a rate of 125.
    const double rate = 100 + CCCommonUtilsForLua::getEffectValueByNum(kRecoveryEffect);
    ui->m_tipstr->setString(getLang("700370", heroHall().marchEnergy) + "\n" +
                            getLang("700371", std::floor(portion(heroHall().energyPerSec, 100, rate))));
    // Measured after the text is set, so the background fits it. A text 60 high gives a background
    // of 110 and a label at 55.
    const float height = ui->m_tipstr->getContentSize().height + kAround;
    ui->m_tipBg->setContentSize({ui->m_tipBg->getContentSize().width, height});
    ui->m_tipstr->setPositionY(height / 2);
}

bool EmpireHeroBattleSelectHeroView::onTouchBegan(float x, float y) {
    pressed_ = {x, y};
    // The tip is shown while the finger rests on the energy part; a touch elsewhere hides it.
    ui->m_descNode->setVisible(ui->m_energyNode->isShown() && isTouchInside(ui->m_energyNode, x, y));
    return PanelPopup::onTouchBegan(x, y);
}

void EmpireHeroBattleSelectHeroView::onTouchMoved(float x, float y) {
    constexpr float kFurthest = 20;
    // The distance is taken from where the touch began: 12 across and 16 up is exactly 20 and
    // keeps the tip, 12 and 17 hides it. Moving back doesn't show it again.
    if (std::hypot(x - pressed_.x, y - pressed_.y) > kFurthest) ui->m_descNode->setVisible(false);
}

void EmpireHeroBattleSelectHeroView::onTouchEnded(float, float) { ui->m_descNode->setVisible(false); }
void EmpireHeroBattleSelectHeroView::onTouchCancelled(float x, float y) { onTouchEnded(x, y); }
