// Feeds a hero: lists the experience items that this hero may use, the best first.
#include <algorithm>
#include <cmath>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "HeroUseItemCell_ui.h"
#include "HeroUseItemView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/hero/HeroInfo.h"
#include "game/hero/HeroManager.h"
#include "game/hero/HeroNotifications.h"
#include "game/hero/NewUI/HeroParts.h"
#include "game/utility/ItemRow.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/PopupBaseView.h"

// One item of the list. refreshCell keeps the row and works out how many pieces make sense, and a
// tap hands that number to the dialog that asks how many to use.
class HeroUseItemCell : public TableViewCell {
public:
    struct Row {
        int itemId = 0;
        HeroUseItemType kind = HeroUseItemType::HeroExp;
        std::string heroId;
        /// Experience up to the hero's present limit.
        double needed = 0;
    };

    static std::shared_ptr<HeroUseItemCell> create();
    void refreshCell(const Row& row);

    void onClickUseBtn();

    std::shared_ptr<HeroUseItemCell_ui> ui;

private:
    Row row_;
    int useCount_ = 0;
};

// Picks and sorts the items once, in create. Later changes only drop what is used up and count the
// needed experience anew, so an item that the player gains while the view is open doesn't join the
// list.
class HeroUseItemView : public PopupBaseView {
public:
    static std::shared_ptr<HeroUseItemView> create(HeroUseItemType kind, const std::string& heroId);

    void onEnter() override;

    std::shared_ptr<HeroUseItemView_ui> ui;

private:
    /// False when there is nothing to show of the hero's experience.
    bool showLevel();
    void findItems();
    void showItems();
    void refresh();

    HeroUseItemType kind_ = HeroUseItemType::HeroExp;
    std::string heroId_;
    std::vector<int> items_;
};

namespace {

HeroPtr find(const std::string& heroId) { return heroes().getHeroInfoById(heroId); }

/// Experience that finishes a level; heroes of type "0" have a column of their own.
double levelExperience(const NewHeroInfo& hero, int level, double otherwise) {
    for (const auto& [id, row] : getGroupByKey("general_level").records()) {
        if (row.integer("level") == level) return row.number(hero.field("type") == "0" ? "exp1" : "exp");
    }
    // neededExperience passes 0, so that an unknown level adds nothing; showLevel passes 1000, so
    // that the bar still has something to measure against.
    return otherwise;
}

/// From where the hero stands to where a breakthrough stops him.
double neededExperience(const NewHeroInfo& hero) {
    double sum = 0;
    // The level of the breakthrough itself isn't counted. At level 10 with 30 experience, a
    // breakthrough at 12 and levels that take 100 and 150, the result is 250 - 30 = 220.
    for (int level = hero.getLevel(); level < hero.getNextBreach(); ++level) sum += levelExperience(hero, level, 0);
    return sum - hero.exp.value_or(0);
}

/// Items name the heroes whom they are for; those that name none are for heroes who eat what the lord does.
bool isFor(const ToolInfo& tool, const NewHeroInfo& hero) {
    constexpr int kGeneralItem = 3;
    constexpr int kHeroExperience = 14;
    if (tool.getCNT() <= 0 || tool.type() != kGeneralItem || tool.type2() != kHeroExperience) return false;
    // This name hides the function heroes() for the rest of the body.
    const std::string heroes = tool.para3();
    const int eatsAll = Value(fieldOf(hero.id(), "lord_exp")).integer(-1);
    // Any other value rules out every item, even one that names this hero.
    if (eatsAll != 0 && eatsAll != 1) return false;
    // With no names, `lord_exp` must be 1; with "all" or the hero's own id, 0 will do as well. The
    // id is searched for within the text, so the names need not be split.
    return heroes.empty() ? eatsAll == 1 : heroes == "all" || heroes.find(hero.id()) != std::string::npos;
}

const ScreenRows screens{
    {"HeroUseItemView", creates<&HeroUseItemView::create>, {HeroUseItemType::HeroExp, "53501"}, Shown::Full},
};

}  // namespace

std::shared_ptr<HeroUseItemCell> HeroUseItemCell::create() {
    auto cell = std::make_shared<HeroUseItemCell>();
    if (!HeroUseItemCell_ui::create(*cell)) return nullptr;
    cell->ui->m_des2Label->setVisible(false);
    ItemRow(*cell->ui).offerUse();
    CCCommonUtilsForLua::setButtonTitle(cell->ui->m_useBtn, getLang("102137"));
    return cell;
}

