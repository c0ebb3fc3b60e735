/*
 * Runs one row of the resource list, where a tap uses a held item or buys some and uses them.
 * Buying ends in the same useHeld() as a plain use, unless the host buys and uses in one call. The
 * waiting sign goes up for a request and comes down on a tool change, on new row data or when the
 * cell leaves the scene. While it is up, the buy button does nothing.
 */
#include "game/CommonPopup/UseResToolCell.h"

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/utility/gameConst.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/GameSettings.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/UIComponent.h"
#include "host/WorldController.h"

namespace {

constexpr std::string_view kViewName = "UseResToolView";

/// The player has all the stamina that he can have, and is told so.
bool wouldWaste(int itemId) {
    // At 100 of 100 the stamina item is refused, at 99 it goes through. Other items pass without a
    // test.
    if (itemId != DAILY_STAMINA_ITEM || WorldController::currentStamine() < GlobalData::stamineMax()) return false;
    CCCommonUtilsForLua::flyHint(getLang("103746"));
    return true;
}

}  // namespace

std::shared_ptr<UseResToolCell> UseResToolCell::create() {
    auto cell = std::make_shared<UseResToolCell>();
    if (!UseToolCell_lua_ui::create(*cell)) return nullptr;
    cell->setFollowsChildTouches(true);
    return cell;
}

void UseResToolCell::onEnter() {
    UIComponent::showPopupView(HudMode::WithGold);
    CCSafeNotificationCenter::observe(this, MSG_TOOL_CHANGE, [this] { refreshData(); });
    CCSafeNotificationCenter::observe(this, kAddWaitInterface, [this] { addWaitInterface(); });
}

void UseResToolCell::setData(const Row& data) {
    // A cell that is used again for another row may still carry the waiting sign of the former
    // one.
    refreshData();
    row_ = data;
    ui->m_des2Label->setString("");
    const ItemRow row(*ui);
    row.show(tool());
    if (tool().getCNT() > 0) row.offerUse();
    else row.offerBuy();
}

void UseResToolCell::onTap(float x, float y) {
    // A button that is switched off lets the tap pass on to the next test.
    if (ui->m_buyBtn->isEnabled() && isTouchInside(ui->m_buyBtn, x, y)) onClickBuyBtn();
    else if (ui->m_useBtn->isEnabled() && isTouchInside(ui->m_useBtn, x, y)) onClickUseBtn();
}

void UseResToolCell::onClickUseBtn() {
    refreshData();
    if (!wouldWaste(row_.itemId)) useHeld(row_.itemId, 1);
}

/// One item at once, several through the host's picker.
void UseResToolCell::useHeld(int id, int count) {
    const ToolInfo info = ToolController::getToolInfoByIdForLua(id);
    // The number held decides, not the number asked for: after buying three with none held before,
    // the picker opens.
    if (info.getCNT() == 1) {
        addWaitInterface();
        ToolController::useTool(id, count);
    } else if (info.getCNT() > 1) {
        openHostCountPicker(id);
    } else if (info.price() > 0) {
        ItemRow(*ui).offerBuy();
    } else {
        ItemRow(*ui).offerNothing();
        // With none held and no price the item no longer belongs in the list, and the view drops
        // the row when it rebuilds on this message.
        CCSafeNotificationCenter::postNotification(MSG_REFREASH_TOOL_DATA);
    }
}

void UseResToolCell::onClickBuyBtn() {
    if (waiting_) return;
    const int most = affordable(GlobalData::playerInfo().gold(), tool().price());
    askToBuy(tool(), ui->m_picNode, most,
             [cell = ref(this), id = row_.itemId](int count) { cell->buyAndUse(id, count); });
}

void UseResToolCell::buyAndUse(int id, int count) {
    CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK_WITHOUT_TWEEN);
    if (wouldWaste(id)) return;
    const auto use = [this, id, count] {
        // The reply may come after the cell has left the scene; the items then stay bought and
        // unused.
        if (!isRunning()) return;
        refreshData();
        // Tested a second time because stamina may have filled up while the purchase was under
        // way.
        if (wouldWaste(id)) return;
        ui->m_numLabel->setString(tool().getCNT());
        useHeld(id, count);
    };
    if (isRunning()) addWaitInterface();
    if (ToolController::isBuyUseOn()) ToolController::buyUseTool(id, count, kViewName);
    else ToolController::buyTool(id, count, tied(this, use), kViewName);
}
