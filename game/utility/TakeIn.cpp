/*
 * Takes gold and item counts out of a reply; storing gold and showing it are separate calls here.
 */
#include "game/utility/TakeIn.h"

#include "game/controller/GlobalDataControoller.h"
#include "host/ToolController.h"
#include "host/UIComponent.h"

void takeGold(const Dictionary& reply, std::string_view key) {
    // Without the key the value is -1 and nothing is stored, while 0 is a real amount and is.
    if (const double gold = reply[key].number(-1); gold >= 0) GlobalDataCtr::setPlayerGold(gold);
}

void showGold(const Dictionary& reply) {
    if (const double gold = reply["gold"].number(-1); gold >= 0) UIComponent::updateGold(reply["gold"].integer64());
}

void takeCount(const Dictionary& item) {
    if (!item.has("itemId") || !item.has("count")) return;
    // Also an item of which the player had none.
    if (const ToolInfo tool = ToolController::getToolInfoByIdForLua(item["itemId"])) tool.setCNT(item.integer("count"));
}
