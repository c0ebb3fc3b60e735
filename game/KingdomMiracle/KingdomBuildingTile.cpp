// The buildings that a kingdom attacks and defends itself with, on the world map.
#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaTiles.h"
#include "CommonLib/Openers.h"
#include "game/KingdomMiracle/KingdomMiracleManager.h"
#include "game/utility/MapSign.h"
#include "host/CCLoadSprite.h"
#include "host/CommonHints.h"
#include "host/NewBaseTileLuaInfo.h"
#include "host/WorldMapView.h"
#include "host/YuanJunTipView.h"

namespace {

std::string nameOf(const CityInfo& tile) {
    const Dictionary data = tile.getLuaMap();
    const bool isAttack = tile.luaType() == WorldCityType::KingdomAttBuilding;
    const std::string owner = data.has("owner") ? data.text("owner") : std::to_string(tile.tileServerId());
    return "#" + owner + getLang(isAttack ? "190500" : "190501");
}

Array createKingdomBuildingCity(int cityIndex) {
    constexpr Vec2 kName{0, 20};
    CCLoadSprite::loadDynamicResourceByName("kingdomMiracle");
    const CityInfo tile = WorldController::getCityInfoByIndex(cityIndex);
    const NodePtr layer = WorldMapView::instance().getBatchNode();
    const auto place = tile.GetPositionInMap();
    if (!tile || !layer || !place) return {};

    const Dictionary data = tile.getLuaMap();
    const NodePtr building = createBuilding("kingdomBuilding.png", "race_north_castle.png", data.integer("grid", 1));
    building->setPosition(*place);
    layer->addChild(building, cityIndex, cityIndex);
    Array nodes{building};
    if (const auto label = addMapLabel(nameOf(tile), *place + kName, cityIndex)) {
        addLabelStrip(*building, kName);
        nodes.add(NodePtr(label));
    }
    return nodes;
}

class KingdomBuildingTile : public NewBaseTileLuaInfo {
public:
    static NodePtr create(int cityIndex) {
        auto tile = std::make_shared<KingdomBuildingTile>();
        tile->cityIndex = cityIndex;
        tile->setCityIndex(cityIndex);
        if (!tile->initTile(true)) return nullptr;
        if (!isFunOpenByKey("kingdom_building_miracle") && !isFunOpenByKey("AD_building")) {
            CCCommonUtilsForLua::flyHint(getLang("169042"));
            return nullptr;
        }
        tile->addToParent();
        tile->refreshView();
        return tile;
    }

private:
    void refreshView();
    void add(int slot, const char* text, TileButtonState state, void (KingdomBuildingTile::*action)()) {
        setButton(slot, getLang(text), state, [this, action] {
            const auto alive = ref(this);
            (this->*action)();
        });
    }
    Dictionary data() { return getCityInfo().getLuaMap(); }

    void clickInformation() { openView("KingdomADView"); }
    void clickSkill() { openView("KingdomADSkillView"); }
    void openView(const char* name);
    void clickStation() {
        YuanJunTipView::openYuanYunView(cityIndex,
                                        data().integer("type", static_cast<int>(WorldCityType::KingdomAttBuilding)));
        closeThis();
    }
    void clickGoHome() {
        if (!WorldMapView::instance()) return;
        const std::string march = WorldController::isSelfMarchAtCityIndex(cityIndex);
        if (!march.empty()) WorldMapView::afterMarchCancel({{"marchId", march}});
        closeThis();
    }

    int cityIndex = 0;
};

/// There is nothing to see in a building that is not there yet, is mended or falls.
void KingdomBuildingTile::openView(const char* name) {
    using enum KingdomMiracleState;
    const Dictionary building = data();
    const auto state = static_cast<KingdomMiracleState>(building.integer("state"));
    if (state != Creating && state != Defending && state != Protecting) return;
    openFull(name, {Dictionary{{"uuid", building["uuid"]},
                               {"type", building["type"]},
                               {"cityIndex", cityIndex},
                               {"state", static_cast<int>(state)},
                               {"canFightMiracle", ""}}});
    closeThis();
}

void KingdomBuildingTile::refreshView() {
    using enum TileButtonState;
    using enum KingdomMiracleState;
    const CityInfo tile = getCityInfo();
    if (!tile) return;
    const auto addInformation = [this](int slot) {
        add(slot, "115331", ButtonInformation, &KingdomBuildingTile::clickInformation);
    };
    const Dictionary building = tile.getLuaMap();
    const auto state = static_cast<KingdomMiracleState>(building.integer("state"));
    const bool isHere = WorldController::isInSelfServer(tile.tileServerId()) && !building.empty();
    if (!isHere || state == Creating || state == Protecting) {
        setButtonCount(1);
        return addInformation(1);
    }
    if (state != Defending) return;
    const bool hasTroops = !WorldController::isSelfMarchAtCityIndex(cityIndex).empty();
    setButtonCount(hasTroops ? 4 : 3);
    addInformation(2);
    add(hasTroops ? 5 : 1, "164820", ButtonSkill, &KingdomBuildingTile::clickSkill);
    add(hasTroops ? 4 : 3, "115333", ButtonStation, &KingdomBuildingTile::clickStation);
    if (hasTroops) add(3, "108725", ButtonGoHome, &KingdomBuildingTile::clickGoHome);
}

const LuaTileRows tiles{{WorldCityType::KingdomAttBuilding, KingdomBuildingTile::create, createKingdomBuildingCity},
                        {WorldCityType::KingdomDefBuilding, KingdomBuildingTile::create, createKingdomBuildingCity}};

}  // namespace
