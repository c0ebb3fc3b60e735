// The SVIP store: lasting bonuses and goods by the level of the store from which they are sold, for store points.
#include <algorithm>
#include <array>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "VipStoreOfferCell_ui.h"
#include "VipStoreView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/LiBao/PackBanner.h"
#include "game/Vip/VipStoreController.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/utility/FoldedList.h"
#include "game/utility/ItemTip.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/ShopPurchase.h"
#include "game/utility/gameConst.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonItems.h"
#include "host/CommonText.h"
#include "host/GameClock.h"
#include "host/GameController.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/ResourceType.h"
#include "host/ToolController.h"
#include "host/UIComponent.h"

namespace {

using GoodPtr = std::shared_ptr<SellItemInfo>;

/// How far a finger may go on a row.
constexpr float kReach = 12.25F;

bool isBuff(const SellItemInfo& good) { return good.m_type2 != 0; }

/// The store level whose row a good stands in; nothing for one that isn't listed. Bonuses keep their own level, and all
/// goods that are unlocked stand together in the present one.
std::optional<int> rowOf(const SellItemInfo& good, int storeLevel) {
    const auto levels = CCCommonUtilsForLua::splitString(good.m_svip_shop_level, "|");
    double from = 0, to = 0;
    if (levels.empty() || !spellsNumber(levels[0], from)) return {};
    const int first = static_cast<int>(from);
    if (isBuff(good)) {
        const bool isListed = levels.size() == 1 && (good.m_onsale != 0 || good.m_totalBuy > 0);
        return isListed ? std::optional(first) : std::nullopt;
    }
    if (levels.size() > 1 && spellsNumber(levels[1], to) && storeLevel > to) return {};
    return std::max(first, storeLevel);
}

std::string experienceOf(const SellItemInfo& good) { return getLang("9400874") + ":" + CC_ITOA(good.m_exp); }

bool isUnlocked(const SellItemInfo& good) {
    const int level = VipStoreController::getSvipStoreLevel();
    return rowOf(good, level).value_or(level + 1) <= level;
}

ShopPurchase::Terms termsOf(const SellItemInfo& good) {
    return {good.m_value1,      int{WorldResourceType::svipPoint},
            good.getBuyCount(), static_cast<double>(VipStoreController::storePoints()),
            experienceOf(good), isBuff(good) ? "" : LibaoCommonFunc::goodsName(good.m_item_id)};
}

class ItemSellcell : public Layer {
public:
    static std::shared_ptr<ItemSellcell> create(const GoodPtr& good, ShopPurchase& purchase);

    void onGetClick() { purchase_->ask(good_->m_id, ui->m_iconNode->convertToWorldSpace({})); }

    std::shared_ptr<VipStoreOfferCell_ui> ui;

private:
    void showLimit() const;

    GoodPtr good_;
    ShopPurchase* purchase_ = nullptr;
};

std::shared_ptr<ItemSellcell> ItemSellcell::create(const GoodPtr& good, ShopPurchase& purchase) {
    constexpr float kIcon = 80, kBuff = 76, kAboveFinger = 10;
    auto cell = std::make_shared<ItemSellcell>();
    if (!VipStoreOfferCell_ui::create(*cell)) return nullptr;
    cell->good_ = good;
    cell->purchase_ = &purchase;
    const VipStoreOfferCell_ui& ui = *cell->ui;
    LibaoCommonFunc::createItemInfoShow({R_GOODS, good->m_item_id},
                                        {.iconNode = ui.m_iconNode, .iconSize = kIcon, .nameLabel = ui.m_itemName});
    if (isBuff(*good)) {
        constexpr int kOfBuffs = 5;
        ui.m_iconNode->removeAllChildren();
        addOnGround(
            *ui.m_iconNode, kOfBuffs, kIcon,
            CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(good->m_item_id), CCLoadSpriteType_RESOURCE),
            kBuff);
        ui.m_itemName->setString(LibaoCommonFunc::itemName(good->m_item_id));
    }
    ItemTip tip = goodsTip(good->m_item_id);
    tip.text += "\n" + experienceOf(*good);
    tip.reach = kReach;
    tip.above = kAboveFinger;
    setItemTip(*cell, std::move(tip));
    ui.m_expTxt->setString(experienceOf(*good));
    ui.m_itemPrice->setString(CC_ITOA_K(good->m_value1));
    cell->showLimit();
    return cell;
}

