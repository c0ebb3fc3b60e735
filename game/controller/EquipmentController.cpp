/*
 * Keeps the stones and pieces put on for each equipment group and takes a forging from request to
 * answer. startForgeSuitEquipWithStone checks the group and sends the stone that lies in the
 * cache; endForgeSuitEquipWithStone then takes materials, stone and piece out of the local state
 * and tells the screens. Composing stones and cutting the workshop's queue short are smaller
 * exchanges of the same kind. Group records and the player's pieces come from the host's base
 * class.
 */
#include "game/controller/EquipmentController.h"

#include <algorithm>

#include "game/command/SuitForgeCommands.h"
#include "game/controller/QueueController.h"
#include "game/equipment/ForgeNotifications.h"
#include "game/utility/TakeIn.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/FunBuildController.h"
#include "host/Json.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"
#include "host/ResourceInfo.h"
#include "host/ToolController.h"

namespace {

/// Takes from the bag what the server has taken.
void lowerCount(const ItemId& itemId, int by) {
    // An item that the bag doesn't have is passed over, and the count stops at 0: 3 held less 5
    // gives 0.
    if (const ToolInfo held = ToolController::getToolInfoForLua(itemId)) held.setCNT(std::max(0, held.getCNT() - by));
}

}  // namespace

void EquipmentController::initConfigData(const Dictionary& config) {
    // A fresh controller supplies the defaults, so a missing k4 puts the time back to 2 instead of
    // keeping an earlier setting.
    const EquipmentController defaults;
    const Dictionary forge = config.dictionary("equipment_combine");
    m_drawTimeMax = forge.number("k4", defaults.m_drawTimeMax);
    m_drawDeltPix = forge.number("k6", defaults.m_drawDeltPix);
}

void EquipmentController::putOnStone(int stoneId, int groupId, int needNum) {
    cachedStonePutOnData[groupId] = stoneId;
    // The number belongs to the stone, not to the group: putting the same stone on elsewhere with
    // another number changes it for every group that has it.
    cachedStonePutOnNum[stoneId] = needNum;
}

void EquipmentController::cachStonePutOnData(int groupId, int stoneId) {
    if (groupId != 0 && stoneId != 0) cachedStonePutOnData[groupId] = stoneId;
}

void EquipmentController::cachEquipPutOnData(int groupId, const std::string& uuid) {
    if (groupId != 0 && !uuid.empty()) putOnEquip(uuid, groupId);
}

int EquipmentController::getPutOnStoneByEquipGroupId(int groupId) const {
    return valueIn(cachedStonePutOnData, groupId);
}

int EquipmentController::getPutOnStoneCntById(int stoneId) const {
    const auto* each = findIn(cachedStonePutOnNum, stoneId);
    // A stone that came only through cachStonePutOnData has no number yet and counts as 0.
    if (!each) return 0;
    const auto groups =
        std::ranges::count_if(cachedStonePutOnData, [&](const auto& group) { return group.second == stoneId; });
    // Stone 7 in two groups, with 3 going at once, makes 6.
    return static_cast<int>(groups) * *each;
}

void EquipmentController::clearCachedStonePutOnData() {
    // Both go together, so that no number outlives the stones it was given for.
    cachedStonePutOnData.clear();
    cachedStonePutOnNum.clear();
}

std::string EquipmentController::getPutOnEquipByEquipGroupId(int groupId) const {
    return valueIn(cachedEquipPutOnData, groupId);
}

bool EquipmentController::isEquipAlreadyOn(const std::string& uuid) const {
    // The map is keyed by group, so finding a piece means looking through all groups.
    return std::ranges::any_of(cachedEquipPutOnData, [&](const auto& group) { return group.second == uuid; });
}

bool EquipmentController::startForgeSuitEquipWithStone(int groupId, const std::string& subEquipUuid) {
    // Refused without a group, while the feature is switched off, and while any group is being
    // forged.
    if (groupId == 0 || !CCCommonUtilsForLua::isFunOpenByKey("equipment_rate_new") || getCurForgingGroupId() != 0)
        return false;
    const EquipGroupInfo group = getBaseEquipmentInfoByGroupId(groupId);
    // Missing materials end it here. Missing resources don't: the command is only told of them by
    // its second argument.
    if (!group || !group.isMaterialCntOkToForge()) return false;
    // Sent once per group at a time, so that its materials and its stone aren't spent twice.
    return std::make_shared<SuitEquipForgeStoneCmd>(groupId, !group.isResourceCntOkToForge(),
                                                    getPutOnStoneByEquipGroupId(groupId), subEquipUuid)
        ->send({.about = "forge " + std::to_string(groupId)});
}

