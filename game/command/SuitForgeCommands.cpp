#include "game/command/SuitForgeCommands.h"

#include "game/controller/EquipmentController.h"
#include "host/ToolController.h"

std::shared_ptr<SuitEquipForgeStoneCmd> SuitEquipForgeStoneCmd::create(int groupId, bool paysGold, int stoneId,
                                                                       const std::string& subEquipUuid) {
    auto command = std::make_shared<SuitEquipForgeStoneCmd>();
    command->groupId_ = groupId;
    command->subEquipUuid_ = subEquipUuid;
    const ToolInfo stone = stoneId == 0 ? ToolInfo() : ToolController::getToolInfoForLua(stoneId);
    command->stoneId_ = stoneId;
    command->putParam("groupId", groupId);
    command->putParam("gold", paysGold ? 1 : 0);
    command->putParam("material", stone ? stone.uuid() : "0");
    if (!subEquipUuid.empty()) command->putParam("sonEquipUUid", subEquipUuid);
    return command;
}

void SuitEquipForgeStoneCmd::onReply(const Dictionary& reply) {
    equipment().endForgeSuitEquipWithStone(reply, groupId_, stoneId_, subEquipUuid_);
}

std::shared_ptr<ComposeSuitStoneCmd> ComposeSuitStoneCmd::create(const std::string& stoneUuid, int num) {
    auto command = std::make_shared<ComposeSuitStoneCmd>();
    command->putParam("uuid", stoneUuid);
    command->putParam("num", num);
    return command;
}

void ComposeSuitStoneCmd::onReply(const Dictionary&) { equipment().endComposeStone(); }
