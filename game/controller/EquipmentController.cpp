#include "game/controller/EquipmentController.h"

#include "CommonLib/Request.h"
#include "game/controller/QueueController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/FunBuildController.h"
#include "host/Json.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"
#include "host/ToolController.h"

void EquipmentController::initConfigData(const Dictionary& config) {
    const Dictionary forge = config.dictionary("equipment_combine");
    forgeEffect = forge.integer("k1", forgeEffect);
    maximumDrawTime = forge.number("k4", maximumDrawTime);
    randomEffectNumber = forge.integer("k5", randomEffectNumber);
    drawOffset = forge.number("k6", drawOffset);
}

int EquipmentController::getPutOnStoneByEquipGroupId(int groupId) const {
    const auto stone = stones_.find(groupId);
    return stone == stones_.end() ? 0 : stone->second;
}

std::string EquipmentController::getPutOnEquipByEquipGroupId(int groupId) const {
    const auto equip = equips_.find(groupId);
    return equip == equips_.end() ? std::string() : equip->second;
}

bool EquipmentController::startForgeSuitEquipWithStone(int groupId, const std::string& subEquipUuid) {
    if (groupId == 0 || !CCCommonUtilsForLua::isFunOpenByKey("equipment_rate_new") || getCurForgingGroupId() != 0)
        return false;
    const EquipGroupInfo group = getBaseEquipmentInfoByGroupId(groupId);
    if (!group || !group.isMaterialCntOkToForge()) return false;
    const int stone = getPutOnStoneByEquipGroupId(groupId);
    const ToolInfo held = stone == 0 ? ToolInfo() : ToolController::getToolInfoForLua(stone);
    Dictionary params{{"groupId", groupId},
                      // Gold pays for missing resources.
                      {"gold", group.isResourceCntOkToForge() ? 0 : 1},
                      {"material", held ? held.uuid() : "0"}};
    if (!subEquipUuid.empty()) params.set("sonEquipUUid", subEquipUuid);
    request("suit.create", params, [this, groupId](const Dictionary&) {
        stones_.erase(groupId);
        equips_.erase(groupId);
    });
    return true;
}

void EquipmentController::endCDCreateTool(const Dictionary& queue) {
    if (!CCCommonUtilsForLua::isTestPlatformAndServer("tool_create_ui")) return;
    const int qid = Value(QueueController::getQID(queue.integer("type")) + queue.number("qid")).integer();
    const QueueInfo workshop = QueueController::getQueueInfoByQid(qid);
    workshop.setFinishTime(0);
    workshop.setStartTime(0);
    CCSafeNotificationCenter::postNotification(MSG_QUEUE_REMOVE);

    const auto popup = std::dynamic_pointer_cast<PopupBaseView>(PopupViewController::getCurrentPopupView());
    const bool isWorkshopShown = popup && className(*popup) == "ToolCreateView" && popup->isAniComplete();
    const int building = FunBuildController::getMaxLvBuildByType(FUN_BUILD_WORKSHOP);
    CCSafeNotificationCenter::postNotification(MSG_QUICK_TROOPS,
                                               std::to_string(building) + ";" + (isWorkshopShown ? "1" : "0"));
}
