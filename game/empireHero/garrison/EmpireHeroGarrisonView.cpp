// The heroes who guard the city. The server hears of changes when the player leaves.
#include <memory>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "EmpireHeroGarrisonCell_ui.h"
#include "EmpireHeroGarrisonView_ui.h"
#include "engine/Control.h"
#include "engine/ScrollView.h"
#include "game/empireHero/EmpireHeroCards.h"
#include "game/empireHero/HeroMarks.h"
#include "game/empireHero/HeroPosts.h"
#include "game/empireHero/HeroSlots.h"
#include "game/utility/PanelPopup.h"
#include "host/CommonHints.h"

// The garrison's screen. Its cells report clicks to it; each change goes through place into
// posts_, and the table is then filled anew from there, so the cells keep no state of their own
// that could differ.
class EmpireHeroGarrisonView : public PanelPopup {
public:
    static std::shared_ptr<EmpireHeroGarrisonView> create();

    // Changes are held in posts_ until this point.
    void onExit() override { posts_.save(); }
    void onOkClick();
    // Slots count from 1: with unlockNum at 2, slots 1 and 2 are open and 3 is locked.
    bool isUnlock(int index) const { return index <= unlockNum; }
    /// Hero 0 leaves the slot empty.
    void place(int slot, int heroId);
    void choose(int slot);

    std::shared_ptr<EmpireHeroGarrisonView_ui> ui;

private:
    void refresh();

    // Read once, when the view is made; slots unlocked while it is open don't show.
    const int unlockNum = EmpireHeroManager::getHeroGarrisonCount();
    HeroPosts posts_{EmpireHeroSelectType::Garrison};
};

namespace {

constexpr int kSlots = 3;

// What a cell needs to draw its slot and to report back. The view is a plain pointer, not owned.
struct GarrisonSlot {
    EmpireHeroGarrisonView* view = nullptr;
    int index = 0;
    int heroId = 0;
    bool unLock = false;
};

class EmpireHeroGarrisonCell : public TableViewCell {
public:
    static std::shared_ptr<EmpireHeroGarrisonCell> create();
    void refreshCell(const GarrisonSlot& slot);
    void onSlotClick() const { slot_.view->choose(slot_.index); }

    std::shared_ptr<EmpireHeroGarrisonCell_ui> ui;

private:
    std::shared_ptr<EmpireHeroBattleHeroCell> card_;
    GarrisonSlot slot_;
};

std::shared_ptr<EmpireHeroGarrisonCell> EmpireHeroGarrisonCell::create() {
    auto cell = std::make_shared<EmpireHeroGarrisonCell>();
    if (!EmpireHeroGarrisonCell_ui::create(*cell)) return nullptr;
    // The cell owns the card and the card this callback, so it captures a plain pointer: a shared
    // one would keep both alive for good. The slot is read at the click, so a cell that was
    // refreshed for another slot empties the right one.
    cell->card_ =
        EmpireHeroBattleHeroCell::create([self = cell.get()] { self->slot_.view->place(self->slot_.index, 0); });
    if (!cell->card_) return nullptr;
    cell->card_->ui->m_energyNode->setVisible(false);
    cell->ui->m_heroNode->addChild(cell->card_);
    return cell;
}

void EmpireHeroGarrisonCell::refreshCell(const GarrisonSlot& slot) {
    slot_ = slot;
    // A locked slot asks for hero 0, so no hero is looked up under his own id for it.
    const EmpireHeroPtr hero = heroHall().getHeroInfoById(slot.unLock ? slot.heroId : 0);
    // A hero who isn't found is drawn as an empty slot, even if the slot still holds his id.
    card_->setData(hero ? slot.heroId : 0);
    ui->m_normalNode->setVisible(slot.unLock);
    ui->m_lockNode->setVisible(!slot.unLock);
    ui->m_node->setVisible(!hero);
    ui->m_selectNode->setVisible(hero != nullptr);
    if (hero) showHeroSkills(skillSlotsOf(*ui), *hero);
}

const ScreenRows screens{{"EmpireHeroGarrisonView", creates<&EmpireHeroGarrisonView::create>}};

}  // namespace

std::shared_ptr<EmpireHeroGarrisonView> EmpireHeroGarrisonView::create() {
    auto view = std::make_shared<EmpireHeroGarrisonView>();
    if (!EmpireHeroGarrisonView_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_touchNode);
    // Three slots leave nothing to scroll: a finger may move on its slot.
    view->ui->m_pTableView4->setFollowsChildTouches(false);
    // The table is filled here, before the view is first shown.
    view->refresh();
    return view;
}

void EmpireHeroGarrisonView::refresh() {
    std::vector<GarrisonSlot> slots;
    // Locked slots get a cell too, so that a click on one can offer the research.
    for (int slot = 1; slot <= kSlots; ++slot) slots.push_back({this, slot, posts_.picks().at(slot), isUnlock(slot)});
    ui->updateTableViewDataSource<EmpireHeroGarrisonCell>(ui->m_pTableView4, std::move(slots));
}

void EmpireHeroGarrisonView::place(int slot, int heroId) {
    posts_.set(slot, heroId);
    refresh();
}

void EmpireHeroGarrisonView::choose(int slot) {
    // Returns before the hero list opens, so a locked slot can't be filled this way.
    if (!isUnlock(slot)) return offerSlotResearch(EmpireHeroSelectType::Garrison);
    // The choice comes back through place, the same path that empties a slot.
    chooseHero(EmpireHeroSelectType::Garrison, posts_.picks(), slot,
               tied(this, [this, slot](int heroId) { place(slot, heroId); }));
}

void EmpireHeroGarrisonView::onOkClick() {
    // Without a hero there are no effects to list, so a hint takes the place of the dialog.
    if (posts_.picks().empty()) {
        CCCommonUtilsForLua::flyHint(getLang("700330"));
    } else {
        // Passes the heroes as they stand on the screen, including changes that haven't been saved
        // yet.
        openDialog("EmpireHeroMarchEffectView", {posts_.picks().heroList()});
    }
}
