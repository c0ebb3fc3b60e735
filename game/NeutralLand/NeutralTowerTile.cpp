// The watch towers of the neutral land on the world map.
#include "game/NeutralLand/NeutralTowerTilePopup.h"

#include "CommonLib/Lang.h"
#include "CommonLib/LuaTiles.h"
#include "engine/Sprite.h"
#include "game/utility/MapSign.h"
#include "game/utility/TileDiamond.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/PlayerInfo.h"
#include "host/WorldMapView.h"

namespace {

// The place is relative to the tower, since the mark becomes its child. A frame that yields no
// sprite is skipped, and the tower stands without that mark.
void addMark(Node& tower, const std::string& frame, Vec2 place) {
    const auto mark = CCLoadSprite::createSprite(frame);
    if (!mark) return;
    mark->setPosition(place);
    tower.addChild(mark);
}

Array createNeutralTowerTileCity(int cityIndex) {
    constexpr float kNameY = -65;
    CCLoadSprite::loadDynamicResourceByName("kingdomMiracle");
    const CityInfo tile = WorldController::getCityInfoByIndex(cityIndex);
    const NodePtr layer = WorldMapView::instance().getCityBatchNode();
    const auto place = tile.GetPositionInMap();
    const Dictionary data = tile.getLuaMap();
    // Past this line the tile, the layer and the position can be used without further tests. An
    // empty array means that nothing was drawn.
    if (!tile || !layer || !place || data.empty()) return {};

    const auto field = [id = data.text("itemid")](const char* name) { return fieldOf(id, name); };
    const NodePtr tower =
        createBuilding(field("model") + ".png", "dragon_b30.png", data.integer("grid", 1), kTileHeight / 2);
    tower->setPosition(*place);
    layer->addChild(tower, cityIndex, cityIndex);
    addMark(*tower, field("armyPic") + ".png", {-50, -25});

    const int owner = data.integer("owner");
    const bool isOwn = owner == GlobalData::playerInfo().crossFightSrcServerId();
    // An owner of 0 gets neither a mark nor a number behind the name. With owner 7, a player whose
    // own server is 7 sees the "self" mark, others see the "other" mark, and the name ends in
    // "#7".
    if (owner != 0) addMark(*tower, isOwn ? "world_occupy_self.png" : "world_occupy_other.png", {0, 150});
    Array nodes{tower};
    const std::string name = getLang(field("name")) + (owner == 0 ? "" : "#" + std::to_string(owner));
    // The label stands in map coordinates and the strip in those of the tower, so both use the
    // same offset: with the tower at (1000, 500) the label goes to (1000, 435), where the strip's
    // (0, -65) lies too. The label is no child of the tower and is therefore returned beside it.
    if (const auto label = addMapLabel(name, *place + Vec2{0, kNameY}, cityIndex)) {
        addLabelStrip(*tower, {0, kNameY});
        nodes.add(NodePtr(label));
    }
    return nodes;
}

std::string towerName(const CityInfo& tile) {
    const std::string id = tile.getLuaMap().text("itemid");
    return id.empty() ? id : CCCommonUtilsForLua::getNameById(id);
}

const LuaTileRows tiles{
    {WorldCityType::NeutralLand_Tower, createNeutralTowerTilePopup, createNeutralTowerTileCity, towerName}};

}  // namespace
