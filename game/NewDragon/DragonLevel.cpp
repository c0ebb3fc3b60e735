/*
 * Reads a level's item price from its configuration row, lowers each count by the player's
 * LevelUpItems effect, and tests such a price against the items held.
 */
#include "game/NewDragon/DragonLevel.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Tables.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/DragonType.h"
#include "host/ToolController.h"

std::vector<DragonLevelItem> dragonLevelItems(std::string_view levelRow) {
    // Kept within 0 and 100, so that the share left to pay stays between nothing and the full
    // count.
    const double less = std::clamp(CCCommonUtilsForLua::getEffectValueByNum(DragonEffectNum::LevelUpItems), 0.0, 100.0);
    std::vector<DragonLevelItem> price;
    for (const auto& parts : splitRows(fieldOf(levelRow, "level_item"), "|", ";")) {
        if (parts.size() != 2) continue;
        const int count = Value(parts[1]).integer();
        price.push_back({parts[0], count, static_cast<int>(std::floor(portion(count, 100 - less)))});
    }
    return price;
}

// An empty price counts as held; an id without tool info does not.
bool holdsAll(const std::vector<DragonLevelItem>& price) {
    return std::all_of(price.begin(), price.end(), [](const DragonLevelItem& item) {
        const ToolInfo tool = ToolController::getToolInfoByIdForLua(item.id);
        return tool && tool.getCNT() >= item.needed;
    });
}
