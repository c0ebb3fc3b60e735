/*
 * Sends the requests that ask about, upgrade or open locked buildings, and turns each answer into
 * a notification. What an upgrade changes in the building's record and the player's gold is stored
 * first, so listeners already find the new state. Both ways of opening end in kBuildingUnlocked.
 */
#include "game/command/BuildingUnlockCommands.h"

#include <utility>

#include "game/Glory6/Glory6Notifications.h"
#include "game/utility/TakeIn.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/FunBuildController.h"

Glory6UnlockInfoCmd::Glory6UnlockInfoCmd(std::string uuid, int unlockType)
    : FlyTextCommand("buildingUnlock.info"), uuid_(std::move(uuid)) {
    putParam("type", unlockType);
}

void Glory6UnlockInfoCmd::onReply(const Dictionary& params) {
    // The request carries only the type, so the stored uuid is what ties the count to a building.
    CCSafeNotificationCenter::postNotification(kUnlockInfo,
                                               Dictionary{{"count", params.text("count")}, {"uuid", uuid_}});
}

Glory6UnlockUpgradeCmd::Glory6UnlockUpgradeCmd(const std::string& uuid, bool useGold)
    : FlyTextCommand("buildingUnlock.glory") {
    putParam("uuid", uuid);
    putParam("cost", useGold ? 1 : 0);
}

void Glory6UnlockUpgradeCmd::onReply(const Dictionary& params) {
    FunBuildController::getFunBuildInfoByUuid(getData().text("uuid")).SetInfoFromServer(params);
    takeGold(params, "remainGold");
    CCSafeNotificationCenter::postNotification(kBuildingUnlocked, getData()["uuid"]);
}

Glory6UnlockNewBuildingCmd::Glory6UnlockNewBuildingCmd(int itemId, int positionId)
    : FlyTextCommand("buildingUnlock.newbuilding") {
    putParam("itemId", std::to_string(itemId));
    putParam("positionId", std::to_string(positionId));
}

void Glory6UnlockNewBuildingCmd::onReply(const Dictionary&) {
    // The object is an item id here but a uuid after an upgrade.
    CCSafeNotificationCenter::postNotification(kBuildingUnlocked, getData()["itemId"]);
}