void HeroUseItemCell::refreshCell(const Row& row) {
    // Kept before the early return, so that a tap refers to this row even if nothing of it could
    // be shown.
    row_ = row;
    const ToolInfo tool = ToolController::getToolInfoForLua(row.itemId);
    if (row.kind != HeroUseItemType::HeroExp || !tool) return;
    ItemRow(*ui).show(tool);
    ItemRow(*ui).offerUse();
    ui->m_desLabel->setString(getLang(fieldOf(row.itemId, "description")));
    useCount_ = tool.getCNT();
    // Not more than the hero can take in.
    const double gives = Value(fieldOf(row.itemId, "para")).number();
    // Rounded up, so that the last piece may give more than is missing: with 220 needed and 100 a
    // piece, ceil(2.2) offers 3 of 50. If the item gives nothing, the division is skipped and the
    // whole stock is offered.
    if (gives > 0) useCount_ = Value(std::min<double>(useCount_, std::ceil(row.needed / gives))).integer();
}

void HeroUseItemCell::onClickUseBtn() {
    // Looks the item up again, since the row may be older than the player's stock.
    if (!ToolController::getToolInfoForLua(row_.itemId)) return;
    openDialog("ToolNumSelectView", {row_.itemId, useCount_, row_.heroId, HeroUseItemType::HeroExp});
}

std::shared_ptr<HeroUseItemView> HeroUseItemView::create(HeroUseItemType kind, const std::string& heroId) {
    CCLoadSprite::loadDynamicResourceByName("goods");
    auto view = std::make_shared<HeroUseItemView>();
    if (!HeroUseItemView_ui::create(*view)) return nullptr;
    view->kind_ = kind;
    view->heroId_ = heroId;
    view->setTitleName(getLang("169627"));
    showHeroGround(*view->ui->m_bgNode);
    // A hero without a level or without experience leaves the list empty, but the view opens all
    // the same.
    if (view->showLevel()) {
        view->findItems();
        view->showItems();
    }
    return view;
}

void HeroUseItemView::onEnter() {
    // Only observes, because create has already filled the list.
    CCSafeNotificationCenter::observe(this, kHeroesChanged, [this] { refresh(); });
}

bool HeroUseItemView::showLevel() {
    const HeroPtr hero = find(heroId_);
    if (!hero || hero->level == 0) return false;
    constexpr double kUnknownLevel = 1000;
    ui->m_nameLabel->setString(getLang("169628", hero->level));
    ui->m_tipLabel->setString(getLang("169627"));
    // Comes after the labels, so that a hero whose experience isn't known still shows his level.
    // The false also keeps the callers from building the list.
    if (!hero->exp) return false;
    const double most = levelExperience(*hero, hero->level, kUnknownLevel);
    // 30 of 120 make 25 percent. A level that takes nothing counts as full, which also avoids
    // dividing by 0.
    ui->m_bar->setPercentage(most > 0 ? static_cast<float>(*hero->exp / most * 100) : 100);
    ui->m_timeLabel->setString(CC_ITOA(*hero->exp) + "/" + CC_ITOA(most));
    return true;
}

void HeroUseItemView::findItems() {
    const HeroPtr hero = find(heroId_);
    if (kind_ != HeroUseItemType::HeroExp || !hero) return;
    struct Item {
        int id;
        bool isOwn;
        double gives;
    };
    std::vector<Item> found;
    for (const Value& id : ToolController::allTools()) {
        const ToolInfo tool = ToolController::getToolInfoForLua(id);
        // An item counts as the hero's own as soon as it names anyone, so those for "all" do too.
        if (tool && isFor(tool, *hero))
            found.push_back({id.integer(), !tool.get<std::string>("para3").empty(), tool.get<double>("para2")});
    }
    // Own items come first whatever they give: own ones of 100 and 50 stand before a general one
    // of 500. Equal items keep the order in which allTools lists them.
    std::stable_sort(found.begin(), found.end(), [](const Item& one, const Item& other) {
        return one.isOwn != other.isOwn ? one.isOwn : one.gives > other.gives;
    });
    // Adds without emptying the list first, so findItems may run only once for a view; a second
    // run would double the rows.
    for (const Item& item : found) items_.push_back(item.id);
}

void HeroUseItemView::showItems() {
    const HeroPtr hero = find(heroId_);
    // Worked out once for all rows, and anew at each refresh, because each item that is used
    // changes how many of the others still make sense.
    const double needed = hero ? neededExperience(*hero) : 0;
    std::vector<HeroUseItemCell::Row> rows;
    for (const int id : items_) rows.push_back({id, kind_, heroId_, needed});
    ui->setTableViewDataSource<HeroUseItemCell>(ui->m_infoList, std::move(rows));
}

void HeroUseItemView::refresh() {
    // The rest keep their order, so the list doesn't jump when an item runs out.
    std::erase_if(items_, [](int id) { return ToolController::getToolInfoForLua(id).getCNT() <= 0; });
    if (showLevel()) showItems();
}
