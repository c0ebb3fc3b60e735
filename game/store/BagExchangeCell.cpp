/*
 * Shows an offer that is paid with a bag item, and buys it. refreshCell stores the row that the
 * click handlers work from later, so a cell has to be filled before it is clicked. A purchase runs
 * from the purse check through the question for a count to the shop call, with notifications
 * posted before and after that call.
 */
#include "game/store/BagExchangeCell.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/utility/CountQuestion.h"
#include "game/utility/UiCompoentParts.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/Notifications.h"

Size BagExchangeCell::size() { return {CCCommonUtilsForLua::isIosAndroidPad() ? 738.0f : 610.0f, 145}; }

std::shared_ptr<BagExchangeCell> BagExchangeCell::create() {
    auto cell = std::make_shared<BagExchangeCell>();
    return BagExchangeCell_ui::create(*cell, ViewType::Titled, size()) ? cell : nullptr;
}

// Counted anew at each call, so a click sees the bag as it is then and not as it was when the
// price was coloured.
int BagExchangeCell::purse() const { return ToolController::getToolInfoByIdForLua(row_.currency).getCNT(); }

void BagExchangeCell::refreshCell(const Row& row) {
    constexpr Color3 kPayable = colors::kHeading, kTooMuch = colors::kRed;
    if (row.sellId.empty()) return;
    // Stored before the buttons are set, because isSoldOut reads row_. With a limit of 5 and 5
    // bought the grey button shows; a limit of 0 never sells out.
    row_ = row;
    ui->m_buyBtn->setVisible(!isSoldOut());
    ui->m_buyBtnGray->setVisible(isSoldOut());
    ui->m_numLabel->setVisible(row.dailyLimit != 0);
    ui->m_numLabel->setString(CC_ITOA(row.todayBuy) + "/" + CC_ITOA(row.dailyLimit));
    // Without goods the buttons and the count are already up to date, but name, picture and price
    // stay as they were.
    if (row.goods == 0) return;

    ui->m_nameLabel->setString(CCCommonUtilsForLua::getNameById(row.goods));
    ui->m_desLabel->setString(getLang(fieldOf(row.goods, "description")));
    // Cells are filled repeatedly, so the old icon has to go or the icons would pile up.
    ui->m_picNode->removeAllChildren();
    CCCommonUtilsForLua::createGoodsIcon(row.goods, ui->m_picNode, ui->m_picNode->getContentSize());
    ui->node_btnImg->removeAllChildren();
    const std::string currency = fieldOf(row.currency, "icon") + ".png";
    hudParts::addScaled(*ui->node_btnImg, currency, CCCommonUtilsForLua::isIosAndroidPad() ? 0.4F : 0.35F, {});
    ui->m_inBtnShowNum->setString(row.price);
    ui->m_inBtnShowNum->setColor(purse() < row.price ? kTooMuch : kPayable);
}

void BagExchangeCell::onClickBuyGrayBtn() {
    if (isSoldOut()) LuaController::flyHint(getLang("165106"));
}

void BagExchangeCell::onClickBuyBtn() {
    if (purse() < row_.price) {
        LuaController::flyHint(getLang("165105"));
        return;
    }
    const ToolInfo goods = ToolController::getToolInfoByIdForLua(row_.goods);
    if (!goods) return;
    int most = affordable(purse(), row_.price);
    // With a limit of 5, 3 bought and money for 10, the most is 2; with money for 1 it is 1.
    // std::clamp requires most to be at least 1 here.
    if (row_.dailyLimit != 0) most = std::clamp(row_.dailyLimit - row_.todayBuy, 1, most);
    // Holds its own copy of the id, so a refresh of this cell while the question is open cannot
    // switch the offer.
    const auto buy = [id = row_.sellId](int count, int price) {
        CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK_WITHOUT_TWEEN);
        // The shop gets the total, not the unit price: 3 at 20 are sent as 60.
        ToolController::shopBuyTool(id, count, price * count);
        CCSafeNotificationCenter::postNotification(MSG_BUY_CELL);
    };
    // The shop refuses a total that is no longer its own.
    askForCount(
        ui->m_picNode, most,
        {.item = row_.goods, .price = [price = UnitPrice{row_.price, row_.currency}] { return price; }, .buy = buy});
}
