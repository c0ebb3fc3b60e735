// The standing shops under one roof: a tab for each, and the page of the chosen one.
#include <algorithm>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "AllStoreIconCell_ui.h"
#include "AllStoreView_ui.h"
#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/civilization/CivilizationController.h"
#include "game/shop/ShopType.h"
#include "host/CCLoadSprite.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"

namespace {

// Serves twice: as the name of a locked tab, and as the hint when a page cannot be made.
constexpr char kNotOpen[] = "146337";

/// One shop. A locked one has no page.
struct Tab {
    std::string dialog = kNotOpen;
    // Puts a locked tab behind every shop whose "show" is greater than this, as the list is sorted
    // from high to low.
    double show = -9999;
    // Views a string literal from tabOf, so the text outlives the tab. Empty also means locked,
    // which is why there is no separate flag.
    std::string_view page;
    std::string icon = "img_lock.png";
    // Kept with the data and not just in the cell, so a cell filled again for this tab gets its
    // highlight back.
    bool beSelect = false;

    bool isLocked() const { return page.empty(); }
};

class AllStoreIconCell : public TableViewCell {
public:
    void refreshCell(const Tab& tab);
    void setSelectState(bool isSelected);

    std::shared_ptr<AllStoreIconCell_ui> ui;
};

class AllStoreView : public PopupBaseView {
public:
    static std::shared_ptr<AllStoreView> create();

    bool onTouchBegan(float, float) override { return true; }
    void tableCellTouched(TableView*, TableViewCell* cell) { select(cell->getIdx()); }

    std::shared_ptr<AllStoreView_ui> ui;

private:
    void listShops();
    void select(int index);
    void mark(int index, bool isSelected);
    void showPage(const Tab& tab);

    std::shared_ptr<std::vector<Tab>> tabs_ = std::make_shared<std::vector<Tab>>();
    // Below 0 until a first tab is chosen, so that select has no earlier tab to unmark.
    int selected_ = -1;
    NodePtr page_;
};

const ScreenRows screens{{"AllStoreView", creates<&AllStoreView::create>, {}, Shown::Full}};

// A type other than 1 to 3 gives an empty name, for which the cell draws its substitute picture.
std::string prestigeIcon() {
    switch (CivilizationController::getCivilizationType()) {
        case 1: return "hei_an_ji_yuan.png";
        case 2: return "wei_jing_civil.png";
        case 3: return "mu_fu_shi_dai.png";
        default: return {};
    }
}

/// Only these shops have a page here.
Tab tabOf(const Dictionary& row) {
    // A row that is switched off still takes a place in the list, as a default, locked tab. So
    // does a type without a case below: 18 is Dragon and gets its page, while 10 is Bag and stays
    // locked.
    if (row.text("function_on") != "1") return {};
    const std::string dialog = row.text("dialog");
    const double show = row.number("show");
    switch (static_cast<ShopType>(row.integer("type"))) {
        case ShopType::Miracle: return {dialog, show, "AllStoreShenJiView", "sheng_ji_shop.png"};
        case ShopType::Dragon: return {dialog, show, "AllStoreDragonView", "long_shop.png"};
        case ShopType::Prestige: return {dialog, show, "AllStoreCivilizationView", prestigeIcon()};
        default: return {};
    }
}

void AllStoreIconCell::refreshCell(const Tab& tab) {
    // An empty name is ruled out before the frame is looked up; either failure leads to the
    // substitute picture.
    const bool exists = !tab.icon.empty() && CCLoadSprite::getSF(tab.icon);
    ui->m_objName->setString(getLang(tab.dialog));
    ui->m_iconNode->removeAllChildren();
    ui->m_iconNode->addChild(CCLoadSprite::createSprite(exists ? tab.icon : "new_buttonAll1.png"));
    setSelectState(tab.beSelect);
}

void AllStoreIconCell::setSelectState(bool isSelected) {
    constexpr Color3 kSelected{244, 221, 105}, kOther{247, 231, 200};
    ui->m_beSelectSpr->setVisible(isSelected);
    ui->m_objName->setColor(isSelected ? kSelected : kOther);
}

std::shared_ptr<AllStoreView> AllStoreView::create() {
    CCLoadSprite::loadDynamicResourceByName("uicompoent_face");
    auto view = std::make_shared<AllStoreView>();
    if (!AllStoreView_ui::create(*view)) return nullptr;
    view->listShops();
    return view;
}

void AllStoreView::listShops() {
    for (const auto& [id, row] : getGroupByKey("mall_integration").records()) tabs_->push_back(tabOf(row));
    // Shops with equal "show" keep the order of the configuration. Values 5, -9999 and 20 end up
    // as 20, 5, -9999.
    std::stable_sort(tabs_->begin(), tabs_->end(), [](const Tab& a, const Tab& b) { return a.show > b.show; });
    ui->setTableViewDataSource<AllStoreIconCell>(ui->m_iconListTableView, tabs_);
    // Comes after the sort, because the index is a place in the sorted list, and after the table
    // has its data, because mark asks the table for a cell. An empty list or a locked first tab
    // leaves nothing chosen.
    select(0);
}

// Choosing the current tab again does not rebuild its page, and a locked tab leaves the present
// choice as it was. The old tab is unmarked before selected_ changes, since its index is lost
// afterwards.
void AllStoreView::select(int index) {
    if (index == selected_ || index >= static_cast<int>(tabs_->size())) return;
    const Tab& tab = (*tabs_)[index];
    if (tab.isLocked()) return;
    if (selected_ >= 0) mark(selected_, false);
    selected_ = index;
    mark(index, true);
    showPage(tab);
}

void AllStoreView::mark(int index, bool isSelected) {
    (*tabs_)[index].beSelect = isSelected;
    // A tab scrolled out of view may have no cell. The flag set above is then enough, as
    // refreshCell reads it when the cell is filled.
    if (auto* cell = static_cast<AllStoreIconCell*>(ui->m_iconListTableView->cellAtIndex(index)))
        cell->setSelectState(isSelected);
}

void AllStoreView::showPage(const Tab& tab) {
    // The old page goes first, so two pages never share the content node.
    if (page_) page_->removeFromParent();
    const Size size = ui->m_contentNode->getContentSize();
    // The page is told the size of the area it has to fill. If it cannot be made, page_ is null, a
    // hint appears, and the next call has nothing to remove; the title changes in both cases.
    page_ = Screens::getInstance().create(tab.page, {Array{size.width, size.height}});
    if (page_) ui->m_contentNode->addChild(page_);
    else LuaController::flyHint("", "", getLang(kNotOpen));
    ui->m_titleTxt->setString(getLang(tab.dialog));
}

}  // namespace
