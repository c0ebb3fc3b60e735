// The shop of the civilizations, which is paid with their score.
#include <algorithm>
#include <cmath>
#include <vector>

#include "CivilizationShopCell_ui.h"
#include "CivilizationShopView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/UpToDate.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/civilization/CivilizationController.h"
#include "game/civilization/CivilizationNotifications.h"
#include "game/controller/ShopItemController.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

namespace {

constexpr char kScoreIcon[] = "civilizationScoreIcon.png";

}  // namespace

class CivilizationShopCell : public Layer {
public:
    static std::shared_ptr<CivilizationShopCell> create(int) {
        auto cell = std::make_shared<CivilizationShopCell>();
        return CivilizationShopCell_ui::create(*cell) ? cell : nullptr;
    }

    void refreshCell(const ShopItemInfo& item, int);
    void onBuyButtonClick();

    std::shared_ptr<CivilizationShopCell_ui> ui;

private:
    void showGoods();
    bool showLock();
    void showSale();

    ShopItemInfo item_;
    /// How many the player may buy and can pay for.
    int most_ = 0;
};

class CivilizationShopView : public PopupBaseView {
public:
    static std::shared_ptr<CivilizationShopView> create();

    void onHelpButtonClick() { LuaController::showFAQ("45269"); }
    void onEnter() override;

    std::shared_ptr<CivilizationShopView_ui> ui;

private:
    void getDataBack();
    void showScore();
    void onBuyClicked(const Dictionary& choice);

    std::shared_ptr<ShopItemController> shop_ = std::make_shared<ShopItemController>();
};

namespace {

const ScreenRow screens[] = {{"CivilizationShopView", creates<&CivilizationShopView::create>, {}, Shown::Full}};
const ScreenRows rows(screens);

}  // namespace

std::shared_ptr<CivilizationShopView> CivilizationShopView::create() {
    auto view = std::make_shared<CivilizationShopView>();
    if (!CivilizationShopView_ui::create(*view, 1)) return nullptr;
    view->ui->m_titleTxt->setString(getLang("190368"));
    view->showScore();
    return view;
}

void CivilizationShopView::onEnter() {
    UIComponent::showPopupView(1);
    CCSafeNotificationCenter::observe(this, kCivilizationShopBuy,
                                      [this](const Value& choice) { onBuyClicked(choice.dictionary()); });
    CCSafeNotificationCenter::observe(
        this,
        {ShopItemController::m_getShopItemnotifyKey, ShopItemController::m_buyShopItemNotifyKey, kCivilizationPrestige},
        [this] { getDataBack(); });
    CCSafeNotificationCenter::observe(this, kCivilizationInfo, [this] { showScore(); });
    const auto ask = [this] {
        shop_->getSellItem("20");
        CivilizationController::getInstance().getPrestigeDonateInfo();
    };
    ask();
    followDay(this, ask);
}

void CivilizationShopView::showScore() {
    const CivilizationController& controller = CivilizationController::getInstance();
    ui->m_numLabel->setString(getLang("5530250", CC_CMDITOA(CivilizationController::getCivilizationScore())));
    ui->m_numLimitLabel->setString(getLang("5530228", CC_CMDITOA(controller.getCivilizationValueLimit()),
                                           CC_CMDITOA(controller.getCivilizationScoreLimit())));
}

void CivilizationShopView::getDataBack() {
    showScore();
    std::vector<ShopItemInfo> items = shop_->getShopItemInfo();
    std::stable_sort(items.begin(), items.end(),
                     [](const ShopItemInfo& a, const ShopItemInfo& b) { return a.m_display > b.m_display; });
    ui->updateTableViewDataSource<CivilizationShopCell>(ui->m_listTableView, std::move(items));
}

void CivilizationShopView::onBuyClicked(const Dictionary& choice) {
    if (choice.has("shopId") && choice.has("count")) shop_->buyShopItem(choice.text("shopId"), choice.integer("count"));
}

void CivilizationShopCell::refreshCell(const ShopItemInfo& item, int) {
    constexpr Color3 kPayable{255, 255, 255}, kTooDear = colors::kLacking;
    constexpr float kIcon = 40;
    item_ = item;
    showGoods();
    bool canBuy = !showLock();

    const double price = item.m_value1, score = CivilizationController::getCivilizationScore();
    const bool isLimited = item.m_buy_times_daily > 0;
    const double left = item.m_buy_times_daily - item.m_todayBuy;
    ui->m_confineLabel->setVisible(isLimited);
    ui->m_confineLabel->setString(getLang("5530251", CC_ITOA(item.m_todayBuy) + "/" + CC_ITOA(item.m_buy_times_daily)));
    if (isLimited && left <= 0) canBuy = false;

    const bool canPay = price <= score;
    ui->m_moneyLabel->setString(price > 0 ? CC_CMDITOA(price) : std::string());
    ui->m_moneyLabel->setColor(canPay ? kPayable : kTooDear);
    ui->m_buyButton->setEnabled(canBuy && canPay);
    ui->m_moneyNode->removeAllChildren();
    if (price > 0) addPicture(*ui->m_moneyNode, CCLoadSprite::createSprite(kScoreIcon), kIcon);

    most_ = 0;
    if (price > 0) {
        const double paid = std::floor(score / price);
        most_ = static_cast<int>(std::clamp(isLimited ? std::min(left, paid) : paid, 0.0, 9999999.0));
    }
    showSale();
}

void CivilizationShopCell::showGoods() {
    constexpr Size kGoods{80, 80};
    ui->m_iconNode->removeAllChildren();
    CCCommonUtilsForLua::createGoodsIcon(item_.m_item_id, ui->m_iconNode, kGoods);
    ui->m_nameLabel->setString(CCCommonUtilsForLua::getNameById(item_.m_item_id));
    ui->m_desLabel->setString(getLang(CCCommonUtilsForLua::getPropById(item_.m_item_id, "description")));
}

/// True for goods that need more prestige than the player has.
bool CivilizationShopCell::showLock() {
    const CivilizationController& controller = CivilizationController::getInstance();
    const int needed = item_.m_prestige_level.value_or(0);
    const bool isLocked = controller.getReputaTionLevelByPoint(controller.getCivilizationPrestige()) < needed;
    ui->node_unLockNode->setVisible(isLocked);
    if (isLocked) ui->m_unlockLabel->setString(getLang("5530252", controller.getCivPrestigeNameByLevel(needed)));
    return isLocked;
}

void CivilizationShopCell::showSale() {
    constexpr double kHot = 99;
    const double sale = tonumber(item_.m_sale);
    const bool isReduced = sale > 0 && sale < 10;
    ui->m_newHotNodeL->setVisible(sale == kHot || isReduced);
    ui->m_newHotSprRL->setVisible(sale == kHot);
    ui->m_newHotTxtL->setVisible(isReduced);
    ui->m_newHotTxtL->setString(CC_ITOA((10 - sale) * 10) + "%");
}

void CivilizationShopCell::onBuyButtonClick() {
    if (item_.m_item_id.empty() || most_ <= 0) return;
    openDialog("StoreBuyConfirmDialogForLua", {Dictionary{{"itemId", item_.m_item_id},
                                                          {"maxNum", most_},
                                                          {"messagePosted", std::string(kCivilizationShopBuy.text())},
                                                          {"singlePoint", item_.m_value1},
                                                          {"moneyIcon", kScoreIcon},
                                                          {"purse", CivilizationController::getCivilizationScore()},
                                                          {"id", item_.m_id}}});
}
