// The mines of the resource battle on the world map.
#include "CommonLib/Lang.h"
#include "CommonLib/LuaTiles.h"
#include "host/CommonConfig.h"

namespace {

std::string mineName(const CityInfo& tile) {
    const std::string id = tile.getLuaData().text("t1");
    return id.empty() ? id : getLang(CCCommonUtilsForLua::getPropById(id, "name"));
}

const LuaTile tiles[] = {{.luaType = WorldCityType::NewResourceBattleTile, .favoriteName = mineName}};
const LuaTileRows rows(tiles);

}  // namespace