// Stone and piece are handed in as they were when the request went out, because the caches may
// hold others by now.
void EquipmentController::endForgeSuitEquipWithStone(const Dictionary& reply, int groupId, int stoneId,
                                                     const std::string& subEquipUuid) {
    const EquipGroupInfo group = getBaseEquipmentInfoByGroupId(groupId);
    // Without the group's record it isn't known what was used up, so nothing is changed or
    // announced.
    if (!group) return;
    for (const auto& [material, count] : group.mateMap()) lowerCount(material, count.integer());
    if (reply.has("queue")) QueueController::addQueueInfo(reply.dictionary("queue"));
    if (reply.has("resource")) GlobalData::resourceInfo().setResourceData(reply.dictionary("resource"));
    showGold(reply);
    if (stoneId != 0) lowerCount(stoneId, 1);
    // The player may have put on another one meanwhile.
    if (getPutOnStoneByEquipGroupId(groupId) == stoneId) takeOffStone(groupId);
    if (!subEquipUuid.empty()) {
        // Taken off only if the group still holds this piece; the piece itself is gone in either
        // case.
        if (getPutOnEquipByEquipGroupId(groupId) == subEquipUuid) takeOffEquip(groupId);
        deleteMyEquipment(subEquipUuid);
    }
    // Posted last, so that listeners who read the bag, the queue or the caches find them already
    // changed.
    CCSafeNotificationCenter::postNotification(MSG_CITY_RESOURCES_UPDATE);
    CCSafeNotificationCenter::postNotification(kGroupForged, groupId);
    CCSafeNotificationCenter::postNotification(kShowEquipTips);
}

bool EquipmentController::startComposeStone(int stoneId, int num) {
    if (stoneId == 0 || num <= 0) return false;
    const ToolInfo held = ToolController::getToolInfoForLua(stoneId);
    // The command names the stones by the uuid of the bag's entry, not by their id, so an entry
    // without one can't be used.
    return held && !held.uuid().empty() && std::make_shared<ComposeSuitStoneCmd>(held.uuid(), num)->send();
}

void EquipmentController::endComposeStone() { CCSafeNotificationCenter::postNotification(kStonesComposed); }

void EquipmentController::endCDCreateTool(const Dictionary& queue) {
    // Without the switch the host ends what its own workshop has hurried.
    if (!CCCommonUtilsForLua::isTestPlatformAndServer("tool_create_ui")) return;
    // The reply numbers the queue within its type: a first id of 100 for the type and a qid of 2
    // give queue 102.
    const int qid = Value(QueueController::getQID(queue.integer("type")) + queue.number("qid")).integer();
    const QueueInfo workshop = QueueController::allQueuesInfo(qid);
    // Both times are cleared before the message, so that whoever hears it no longer sees a running
    // queue.
    workshop.setFinishTime(0);
    workshop.setStartTime(0);
    CCSafeNotificationCenter::postNotification(MSG_QUEUE_REMOVE);

    // No popup, or one of another kind, gives null here and so a 0 in the message below.
    const auto popup = std::dynamic_pointer_cast<PopupBaseView>(PopupViewController::getCurrentPopupView());
    const bool isWorkshopShown = popup && className(*popup) == "ToolCreateView" && popup->isAniComplete();
    const int building = FunBuildController::getMaxLvBuildByType(FUN_BUILD_WORKSHOP);
    // For building 12 the text is "12;1" when the workshop's view is in front with its animation
    // over, else "12;0".
    CCSafeNotificationCenter::postNotification(MSG_QUICK_TROOPS,
                                               std::to_string(building) + ";" + (isWorkshopShown ? "1" : "0"));
}

std::vector<std::string> EquipmentController::piecesOf(const ItemId& equipId, std::optional<bool> worn) const {
    std::vector<std::string> uuids;
    for (const EquipInfo& piece : dumpMyEquipsForLua()) {
        // Ids are compared as numbers, whatever form each side keeps them in. Without a value in
        // `worn` every piece of the id passes.
        if (Value(piece.getEquipId()).integer() == equipId.number() && (!worn || piece.getBeOn() == *worn))
            uuids.push_back(piece.getUuid());
    }
    return uuids;
}
