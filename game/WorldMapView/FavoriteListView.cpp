/*
 * Runs the favorites screen: it sorts positions into four groups by type, opens at most one group
 * at a time, and handles ticking and deleting. Opening the screen requests the list; the resulting
 * notification leads to getDataBack(), which rebuilds the groups, and then to showList(). The
 * groups share their items with the controller and the rows, so ticks made in a row are counted
 * here directly from the items. Group numbers start at 1, while item types and the stored number
 * start at 0.
 */
#include "game/WorldMapView/FavoriteListView.h"

#include <algorithm>

#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/commonPlus.h"
#include "game/WorldMapView/FavoriteGroup.h"
#include "game/WorldMapView/FavoriteNotifications.h"
#include "game/utility/TableViewExt.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/KeyValueStore.h"
#include "host/YesNoDialog.h"

namespace {

constexpr int kGroups = 4;
/// Holds the number of the open group less one.
constexpr char kOpenKey[] = "Favor_open_num";

const ScreenRows screens{
    {"FavoriteListView", creates<&FavoriteListView::create>, {}, Shown::Full},
};

}  // namespace

std::shared_ptr<FavoriteListView> FavoriteListView::create() {
    for (const int sheets : {6, 7, 101, 504}) loadCommonResource(sheets, true);
    auto view = std::make_shared<FavoriteListView>();
    if (!Lua_FavoriteList_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->initView();
    return view;
}

void FavoriteListView::initView() {
    setTouchEnabled(true);
    addWrapSprite(ui->m_wallBgNode, "Mail_diban.png", ui->nodeccb->getContentSize().height);
    ui->m_checkokbtn->setVisible(false);
    ui->m_bottomNode->setVisible(false);
    favorites().getInfo();
}

void FavoriteListView::onEnter() {
    CCSafeNotificationCenter::observe(this, On_DEL_ITEM_SELECT_NOTIFY, [this] { onUpdateDelItem(); });
    CCSafeNotificationCenter::observe(this, MSG_WORLD_FAVO_GET, [this] { getDataBack(); });
}

void FavoriteListView::onExit() {
    // 0 means that no list has arrived, so the stored choice is left as it was.
    if (openIndex_ == 0) return;
    KeyValueStore::set(kOpenKey, openIndex_ - 1);
}

void FavoriteListView::getDataBack() {
    // A stored 2 opens group 3; the lower bound of 1 keeps the first group as the fallback.
    openIndex_ = std::max(KeyValueStore::integer(kOpenKey) + 1, 1);
    groups_.clear();
    for (int index = 1; index <= kGroups; ++index) groups_.push_back({index, {}, index == openIndex_});
    for (const auto& [key, item] : favorites().getFavoriteList()) {
        // The type is used as an index into groups_, so this check must come first. Type 2 lands
        // in groups_[2], whose number is 3.
        if (item->type < 0 || item->type >= kGroups) continue;
        item->selected = false;
        groups_[item->type].dataList.push_back(item);
    }
    for (Group& group : groups_) {
        // Newest first. Items with equal times keep the map's order, which is by kingdom and then
        // tile.
        std::stable_sort(group.dataList.begin(), group.dataList.end(),
                         [](const auto& a, const auto& b) { return a->createTime > b->createTime; });
    }
    onUpdateDelItem();
    showList();
}

void FavoriteListView::showList() {
    // The table's callbacks read groups_ whenever they are called, so a reload is enough after any
    // change to the groups.
    if (list_) {
        list_->reloadData();
        return;
    }
    TableViewExt::Param param;
    param.direction = Direction::Vertical;
    param.numFunc = [] { return kGroups; };
    param.cellSizeFunc = [this](TableView&, int idx) { return FavoriteGroup::sizeOf(groups_[idx]); };
    param.cells<FavoriteGroup>([this](FavoriteGroup& cell, int idx) { cell.refresh(groups_[idx]); },
                               [this] { return FavoriteGroup::create(*this); });
    list_ = TableViewExt::addTo(*ui->m_listNode, std::move(param));
    // Edit mode may have been switched on before the table existed, when setChecking() had nothing
    // to resize. It is run again to make room for the bar.
    if (checkAll_) setChecking(true);
}

void FavoriteListView::setOpenNum(int index) {
    openIndex_ = index;
    // Tapping the open group closes it, since its own state is inverted; every other group becomes
    // closed. openIndex_ keeps the number of the last tapped group even when that tap closed it.
    for (Group& group : groups_) group.openState = group.index == index && !group.openState;
    showList();
}

// Starting and ending the edit mode both clear all ticks. checkAll_ has to be set first, because
// setSelected() sends it to the rows.
void FavoriteListView::setChecking(bool isChecking) {
    checkAll_ = isChecking;
    ui->m_checkbtn->setVisible(!isChecking);
    ui->m_checkokbtn->setVisible(isChecking);
    ui->m_bottomNode->setVisible(isChecking);
    setSelected(false);
    onUpdateDelItem();
    if (!list_) return;
    // The bar of the edit mode takes the lower end of the list.
    const Size full = ui->m_listNode->getContentSize();
    const float bar = isChecking ? ui->m_bottomNode->getContentSize().height : 0;
    list_->setPositionY(bar);
    // With a list area 800 high and a bar of 100, the table starts at y 100 and is 700 high.
    list_->setViewSize({full.width, full.height - bar});
    list_->reloadData();
}

// No reload is needed, as the rows redraw on the notification from setSelected(). The recount
// comes last: if there is nothing to tick, it puts the empty box back.
void FavoriteListView::selectAll(bool selected) {
    setSelected(selected);
    ui->m_select->setVisible(selected);
    ui->m_unselect->setVisible(!selected);
    onUpdateDelItem();
}

void FavoriteListView::setSelected(bool selected) {
    for (const Group& group : groups_) {
        for (const auto& item : group.dataList) item->selected = selected;
    }
    CCSafeNotificationCenter::postNotification(MSG_CHECK_BTN_CHANGE, checkAll_);
}

// Reads the items and not the rows, so ticked positions in closed groups are included.
std::vector<std::shared_ptr<FavoriteItem>> FavoriteListView::selectedItems() const {
    std::vector<std::shared_ptr<FavoriteItem>> selected;
    for (const Group& group : groups_) {
        std::copy_if(group.dataList.begin(), group.dataList.end(), std::back_inserter(selected),
                     [](const auto& item) { return item->selected; });
    }
    return selected;
}

void FavoriteListView::onUpdateDelItem() {
    const std::size_t count = selectedItems().size();
    ui->m_delNum->setString("(" + std::to_string(count) + ")");
    // Only a count of zero resets the box for all; with some ticks left it stays as it was.
    if (count > 0) return;
    ui->m_select->setVisible(false);
    ui->m_unselect->setVisible(true);
}

void FavoriteListView::onDelOpration() {
    if (!checkAll_) return;
    // Taken now: the list may come anew, without ticks, before the player answers.
    Array points;
    Array servers;
    // Both arrays are filled in one pass, because delItems() needs each tile and its kingdom at
    // the same place.
    for (const auto& item : selectedItems()) {
        points.add(item->index);
        servers.add(item->serverId);
    }
    if (points.empty()) {
        CCCommonUtilsForLua::flyHint(getLang("108906"));
        return;
    }
    YesNoDialog::show(getLang("108526"), tied(this, [points, servers] { favorites().delItems(points, servers); }));
}
