// The miracle on the world map.
#include "game/KingdomMiracle/KingdomMiracleTile.h"

#include "CommonLib/Lang.h"
#include "CommonLib/LuaTiles.h"
#include "game/KingdomMiracle/Miracle.h"
#include "game/utility/MapSign.h"
#include "host/CCLoadSprite.h"
#include "host/WorldMapView.h"

namespace {

using enum KingdomMiracleState;

// The danger colour is for a miracle that is being destroyed; the other states that have a line
// use the calm one.
constexpr Color3 kCalm{108, 203, 15}, kDanger{216, 12, 12};
// The width taken when the tile's data gives no "grid".
constexpr int kUsualWidth = 4;

/// What stands below the name; empty before the miracle is built.
std::string stateLine(KingdomMiracleState state, int occupier) {
    // Only the falling state names a kingdom: occupier 7 gives "#7" followed by the text of
    // 165043.
    switch (state) {
        case Protecting: return getLang("165081");
        case Defending: return getLang("110078");
        case Fixing: return getLang("165044");
        case Destroying: return "#" + std::to_string(occupier) + getLang("165043");
        default: return {};
    }
}

// Draws the miracle with its name and, where there is one, its state line, and returns the nodes
// it made. The building comes first and is returned even if the labels can't be made.
Array createKingdomMiracleCity(int cityIndex) {
    constexpr float kNameY = 20;
    CCLoadSprite::loadDynamicResourceByName("kingdomMiracle");
    const CityInfo tile = WorldController::getCityInfoByIndex(cityIndex);
    const NodePtr layer = WorldMapView::instance().getCityBatchNode();
    const auto place = tile.GetPositionInMap();
    // Nothing has been added to the map yet, so leaving here needs no clearing up.
    if (!tile || !layer || !place) return {};

    const Dictionary data = tile.getLuaMap();
    const Miracle miracle(data);
    // Before the miracle is built its skin is passed over, even if the data has one, and the usual
    // picture is shown. A built miracle without a skin gets the same picture.
    const std::string skin = miracle.state == Initing || miracle.state == Creating ? "" : data.text("skin");
    const NodePtr building = createBuilding(skin.empty() ? "kingdomMiracle_created.png" : skin + ".png", "",
                                            data.integer("grid", kUsualWidth));
    building->setPosition(*place);
    layer->addChild(building, cityIndex, cityIndex);
    Array nodes{building};

    // Where a kingdom isn't told, the tile's own server takes its place, unlike in Miracle, where
    // it is -1.
    const auto kingdom = [&](const char* key) { return data.integer(key, tile.tileServerId()); };
    const Vec2 at = *place + Vec2{0, kNameY};
    const auto name = addMapLabel(miracle.shownName() + "#" + std::to_string(kingdom("owner")), at, cityIndex);
    const auto state = addMapLabel(stateLine(miracle.state, kingdom("occupy")), at, cityIndex);
    if (!name || !state) return nodes;
    // The state line is empty while the miracle is Initing or Creating; the strip is then made for
    // one line instead of two.
    const bool hasState = !state->getString().empty();
    addLabelStrip(*building, {0, kNameY}, hasState ? 2 : 1);
    if (hasState) {
        // Both labels were put at the same point. Anchoring the name at its lower edge and the
        // state at its upper edge sets one above that point and the other below it.
        name->setAnchorPoint(0.5F, 0);
        state->setAnchorPoint(0.5F, 1);
        state->setColor(miracle.state == Destroying ? kDanger : kCalm);
    }
    nodes.add(NodePtr(name));
    nodes.add(NodePtr(state));
    return nodes;
}

// The last function gives the general name, the text of 165009, whatever the miracle itself is
// called.
const LuaTileRows tiles{
    {WorldCityType::KingdomMiracle, createKingdomMiracleTile, createKingdomMiracleCity,
     [](const CityInfo&) { return getLang("165009"); }},
};

}  // namespace
