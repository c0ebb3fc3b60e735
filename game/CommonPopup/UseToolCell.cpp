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

void hint(std::string_view textId) { CCCommonUtilsForLua::flyHint(getLang(textId)); }

bool isSvipFull() { return GlobalData::playerInfo().SVIPPoint() >= VipUtil::getMaxSpoint(); }

/// Some VIP items are bought a few at a time: their "para1" says how many.
bool isLimited(int itemId) { return (itemId >= 200700 && itemId <= 200707) || (itemId >= 200710 && itemId <= 200719); }

}  // namespace

std::shared_ptr<UseToolCell> UseToolCell::create(int) {
    auto cell = std::make_shared<UseToolCell>();
    return UseToolCell_lua_ui::create(*cell) ? cell : nullptr;
}

void UseToolCell::setData(const Row& data) {
    waiting_.stop();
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

template <class Step>
std::function<void()> UseToolCell::afterwards(Step step) {
    return tied(this, [this, id = row_.itemId, step] {
        if (isRunning() && row_.itemId == id) step();
    });
}

void UseToolCell::onClickUseBtn() {
    if (!waiting_) onUseTool();
}

void UseToolCell::onUseTool() {
    const int id = row_.itemId;
    Dictionary dict = row_.dict;
    waiting_.stop();
    dict.set("goodsId", tool().uuid());
    switch (row_.type) {
        case ToolUse::CityMove:
            WorldMapView::afterCityMove(dict);
            ToolController::useTool(id);
            PopupViewController::goBackPopupView();
            break;
        case ToolUse::MarchCancel:
        case ToolUse::MarchCancelRally:
            WorldMapView::afterMarchCancel(dict);
            ToolController::useTool(id);
            PopupViewController::goBackPopupView();
            break;
        case ToolUse::ChangeName:
            // Without a name the item would be gone for nothing.
            if (const std::string name = dict.text("nickName"); !name.empty()) {
                waiting_.start(row_.listNode);
                ToolController::useItemChnageName(id, name);
            }
            break;
        case ToolUse::ChangePic:
            if (const std::string picture = dict.text("pic"); !picture.empty()) {
                ToolController::useItemChnagePic(id, picture);
                PopupViewController::goBackPopupView();
            }
            break;
        case ToolUse::MateBox: useOne(); break;
        case ToolUse::VipPic:
            useHeld(isFunOpenByKey("svip_shop") && GlobalData::playerInfo().svipShopLevel() > 0 ? "27" : "0");
            break;
        case ToolUse::VipActivity:
        case ToolUse::Lottery1:
        case ToolUse::Lottery2: useHeld(); break;
        case ToolUse::AllianceDailySend:
        case ToolUse::AllianceDailyRefresh: useOne(); break;
        case ToolUse::Stamina:
            if (id == kStaminaPotion) useHeld();
            else useOne();
            break;
        case ToolUse::Wish: wish(); break;
        case ToolUse::Unknown: break;
    }
}

void UseToolCell::useOne() {
    waiting_.start(row_.listNode);
    // Nothing comes of a use that the host doesn't send.
    if (!ToolController::useTool(row_.itemId, 1)) waiting_.stop();
}

void UseToolCell::useHeld(std::string_view opFrom) {
    if (tool().getCNT() == 1) useOne();
    else openHostCountPicker(row_.itemId, opFrom);
}

void UseToolCell::wish() {
    if (tool().getCNT() <= 0) hint("104541");
    else if (!GlobalData::sacrificeInfo().canPray()) hint("104929");
    else if (GlobalData::cntforsacrifice() <= 0) hint("104543");
    else openHostCountPicker(row_.itemId);
}

void UseToolCell::onClickBuyBtn() {
    if (waiting_) return;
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
        default: onYes(); break;
    }
}

void UseToolCell::askGold() {
    const int id = row_.itemId;
    askToPay(this, {.text = getLang("104919"),
                    .button = getLang("104906"),
                    .price = [id] { return ToolController::getToolInfoByIdForLua(id).price(); },
                    .holds = [this, id] { return isRunning() && row_.itemId == id; },
                    .pay = [this](int) { onYes(); }});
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
    askToBuy(info, ui->m_picNode, most, tied(this, [this](int count) { onYes1(count); }));
}

int UseToolCell::mostVipItems(const ToolInfo& info) const {
    const PlayerInfo player = GlobalData::playerInfo();
    const bool isSvip = VipUtil::isSvipPointId(row_.itemId);
    const double missing =
        isSvip ? VipUtil::getMaxSpoint() - player.SVIPPoint() : VipUtil::getMaxPoint() - player.vipPoints();
    const double points = tonumber(info.getPara());
    return points > 0 ? std::max(1, Value(std::ceil(missing / points)).integer()) : 1;
}

void UseToolCell::onYes() {
    if (waiting_) return;
    const auto done = afterwards([this] { onUseTool(); });
    waiting_.start(row_.listNode);
    if (shopId_ && offer_) ToolController::shopBuyTool(shopId_, 1, Value(price_).integer(), done);
    else ToolController::buyTool(row_.itemId, 1, done, kViewName);
}

void UseToolCell::onYes1(int count) {
    if (waiting_) return;
    waiting_.start(row_.listNode);
    ToolController::buyTool(row_.itemId, count, afterwards([this, count] { onUseTool1(count); }), kViewName);
    CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK_WITHOUT_TWEEN);
}

void UseToolCell::onUseTool1(int count) {
    waiting_.stop();
    if (count > 0 && ToolController::useTool(row_.itemId, count)) waiting_.start(row_.listNode);
}