/// The button of a good whose count isn't full lives: a press says what else is lacking.
void ItemSellcell::showLimit() const {
    const bool isOpen = isUnlocked(*good_), isTotal = good_->m_buy_times > 0;
    const bool isBought = isOpen && isBuff(*good_) && good_->getBuyCount() <= 0;
    const double limit = isBuff(*good_) || !isOpen ? 0 : isTotal ? good_->m_buy_times : good_->m_buy_times_daily;
    const double bought = isTotal ? good_->m_totalBuy : good_->m_todayBuy;
    ui->m_buyCountBg->setVisible(limit > 0);
    ui->m_buyCountTxt->setVisible(limit > 0);
    ui->m_buyCountTxt->setString(CC_ITOA(bought) + "/" + CC_ITOA(limit));
    ui->m_buyTxt->setVisible(isBought);
    ui->m_btnGet->setVisible(!isBought);
    ui->m_btnGet->setEnabled(isOpen && (limit <= 0 || bought < limit));
}

class VipStoreView : public PopupBaseView {
public:
    static std::shared_ptr<VipStoreView> create();

    void onEnter() override;
    void onClickLeftBtn() { tabChanged(kBuffs); }
    void onClickRightBtn() { tabChanged(kGoods); }
    void onTequanBtnClick() { openFull("VipStoreBuffView"); }
    void onGetPointBtnClick() { openFull("UseToolView", {USE_TOOL_VIP_PIC, Dictionary(), "103002"}); }

    std::shared_ptr<VipStoreView_ui> ui;

private:
    enum Tab { kBuffs, kGoods, kTabs };
    /// What one tab lists.
    struct Shelf {
        std::map<int, std::vector<GoodPtr>> rows;  ///< by the store's level
        std::set<int> folded;
        FoldedList* list = nullptr;

        int levelOf(int row) const { return std::next(rows.begin(), row)->first; }
    };

    void addPacks();
    void addList(Tab tab);
    void refresh();
    void openRows();
    void showHeader();
    void initItemDataList();
    void tabChanged(Tab tab);
    void onTimer();

    std::array<Shelf, kTabs> shelves_;
    Tab tab_ = kBuffs;
    /// The next reset when the goods were last looked at.
    double reset_ = 0;
    std::shared_ptr<ShopPurchase> purchase_;
};

const ScreenRows screens{{"VipStoreView", creates<&VipStoreView::create>, {}, Shown::Full}};

std::shared_ptr<VipStoreView> VipStoreView::create() {
    CCLoadSprite::loadDynamicResourceByName("science");
    auto view = std::make_shared<VipStoreView>();
    if (!VipStoreView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->addChild(view->purchase_ = std::make_shared<ShopPurchase>(termsOf, MSG_VIP_STORE_CHANGE,
                                                                    &VipStoreController::takePurchase));
    view->addPacks();
    view->initItemDataList();
    view->addList(kBuffs);
    view->addList(kGoods);
    // The bonuses of the present level stand on top.
    const Shelf& buffs = view->shelves_[kBuffs];
    const auto present = buffs.rows.lower_bound(VipStoreController::getSvipStoreLevel());
    if (buffs.list) buffs.list->showGroup(static_cast<int>(std::distance(buffs.rows.begin(), present)));
    view->tabChanged(kBuffs);
    return view;
}

/// Without packs the list takes their place.
void VipStoreView::addPacks() {
    if (addPackBanner(*ui->m_adBaseNode, "50")) return;
    const float freed = ui->m_adBaseNode->getContentSize().height;
    ui->m_contentNode->setPositionY(ui->m_contentNode->getPositionY() + freed);
    for (Node* grown : {static_cast<Node*>(ui->m_downBgSpr), static_cast<Node*>(ui->m_listNode)}) {
        const Size size = grown->getContentSize();
        grown->setContentSize(size.width, size.height + freed);
    }
}

void VipStoreView::addList(Tab tab) {
    constexpr float kHeader = 53, kOffer = 110;
    Shelf& shelf = shelves_[tab];
    Node& area = *ui->m_listNode;
    const auto list = FoldedList::create(
        {.size = area.getContentSize(),
         .rowHeight = kOffer,
         .headerHeight = kHeader,
         .isTap = [](const Touch& touch,
                     const Node& header) { return touch.stayedWithin(kReach) && header.isPointInside(touch.location); },
         .groups = [&shelf] { return static_cast<int>(shelf.rows.size()); },
         .title = [&shelf](int row) { return getLang("9400879", shelf.levelOf(row)); },
         .rows = [&shelf](int row) { return static_cast<int>(shelf.rows.at(shelf.levelOf(row)).size()); },
         .isOpen = [&shelf](int row) { return !shelf.folded.contains(shelf.levelOf(row)); },
         .toggle =
             [&shelf](int row) {
                 const int level = shelf.levelOf(row);
                 if (!shelf.folded.erase(level)) shelf.folded.insert(level);
             },
         .createRow = [this, &shelf](int row, int offer) -> NodePtr {
             const auto& goods = shelf.rows.at(shelf.levelOf(row));
             return ItemSellcell::create(goods[offer], *purchase_);
         }});
    if (!list) return;
    list->setName(tab == kBuffs ? "m_buffList" : "m_goodsList");
    shelf.list = list.get();
    area.addChild(list);
}

void VipStoreView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    CCSafeNotificationCenter::observe(this, MSG_VIP_STORE_CHANGE, [this](const Value& hasRisen) {
        if (hasRisen.boolean()) openRows();
        else refresh();
    });
    CCSafeNotificationCenter::observe(this, MSG_TOOL_HOT_GET_RETURN, [this] { openRows(); });
    atExit([this] {
        GameController::removeWaitInterface();
        purchase_->closeQuestion();
    });
    scheduleInScene([this](float) { onTimer(); }, 1);
    refresh();
}

