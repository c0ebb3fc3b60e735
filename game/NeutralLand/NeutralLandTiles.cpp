// The neutral land's mines and watch towers on the world map.
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaTiles.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"

namespace {

std::string mineName(const CityInfo& tile) {
    const std::string id = tile.getLuaMap().text("id");
    if (id.empty()) return {};
    const double level = tonumber(CCCommonUtilsForLua::getPropById(id, "level"));
    return "Lv." + CC_ITOA(level) + " " + getLang(CCCommonUtilsForLua::getPropById(id, "name"));
}

std::string towerName(const CityInfo& tile) {
    const std::string id = tile.getLuaMap().text("itemid");
    return id.empty() ? id : CCCommonUtilsForLua::getNameById(id);
}

const LuaTile tiles[] = {
    {.luaType = WorldCityType::NeutralLand_Resource, .favoriteName = mineName},
    {.luaType = WorldCityType::NeutralLand_Tower, .favoriteName = towerName},
};
const LuaTileRows rows(tiles);

}  // namespace
