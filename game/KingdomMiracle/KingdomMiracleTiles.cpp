// The miracle on the world map.
#include "CommonLib/Lang.h"
#include "CommonLib/LuaTiles.h"

namespace {

const LuaTile tiles[] = {
    {.luaType = WorldCityType::KingdomMiracle, .favoriteName = [](const CityInfo&) { return getLang("165009"); }},
};
const LuaTileRows rows(tiles);

}  // namespace
