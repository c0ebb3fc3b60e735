/*
 * Reads a mine's numbers from the config row that the tile's id names, and picks its icon. at()
 * gives nothing for a tile without an id. The type decides what goods means, an item's id or a
 * resource's number, and icon() asks the matching source.
 */
#include "game/NeutralLand/NeutralResourcePoint.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"

std::optional<NeutralResourcePoint> NeutralResourcePoint::at(const CityInfo& tile) {
    const std::string id = tile.getLuaMap().text("id");
    if (id.empty()) return {};
    const auto number = [&](const char* field) { return tonumber(fieldOf(id, field)); };
    const int type = static_cast<int>(number("type"));
    NeutralResourcePoint point;
    point.kind = type == 1 ? Kind::Item : type == 2 ? Kind::Resource : Kind::Other;
    point.goods = static_cast<int>(number("goods"));
    point.level = static_cast<int>(number("level"));
    point.num = number("num");
    point.load = number("load");
    point.gatherTime = number("gather_time");
    point.name = getLang(fieldOf(id, "name"));
    return point;
}

std::string NeutralResourcePoint::icon() const {
    if (kind == Kind::Resource) return CCCommonUtilsForLua::getResourceIconByType(goods);
    // Other kinds have no icon and give an empty name.
    return kind == Kind::Item ? CCCommonUtilsForLua::getIcon(goods) : std::string();
}
