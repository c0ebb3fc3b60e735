/*
 * Sends what the forge is asked to make and passes the outcome to the equipment controller. The
 * reply handler takes the group and the consumed piece from the request, but the stone's id from
 * stoneId_, because the request carries only the stone's uuid.
 */
#include "game/command/SuitForgeCommands.h"

#include "game/controller/EquipmentController.h"
#include "host/ToolController.h"

SuitEquipForgeStoneCmd::SuitEquipForgeStoneCmd(int groupId, bool paysGold, int stoneId, const std::string& subEquipUuid)
    : FlyTextCommand("suit.create"), stoneId_(stoneId) {
    // Id 0 means that no stone is put on; the empty ToolInfo then makes "material" the text "0".
    const ToolInfo stone = stoneId == 0 ? ToolInfo() : ToolController::getToolInfoForLua(stoneId);
    putParam("groupId", groupId);
    putParam("gold", paysGold ? 1 : 0);
    putParam("material", stone ? stone.uuid() : "0");
    // The key is sent only when a piece is to be consumed.
    if (!subEquipUuid.empty()) putParam("sonEquipUUid", subEquipUuid);
}

void SuitEquipForgeStoneCmd::onReply(const Dictionary& reply) {
    equipment().endForgeSuitEquipWithStone(reply, getData().integer("groupId"), stoneId_,
                                           getData().text("sonEquipUUid"));
}

void ComposeSuitStoneCmd::onReply(const Dictionary&) { equipment().endComposeStone(); }
