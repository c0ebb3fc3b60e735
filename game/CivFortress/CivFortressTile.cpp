// The fortress on the world map: how it is drawn, and what can be done at it.
#include "CommonLib/Lang.h"
#include "CommonLib/LuaTiles.h"
#include "engine/Label.h"
#include "game/CivFortress/CivFortressController.h"
#include "game/utility/TileDiamond.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/NewBaseTileLuaInfo.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/WorldMapView.h"
#include "host/YesNoDialog.h"

namespace {

// Hangs the figure and the name on one node and returns just that, so they are placed and taken
// away together. An empty array means nothing was drawn: no layer, no place, another kind of tile,
// or no data.
Array addCivFortressUnders(int index) {
    constexpr float kFigureScale = 1.4F, kFont = 24;
    const NodePtr layer = WorldMapView::instance().getCityBatchNode();
    const CityInfo tile = WorldController::getCityInfoByIndex(index);
    const Dictionary data = tile.getLuaMap();
    const auto place = tile.GetPositionInMap();
    if (!layer || !place || tile.luaType() != WorldCityType::Civilization_castle || data.empty()) return {};
    const NodePtr node = Node::create(), figure = CivFortressController::getCivFortressFigure();
    figure->setScale(kFigureScale);
    // It stands on four tiles, of which this is the lowest.
    figure->setPosition(0, kTileHeight / 2);
    node->addChild(figure);
    const auto name = Label::create(getLang("310033", data.text("playerName")), kFont);
    name->enableOutline({42, 27, 18, 255}, 2);
    // Half a tile below the node's middle, as the figure is half a tile above it.
    name->setPosition(0, -kTileHeight / 2);
    node->addChild(name);
    node->setPosition(*place);
    layer->addChild(node, index, index);
    return {node};
}

class CivFortressWorldTile : public NewBaseTileLuaInfo {
public:
    static NodePtr create(int index) {
        auto tile = std::make_shared<CivFortressWorldTile>();
        tile->setCityIndex(index);
        if (!tile->initTile(true)) return nullptr;
        const Dictionary data = tile->getCityInfo().getLuaMap();
        // Left before addToParent, so a tile without data isn't added to the map.
        if (data.empty()) return nullptr;
        CCSafeNotificationCenter::postNotification(MSG_MAP_UPDATE_SINGLE, index);
        tile->addToParent();
        // Just the owner is offered the removal; other players get no button from this.
        if (data.text("uid") == GlobalData::playerInfo().uid()) tile->offerRemoval();
        return tile;
    }

private:
    void offerRemoval() {
        setButtonCount(1);
        setButton(1, getLang("102121"), TileButtonState::ButtonRepair, [this] {
            // The tile closes as soon as the request has been made, without waiting for the
            // answer.
            YesNoDialog::show(getLang("310040"), tied(this, [this] {
                CivFortressController::getInstance().removeCivFortress();
                closeThis();
            }));
        });
    }
};

const LuaTile tiles[] = {{WorldCityType::Civilization_castle, CivFortressWorldTile::create, addCivFortressUnders,
                          [](const CityInfo&) { return getLang("310000"); }}};
// Must stand after tiles, which it reads: objects of one source file are initialised in the order
// of their definitions.
const LuaTileRows rows(tiles);

}  // namespace
