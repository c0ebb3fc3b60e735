// The player's idle formation: a tap on a hero puts him into it or takes him out, a drag moves him to another place.
#include <algorithm>
#include <array>
#include <memory>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "EmpireHeroEmbattleCell_ui.h"
#include "EmpireHeroEmbattleView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/HeroPicks.h"
#include "game/empireHero/HeroPlaces.h"
#include "game/empireHero/battle/BattleNotifications.h"
#include "game/empireHero/battle/EmpireHeroEmbattleHeroCell.h"
#include "game/empireHero/battle/HeroAutoFightController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"

namespace {

// Besides naming the request, this lets initData ask whether a save is still unanswered.
constexpr char kSave[] = "newheroes.emBattle";

// The picks live in the hero hall, not in the view. The view and the rows of the list read and
// change this one object, so an edit is there at once for both.
HeroPicks& formation() { return heroHall().tmpFormation; }

/// A hero was taken out of his slot.
constexpr Notification MSG_REF_EMBATTLE{"MSG_REF_EMBATTLE"};

class EmpireHeroEmbattleView : public PopupBaseView {
public:
    static std::shared_ptr<EmpireHeroEmbattleView> create();

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void touchMoved(const Touch& touch) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float x, float y) override { onTouchEnded(x, y); }

    void onSaveClick();

    /// The hero takes the first free place, or leaves his.
    void addHeroInTemp(int heroId, bool isIn);

    std::shared_ptr<EmpireHeroEmbattleView_ui> ui;

private:
    static constexpr int kSlots = HeroAutoFightController::kFormationSlots;

    /// The place under a point; 0 for none.
    int slotAt(float x, float y) const;
    // Slots count from 1 and the array from 0, so a slot of 0, "none", must not come here.
    EmpireHeroEmbattleHeroCell& cardAt(int slot) const { return *cards_[slot - 1]; }
    /// Starts from the formation and the heroes of now; from the one that was sent last until it is answered.
    void initData();
    void showFormation();
    void drop(int target);

    /// Gone with the player whose formation it is.
    std::weak_ptr<HeroAutoFightController> idleBattle_;
    // The card of slot n is at n - 1. The cards are children of the place nodes.
    std::array<EmpireHeroEmbattleHeroCell*, kSlots> cards_{};
    // An extra card under the drag node. It shows the hero under the finger while his own card is
    // hidden.
    EmpireHeroEmbattleHeroCell* dragged_ = nullptr;
    // The slot where the touch began; a drop swaps it with the target.
    int touchItem_ = 0;
    // True from the moment the finger leaves the tap range until drop().
    bool moveFlag_ = false;
};

struct HeroRow {
    std::vector<int> heroes;
    EmpireHeroEmbattleView* editor = nullptr;
};

/// Four of the player's heroes.
class EmpireHeroEmbattleCell : public TableViewCell {
public:
    static std::shared_ptr<EmpireHeroEmbattleCell> create() {
        auto cell = std::make_shared<EmpireHeroEmbattleCell>();
        if (!EmpireHeroEmbattleCell_ui::create(*cell)) return nullptr;
        cell->places_.addTo(*cell->ui);
        return cell;
    }
    // The marks are set anew with the heroes, since a table uses its cells again for other rows.
    void refreshCell(const HeroRow& row) {
        editor_ = row.editor;
        places_.show(row.heroes,
                     [](EmpireHeroEmbattleHeroCell& card, int hero) { card.setData(std::to_string(hero)); });
        showMarks();
    }

    void onEnter() override {
        // A hero can also be taken out by a tap on his place above the list. The row hears of it
        // only through this message.
        CCSafeNotificationCenter::observe(this, MSG_REF_EMBATTLE, [this] { showMarks(); });
    }
    // Remembers the hero under the finger. Where there is none the id is 0 and the touch is
    // refused.
    bool onTouchBegan(float x, float y) override { return (pressed_ = places_.heroAt(x, y)) != 0; }
    // Any movement still counts as a tap; onTap decides by comparing the hero at the release with
    // the one that was pressed.
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override {
        if (places_.heroAt(x, y) != pressed_) return;
        // A hero in the formation leaves it and another one joins. When the formation is full
        // nothing changes, and showMarks then leaves him unmarked.
        editor_->addHeroInTemp(pressed_, !formation().has(pressed_));
        showMarks();
    }

