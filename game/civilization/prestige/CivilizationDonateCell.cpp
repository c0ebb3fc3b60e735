/*
 * Offers one step for an item that gives prestige: donate it if the player holds some, else buy it
 * if the shop has it, else look up where to find it. Both donating and buying are bounded by what
 * is left of the donation limit. No donation is sent from here: the count dialog is handed the
 * name of kCivilizationDonate, and a finished purchase posts that notice with count and uuid, for
 * a listener to send. After a purchase the row is redrawn from its stored data.
 */
#include "game/civilization/prestige/CivilizationDonateCell.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/civilization/CivilizationController.h"
#include "game/civilization/CivilizationNotifications.h"
#include "game/utility/CountQuestion.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/ResourceType.h"

namespace {

// Stands for "no bound" when a price is zero, and keeps a count within an int when it is cast.
constexpr double kMany = 9999999;

/// Has the open screen donate what was bought.
void donate(int itemId, int count) {
    // Looked up after the purchase, because the player may have held none before and the uuid is
    // that of the held item. If it is not found, nothing is posted.
    const ToolInfo tool = ToolController::getToolInfoForLua(itemId);
    if (!tool) return;
    CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK_WITHOUT_TWEEN);
    CCSafeNotificationCenter::postNotification(kCivilizationDonate,
                                               Dictionary{{"count", count}, {"itemUUid", tool.uuid()}});
}

}  // namespace

void CivilizationDonateCell::refreshCell(const Row& row) {
    constexpr float kIcon = 90;
    // The redraw after a purchase passes row_ itself, and assigning it to itself changes nothing.
    row_ = row;
    const int held = tool().getCNT();
    const ItemRow view(*ui);
    view.show(ToolController::getToolInfoByIdForLua(row.itemId), kIcon);
    ui->m_numLabel->setString(CC_CMDITOA(held));
    ui->m_moreBtn->setVisible(false);
    // Both an empty id and "0" mean that the shop does not sell the item.
    const auto offer = row.shopId.empty() || row.shopId == "0" ? nullptr : ToolController::getShopItemData(row.shopId);
    // Held items go first: the shop's offer appears only when none are left.
    if (held > 0) {
        view.offerUse();
    } else if (offer) {
        view.offerBuy();
        // Replaces the held count, which is 0 here, by today's purchases out of those allowed in a
        // day.
        ui->m_numLabel->setString(CC_CMDITOA(offer->m_todayBuy) + "/" + CC_CMDITOA(offer->m_buy_times_daily));
        ui->m_btnMsgLabel->setString(getLang("5530047"));
        ui->m_inBtnGoldNum->setString(CC_ITOA(offer->m_value1));
        ui->m_buyBtn->setEnabled(offer->getBuyCount() > 0);
    } else {
        view.offerNothing();
        ui->m_moreBtn->setVisible(true);
        CCCommonUtilsForLua::setButtonTitle(ui->m_moreBtn, getLang("102153"));
    }
}

double CivilizationDonateCell::allowance() {
    // Falls below zero if more was donated than the limit; needed turns that into 0.
    return civilizations().getDonateLimit() - CivilizationController::getNowDonate();
}

// Rounded up, so the last item may go past the limit: 250 left at 100 points each takes 3.
int CivilizationDonateCell::needed() const {
    // An item that is worth nothing is not taken.
    return row_.points <= 0 ? 0 : static_cast<int>(std::clamp(std::ceil(allowance() / row_.points), 0.0, kMany));
}

bool CivilizationDonateCell::checkCanUse() const {
    // Both are worked out before any hint, so a player at the top with nothing left to donate gets
    // both.
    const bool isTop = civilizations().getIsTopLevel(civilizations().getCivilizationPrestige()), isFull = needed() <= 0;
    if (isTop) CCCommonUtilsForLua::flyHint(getLang("5530260"));
    if (isFull) CCCommonUtilsForLua::flyHint(getLang("5530048"));
    return !isTop && !isFull;
}

void CivilizationDonateCell::onClickUseBtn() {
    constexpr int kDonate = 3;
    const int held = tool().getCNT();
    if (held <= 0 || !checkCanUse()) return;
    // The dialog may offer no more than the player holds and the limit takes: 10 held and 3 needed
    // gives 3.
    openDialog("ToolNumSelectView", {row_.itemId, std::min(held, needed()), Value(), kDonate, "190401", "190369",
                                     allowance(), std::string(kCivilizationDonate.text()), row_.points});
}

void CivilizationDonateCell::onClickBuyBtn() {
    const auto offer = ToolController::getShopItemData(row_.shopId);
    if (!offer || !checkCanUse()) return;
    const int price = static_cast<int>(offer->m_value1);
    const double paid = price > 0 ? std::floor(GlobalData::playerInfo().gold() / price) : kMany;
    // The tightest bound wins: gold for 3, 5 purchases left and 2 needed gives 2.
    const int most = static_cast<int>(std::min({paid, offer->getBuyCount(), static_cast<double>(needed())}));
    // Asks the shop again at each call, as the offer may have changed since the tap; if it is
    // gone, the price from the tap stands in.
    const auto priceNow = [shopId = row_.shopId, price] {
        const auto good = ToolController::getShopItemData(shopId);
        return UnitPrice{good ? static_cast<int>(good->m_value1) : price, int{WorldResourceType::Gold}};
    };
    const std::function<void()> redraw = tied(this, [this] { refreshCell(row_); });
    // Takes copies of the ids, so the purchase stays with the tapped item even if the cell shows
    // another row by then.
    const auto buy = [id = row_.itemId, shopId = row_.shopId, redraw](int count, int unit) {
        ToolController::shopBuyTool(shopId, count, unit * count, [id, count, redraw] {
            // Runs when the purchase reports back. Donating earlier would look for an item that
            // the player may not have yet.
            redraw();
            donate(id, count);
        });
    };
    constexpr int kNoColor = -1;
    askForCount(
        ui->m_picNode, most,
        {.item = row_.itemId, .price = priceNow, .buy = buy, .goesAtOnce = true, .color = kNoColor, .from = {0, 0}});
}

void CivilizationDonateCell::onClickMoreBtn() { openDialog("ItemGetMethodView", {row_.itemId}); }
