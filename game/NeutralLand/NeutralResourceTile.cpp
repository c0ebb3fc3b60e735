// A mine of the neutral land on the world map: how it is drawn, and what can be done at it.
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaTiles.h"
#include "CommonLib/Openers.h"
#include "engine/Sprite.h"
#include "game/NeutralLand/NeutralLandManager.h"
#include "game/NeutralLand/NeutralResourcePoint.h"
#include "game/utility/NeutralTilePopup.h"
#include "game/utility/TileDiamond.h"
#include "host/CCLabelBatch.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/LuaController.h"
#include "host/MarchInfo.h"
#include "host/Notifications.h"
#include "host/ParticleController.h"
#include "host/ResourceType.h"
#include "host/WorldMapView.h"
#include "host/YesNoDialog.h"

namespace {

// Items have one picture whatever the item is, while resources have their own by type. A resource
// type without a case of its own falls back to "0017.png", the picture that mines of kind Other
// get as well.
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
    // The icon becomes a child of the mine, so its position counts from the mine and it needs no
    // entry in the list of nodes.
    if (const auto icon = CCLoadSprite::createSprite(point.icon(), CCLoadSpriteType_GOODS)) {
        icon->setScale(kIconScale);
        icon->setPosition(kIcon);
        mine.addChild(icon);
    }
    // The names run from PVPmineral_0 to PVPmineral_3, and an effect that can't be created is
    // skipped without stopping the others. The effects go into the map's particle batch and not
    // under the mine, so each needs the mine's own position added, and an entry in the list that
    // is returned.
    for (int i = 0; i < kEffects; ++i) {
        const NodePtr effect = ParticleController::createParticle("PVPmineral_" + std::to_string(i));
        if (!effect) continue;
        map.addParticleToBatch(effect, index);
        effect->setPosition(mine.getPosition() + kGlow);
        nodes.add(effect);
    }
}

// Builds the mine in the map's node and returns what belongs to it. The ground node, the place and
// the yield are checked together before the first node is added, so a tile that lacks one of them
// leaves nothing half drawn and gives an empty array.
Array createNeutralResourceTileCity(int index) {
    constexpr Vec2 kLevel{30, -30};
    constexpr float kLevelScale = 0.48F, kLevelSkew = 22.5F;
    CCLoadSprite::loadDynamicResourceByName("goods");
    const WorldMapView map = WorldMapView::instance();
    const CityInfo tile = WorldController::getCityInfoByIndex(index);
    const NodePtr ground = map.getCityBatchNode();
    const auto place = tile.GetPositionInMap();
    const auto point = NeutralResourcePoint::at(tile);
    if (!ground || !place || !point) return {};

    const NodePtr mine = Node::create();
    mine->setName("mine_" + std::to_string(index));
    mine->setPosition(*place);
    if (const auto picture = CCLoadSprite::createSprite(pictureOf(*point))) {
        // The picture is scaled to the width of the tiles that the mine covers, one if the grid
        // isn't told. With a width of 300 a picture 200 wide is scaled by 1.5 and starts at -150,
        // which centres it. The lower bound of 1 keeps an empty picture from causing a division by
        // zero.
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
        level->setSkewY(kLevelSkew);
        level->setPosition(*place + kLevel);
        nodes.add(level);
    }
    return nodes;
}

// What refreshView reads from the tile decides the buttons, and their handlers use two values kept
// here: the load that showTitle stores, and the holder that arrives with the server's answer.
class NeutralResourceTilePopup : public NeutralTilePopup {
public:
    static NodePtr create(int index) {
        auto tile = std::make_shared<NeutralResourceTilePopup>();
        if (!tile->prepare(index, WorldCityType::NeutralLand_Resource)) return nullptr;
        tile->getTileInfoDetail();
        tile->addToParent();
        tile->refreshView();
        return tile;
    }

    /// The buttons stay; who holds the mine is known only now.
    void onEnter() override {
        CCSafeNotificationCenter::observe(this, GET_WORLD_DETAIL_CMD_BACK, [this](const Value& reply) {
            const Dictionary detail = reply.dictionary();
            // An answer without a point counts as one for this tile, since the default is its own
            // index; an answer about another tile is ignored.
            if (detail.dictionary("infoDic").integer("point", cityIndex) == cityIndex) holder_ = detail.text("uid");
        });
    }

private:
    void refreshView() override;
    void showTitle(const NeutralResourcePoint& point);

