#include "game/controller/CrystalGearController.h"

#include <string>

#include "CommonLib/Analytics.h"
#include "host/KeyValueStore.h"
#include "host/OnItsWay.h"
#include "host/ToolController.h"

bool CrystalGearController::isNew(int equipId) { return KeyValueStore::integer(std::to_string(equipId)) == 1; }
void CrystalGearController::setNew(int equipId, bool isNew) {
    KeyValueStore::set(std::to_string(equipId), isNew ? 1 : 0);
}

void CrystalGearController::buy(int itemId) {
    if (!OnItsWay::begin("crystal gear " + std::to_string(itemId), {kPurchaseFailed})) return;
    ToolController::buyLongJingEquip(itemId);
    sendAdjustStatistic("BuyDragonShard", Dictionary{{"itemId", itemId}, {"amount", 1}});
}
