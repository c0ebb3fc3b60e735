// The heroes who hold the city's offices, and what they add to its effects. The server hears of changes when the player
// leaves.
#include <cmath>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "EmpireHeroAppointAttCell_ui.h"
#include "EmpireHeroAppointHeroCell_ui.h"
#include "EmpireHeroAppointView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroCards.h"
#include "game/empireHero/EmpireHeroNotifications.h"
#include "game/empireHero/HeroPosts.h"
#include "game/empireHero/HeroSlots.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GeneralManager.h"
#include "host/PopupBaseView.h"

class EmpireHeroAppointHeroCell;

// posts_ holds the picks; the cells and the effect list only display them. A touch goes from a
// cell to choose(), the picker's answer comes back through place(), and place() redraws the cells
// and posts MSG_HERO_BATTLE_SELECT, on which the list is rebuilt.
class EmpireHeroAppointView : public PopupBaseView {
public:
    static std::shared_ptr<EmpireHeroAppointView> create();

    void onEnter() override;
    void onExit() override { posts_.save(); }
    /// Hero 0 leaves the office empty.
    void place(int slot, int heroId);
    void choose(int slot);

    std::shared_ptr<EmpireHeroAppointView_ui> ui;

private:
    void showSlots();
    void showEffectView();

    // Read once, so the number of open offices stays the same while the view lives.
    const int unlocked_ = EmpireHeroManager::getAppointCount();
    HeroPosts posts_{EmpireHeroSelectType::Appoint};
    std::vector<std::shared_ptr<EmpireHeroAppointHeroCell>> slots_;
};

/// One office.
class EmpireHeroAppointHeroCell : public Node {
public:
    static std::shared_ptr<EmpireHeroAppointHeroCell> create(EmpireHeroAppointView& view, int index);
    void setData(int heroId, bool unLock);
    void onSlotClick(Node*, int) const { view_->choose(index_); }

    std::shared_ptr<EmpireHeroAppointHeroCell_ui> ui;

private:
    // A plain pointer to the view that holds this cell; a shared one would make a cycle.
    EmpireHeroAppointView* view_ = nullptr;
    int index_ = 0;
    std::shared_ptr<EmpireHeroBattleHeroCell> card_;
};

namespace {

constexpr int kOffices = 8;

struct AttributeRow {
    std::string name;
    int show = 0;
    int buff = 0;
    double value = 0;
};

class EmpireHeroAppointAttCell : public TableViewCell {
public:
    // With buff 2, show 0 and a value of 12.7 the label reads "+12%"; buff 1 puts "-" in front,
    // and any other buff no sign.
    void refreshCell(const AttributeRow& row) {
        const std::string sign = row.buff == 1 ? "-" : row.buff == 2 ? "+" : "";
        // The fraction is cut here, after the heroes' values were added up: two heroes with 0.5
        // each show 1, not 0.
        const auto whole = static_cast<long long>(std::floor(exact(row.value)));
        ui->m_effectName->setString(getLang(row.name));
        ui->m_valueLabel->setString(sign + std::to_string(whole) + (row.show == 0 ? "%" : ""));
    }

