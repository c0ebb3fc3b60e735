// Spends an item from the bag on what the shop sells for it.
#include <vector>

#include "BagExchangeView_ui.h"
#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Label.h"
#include "game/store/BagExchangeCell.h"
#include "game/utility/ItemRow.h"
#include "game/utility/UiCompoentParts.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/GameController.h"
#include "host/ItemId.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"

// create() sets up what stays fixed while the popup is open: the item, the title, the background
// and the icon. getSellData() fills in what changes, the owned count and the offers, and runs on
// entry and again after notifications.
class BagExchangeView : public PopupBaseView {
public:
    static std::shared_ptr<BagExchangeView> create(const ItemId& itemId);

    /// Where to get more of the item.
    void onClickChangeWay();
    void onEnter() override;
    static Size cellSizeForTable(TableView*, int) { return BagExchangeCell::size(); }

    std::shared_ptr<BagExchangeView_ui> ui;

private:
    void getSellData();

    Value itemId_;
    // Put up over the list by MSG_BUY_CELL and taken down when getSellData() rebuilds the list.
    WaitInterface waiting_;
};

namespace {

const ScreenRows screens{
    {"BagExchangeView", creates<&BagExchangeView::create>, {"200800"}, Shown::Full},
};

}  // namespace

std::shared_ptr<BagExchangeView> BagExchangeView::create(const ItemId& itemId) {
    auto view = std::make_shared<BagExchangeView>();
    // Everything below reaches its nodes through view->ui, so a layout that can't be built ends
    // here with nullptr.
    if (!BagExchangeView_ui::create(*view)) return nullptr;
    view->itemId_ = itemId;
    view->setTitleName(getLang("165107"));
    CCLoadSprite::loadDynamicResourceByName("goods");
    const auto& ui = *view->ui;
    addWrapSprite(ui.m_bgNode, "technology_09.png", view->getContentSize().height);
    if (CCCommonUtilsForLua::isIosAndroidPad()) ui.m_bgNode->setScaleX(1.2F);
    // The item's "icon" field holds the name without its extension.
    const std::string icon = fieldOf(itemId, "icon") + ".png";
    hudParts::addScaled(*ui.node_titlePic, icon, 0.6f, {});
    return view;
}

// Rebuilds from scratch: the owned count comes first, so it is refreshed even when there are no
// entries to list.
void BagExchangeView::getSellData() {
    ui->m_tipLabel->setString(getLang("165108", ToolController::getToolInfoByIdForLua(itemId_).getCNT()));
    const Dictionary entries = ToolController::sellItems();
    if (entries.empty()) return;
    std::vector<BagExchangeCell::Row> offers;
    for (const auto& [id, entry] : entries) {
        const HostRef offer(entry);
        // "m_value_item" is the item that an offer is paid with. Opened for item 200800, the popup
        // drops an entry priced in 200801.
        if (offer.get<int>("m_value_item") != itemId_.integer()) continue;
        offers.push_back({.sellId = offer.get<std::string>("m_id"),
                          .currency = itemId_.integer(),
                          .goods = offer.get<int>("m_item_id"),
                          .price = offer.get<int>("m_value_item_num"),
                          .dailyLimit = offer.get<int>("m_buy_times_daily"),
                          .todayBuy = offer.get<int>("m_todayBuy")});
    }
    waiting_.remove();
    // The offers replace the earlier rows as a whole. They are moved into the table, so the vector
    // must not be read after this.
    ui->updateTableViewDataSource<BagExchangeCell>(ui->m_infoList, std::move(offers));
}

void BagExchangeView::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_BUY_CELL, [this] { waiting_.show(ui->m_infoList); });
    // The bag changed, or a purchase failed.
    CCSafeNotificationCenter::observe(this, {MSG_TOOL_CHANGE, MSG_REFREASH_DRAGONTOOL_DATA}, [this] { getSellData(); });
    // The observers react only to later messages, so the first fill has to be asked for here.
    getSellData();
}

void BagExchangeView::onClickChangeWay() { openDialog("ItemGetMethodView", {itemId_}); }
