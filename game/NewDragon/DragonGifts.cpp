/*
 * Turns the gift list in a dragon's base row into the stacks the player holds, each with the
 * friendship that one item gives.
 */
#include "game/NewDragon/DragonGifts.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Tables.h"
#include "host/CommonConfig.h"
#include "host/ToolController.h"

double friendshipLimit(const DragonObject& dragon) { return tonumber(fieldOf(dragon.getItemId(), "friendship")); }

std::vector<DragonGift> giftsFor(const DragonObject& dragon) {
    std::vector<DragonGift> gifts;
    if (!dragon) return gifts;
    for (const std::string& id : splitString(fieldOf(dragon.getBaseId(), "gift"), "|")) {
        const ToolInfo tool = ToolController::getToolInfoByIdForLua(id);
        if (!tool || tool.getCNT() <= 0) continue;
        const std::string points = tool.para1();
        // An empty para1 means that para2 gives a share of the level's friendship limit instead of
        // fixed points.
        const double gain =
            points.empty() ? portion(friendshipLimit(dragon), tonumber(tool.para2())) : tonumber(points);
        gifts.push_back({id, tool.uuid(), tool.getCNT(), gain});
    }
    std::ranges::stable_sort(gifts, {}, &DragonGift::gain);
    return gifts;
}
