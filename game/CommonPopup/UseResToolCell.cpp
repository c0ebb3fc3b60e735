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
    constexpr int kBesidePopup = 4;
    UIComponent::showPopupView(kBesidePopup);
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
    if (!waiting_) onUseTool();
}

void UseResToolCell::onUseTool() {
    if (!isRunning()) return;
    refreshData();
    if (!wouldWaste(row_.itemId)) useHeld(1);
}

void UseResToolCell::useHeld(int count) {
    const ToolInfo info = tool();
    if (info.getCNT() == 1) {
        addWaitInterface();
        // Nothing comes of a use that the host doesn't send.
        if (!ToolController::useTool(row_.itemId, count)) refreshData();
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
    askToBuy(tool(), ui->m_picNode, most, tied(this, [this](int count) { onYes1(count); }));
}

void UseResToolCell::onYes1(int count) {
    if (waiting_) return;
    itemBuyCount_ = count;
    CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK_WITHOUT_TWEEN);
    if (wouldWaste(row_.itemId)) return;
    addWaitInterface();
    if (ToolController::isBuyUseOn()) {
        ToolController::buyUseTool(row_.itemId, count, kViewName);
        return;
    }
    // The row may show another item by the time of the answer.
    ToolController::buyTool(row_.itemId, count,
                            tied(this,
                                 [this, id = row_.itemId] {
                                     if (id == row_.itemId) onUseTool1();
                                 }),
                            kViewName);
}

void UseResToolCell::onUseTool1() {
    if (!isRunning()) return;
    refreshData();
    if (itemBuyCount_ <= 0 || wouldWaste(row_.itemId)) return;
    ui->m_numLabel->setString(tool().getCNT());
    useHeld(itemBuyCount_);
}