    std::shared_ptr<EmpireHeroEmbattleCell_ui> ui;

private:
    void showMarks() {
        places_.mark([](int hero) { return formation().has(hero); });
    }

    HeroPlaces<EmpireHeroEmbattleHeroCell> places_;
    EmpireHeroEmbattleView* editor_ = nullptr;
    int pressed_ = 0;
};

/// Slot first, unlike the lists of marches.
std::string listOf(const HeroPicks& formation) {
    std::string list;
    for (const auto& [slot, hero] : formation) {
        // Hero 7 in slot 1 and hero 9 in slot 3 give "1;7|3;9". The bar goes only between entries,
        // never at the ends.
        if (!list.empty()) list += "|";
        list += std::to_string(slot) + ";" + std::to_string(hero);
    }
    return list;
}

void takeIn(const Dictionary& reply) {
    // The flag says that this answers a new formation, so the shown fight starts again. Nothing of
    // the view is used here, because it closes right after sending.
    heroHall().getHeroAutoFightController()->processGetIdleInfo(reply, true);
    CCSafeNotificationCenter::postNotification(MSG_REF_AUTOBATTLE_TIP);
}

const ScreenRows screens{
    {"EmpireHeroEmbattleView", creates<&EmpireHeroEmbattleView::create>, {}, Shown::Full},
};

}  // namespace

std::shared_ptr<EmpireHeroEmbattleView> EmpireHeroEmbattleView::create() {
    auto view = std::make_shared<EmpireHeroEmbattleView>();
    if (!EmpireHeroEmbattleView_ui::create(*view)) return nullptr;
    view->setTitleName(getLang("700203"));
    const EmpireHeroEmbattleView_ui& ui = *view->ui;
    ui.m_frontLabel->setString(getLang("700210"));
    ui.m_bottomLabel->setString(getLang("700209"));

    const auto addCard = [](Node* place) {
        const auto card = EmpireHeroEmbattleHeroCell::create();
        if (card) place->addChild(card);
        return card.get();
    };
    view->cards_ = {addCard(ui.m_pCellNode1), addCard(ui.m_pCellNode2), addCard(ui.m_pCellNode3),
                    addCard(ui.m_pCellNode4), addCard(ui.m_pCellNode5), addCard(ui.m_pCellNode6)};
    view->dragged_ = addCard(ui.m_dragNode);
    if (!view->dragged_) return nullptr;
    // Comes after the cards are made, because showFormation writes to the card of each slot.
    view->initData();
    return view;
}

// A drop on 0 ends the drag without a swap, and the hero is back in the slot he came from.
void EmpireHeroEmbattleView::onEnter() {
    // Nobody let go of him when the screen was covered.
    if (moveFlag_) drop(0);
}

void EmpireHeroEmbattleView::initData() {
    const auto idleBattle = heroHall().getHeroAutoFightController();
    idleBattle_ = idleBattle;
    // While a save is unanswered the controller still holds the formation from before it. Copying
    // that now would undo the player's choice on the screen.
    if (!isRequested(kSave)) {
        formation().clear();
        for (const auto& [slot, hero] : idleBattle->m_heroFormationInfo) {
            // Slots outside 1 to 6 have no card and are left out.
            if (slot >= 1 && slot <= kSlots) formation().set(slot, Value(hero).integer());
        }
    }

    std::vector<std::string> owned;
    for (const auto& [id, hero] : heroHall().HeroInfos()) {
        if (hero->isObtain()) owned.push_back(id);
    }
    std::ranges::sort(owned, [&](const std::string& a, const std::string& b) { return heroHall().sort(a, b); });
    // Starts with one empty row, so back() is valid from the first hero on. Ten heroes in rows of
    // four make 4, 4 and 2; a player without heroes gets the one empty row.
    std::vector<HeroRow> list{{{}, this}};
    for (const std::string& id : owned) {
        if (list.back().heroes.size() == kHeroesInRow) list.push_back({{}, this});
        list.back().heroes.push_back(Value(id).integer());
    }
    ui->setTableViewDataSource<EmpireHeroEmbattleCell>(ui->m_pTableView27, std::move(list));
    showFormation();
}

// Redraws all six places and sums the power of the heroes found. An empty slot is looked up as
// "0", and a card without a hero hides. This also brings back a card that a drag had hidden.
void EmpireHeroEmbattleView::showFormation() {
    double power = 0;
    for (int slot = 1; slot <= kSlots; ++slot) {
        const std::string hero = std::to_string(formation().at(slot));
        cardAt(slot).setData(hero);
        if (const EmpireHeroPtr info = heroHall().getHeroInfoById(hero)) power += info->getPower();
    }
    ui->m_powerTitle->setString(getLang("700249") + " : " + CC_ITOA(power));
}

