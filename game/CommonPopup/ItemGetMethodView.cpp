// Where to get more of an item: gift packs that hold it, and the ways to earn, buy, make or use it.
#include <string>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "ItemGetMethodView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/CommonPopup/ItemGetMethodCell.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/StackedRows.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/ItemId.h"
#include "host/Notification.h"
#include "host/Notifications.h"

class ItemGetMethodView : public PanelPopup {
public:
    /// Nothing for an item that no way is known for. `param` is handed to the jumps, such as the hero whose fragments
    /// are bought; a dragon's own screen ("DragonInfo_New") stays open behind most of them.
    static std::shared_ptr<ItemGetMethodView> create(const ItemId& itemId, const Value& param = {},
                                                     const std::string& fromView = {});

    void onEnter() override;

    std::shared_ptr<ItemGetMethodView_ui> ui;

protected:
    void touchedOutside() override;

private:
    void refreshView();
    /// The gift packs of that place; false when there are none.
    bool showPacks(const std::string& showType);
    void arrange(bool hasPacks);

    /// Ids of the ways, in their order.
    std::vector<std::string> ways_;
    /// Where the gift packs that hold the item are sold.
    std::string showType_;
    Value param_;
    std::string fromView_;
};

namespace {

constexpr int kSheets = 101;
constexpr Notification kUseRefresh{"ItemGetMethodView_use_refresh"};

// Together these show most kinds of ways.
const ScreenRows screens{
    {"ItemGetMethodView", creates<&ItemGetMethodView::create>, {"200201"}, Shown::Dialog},
    {"ItemGetMethodView.city", creates<&ItemGetMethodView::create>, {"211508"}},
    {"ItemGetMethodView.hero", creates<&ItemGetMethodView::create>, {"200600", 1001}},
    {"ItemGetMethodView.alliance", creates<&ItemGetMethodView::create>, {"200052"}},
    {"ItemGetMethodView.dragon", creates<&ItemGetMethodView::create>, {"200710", Value(), "DragonInfo_New"}},
    {"ItemGetMethodView.civilization", creates<&ItemGetMethodView::create>, {"200800"}},
    {"ItemGetMethodView.stamina", creates<&ItemGetMethodView::create>, {"200380"}},
};

/// What is told about an item's family; the last one that lists it counts. A part of a listed id is enough.
Dictionary familyOf(const std::string& itemId) {
    Dictionary found;
    if (itemId.empty()) return found;
    for (const auto& [id, family] : getGroupByKey("staff_get").records()) {
        if (family.text("item_id").find(itemId) != std::string::npos) found = family;
    }
    return found;
}

}  // namespace

std::shared_ptr<ItemGetMethodView> ItemGetMethodView::create(const ItemId& itemId, const Value& param,
                                                             const std::string& fromView) {
    const Dictionary family = familyOf(itemId.text());
    if (family.empty() || getGroupByKey("staff_get_method").empty()) return nullptr;
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    auto view = std::make_shared<ItemGetMethodView>();
    if (!ItemGetMethodView_ui::create(*view)) return nullptr;
    view->param_ = param;
    view->fromView_ = fromView;
    view->ways_ = splitString(family.text("method"), "|");
    const auto& ui = *view->ui;
    ui.m_titleTxt->setString(getLang("164951"));
    ui.m_descTxt->setString(getLang(family.text("desc")));
    view->refreshView();
    view->arrange(!view->showType_.empty() && view->showPacks(view->showType_));
    view->watchOutside(ui.m_touchNode);
    packs().markViewNeedDel(view);
    return view;
}

void ItemGetMethodView::refreshView() {
    const Dictionary known = getGroupByKey("staff_get_method");
    std::vector<NodePtr> cells;
    for (const std::string& id : ways_) {
        const Dictionary way = known.dictionary(id);
        const auto type = static_cast<ItemGetType>(way.integer("type", -1));
        if (way.empty() || (type == ItemGetType::HeroGetRolate && !isFunOpenByKey("hero_roulette"))) continue;
        if (type == ItemGetType::GoldExchange && !way.text("para1").empty()) {
            showType_ = way.text("para1");
        } else if (auto cell = ItemGetMethodCell::create(way, param_, fromView_)) {
            cells.push_back(std::move(cell));
        }
    }
    stackRows(*ui->m_infoList, cells);
    ui->m_infoList->setDragEnabled(ui->m_infoList->getScrollSize().height >= ui->m_infoList->getViewSize().height);
}

bool ItemGetMethodView::showPacks(const std::string& showType) {
    constexpr float kScale = 0.77F;
    constexpr int kFirstButtons = 120;
    constexpr int kSecondButtons = 75;
    if (!packs().checkHasGoldItemByShowType(showType)) return false;
    const NodePtr offer =
        Screens::getInstance().create("LuaGoldExchangeAdView", {showType, false, kFirstButtons, kSecondButtons});
    if (!offer) return false;
    offer->setScale(kScale);
    ui->m_advNode->addChild(offer);
    packs().setIsNeedRemoveMarkView(true);
    return true;
}

void ItemGetMethodView::arrange(bool hasPacks) {
    constexpr float kPacks = 456;
    constexpr float kMargin = 10;
    const bool hasWays = !ui->m_infoList->getContainer()->getChildren().empty();
    ui->m_middleNode->setVisible(hasPacks);
    ui->m_bottomNode->setPositionY(ui->m_middleNode->getPositionY() - (hasPacks ? kPacks : 0));
    ui->m_lineL2Node->setVisible(hasWays);
    ui->m_lineR2Node->setVisible(hasWays);
    const float height =
        kMargin - ui->m_bottomNode->getPositionY() + (hasWays ? ui->m_infoList->getViewSize().height : 0);
    for (Node* panel : {static_cast<Node*>(ui->m_bgSpr), ui->m_touchNode}) {
        panel->setContentSize({panel->getContentSize().width, height});
    }
    ui->m_baseNode->setPositionY((getContentSize().height + height) / 2);
}

void ItemGetMethodView::onEnter() {
    CCSafeNotificationCenter::observe(this, {kUseRefresh, MSG_REFREASH_TOOL_DATA}, [this] { refreshView(); });
}

/// Leaving without going on to a shop: a purchase closes all popups again, not only the marked ones.
void ItemGetMethodView::touchedOutside() {
    closeSelf();
    packs().setIsNeedRemoveMarkView(false);
}
