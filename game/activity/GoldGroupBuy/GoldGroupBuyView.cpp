// The group purchase for gold: an event whose goods become cheaper for everybody the more of them are bought.
#include <array>
#include <string>
#include <vector>

#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "GoldGroupBuyCell_ui.h"
#include "GoldGroupBuyView_ui.h"
#include "game/activity/GoldGroupBuy/GoldGroupBuyConfirmDialog.h"
#include "game/activity/GoldGroupBuy/GoldGroupBuyController.h"
#include "game/controller/ActivityController.h"
#include "game/controller/ShopItemController.h"
#include "game/utility/EventPictures.h"
#include "game/utility/EventTime.h"
#include "game/utility/ItemTip.h"
#include "game/utility/LibaoCommonFunc.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/UIComponent.h"
#include "host/YesNoDialog.h"

namespace {

constexpr char kEvent[] = "57186";
// The kind of goods that onEnter asks the shop for.
constexpr char kSaleType[] = "19";

using Coupons = std::optional<std::vector<GoldGroupBuyController::Coupon>>;
using Tier = GoldGroupBuyController::Tier;

/// How much of the bar is full: a quarter from each tier to the next.
double progressOf(const std::vector<Tier>& tiers, double count) {
    constexpr double kParts = 4;
    double progress = 0;
    // Stops at the first tier not yet reached; below the lowest one the bar is empty. With tiers
    // at 0, 100, 200, 400 and 800, a count of 150 gives 1 for the tier at 100 and a half for the
    // way to 200, and 1.5 of 4 parts is 0.375.
    for (std::size_t i = 0; i < tiers.size() && count >= tiers[i].count; ++i) {
        progress = static_cast<double>(i);
        // Here the count lies at or above this tier and below the next, so the difference divided
        // by is above 0 even if other tiers share a count.
        if (i + 1 < tiers.size() && count < tiers[i + 1].count)
            progress += (count - tiers[i].count) / (tiers[i + 1].count - tiers[i].count);
    }
    return progress / kParts;
}

// Named ahead because the rows and cells point back to the view, whose own code in turn uses the
// cells.
class GoldGroupBuyView;

struct Row {
    ShopItemInfo data;
    // Without a value when the game has no coupons at all, and empty when the player has none;
    // showLimits tells the two apart.
    Coupons couponData;
    GoldGroupBuyView* view;
};

class GoldGroupBuyCell : public Layer {
public:
    void refreshCell(const Row& row);
    void onDesOkButtonClick();

    std::shared_ptr<GoldGroupBuyCell_ui> ui;

private:
    void showLimits(const ShopItemInfo& good, const Coupons& coupons);
    void showTiers(const ShopItemInfo& good);
    void showPrice(const ShopItemInfo& good);

    // Only the id goes back to the view at a tap. ask then looks the good up again, as the data
    // drawn here may be out of date.
    std::string shopId_;
    GoldGroupBuyView* view_ = nullptr;
};

class GoldGroupBuyView : public PopupBaseView {
public:
    static std::shared_ptr<GoldGroupBuyView> create();

    void onEnter() override;
    bool onTouchBegan(float, float) override { return true; }
    void onClickRecord();
    void ask(const std::string& shopId);

    std::shared_ptr<GoldGroupBuyView_ui> ui;

private:
    void update() const;
    void getDataBack();
    void buyConfirm(const std::string& shopId, int count, const std::string& coupon);