    std::shared_ptr<EmpireHeroAppointAttCell_ui> ui;
};

/// What a set of heroes adds, for each value that the host has a name for.
std::vector<AttributeRow> attributesOf(const HeroPicks& picks) {
    std::map<int, double> sums;
    for (const auto& [slot, id] : picks) {
        const EmpireHeroPtr hero = heroHall().getHeroInfoById(id);
        if (!hero) continue;
        for (const auto& [effect, value] : hero->effects()) sums[effect] += value;
    }
    std::vector<AttributeRow> list;
    if (sums.empty()) return list;
    for (const GeneralAttribute& attribute : GeneralManager::attributes()) {
        double value = 0;
        // One attribute may cover several effects joined by "|": for "12|13" with sums of 3 and 4
        // its value is 7. Attributes whose total isn't above 0 are left out.
        for (const std::string& effect : splitString(attribute.effect(), "|"))
            value += valueIn(sums, Value(effect).integer());
        if (value > 0) list.push_back({attribute.name(), attribute.show(), attribute.buff(), value});
    }
    return list;
}

const ScreenRows screens{{"EmpireHeroAppointView", creates<&EmpireHeroAppointView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<EmpireHeroAppointHeroCell> EmpireHeroAppointHeroCell::create(EmpireHeroAppointView& view, int index) {
    auto cell = std::make_shared<EmpireHeroAppointHeroCell>();
    if (!EmpireHeroAppointHeroCell_ui::create(*cell)) return nullptr;
    cell->view_ = &view;
    cell->index_ = index;
    // The card's own callback empties this office by placing hero 0. The office number is captured
    // by value but the view by reference, so the card must not outlive the view.
    cell->card_ = EmpireHeroBattleHeroCell::create([&view, index] { view.place(index, 0); });
    if (!cell->card_) return nullptr;
    cell->card_->ui->m_energyNode->setVisible(false);
    cell->ui->m_pCellNode->addChild(cell->card_);
    return cell;
}

// There are three looks: a locked office shows the lock alone, an open and empty one the plus, an
// open and filled one the hero's card. The card gets 0 in the first two.
void EmpireHeroAppointHeroCell::setData(int heroId, bool unLock) {
    ui->m_lockIcon->setVisible(!unLock);
    ui->m_addIcon->setVisible(unLock && heroId == 0);
    card_->setData(unLock ? heroId : 0);
}

std::shared_ptr<EmpireHeroAppointView> EmpireHeroAppointView::create() {
    constexpr int kInRow = kOffices / 2;
    constexpr float kApart = 140;
    auto view = std::make_shared<EmpireHeroAppointView>();
    if (!EmpireHeroAppointView_ui::create(*view)) return nullptr;
    view->setTitleName(getLang("700381"));
    const EmpireHeroAppointView_ui& ui = *view->ui;
    const Size room = ui.m_heroNode->getContentSize();
    const float rows = room.height / 2 + 20;
    for (int i = 0; i < kOffices; ++i) {
        const auto cell = EmpireHeroAppointHeroCell::create(*view, i + 1);
        if (!cell) return nullptr;
        // Columns are centred: i % 4 of 0 to 3 becomes -1.5 to 1.5, so with 140 between them the
        // cells stand 70 and 210 to either side of the middle.
        const float column = static_cast<float>(i % kInRow) - static_cast<float>(kInRow - 1) / 2;
        cell->setAnchorPoint(0.5f, 0.5f);
        // The first four go to the upper row. For a room 400 high `rows` is 220, and the two rows
        // stand at 310 and 90.
        cell->setPosition(room.width / 2 + column * kApart, room.height / 2 + (i < kInRow ? rows : -rows) / 2);
        cell->setName("m_office" + std::to_string(i + 1));
        ui.m_heroNode->addChild(cell);
        view->slots_.push_back(cell);
    }
    view->showSlots();
    view->showEffectView();
    return view;
}

void EmpireHeroAppointView::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_HERO_BATTLE_SELECT, [this] { showEffectView(); });
}

void EmpireHeroAppointView::showSlots() {
    int slot = 0;
    for (const auto& cell : slots_) {
        ++slot;
        cell->setData(posts_.picks().at(slot), slot <= unlocked_);
    }
}

void EmpireHeroAppointView::showEffectView() {
    ui->setTableViewDataSource<EmpireHeroAppointAttCell>(ui->m_pTableView5, attributesOf(posts_.picks()));
}

void EmpireHeroAppointView::place(int slot, int heroId) {
    // The pick has to be stored first, since both the cells and the list read posts_.
    posts_.set(slot, heroId);
    showSlots();
    CCSafeNotificationCenter::postNotification(MSG_HERO_BATTLE_SELECT);
}

void EmpireHeroAppointView::choose(int slot) {
    if (slot > unlocked_) return offerSlotResearch(EmpireHeroSelectType::Appoint);
    // The answer is tied to this view, as chooseHero() asks for, since the picker is a popup of
    // its own.
    chooseHero(EmpireHeroSelectType::Appoint, posts_.picks(), slot,
               tied(this, [this, slot](int heroId) { place(slot, heroId); }));
}