void VipStoreView::refresh() {
    showHeader();
    initItemDataList();
    for (const Shelf& shelf : shelves_) {
        if (shelf.list) shelf.list->refresh();
    }
}

void VipStoreView::openRows() {
    for (Shelf& shelf : shelves_) shelf.folded.clear();
    refresh();
}

void VipStoreView::showHeader() {
    constexpr float kGap = 5, kBeforeButton = 45, kLeast = 50, kEdges = 22;
    const auto [gained, goal] = VipStoreController::getSvipStoreExp();
    ui->m_nameTxt->setString(getLang("9400873"));
    ui->m_levelTxt->setString("LV." + CC_ITOA(VipStoreController::getSvipStoreLevel()));
    ui->m_levelTxt->setPositionX(ui->m_nameTxt->getPositionX() + ui->m_nameTxt->getContentSize().width + kGap);
    const Label& title = *ui->m_tequanBtn->getTitleLabel();
    // Its own size is the button's.
    const float text = Label::create(title.getString(), title.getFontSize())->getContentSize().width;
    ui->m_tequanBtn->setContentSize({std::max(kLeast, text) + kEdges, ui->m_tequanBtn->getContentSize().height});
    ui->m_tequanBtn->setPositionX(ui->m_levelTxt->getPositionX() + ui->m_levelTxt->getContentSize().width +
                                  kBeforeButton + ui->m_tequanBtn->getContentSize().width / 2);
    ui->m_svipPointTxt->setString(CC_CMDITOA(VipStoreController::storePoints()));
    ui->m_upDesTxt->setString(getLang("9400874") + CC_ITOA(gained) + "/" + CC_ITOA(goal));
    ui->m_barSpr->setPercentage(
        goal > 0 ? std::min(100.0F, 100.0F * static_cast<float>(gained) / static_cast<float>(goal)) : 0);
}

void VipStoreView::initItemDataList() {
    const int level = VipStoreController::getSvipStoreLevel();
    for (Shelf& shelf : shelves_) shelf.rows.clear();
    for (const GoodPtr& good : ToolController::getSellItemsByScaleType(VipStoreController::kSaleType)) {
        if (const auto row = rowOf(*good, level)) shelves_[isBuff(*good) ? kBuffs : kGoods].rows[*row].push_back(good);
    }
}

void VipStoreView::tabChanged(Tab tab) {
    tab_ = tab;
    ui->m_leftBtn->setEnabled(tab != kBuffs);
    ui->m_rightBtn->setEnabled(tab != kGoods);
    for (int each = 0; each < kTabs; ++each) {
        if (FoldedList* list = shelves_[each].list) list->setVisible(each == tab);
    }
    onTimer();
}

void VipStoreView::onTimer() {
    const double reset = GlobalDataCtr::getTomorrowTime(), left = reset - getTimeStamp();
    // The catalogue begins the day's counts anew by itself.
    if (tab_ == kGoods) {
        const double former = std::exchange(reset_, reset);
        if (former > 0 && reset > former) openRows();
    }
    ui->m_timeSign->setVisible(tab_ == kGoods);
    ui->m_timeTxt->setString(tab_ == kBuffs ? getLang("9400927") : getLang("102164") + ":" + format_time(left));
}

}  // namespace
