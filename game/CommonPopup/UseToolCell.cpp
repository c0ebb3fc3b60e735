/*
 * Fills one row of a tool list and carries out its two buttons. setData keeps the row, shows "use"
 * for a held item and "buy" for one that isn't, and notes the price shown. A press on "buy" leads,
 * by the kind of use, to a question about gold, a count picker or straight to the purchase, whose
 * callback then uses what was bought. waiting_ spans these requests: it blocks both buttons and
 * ends with a refill, a bag or shop notification, or the cell's exit.
 */
#include "game/CommonPopup/UseToolCell.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/UnderFinger.h"
#include "game/utility/gameConst.h"
#include "host/AllianceDailyController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"
#include "host/SacrificeInfo.h"
#include "host/VipUtil.h"
#include "host/WorldMapView.h"
#include "host/YesNoDialog.h"

namespace {

constexpr std::string_view kViewName = "UseToolView";
constexpr int kStaminaPotion = 200380;
constexpr int kDailyStaminaOffer = 1000086;

bool isSvipFull() { return GlobalData::playerInfo().SVIPPoint() >= VipUtil::getMaxSpoint(); }

/// Some VIP items are bought a few at a time: their "para1" says how many.
bool isLimited(int itemId) { return (itemId >= 200700 && itemId <= 200707) || (itemId >= 200710 && itemId <= 200719); }

bool isBoughtUnasked(ToolUse use) { return use == ToolUse::Stamina || use == ToolUse::MateBox; }

}  // namespace

void UseToolCell::setData(const Row& data) {
    waiting_.remove();
    // Read before row_ is overwritten and the buttons are redrawn; later both would describe the
    // new state.
    const bool wasHeld = row_.itemId == data.itemId && ui->m_useBtn->isVisible();
    row_ = data;
    // Nonzero marks an item sold through a shop offer, with the offer's price and daily count
    // instead of the item's own.
    shopId_ = data.itemId == DAILY_STAMINA_ITEM ? kDailyStaminaOffer : 0;
    offer_ = nullptr;
    const ToolInfo info = tool();
    price_ = info.price();

    const ItemRow row(*ui);
    row.show(info);
    if (info.getCNT() > 0) row.offerUse();
    else row.offerBuy();
    // Must follow the choice above, because a wish shows "use" even when no item is held.
    if (data.type == ToolUse::Wish) showWish();
    if (shopId_ && info.getCNT() == 0) showShopItem();
    // The last one is used: a second press on "use" doesn't buy another unasked.
    if (wasHeld && isBoughtUnasked(data.type)) underFinger::changedByItself(*ui->m_buyBtn);
}

void UseToolCell::onEnter() {
    // A refused purchase brings nothing but these: the bag tells of its item, the shop of its offers.
    CCSafeNotificationCenter::observe(this, MSG_REFREASH_TOOL_DATA, [this](const Value& item) {
        // The bag reports changes of other items too, and those must not end this row's wait.
        if (item.integer() == row_.itemId) waiting_.remove();
    });
    CCSafeNotificationCenter::observe(this, MSG_REFREASH_DRAGONTOOL_DATA, [this] {
        // This notice is read without an item id, so a row without a shop offer ignores it.
        if (shopId_) waiting_.remove();
    });
}

void UseToolCell::showWish() const {
    // The same three conditions as in wish(). Grey is just a look here: the press still arrives,
    // and wish() tells which condition failed.
    const bool isAllowed =
        tool().getCNT() > 0 && GlobalData::sacrificeInfo().canPray() && GlobalData::cntforsacrifice() > 0;
    ItemRow(*ui).offerUse();
    ui->m_desLabel->setString(getLang("104542"));
    CCCommonUtilsForLua::setButtonSprite(ui->m_useBtn, isAllowed ? "btn_yellow.png" : "Btn_grey.png");
}

