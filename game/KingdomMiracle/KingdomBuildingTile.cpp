// The buildings that a kingdom attacks and defends itself with, on the world map.
#include "CommonLib/Lang.h"
#include "CommonLib/LuaTiles.h"
#include "CommonLib/Openers.h"
#include "game/KingdomMiracle/KingdomMiracleManager.h"
#include "game/utility/MapSign.h"
#include "game/utility/NeutralTilePopup.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/PlayerInfo.h"
#include "host/WorldMapView.h"
#include "host/YuanJunTipView.h"

namespace {

// Puts the kingdom's number before the kind of building, as in "#12" followed by the text of
// 190500. Where the data names no owner, the number of the server that the tile lies on stands in.
// Any type other than the attack building gets the defence text.
std::string nameOf(const CityInfo& tile) {
    const Dictionary data = tile.getLuaMap();
    const bool isAttack = tile.luaType() == WorldCityType::KingdomAttBuilding;
    const std::string owner = data.has("owner") ? data.text("owner") : std::to_string(tile.tileServerId());
    return "#" + owner + getLang(isAttack ? "190500" : "190501");
}

// Draws the building and its name on the map and returns the nodes it made, building first. Both
// kinds of building share it; only the name tells them apart.
Array createKingdomBuildingCity(int cityIndex) {
    constexpr Vec2 kName{0, 20};
    CCLoadSprite::loadDynamicResourceByName("kingdomMiracle");
    const CityInfo tile = WorldController::getCityInfoByIndex(cityIndex);
    const NodePtr layer = WorldMapView::instance().getBatchNode();
    const auto place = tile.GetPositionInMap();
    // The tile, the layer and the position are tested together before anything is made, so a
    // failure leaves nothing on the map and gives an empty list. The position may be read only
    // after this.
    if (!tile || !layer || !place) return {};

    const Dictionary data = tile.getLuaMap();
    const NodePtr building = createBuilding("kingdomBuilding.png", "", data.integer("grid", 1));
    building->setPosition(*place);
    layer->addChild(building, cityIndex, cityIndex);
    Array nodes{building};
    // The strip is laid behind a name only; without a label the building stands alone in the list.
    if (const auto label = addMapLabel(nameOf(tile), *place + kName, cityIndex)) {
        addLabelStrip(*building, kName);
        nodes.add(NodePtr(label));
    }
    return nodes;
}

class KingdomBuildingTile : public NeutralTilePopup {
public:
    // Gives the popup for either kind of building, or null when it can't be prepared or the
    // feature is closed. The buttons are laid out after the popup has its parent.
    static NodePtr create(int cityIndex) {
        auto tile = std::make_shared<KingdomBuildingTile>();
        if (!tile->prepare(cityIndex, WorldCityType::KingdomAttBuilding)) return nullptr;
        // One of the two switches is enough to open the feature; the hint appears only when both
        // are off.
        if (!CCCommonUtilsForLua::isFunOpenByKey("kingdom_building_miracle") &&
            !CCCommonUtilsForLua::isFunOpenByKey("AD_building")) {
            CCCommonUtilsForLua::flyHint(getLang("169042"));
            return nullptr;
        }
        tile->addToParent();
        tile->refreshView();
        return tile;
    }

    /// Unlike those of other tiles, the buttons don't change when the server tells more of the tile.
    void onEnter() override {}

private:
    void refreshView() override;
    Dictionary data() const { return tile().getLuaMap(); }

    void clickInformation() { openView("KingdomADView"); }
    void clickSkill() { openView("KingdomADSkillView"); }
    void openView(const char* name);
    // Goes straight to sending troops, without the building's view between. A tile that tells no
    // type is treated as an attack building.
    void clickStation() {
        YuanJunTipView::openYuanYunView(cityIndex,
                                        data().integer("type", static_cast<int>(WorldCityType::KingdomAttBuilding)));
        closeThis();
    }
};

/// There is nothing to see in a building that is not there yet, is mended or falls.
void KingdomBuildingTile::openView(const char* name) {
    using enum KingdomMiracleState;
    if (!tile()) return;
    // The data is read anew at the click, since the state may have changed after the buttons were
    // laid out.
    const Dictionary building = data();
    const auto state = static_cast<KingdomMiracleState>(building.integer("state"));
    if (state != Creating && state != Defending && state != Protecting) return;
    // These are the keys that KingdomADView::create reads, so a key renamed here must be renamed
    // there too. The state goes along because it decides whether troops can be added in that view.
    openFull(name, {Dictionary{{"uuid", building["uuid"]},
                               {"type", building["type"]},
                               {"cityIndex", cityIndex},
                               {"state", static_cast<int>(state)},
                               {"canFightMiracle", ""}}});
    closeThis();
}

// Chooses the buttons by where the player is and how the building stands. The number of buttons is
// set before they are added, and the slots depend on that number.
void KingdomBuildingTile::refreshView() {
    using enum TileButtonState;
    using enum KingdomMiracleState;
    const CityInfo place = tile();
    if (!place || !GlobalData::playerInfo()) return;
    const auto addInformation = [this](int slot) {
        add(slot, "115331", ButtonInformation, &KingdomBuildingTile::clickInformation);
    };
    const Dictionary building = place.getLuaMap();
    const auto state = static_cast<KingdomMiracleState>(building.integer("state"));
    // The player must be on the tile's own server and the tile must have data; otherwise
    // information is all that is offered.
    const bool isHere = WorldController::isInSelfServer(place.tileServerId()) && !building.empty();
    if (!isHere || state == Creating || state == Protecting) {
        setButtonCount(1);
        return addInformation(1);
    }
    // In the states that remain, Initing, Fixing and Destroying, no button is set.
    if (state != Defending) return;
    const bool hasTroops = hasTroopsHere();
    // Without troops here the three buttons take slots 1 to 3: skill, information, station. With
    // troops there are four in slots 2 to 5: information, go home, station, skill. Information
    // thus stays in slot 2 either way.
    setButtonCount(hasTroops ? 4 : 3);
    addInformation(2);
    add(hasTroops ? 5 : 1, "164820", ButtonSkill, &KingdomBuildingTile::clickSkill);
    add(hasTroops ? 4 : 3, "115333", ButtonStation, &KingdomBuildingTile::clickStation);
    if (hasTroops) add(3, "108725", ButtonGoHome, &KingdomBuildingTile::clickGoHome);
}

// Both types share the same two functions, which find out from the tile itself which kind they
// have before them.
const LuaTileRows tiles{{WorldCityType::KingdomAttBuilding, KingdomBuildingTile::create, createKingdomBuildingCity},
                        {WorldCityType::KingdomDefBuilding, KingdomBuildingTile::create, createKingdomBuildingCity}};

}  // namespace
