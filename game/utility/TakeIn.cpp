#include "game/utility/TakeIn.h"

#include "game/controller/GlobalDataControoller.h"
#include "host/ToolController.h"
#include "host/UIComponent.h"

void takeGold(const Dictionary& reply) {
    // Beside what remains, "gold" is what it cost.
    for (const char* key : {"remainGold", "goldRemain", "gold"}) {
        const Value& told = reply[key];
        if (told.number(-1) < 0) continue;
        GlobalDataCtr::setPlayerGold(told.number());
        return UIComponent::updateGold(told.integer64());
    }
}

void takeCount(const Dictionary& item) {
    if (!item.has("itemId") || !item.has("count")) return;
    // Also an item of which he had none.
    if (const ToolInfo tool = ToolController::getToolInfoByIdForLua(item["itemId"])) tool.setCNT(item.integer("count"));
}
