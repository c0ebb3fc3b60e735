#include "game/CommonPopup/UseToolCell.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/utility/gameConst.h"
#include "host/AllianceDailyController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/MarchInfo.h"
#include "host/Notifications.h"
#include "host/OnItsWay.h"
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

void hint(std::string_view textId) { CCCommonUtilsForLua::flyHint(getLang(textId)); }

bool isSvipFull() { return GlobalData::playerInfo().SVIPPoint() >= VipUtil::getMaxSpoint(); }

/// Some VIP items are bought a few at a time: their "para1" says how many.
bool isLimited(int itemId) { return (itemId >= 200700 && itemId <= 200707) || (itemId >= 200710 && itemId <= 200719); }

/// A march that is home, or on its way there, has nothing to be called back from: the player is told.
bool canServe(const UseToolCell::Row& row) {
    if (row.type != ToolUse::MarchCancel) return true;
    const MarchInfo march = MarchInfo::getWorldMarchInfoByUuid(row.dict.text("marchId"));
    if (march && march.stateType() != StateReturn) return true;
    hint("march_is_coming_home");
    return false;
}

/// One at once, several through the host's picker.
bool useHeld(int itemId, std::string_view opFrom = "0") {
    if (ToolController::getToolInfoByIdForLua(itemId).getCNT() == 1) return ToolController::useTool(itemId, 1);
    openHostCountPicker(itemId, opFrom);
    return false;
}

/// The list has served its purpose then.
bool closesWithUse(ToolUse use) {
    return use == ToolUse::CityMove || use == ToolUse::MarchCancel || use == ToolUse::MarchCancelRally ||
           use == ToolUse::ChangePic;
}

/// Uses what is held for the purpose of the list; needs no list. False when nothing was sent.
bool useAs(const UseToolCell::Row& row) {
    if (!canServe(row)) return false;
    const int id = row.itemId;
    Dictionary dict = row.dict.copy();
    dict.set("goodsId", ToolController::getToolInfoByIdForLua(id).uuid());
    switch (row.type) {
        case ToolUse::CityMove:
        case ToolUse::MarchCancel:
        case ToolUse::MarchCancelRally:
            if (!OnItsWay::beginItem(id)) return false;
            if (row.type == ToolUse::CityMove) WorldMapView::afterCityMove(dict);
            else WorldMapView::afterMarchCancel(dict);
            ToolController::useTool(id);
            return true;
        case ToolUse::ChangeName: {
            // Without a new name the item would be gone for nothing.
            const std::string name = dict.text("nickName");
            if (name.empty() || name == GlobalData::playerInfo().name() || !OnItsWay::beginItem(id)) return false;
            ToolController::useItemChnageName(id, name);
            return true;
        }
        case ToolUse::ChangePic: {
            const std::string picture = dict.text("pic");
            if (picture.empty() || !OnItsWay::beginItem(id)) return false;
            ToolController::useItemChnagePic(id, picture);
            return true;
        }
        case ToolUse::VipPic:
            return useHeld(id,
                           isFunOpenByKey("svip_shop") && GlobalData::playerInfo().svipShopLevel() > 0 ? "27" : "0");
        case ToolUse::VipActivity:
        case ToolUse::Lottery1:
        case ToolUse::Lottery2: return useHeld(id);
        case ToolUse::MateBox:
        case ToolUse::AllianceDailySend:
        case ToolUse::AllianceDailyRefresh: return ToolController::useTool(id, 1);
        case ToolUse::Stamina: return id == kStaminaPotion ? useHeld(id) : ToolController::useTool(id, 1);
        case ToolUse::Wish:
        case ToolUse::Unknown: return false;
    }
    return false;
}

}  // namespace

std::shared_ptr<UseToolCell> UseToolCell::create(int) {
    auto cell = std::make_shared<UseToolCell>();
    return UseToolCell_lua_ui::create(*cell) ? cell : nullptr;
}

void UseToolCell::setData(const Row& data) {
    waiting_.remove();
    row_ = data;
    shopId_ = data.itemId == DAILY_STAMINA_ITEM ? kDailyStaminaOffer : 0;
    offer_ = nullptr;
    const ToolInfo info = tool();
    price_ = info.price();

    const ItemRow row(*ui);
    row.show(info);
    if (info.getCNT() > 0) row.offerUse();
    else row.offerBuy();
    if (data.type == ToolUse::Wish) showWish();
    if (shopId_ && info.getCNT() == 0) showShopItem();
}