void UseToolCell::showShopItem() {
    offer_ = ToolController::getShopItemData(shopId_);
    if (!offer_) {
        ItemRow(*ui).offerNothing();
        ui->m_numLabel->setString(0);
        return;
    }
    // Replaces the item's own price, so that costsMore() later compares the offer with the number
    // the player saw.
    price_ = offer_->m_price;
    ui->m_numLabel->setString(CC_ITOA(offer_->m_todayBuy) + "/" + CC_ITOA(offer_->m_buy_times_daily));
    ui->m_inBtnGoldNum->setString(CC_ITOA(price_));
    ui->m_buyBtn->setEnabled(offer_->getBuyCount() > 0);
}

void UseToolCell::onClickUseBtn() {
    if (!waiting_) use(row_);
}

void UseToolCell::use(const Row& row) {
    // A purchase may finish after the cell has left the screen; the item is then bought but not
    // used from here.
    if (!isRunning()) return;
    waiting_.remove();
    const int id = row.itemId;
    Dictionary dict = row.dict;
    dict.set("goodsId", ToolController::getToolInfoByIdForLua(id).uuid());
    switch (row.type) {
        case ToolUse::CityMove:
        case ToolUse::MarchCancel:
        case ToolUse::MarchCancelRally:
            if (row.type == ToolUse::CityMove) WorldMapView::afterCityMove(dict);
            else WorldMapView::afterMarchCancel(dict);
            ToolController::useTool(id);
            PopupViewController::goBackPopupView();
            break;
        case ToolUse::ChangeName: ToolController::useItemChnageName(id, dict.text("nickName")); break;
        case ToolUse::ChangePic:
            ToolController::useItemChnagePic(id, dict.text("pic"));
            PopupViewController::goBackPopupView();
            break;
        case ToolUse::VipPic:
            useHeld(row, isFunOpenByKey("svip_shop") && GlobalData::playerInfo().svipShopLevel() > 0 ? "27" : "0");
            break;
        case ToolUse::VipActivity:
        case ToolUse::Lottery1:
        case ToolUse::Lottery2: useHeld(row); break;
        case ToolUse::Stamina:
            // Five potions open the picker, five of another stamina item use one at once, and a
            // last one of either kind goes through useAndWait.
            if (id == kStaminaPotion || ToolController::getToolInfoByIdForLua(id).getCNT() == 1) useHeld(row);
            else ToolController::useTool(id, 1);
            break;
        case ToolUse::MateBox: useAndWait(row); break;
        case ToolUse::AllianceDailySend:
        case ToolUse::AllianceDailyRefresh: ToolController::useTool(id, 1); break;
        case ToolUse::Wish: wish(); break;
        case ToolUse::Unknown: break;
    }
}

void UseToolCell::useAndWait(const Row& row) {
    waiting_.show(row.listNode);
    // The wait goes up before the request. If useTool returns false, it is taken down here at
    // once.
    if (!ToolController::useTool(row.itemId, 1)) waiting_.remove();
}

void UseToolCell::useHeld(const Row& row, std::string_view opFrom) {
    if (ToolController::getToolInfoByIdForLua(row.itemId).getCNT() == 1) useAndWait(row);
    else openHostCountPicker(row.itemId, opFrom);
}

void UseToolCell::wish() {
    if (tool().getCNT() <= 0) CCCommonUtilsForLua::flyHint(getLang("104541"));
    else if (!GlobalData::sacrificeInfo().canPray()) CCCommonUtilsForLua::flyHint(getLang("104929"));
    else if (GlobalData::cntforsacrifice() <= 0) CCCommonUtilsForLua::flyHint(getLang("104543"));
    else openHostCountPicker(row_.itemId);
}

void UseToolCell::onClickBuyBtn() {
    // A press during a pending purchase or use would otherwise send a second one.
    if (waiting_) return;
    // One was bought since the row was filled, and couldn't be used.
    if (tool().getCNT() > 0) return setData(Row(row_));
    // Kinds with their own case ask first. The default group buys on the press itself, which is
    // why it checks the price beforehand.
    switch (row_.type) {
        case ToolUse::VipPic:
            if (!isFunOpenByKey("svip_shop") && VipUtil::isSvipPointId(row_.itemId) && isSvipFull()) {
                YesNoDialog::show(getLang("103105"));
                return;
            }
            askCount();
            break;
        case ToolUse::Lottery1:
        case ToolUse::Lottery2: askCount(); break;
        case ToolUse::AllianceDailySend:
            if (AllianceDailyController::itemPublishUseCount() >= AllianceDailyController::maxPublishItemUseCount()) {
                YesNoDialog::show(getLang("134033"));
                return;
            }
            askGold();
            break;
        case ToolUse::MarchCancel:
        case ToolUse::MarchCancelRally:
        case ToolUse::VipActivity:
        case ToolUse::AllianceDailyRefresh: askGold(); break;
        default:
            // A refill shows the new price, and the player has to press again to accept it. The
            // copy keeps setData from reading the very row_ it overwrites.
            if (costsMore()) setData(Row(row_));
            else buy(row_);
            break;
    }
}

