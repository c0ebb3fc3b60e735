/*
 * Draws an item into a node of the forge, as a bare icon or on the ground of its colour, fitted to
 * a size and grey on request.
 */
#include "game/equipment/ForgePictures.h"

#include "CommonLib/Format.h"
#include "engine/Sprite.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/ToolController.h"

namespace {

void add(Node& node, const std::string& frame, float size, bool isGray) {
    const auto picture = CCLoadSprite::createSprite(frame, CCLoadSpriteType_GOODS);
    CCCommonUtilsForLua::setSpriteGray(picture.get(), isGray);
    addPicture(node, picture, size);
}

}  // namespace

void showForgeItem(Node& node, int itemId, float size, bool isGray) {
    // Emptied before the test for 0, so that a slot that loses its item doesn't keep the old
    // picture.
    node.removeAllChildren();
    if (itemId == 0) return;
    const ToolInfo item = ToolController::getToolInfoByIdForLua(itemId);
    // Equipment has no record among the items.
    const int color = item ? item.color() : static_cast<int>(tonumber(fieldOf(itemId, "color")));
    // The ground goes in first so that the icon lies on top of it.
    add(node, CCCommonUtilsForLua::getToolBgByColor(color), size, isGray);
    add(node, CCCommonUtilsForLua::getIcon(itemId), size, isGray);
}

void showForgeIcon(Node& node, int itemId, float size, bool isGray) {
    node.removeAllChildren();
    if (itemId != 0) add(node, CCCommonUtilsForLua::getIcon(itemId), size, isGray);
}