void EmpireHeroEmbattleView::addHeroInTemp(int heroId, bool isIn) {
    int slot = 0;
    if (isIn) {
        // Counts down so that the lowest free slot is written last and wins: with 2 and 5 free,
        // slot is first 5 and then 2.
        for (int free = kSlots; free >= 1; --free) {
            if (formation().at(free) == 0) slot = free;
        }
    } else {
        slot = formation().slotOf(heroId);
    }
    // A full formation leaves slot at 0, and the call ends without a change.
    if (slot == 0) return;
    formation().set(slot, isIn ? heroId : 0);
    showFormation();
}

int EmpireHeroEmbattleView::slotAt(float x, float y) const {
    // The order of this list gives the slot numbers, so it must match the order of the cards in
    // create().
    const Node* const places[] = {ui->m_touchNode1, ui->m_touchNode2, ui->m_touchNode3,
                                  ui->m_touchNode4, ui->m_touchNode5, ui->m_touchNode6};
    int slot = 0;
    for (const Node* place : places) {
        ++slot;
        if (isTouchInside(place, x, y)) return slot;
    }
    return 0;
}

bool EmpireHeroEmbattleView::onTouchBegan(float x, float y) {
    const int slot = slotAt(x, y);
    // A second finger doesn't change who is dragged.
    if (moveFlag_ || formation().at(slot) == 0) return false;
    touchItem_ = slot;
    return true;
}

void EmpireHeroEmbattleView::touchMoved(const Touch& touch) {
    constexpr float kTap = 20;
    // Up to 20 units from the start the touch may still be a tap. Once the drag has begun, coming
    // back into that range doesn't end it.
    if (!moveFlag_ && touch.isWithin(kTap)) return;
    EmpireHeroEmbattleHeroCell& card = cardAt(touchItem_);
    if (!moveFlag_) {
        moveFlag_ = true;
        // Only the picture changes here. The formation stays as it was until drop(), so a drag can
        // end without a trace.
        dragged_->setData(std::to_string(formation().at(touchItem_)));
        card.setVisible(false);
        ui->m_dragNode->setVisible(true);
    }
    const Size size = card.getContentSize();
    // The drag node starts at the middle of the hidden card and moves by the finger's way, so it
    // doesn't jump to the fingertip. The sum is in world space and must be turned into the space
    // of the node's parent.
    const Vec2 start = card.convertToWorldSpace({size.width / 2, size.height / 2});
    ui->m_dragNode->setPosition(ui->m_dragNode->getParent()->convertToNodeSpace(start + touch.way()));
}

void EmpireHeroEmbattleView::onTouchEnded(float x, float y) {
    const int target = slotAt(x, y);
    if (moveFlag_) return drop(target);
    // A short touch that ends on another place, or on none, changes nothing.
    if (target != touchItem_) return;
    formation().set(touchItem_, 0);
    showFormation();
    // Sent after the slot is emptied, because the rows read the formation when they hear it. A
    // drag needs no message: it changes places, not who is in.
    CCSafeNotificationCenter::postNotification(MSG_REF_EMBATTLE);
}

void EmpireHeroEmbattleView::drop(int target) {
    moveFlag_ = false;
    ui->m_dragNode->setVisible(false);
    if (target != 0) {
        // Both slots are read before either is written. Hero 7 from slot 1 dropped on hero 9 in
        // slot 4 leaves 9 in slot 1 and 7 in slot 4; an empty target just leaves slot 1 empty.
        const int moved = formation().at(touchItem_), other = formation().at(target);
        formation().set(touchItem_, other);
        formation().set(target, moved);
    }
    showFormation();
}

void EmpireHeroEmbattleView::onSaveClick() {
    // After another player's login the formation is read anew: he has other heroes.
    if (idleBattle_.expired()) initData();
    // An empty formation is never sent; the player gets a hint and the screen stays open.
    if (formation().empty()) {
        LuaController::flyHint(getLang("700214"));
        return;
    }
    strictRequest(&heroHall(), kSave, {{"emBattle", listOf(formation())}}, takeIn);
    PopupViewController::goBackPopupView();
}