    void clickInformation() {
        if (!tile()) return;
        // Asked at the moment of the click, because the mine may have changed hands since the
        // buttons were laid out.
        const bool isOwn = MarchInfo::getCityOwnerTypeByIndex(cityIndex) == PlayerSelf;
        openDialog(isOwn ? "NeutralResourceDetailView" : "NeutralResourcePopView", {cityIndex});
        closeThis();
    }
    // Marches at once if the mine still fits into the player's load, and asks first if it doesn't.
    // With 800 loaded and a limit of 1000, a mine of 200 passes and one of 300 brings up the
    // question.
    void clickGather() {
        if (neutralLand().m_curLoad + m_load <= NeutralLandManager::loadLimit(neutralLand().m_addLoad))
            return clickMarch();
        // The question outlives this popup, which closes right below, so it keeps a copy of the
        // index and not the popup itself.
        YesNoDialog::show(getLang("165163"), [index = cityIndex] { deploy(index); });
        closeThis();
    }
    void clickProfile() {
        // Until the answer with the uid has come there is no profile to open, and the click does
        // nothing.
        if (holder_.empty()) return;
        closeThis();
        LuaController::openPopViewInLua(Dictionary{{"name", "RoleInfoView"}, {"uid", holder_}});
    }

    double m_load = 0;
    std::string holder_;
};

void NeutralResourceTilePopup::showTitle(const NeutralResourcePoint& point) {
    // Stored before the early return, so that clickGather has the load even for a mine without a
    // title.
    m_load = point.load;
    if (point.kind == NeutralResourcePoint::Kind::Other) return;
    setTitleIcon(point.icon());
    setTitleString((point.kind == NeutralResourcePoint::Kind::Item ? "X" : "") + CC_ITOA(point.num));
}

void NeutralResourceTilePopup::refreshView() {
    using enum TileButtonState;
    using Self = NeutralResourceTilePopup;
    const CityInfo mine = tile();
    if (!mine) return;
    if (const auto point = NeutralResourcePoint::at(mine)) showTitle(*point);
    // Without the tile's details neither its holder nor an action can be offered, only the
    // information.
    if (mine.getLuaMap().empty()) {
        setButtonCount(1);
        return add(1, "115331", ButtonInformation, &Self::clickInformation);
    }
    const PlayerType holder = MarchInfo::getCityOwnerTypeByIndex(cityIndex);
    // Only a stranger's mine can be scouted, and only by a player with a watch tower. The other
    // two buttons keep the numbers 2 and 3 either way.
    const bool canScout = holder == PlayerOther && hasWatchTower();
    setButtonCount(canScout ? 3 : 2);
    if (canScout) add(1, "108722", ButtonScout, &Self::clickScout);
    add(2, "115331", ButtonInformation, &Self::clickInformation);
    // A free mine and a stranger's mine both lead to clickGather, so the load is checked before
    // either march.
    switch (holder) {
        case PlayerNone: return add(3, "108720", ButtonOccupy, &Self::clickGather);
        case PlayerSelf: return add(3, "108725", ButtonGoHome, &Self::clickGoHome);
        case PlayerAlliance: return add(3, "108721", ButtonProfile, &Self::clickProfile);
        case PlayerOther: return add(3, "108723", ButtonMarch, &Self::clickGather);
    }
}

// Ties the tile type to its popup, its drawing and its caption. The caption of a level 3 mine is
// "Lv.3" and its name, or empty if the tile doesn't tell what it yields.
const LuaTileRows tiles{{WorldCityType::NeutralLand_Resource, NeutralResourceTilePopup::create,
                         createNeutralResourceTileCity, [](const CityInfo& tile) {
                             const auto point = NeutralResourcePoint::at(tile);
                             return point ? "Lv." + CC_ITOA(point->level) + " " + point->name : std::string();
                         }}};

}  // namespace
