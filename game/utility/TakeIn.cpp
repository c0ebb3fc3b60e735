#include "game/utility/TakeIn.h"

#include "game/controller/GlobalDataControoller.h"
#include "host/ToolController.h"
#include "host/UIComponent.h"

void takeGold(const Dictionary& reply) {
    for (const char* key : {"gold", "remainGold", "goldRemain"}) {
        const double gold = reply.number(key, -1);
        if (gold < 0) continue;
        GlobalDataCtr::setPlayerGold(gold);
        UIComponent::updateGold(reply.integer64(key));
    }
}

void takeCount(const Dictionary& item) {
    if (!item.has("itemId") || !item.has("count")) return;
    // Also an item of which he had none.
    if (const ToolInfo tool = ToolController::getToolInfoByIdForLua(item["itemId"])) tool.setCNT(item.integer("count"));
}