void UseToolCell::showWish() const {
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
    price_ = offer_->m_price;
    ui->m_numLabel->setString(CC_ITOA(offer_->m_todayBuy) + "/" + CC_ITOA(offer_->m_buy_times_daily));
    ui->m_inBtnGoldNum->setString(CC_ITOA(price_));
    ui->m_buyBtn->setEnabled(offer_->getBuyCount() > 0);
}

void UseToolCell::onClickUseBtn() {
    if (waiting_) return;
    if (row_.type == ToolUse::Wish) wish();
    else use(row_);
}

void UseToolCell::use(const Row& row) {
    const bool closes = closesWithUse(row.type);
    if (!closes) waiting_.show(row.listNode);
    const bool isSent = useAs(row);
    if (isSent && closes) PopupViewController::goBackPopupView();
    if (!isSent) waiting_.remove();
}

void UseToolCell::wish() {
    if (tool().getCNT() <= 0) hint("104541");
    else if (!GlobalData::sacrificeInfo().canPray()) hint("104929");
    else if (GlobalData::cntforsacrifice() <= 0) hint("104543");
    else openHostCountPicker(row_.itemId);
}

void UseToolCell::onClickBuyBtn() {
    if (waiting_ || !canServe(row_)) return;
    if (hasNewPrice()) {
        setData(Row(row_));
        return;
    }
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
        default: buy(row_); break;
    }
}

bool UseToolCell::hasNewPrice() const {
    const auto offer = shopId_ ? ToolController::getShopItemData(shopId_) : nullptr;
    return (offer ? offer->m_price : tool().price()) != price_;
}

void UseToolCell::askGold() {
    askToPay(this, {.text = getLang("104919"),
                    .button = getLang("104906"),
                    .price = [id = row_.itemId] { return ToolController::getToolInfoByIdForLua(id).price(); },
                    .holds = [row = row_] { return canServe(row); },
                    .pay = [cell = ref(this), row = row_](int) { cell->buy(row); }});
}

void UseToolCell::askCount() {
    const ToolInfo info = tool();
    int most = affordable(GlobalData::playerInfo().gold(), info.price());
    if (row_.type == ToolUse::VipPic && !(isFunOpenByKey("svip_shop") && isSvipFull()))
        most = std::min(most, mostVipItems(info));
    if (isLimited(row_.itemId)) {
        const int limit = Value(CCCommonUtilsForLua::getPropById(row_.itemId, "para1")).integer();
        if (limit > 0) most = std::min(most, limit);
    }
    askToBuy(info, ui->m_picNode, most, [cell = ref(this), row = row_](int count) { cell->buySeveral(row, count); });
}

int UseToolCell::mostVipItems(const ToolInfo& info) const {
    const PlayerInfo player = GlobalData::playerInfo();
    // An SVIP player's VIP points count on the same scale.
    const bool isSvip = VipUtil::isSvipPointId(row_.itemId) || player.SVIPLevel() > 0;
    const double missing =
        isSvip ? VipUtil::getMaxSpoint() - player.SVIPPoint() : VipUtil::getMaxPoint() - player.vipPoints();
    const double points = tonumber(info.getPara());
    return points > 0 ? std::max(1, Value(std::ceil(missing / points)).integer()) : 1;
}

void UseToolCell::buy(const Row& row) {
    const auto done = [cell = weak_from_this(), row] {
        const auto open = std::static_pointer_cast<UseToolCell>(cell.lock());
        // Whoever has left the list, or sees another item in this row by now, still gets the use that he paid for.
        if (open && open->isRunning()) open->use(row);
        else useAs(row);
    };
    const auto offer = row.itemId == DAILY_STAMINA_ITEM ? ToolController::getShopItemData(kDailyStaminaOffer) : nullptr;
    // Nobody is asked about it: a second press before the answer doesn't pay once more.
    if (offer &&
        !OnItsWay::begin("day's offer", {MSG_REFREASH_TOOL_DATA, MSG_REFREASH_DRAGONTOOL_DATA, MSG_TOOL_HOT_GET_RETURN},
                         row.itemId))
        return;
    if (isRunning()) waiting_.show(row.listNode);
    if (offer) ToolController::shopBuyTool(kDailyStaminaOffer, 1, Value(offer->m_price).integer(), done);
    else ToolController::buyTool(row.itemId, 1, done, kViewName);
}

void UseToolCell::buySeveral(const Row& row, int count) {
    if (isRunning()) waiting_.show(row.listNode);
    ToolController::buyTool(
        row.itemId, count, [id = row.itemId, count] { ToolController::useTool(id, count); }, kViewName);
    CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK_WITHOUT_TWEEN);
}
