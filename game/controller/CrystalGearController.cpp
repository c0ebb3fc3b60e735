/*
 * Starts purchases of crystal gear and remembers which pieces are new. buy first asks whether the
 * player has the piece, then marks the item as on its way, and only then calls the host.
 */
#include "game/controller/CrystalGearController.h"

#include <string>

#include "CommonLib/Analytics.h"
#include "game/controller/EquipmentController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/KeyValueStore.h"
#include "host/OnItsWay.h"
#include "host/StoreBuyConfirmDialog.h"
#include "host/ToolController.h"

// The key is the bare equipment id; a stored 1 means new.
bool CrystalGearController::isNew(int equipId) { return KeyValueStore::integer(std::to_string(equipId)) == 1; }
void CrystalGearController::setNew(int equipId, bool isNew) {
    KeyValueStore::set(std::to_string(equipId), isNew ? 1 : 0);
}

bool CrystalGearController::buy(int itemId) {
    const auto piece = ToolController::getToolInfoByIdForLua(itemId).get<std::string>("equipId");
    if (!EquipmentController::IsHaveEquipById(Value(piece).integer()).empty()) {
        // It came after the dialog had opened.
        CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK);
        return true;
    }
    // The mark is kept per item, so a second press is turned away while other items can still be
    // bought.
    if (!OnItsWay::begin("crystal gear " + std::to_string(itemId), {kPurchaseFailed})) return false;
    ToolController::buyLongJingEquip(itemId);
    sendAdjustStatistic("BuyDragonShard", Dictionary{{"itemId", itemId}, {"amount", 1}});
    return true;
}