    // Shared, because the callback that ask gives to the dialog holds on to it as well.
    std::shared_ptr<ShopItemController> shop_ = std::make_shared<ShopItemController>();
};

const ScreenRows screens{{"GoldGroupBuyView",
                          creates<&GoldGroupBuyView::create>,
                          {},
                          Shown::Full,
                          "left open: the event's clock stays at zero, and whoever buys is told that it is over"}};

void GoldGroupBuyCell::refreshCell(const Row& row) {
    constexpr float kIcon = 70;
    shopId_ = row.data.m_id;
    view_ = row.view;
    LibaoCommonFunc::createItemInfoShow({R_GOODS, row.data.m_item_id}, {.iconNode = ui->m_iconNode, .iconSize = kIcon});
    setItemTip(*ui->m_iconBg, goodsTip(row.data.m_item_id));
    showLimits(row.data, row.couponData);
    showTiers(row.data);
    showPrice(row.data);
}

void GoldGroupBuyCell::showLimits(const ShopItemInfo& good, const Coupons& coupons) {
    // The count of today's purchases makes sense only with a daily limit above 0; otherwise
    // another text takes its place.
    ui->m_desLbl->setString(good.m_buy_times_daily > 0 ? getLang("169746", good.m_todayBuy, good.m_buy_times_daily)
                                                       : getLang("180065", ""));
    ui->m_desLbl2->setVisible(coupons.has_value());
    if (coupons) ui->m_desLbl2->setString(getLang(coupons->empty() ? "9440012" : "9440011"));
    // The same condition that ask checks again after the tap.
    ui->m_desOkButton->setEnabled(good.getBuyCount() >= 1);
}

void GoldGroupBuyCell::showTiers(const ShopItemInfo& good) {
    constexpr Color3 kReached{245, 228, 158}, kAhead{127, 127, 127};
    // Five pairs of labels, matching the five tiers at which tiersOf stops.
    const std::array rates{ui->m_upLabel1, ui->m_upLabel2, ui->m_upLabel3, ui->m_upLabel4, ui->m_upLabel5};
    const std::array counts{ui->m_downLabel1, ui->m_downLabel2, ui->m_downLabel3, ui->m_downLabel4, ui->m_downLabel5};
    const std::vector<Tier> tiers = GoldGroupBuyController::tiersOf(good);
    const double bought = good.m_now_upperlimit.value_or(0);
    for (std::size_t i = 0; i < rates.size(); ++i) {
        // A good with fewer tiers gets zeros in the labels left over, which are then hidden.
        // Visibility and colour are set both ways each time, so nothing remains from a row shown
        // before.
        const Tier tier = i < tiers.size() ? tiers[i] : Tier();
        rates[i]->setString("-" + CC_ITOA(tier.rate) + "%");
        counts[i]->setString(CC_ITOA(tier.count));
        for (Label* label : {rates[i], counts[i]}) {
            label->setVisible(i < tiers.size());
            label->setColor(bought >= tier.count ? kReached : kAhead);
        }
    }
    ui->m_progessSprite->setScaleX(static_cast<float>(progressOf(tiers, bought)));
}

void GoldGroupBuyCell::showPrice(const ShopItemInfo& good) {
    // The price of a single piece with the tier reached so far. A coupon is not counted in, as it
    // is chosen only in the dialog.
    ui->m_goldNum->setString(CC_ITOA(GoldGroupBuyController::priceOf(good, 1)));
    ui->m_btnLabel->setString(CC_ITOA(good.m_value1));
    strikeOut(*ui->m_lineSprite, *ui->m_btnLabel);
}

void GoldGroupBuyCell::onDesOkButtonClick() { view_->ask(shopId_); }

std::shared_ptr<GoldGroupBuyView> GoldGroupBuyView::create() {
    auto view = std::make_shared<GoldGroupBuyView>();
    if (!GoldGroupBuyView_ui::create(*view, ViewType::Shop)) return nullptr;
    view->ui->m_desLabel->setString(getLang("9440281"));
    // The advert is left out when the event is not known; the goods are listed all the same.
    if (const ActivityEventObj event = ActivityController::getActObj(kEvent))
        eventPictures::showAdvert(*view->ui->m_picNode, event);
    return view;
}

void GoldGroupBuyView::onEnter() {
    setTitleName(getLang("9440009"));
    UIComponent::showPopupView(HudMode::Shop);
    // Set up before getSellItem, so that its answer is heard. A purchase comes back the same way
    // and redraws limits, tiers and prices.
    CCSafeNotificationCenter::observe(
        this, {ShopItemController::m_getShopItemnotifyKey, ShopItemController::m_buyShopItemNotifyKey},
        [this] { getDataBack(); });
    shop_->getSellItem(kSaleType);
    scheduleInScene([this](float) { update(); }, 1);
    // The timer first fires after a second; this call fills in the remaining time at once.
    update();
}

void GoldGroupBuyView::update() const {
    if (const ActivityEventObj event = ActivityController::getActObj(kEvent))
        ui->m_timeLabel->setString(format_time(event.endTime() - getWorldTime()));
}

void GoldGroupBuyView::getDataBack() {
    // Read once for all rows, and again with each notice, since a purchase may have used a coupon
    // up.
    const Coupons coupons = GoldGroupBuyController::getCouponData();
    std::vector<Row> rows;
    for (const ShopItemInfo& good : shop_->getShopItemInfo()) rows.push_back({good, coupons, this});
    ui->updateTableViewDataSource<GoldGroupBuyCell>(ui->m_listTableView, std::move(rows));
}

void GoldGroupBuyView::onClickRecord() {
    const auto info = GoldGroupBuyController::getLevelDayInfo();
    YesNoDialog::show(getLang("9440010", info.m_showLevel, info.m_showDay));
}

void GoldGroupBuyView::ask(const std::string& shopId) {
    // The pointer leads into the shop's own list, so it is used only within this call; the
    // callback below keeps a copy of the good.
    const ShopItemInfo* offered = shop_->find(shopId);
    // The list may have changed between drawing and tapping: a good that is gone or sold out opens
    // no dialog.
    if (!offered || offered->getBuyCount() < 1) return;
    // Whether one that has gone from the list is still sold is for the server to say.
    const auto good = [shop = shop_, shopId, last = *offered] {
        // Looks into the shop's list as it is at the time of the call, which is how a new price
        // reaches the dialog's last check.
        const ShopItemInfo* found = shop->find(shopId);
        return found ? *found : last;
    };
    PopupViewController::addPopupView(createGoldGroupBuyConfirmDialog(
        {good, GoldGroupBuyController::getCouponData().value_or(std::vector<GoldGroupBuyController::Coupon>()),
         tied(this, [this](const std::string& id, int count, const std::string& coupon) {
             buyConfirm(id, count, coupon);
         })}));
}

void GoldGroupBuyView::buyConfirm(const std::string& shopId, int count, const std::string& coupon) {
    // The event can run out while the dialog stands open, so its end is checked once more right
    // before the order. In that case a hint appears and nothing is sent.
    if (hasEnded(ActivityController::getActObj(kEvent))) return LuaController::flyHint("", "", getLang("105801"));
    // The coupon's field is added only when one was chosen.
    shop_->buyShopItem(shopId, count, coupon.empty() ? Dictionary() : Dictionary{{"discountItem", coupon}});
}

}  // namespace
