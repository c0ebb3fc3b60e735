// A mine of the neutral land on the world map: how it is drawn, and what can be done at it.
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaTiles.h"
#include "CommonLib/Openers.h"
#include "engine/Sprite.h"
#include "game/NeutralLand/NeutralLandManager.h"
#include "game/NeutralLand/NeutralResourcePoint.h"
#include "game/utility/EndOfPeace.h"
#include "game/utility/TileDiamond.h"
#include "host/CCLabelBatch.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/FunBuildController.h"
#include "host/LuaController.h"
#include "host/MarchInfo.h"
#include "host/NewBaseTileLuaInfo.h"
#include "host/Notifications.h"
#include "host/ParticleController.h"
#include "host/ResourceType.h"
#include "host/WorldMapView.h"

namespace {

const char* pictureOf(const NeutralResourcePoint& point) {
    if (point.kind == NeutralResourcePoint::Kind::Item) return "goodsResBg.png";
    if (point.kind == NeutralResourcePoint::Kind::Other) return "0017.png";
    switch (point.goods) {
        case WorldResourceType::Stone: return "0018.png";
        case WorldResourceType::Iron: return "0019.png";
        case WorldResourceType::Food: return "0020.png";
        case WorldResourceType::Gold: return "0021.png";
        default: return "0017.png";
    }
}

/// The item that is found there, and the glow around it.
void addItem(const NeutralResourcePoint& point, Node& mine, const WorldMapView& map, int index, Array& nodes) {
    constexpr Vec2 kIcon{-10, 50}, kGlow{-10, 30};
    constexpr float kIconScale = 0.7F;
    constexpr int kEffects = 4;
    if (const auto icon = CCLoadSprite::createSprite(point.icon(), CCLoadSpriteType_GOODS)) {
        icon->setScale(kIconScale);
        icon->setPosition(kIcon);
        mine.addChild(icon);
    }
    for (int i = 0; i < kEffects; ++i) {
        const NodePtr effect = ParticleController::createParticle("PVPmineral_" + std::to_string(i));
        if (!effect) continue;
        map.addParticleToBatch(effect, index);
        effect->setPosition(mine.getPosition() + kGlow);
        nodes.add(effect);
    }
}

Array createNeutralResourceTileCity(int index) {
    constexpr Vec2 kLevel{30, -30};
    constexpr float kLevelScale = 0.48F;
    CCLoadSprite::loadDynamicResourceByName("goods");
    const WorldMapView map = WorldMapView::instance();
    const CityInfo tile = WorldController::getCityInfoByIndex(index);
    const NodePtr ground = map.getCityBatchNode();
    const auto place = tile.GetPositionInMap();
    const auto point = NeutralResourcePoint::at(tile);
    if (!ground || !place || !point) return {};

    const NodePtr mine = Node::create();
    mine->setPosition(*place);
    if (const auto picture = CCLoadSprite::createSprite(pictureOf(*point))) {
        const auto width = static_cast<float>(tile.getLuaMap().number("grid", 1)) * kTileWidth;
        picture->setAnchorPoint(0, 0);
        picture->setScale(width / std::max(1.0F, picture->getContentSize().width));
        picture->setPosition(-width / 2, -kTileHeight / 2);
        mine->addChild(picture);
    }
    ground->addChild(mine, index, index);
    Array nodes{mine};
    if (point->kind == NeutralResourcePoint::Kind::Item) addItem(*point, *mine, map, index, nodes);
    map.addBatchItem(BatchTagType::Shadow, index);
    if (const NodePtr level = CCLabelBatch::create(std::to_string(point->level), map.getLabelNode())) {
        level->setScale(kLevelScale);
        level->setPosition(*place + kLevel);
        nodes.add(level);
    }
    return nodes;
}

class NeutralResourceTilePopup : public NewBaseTileLuaInfo {
public:
    static NodePtr create(int index) {
        auto tile = std::make_shared<NeutralResourceTilePopup>();
        tile->cityIndex = index;
        tile->setCityIndex(index);
        if (!tile->initTile(true)) return nullptr;
        tile->getTileInfoDetail();
        tile->addToParent();
        tile->refreshView();
        return tile;
    }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, GET_WORLD_DETAIL_CMD_BACK,
                                          [this](const Value& reply) { takeDetail(reply.dictionary()); });
    }

