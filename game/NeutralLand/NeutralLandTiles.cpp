// The neutral land's mines on the world map.
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaTiles.h"
#include "host/CommonConfig.h"

namespace {

std::string mineName(const CityInfo& tile) {
    const std::string id = tile.getLuaMap().text("id");
    // A tile without an id has no name to give; at level 3 the result is "Lv.3 " and the name's
    // text.
    if (id.empty()) return {};
    const double level = tonumber(CCCommonUtilsForLua::getPropById(id, "level"));
    return "Lv." + CC_ITOA(level) + " " + getLang(CCCommonUtilsForLua::getPropById(id, "name"));
}

const LuaTile tiles[] = {
    {.luaType = WorldCityType::NeutralLand_Resource, .favoriteName = mineName},
};
// Built from the array above, which therefore stands first.
const LuaTileRows rows(tiles);

}  // namespace
