/*
 * Shows one pack of fragments with its prices and leads the player through buying it.
 * refreshCell() keeps a copy of the row, and the click handlers work from that copy. A click first
 * compares the gold with the price of one pack, then asks either for a plain confirmation or for a
 * count; both ways end in an order to the hero manager. The questions read the price from the
 * configuration again, while the cell shows the one it was given.
 */
#include "game/hero/HeroBuyFragmentCell.h"

#include <algorithm>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Config.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/hero/HeroManager.h"
#include "game/utility/CountQuestion.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/ResourceType.h"
#include "host/ToolController.h"

namespace {

void buy(const FragmentPack& pack, int count, std::function<void()> bought = {}) {
    heroes().buyHeroFragment(Value(pack.heroId).integer(), pack.number, count, std::move(bought));
}

// The hero's record names a sale, and the pack's number completes the field in it: pack 2 costs
// what "sale_price2" says.
int priceNow(const FragmentPack& pack) {
    const std::string sale = fieldOf(pack.heroId, "sale_id");
    return Value(fieldOf(sale, "sale_price" + std::to_string(pack.number))).integer();
}

}  // namespace

void HeroBuyFragmentCell::refreshCell(const Row& row) {
    const float icon = CCCommonUtilsForLua::isIosAndroidPad() ? 57.5F : 95;
    // The row is copied before `pack` is bound, so the reference points into the cell and not into
    // the argument.
    row_ = row;
    const FragmentPack& pack = row_.pack;
    ui->m_buyBtn->setVisible(!pack.isSoldOut());
    ui->m_buyBtnGray->setVisible(pack.isSoldOut());
    ui->m_btnMsgLabel->setVisible(pack.isLimited);
    ui->m_btnMsgLabel->setString(getLang("169746", CC_CMDITOA(pack.bought), CC_CMDITOA(pack.limit)));
    ui->m_nameLabel->setString(CCCommonUtilsForLua::getNameById(pack.itemId));
    ui->m_numLabel->setString(CC_CMDITOA(pack.pieces));
    ui->m_desLabel->setString(getLang(fieldOf(pack.itemId, "description")));
    ui->m_picNode->removeAllChildren();
    CCCommonUtilsForLua::createGoodsIcon(pack.itemId, ui->m_picNode, {icon, icon});
    showPrices();
}

void HeroBuyFragmentCell::showPrices() const {
    const FragmentPack& pack = row_.pack;
    const bool isReduced = pack.price != pack.fullPrice;
    ui->m_inBtnShowNum->setString(CC_CMDITOA(pack.price));
    ui->m_inBtnGoldNum->setString(isReduced ? CC_CMDITOA(pack.fullPrice) : std::string());
    ui->m_hotLineSpr1->setVisible(isReduced);
    strikeOut(*ui->m_hotLineSpr1, *ui->m_inBtnGoldNum);
    constexpr Size kBeyondPrice{15, 6};
    ui->m_hotLineSpr1->setContentSize(ui->m_inBtnGoldNum->getContentSize().width + kBeyondPrice.width,
                                      kBeyondPrice.height);
}

// Limited packs are sold singly, whatever the "general_sale_more" switch says. The gold check
// covers one pack; buySeveral() limits the count by the gold itself.
void HeroBuyFragmentCell::onClickBuyBtn() {
    const FragmentPack& pack = row_.pack;
    if (pack.price > GlobalData::playerInfo().gold()) LuaController::flyHint(getLang("E100001"));
    else if (pack.isLimited || !isFunOpenByKey("general_sale_more")) buyOne();
    else buySeveral();
}

void HeroBuyFragmentCell::onClickBuyGrayBtn() const {
    if (row_.pack.isSoldOut()) LuaController::flyHint(getLang("E100020"));
}

void HeroBuyFragmentCell::buyOne() const {
    // The callbacks hold copies of the pack, because the cell may be given another row while the
    // question is open. Text and price are functions, so they follow the configuration instead of
    // freezing at the click.
    askToPay(this, {.text = [pack = row_.pack] { return getLang("164920", priceNow(pack), pack.pieces); },
                    .button = getLang("164919"),
                    .price = [pack = row_.pack] { return priceNow(pack); },
                    .pay = [pack = row_.pack](int) { buy(pack, 1); }});
}

void HeroBuyFragmentCell::buySeveral() {
    const FragmentPack& pack = row_.pack;
    const ToolInfo item = ToolController::getToolInfoByIdForLua(pack.itemId);
    const std::string icon = item ? CCCommonUtilsForLua::getIcon(std::to_string(item.itemId())) : std::string();
    // The count question isn't opened for an item that lacks an icon, name, description or colour.
    if (!item || icon.empty() || item.getName().empty() || item.des().empty() || !item.get("color")) return;
    // Runs after the player has confirmed, with its own copy of the row. MSG_BUY_CELL makes the
    // page cover its list while the order is out. row.bought is handed along with the order so
    // that the page can learn how many packs were taken.
    const auto confirmed = [row = row_](int count, int) {
        buy(row.pack, count, [row, count] { row.bought(row.pack, count); });
        CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK_WITHOUT_TWEEN);
        CCSafeNotificationCenter::postNotification(MSG_BUY_CELL);
    };
    // Rounds up to the packs that fill the gap: 25 missing pieces in packs of 10 give (25 + 9) /
    // 10 = 3. A pack without pieces would divide by zero and counts as 1.
    const int wanted = pack.pieces > 0 ? (pack.missing + pack.pieces - 1) / pack.pieces : 1;
    // The gold may lower the count further, yet at least one can be chosen, even for a hero who
    // misses nothing: 0 missing in packs of 10 gives 9 / 10 = 0, raised to 1.
    const int most = std::max(1, std::min(affordable(GlobalData::playerInfo().gold(), pack.price), wanted));
    askForCount(ui->m_picNode, most,
                {.item = pack.itemId,
                 .price =
                     [pack] {
                         return UnitPrice{priceNow(pack), int{WorldResourceType::Gold}};
                     },
                 .buy = confirmed,
                 .pack = {pack.pieces, pack.fullPrice}});
}