private:
    void refreshView();
    void add(int slot, const char* text, TileButtonState state, void (NeutralResourceTilePopup::*action)()) {
        setButton(slot, getLang(text), state, [this, action] {
            const auto alive = ref(this);
            (this->*action)();
            closeThis();
        });
    }

    /// Who holds the mine is known only now.
    void takeDetail(const Dictionary& detail) {
        if (detail.dictionary("infoDic").integer("point", cityIndex) != cityIndex || detail.text("uid").empty()) return;
        holder_ = detail.text("uid");
        if (MarchInfo::getCityOwnerTypeByIndex(cityIndex) == PlayerAlliance) refreshView();
    }

    void clickInformation() {
        const bool isOwn = MarchInfo::getCityOwnerTypeByIndex(cityIndex) == PlayerSelf;
        openDialog(isOwn ? "NeutralResourceDetailView" : "NeutralResourcePopView", {cityIndex});
    }
    void clickMarch() {
        const NeutralLandManager& land = NeutralLandManager::getInstance();
        const auto march = [index = cityIndex] {
            afterWarning([index] { WorldController::openMarchDeploy(index, 1); });
        };
        if (land.m_curLoad + m_load > NeutralLandManager::loadLimit(land.m_addLoad))
            YesNoDialog::show(getLang("165163"), march);
        else march();
    }
    void clickScout() {
        afterWarning([index = cityIndex] { WorldController::openScoutView(index); });
    }
    void clickGoHome() {
        const std::string march = WorldController::isSelfMarchAtCityIndex(cityIndex);
        if (WorldMapView::instance() && !march.empty()) WorldMapView::afterMarchCancel({{"marchId", march}});
    }
    void clickProfile() { LuaController::openPopViewInLua(Dictionary{{"name", "RoleInfoView"}, {"uid", holder_}}); }

    int cityIndex = 0;
    double m_load = 0;
    std::string holder_;
};

void NeutralResourceTilePopup::refreshView() {
    using enum TileButtonState;
    const CityInfo tile = getCityInfo();
    if (!tile) return;
    if (const auto point = NeutralResourcePoint::at(tile)) {
        m_load = point->load;
        if (point->kind != NeutralResourcePoint::Kind::Other) {
            setTitleIcon(point->icon());
            setTitleString((point->kind == NeutralResourcePoint::Kind::Item ? "X" : "") + CC_ITOA(point->num));
        }
    }
    const auto addInformation = [this](int slot) {
        add(slot, "115331", ButtonInformation, &NeutralResourceTilePopup::clickInformation);
    };
    const auto addBeside = [&](const char* text, TileButtonState state, void (NeutralResourceTilePopup::*action)()) {
        setButtonCount(2);
        addInformation(2);
        add(3, text, state, action);
    };
    const PlayerType holder = MarchInfo::getCityOwnerTypeByIndex(cityIndex);
    if (tile.getLuaMap().empty() || (holder == PlayerAlliance && holder_.empty())) {
        setButtonCount(1);
        addInformation(1);
    } else if (holder == PlayerNone) {
        addBeside("108720", ButtonOccupy, &NeutralResourceTilePopup::clickMarch);
    } else if (holder == PlayerAlliance) {
        addBeside("108721", ButtonProfile, &NeutralResourceTilePopup::clickProfile);
    } else if (holder == PlayerSelf) {
        addBeside("108725", ButtonGoHome, &NeutralResourceTilePopup::clickGoHome);
    } else {
        constexpr int kWatchTower = 417000, kScouts = 2;
        addBeside("108723", ButtonMarch, &NeutralResourceTilePopup::clickMarch);
        if (!FunBuildController::isExistBuildByTypeLv(kWatchTower, kScouts)) return;
        setButtonCount(3);
        add(1, "108722", ButtonScout, &NeutralResourceTilePopup::clickScout);
    }
}

const LuaTileRows tiles{{WorldCityType::NeutralLand_Resource, NeutralResourceTilePopup::create,
                         createNeutralResourceTileCity, [](const CityInfo& tile) {
                             const auto point = NeutralResourcePoint::at(tile);
                             return point ? "Lv." + CC_ITOA(point->level) + " " + point->name : std::string();
                         }}};

}  // namespace
