/*
 * Looks a cost's item up by its id in the host: how many are held, its picture, and the dialog
 * that tells where to get it.
 */
#include "game/hero/NewUI/HeroCost.h"

#include "CommonLib/Openers.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/ToolController.h"

int heldOf(const ItemCost& cost) {
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(cost.itemId);
    return tool ? tool.getCNT() : -1;
}

void showIcon(Node* holder, int itemId, float size) {
    // Emptied before the lookup, so an item without a picture leaves no earlier one behind.
    holder->removeAllChildren();
    const std::string frame = fieldOf(itemId, "icon") + ".png";
    const auto icon = CCLoadSprite::createSprite(frame, CCLoadSpriteType_GOODS);
    if (!icon) return;
    CCCommonUtilsForLua::setSpriteMaxSize(icon.get(), size, true);
    holder->addChild(icon);
}

void openGetWay(const ItemCost& cost, const std::string& heroId) {
    openDialog("ItemGetMethodView", {cost.itemId, heroId});
}
