#include "game/CommonPopup/UseResToolCell.h"

#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/utility/gameConst.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/GameSettings.h"
#include "host/Notification.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/UIComponent.h"
#include "host/WorldController.h"

namespace {

constexpr std::string_view kViewName = "UseResToolView";

/// The player has all the stamina that he can have, and is told so.
bool wouldWaste(int itemId) {
    if (itemId != DAILY_STAMINA_ITEM || WorldController::currentStamine() < GlobalData::stamineMax()) return false;
    CCCommonUtilsForLua::flyHint(getLang("103746"));
    return true;
}

}  // namespace

std::shared_ptr<UseResToolCell> UseResToolCell::create(int) {
    auto cell = std::make_shared<UseResToolCell>();
    return UseToolCell_lua_ui::create(*cell) ? cell : nullptr;
}

void UseResToolCell::onEnter() {
    UIComponent::showPopupView(HudMode::WithGold);
    CCSafeNotificationCenter::observe(this, MSG_TOOL_CHANGE, [this] { refreshData(); });
    CCSafeNotificationCenter::observe(this, kAddWaitInterface, [this] { addWaitInterface(); });
}

void UseResToolCell::setData(const Row& data) {
    refreshData();
    row_ = data;
    ui->m_des2Label->setString("");
    const ItemRow row(*ui);
    row.show(tool());
    if (tool().getCNT() > 0) row.offerUse();
    else row.offerBuy();
}

void UseResToolCell::onClickUseBtn() {
    if (waiting_) return;
    const ToolInfo info = tool();
    if (wouldWaste(row_.itemId)) return;
    if (info.getCNT() == 1) {
        // Nothing comes of a use that the host doesn't send.
        addWaitInterface();
        if (!ToolController::useTool(row_.itemId, 1)) refreshData();
    } else if (info.getCNT() > 1) {
        openHostCountPicker(row_.itemId);
    } else if (info.price() > 0) {
        ItemRow(*ui).offerBuy();
    } else {
        ItemRow(*ui).offerNothing();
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
    const auto use = [id, count] {
        if (!wouldWaste(id)) ToolController::useTool(id, count);
    };
    if (isRunning()) addWaitInterface();
    if (ToolController::isBuyUseOn()) ToolController::buyUseTool(id, count, kViewName);
    else ToolController::buyTool(id, count, use, kViewName);
}