bool UseToolCell::costsMore() const {
    const auto offer = shopId_ ? ToolController::getShopItemData(shopId_) : nullptr;
    // Just a rise counts: with 100 shown, a price of 120 stops the purchase, while 100 or 80 lets
    // it pass.
    return (offer ? offer->m_price : tool().price()) > price_;
}

void UseToolCell::askGold() {
    // The price is looked up again by id, and the row is captured by value, so a refilled cell
    // can't change what is being paid for.
    askToPay(this, {.text = getLang("104919"),
                    .button = getLang("104906"),
                    .price = [id = row_.itemId] { return ToolController::getToolInfoByIdForLua(id).price(); },
                    .pay = [cell = ref(this), row = row_](int) { cell->buy(row); }});
}

void UseToolCell::askCount() {
    const ToolInfo info = tool();
    int most = affordable(GlobalData::playerInfo().gold(), info.price());
    // The points still missing cap the count, except when the shop is open and the SVIP points are
    // full.
    if (row_.type == ToolUse::VipPic && !(isFunOpenByKey("svip_shop") && isSvipFull()))
        most = std::min(most, mostVipItems(info));
    if (isLimited(row_.itemId)) {
        // The smallest cap wins: if gold allows 10, the points 4 and "para1" 3, the player may
        // pick up to 3. A "para1" of zero sets no cap.
        const int limit = Value(fieldOf(row_.itemId, "para1")).integer();
        if (limit > 0) most = std::min(most, limit);
    }
    askToBuy(info, ui->m_picNode, most, [cell = ref(this), row = row_](int count) { cell->buySeveral(row, count); });
}

int UseToolCell::mostVipItems(const ToolInfo& info) const {
    const PlayerInfo player = GlobalData::playerInfo();
    const double missing = VipUtil::isVipPointId(row_.itemId) ? VipUtil::getMaxPoint() - player.vipPoints()
                                                              : VipUtil::getMaxSpoint() - player.SVIPPoint();
    const double points = tonumber(info.getPara());
    // Rounded up so that the last item may overshoot: 250 missing at 100 each gives 3. Full points
    // still give 1, and items without points give 1 without a division by zero.
    return points > 0 ? std::max(1, Value(std::ceil(missing / points)).integer()) : 1;
}

void UseToolCell::buy(const Row& row) {
    const auto done = tied(this, [this, row] { use(row); });
    // Goes by the row passed in and not by shopId_, which belongs to whatever the cell shows now.
    const auto offer = row.itemId == DAILY_STAMINA_ITEM ? ToolController::getShopItemData(kDailyStaminaOffer) : nullptr;
    // No wait is put up off screen, because use() would return there before removing it.
    if (isRunning()) waiting_.show(row.listNode);
    if (offer) ToolController::shopBuyTool(kDailyStaminaOffer, 1, Value(offer->m_price).integer(), done);
    else ToolController::buyTool(row.itemId, 1, done, kViewName);
}

void UseToolCell::buySeveral(const Row& row, int count) {
    if (isRunning()) waiting_.show(row.listNode);
    const auto use = [this, row, count] {
        if (!isRunning()) return;
        waiting_.remove();
        // The purchase's wait has ended; a new one covers the use, if useTool accepted it.
        if (ToolController::useTool(row.itemId, count)) waiting_.show(row.listNode);
    };
    ToolController::buyTool(row.itemId, count, tied(this, use), kViewName);
    CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK_WITHOUT_TWEEN);
}
