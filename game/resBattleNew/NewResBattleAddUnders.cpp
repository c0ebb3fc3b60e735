// How a tile of the resource battle is drawn on the world map.
#include "CommonLib/Format.h"
#include "engine/Action.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/resBattleNew/NewResBattleTiles.h"
#include "game/resBattleNew/ResBattle.h"
#include "host/CCLabelBatch.h"
#include "host/CCLoadSprite.h"
#include "host/ParticleController.h"
#include "host/WorldMapView.h"

namespace {

/// How long the march that holds a tile may stay.
class ResCutDownShow : public Node {
public:
    // The strip behind the text may be missing, but the label is created in any case, as refresh()
    // relies on it.
    explicit ResCutDownShow(int cityIndex) : index_(cityIndex) {
        constexpr float kFont = 18, kFlat = 0.6F;
        if (const auto strip = CCLoadSprite::createSprite("frame_02png.png")) {
            strip->setScaleY(kFlat);
            addChild(strip);
        }
        label_ = Label::create("", kFont);
        label_->setColor({255, 234, 188});
        addChild(label_);
    }

    void onEnter() override {
        constexpr float kOften = 0.1F;
        refresh();
        scheduleInScene([this](float) { refresh(); }, kOften);
    }

private:
    void refresh() const {
        // The march is looked up by the tile's index each time, so the clock follows whoever holds
        // the tile now.
        label_->setString(format_time(ResBattleTile::secondsLeft(ResBattleTile::occupant(index_))));
    }

    int index_;
    std::shared_ptr<Label> label_;
};

/// Adds pictures to the map, and keeps them for the host.
class Drawing {
public:
    explicit Drawing(const WorldMapView& map) : map_(map) {}

    void add(const NodePtr& layer, const NodePtr& node, Vec2 at, int depth) {
        // A missing layer or picture is skipped, so callers can pass on what a create function
        // returned without testing it.
        if (!layer || !node) return;
        node->setPosition(at);
        layer->addChild(node, depth);
        // The node now has two holders: its layer on the map, and the list that the host gets
        // back.
        nodes.add(node);
    }
    void addPicture(const NodePtr& node, Vec2 at, int depth = 0) { add(map_.getCityBatchNode(), node, at, depth); }

    Array nodes;

private:
    // Just a reference, so the map has to outlive the drawing.
    const WorldMapView& map_;
};

void drawOccupied(Drawing& drawing, const WorldMapView& map, const ResBattleTile& tile, int index, Vec2 place) {
    constexpr Vec2 kClock{0, -30}, kBadge{40, 20};
    constexpr float kLarger = 1.2F;
    // In front of its neighbours.
    constexpr int kFront = 10;
    // The depth grows by ten with each index: the clock of tile 500 is at 5000, that of tile 501
    // at 5010.
    drawing.addPicture(std::make_shared<ResCutDownShow>(index), place + kClock, index * kFront);
    drawing.addPicture(CCLoadSprite::createSprite("res_battle_mapbg.png"), place + kBadge);
    // The batch is given its layer when it is created. It therefore isn't passed through add(),
    // which would give it a second parent, and is just put on the list.
    if (const NodePtr times = CCLabelBatch::create(tile.multiplier(), map.getLabelNode())) {
        times->setPosition(place + kBadge);
        times->setScale(kLarger);
        drawing.nodes.add(times);
    }
    drawing.add(map.getParNode1(), ParticleController::createParticle("ProductsXble1_0"), place + kClock, index);
    if (const NodePtr shine = ParticleController::createParticle("ProductsXble1_2")) {
        shine->setScale(kLarger);
        drawing.add(map.getParNode1(), shine, place + kBadge, index);
    }
}

/// Marks a tile that nobody can take now.
NodePtr createShield() {
    constexpr float kScale = 0.5F;
    constexpr std::uint8_t kFaint = 155, kFull = 255;
    const auto shield = CCLoadSprite::createSprite("protect.png");
    if (!shield) return nullptr;
    shield->setScale(kScale);
    shield->setOpacity(kFaint);
    // Runs once, for 3.6 seconds: the shield waits, brightens within 0.6 seconds, stays, and fades
    // back to the opacity it began with.
    shield->runAction(actions::sequence(
        {actions::delay(1.2F), actions::fadeTo(0.6F, kFull), actions::delay(0.6F), actions::fadeTo(1.2F, kFaint)}));
    return shield;
}

}  // namespace

// Draws the ground and the treasure of a tile, then either the signs of the march that holds it
// or, if it can't be taken now, a shield. The nodes come back in the order in which they were
// added.
Array addNewResBattleUnders(int cityIndex) {
    constexpr Vec2 kCorner{-128, -64}, kShield{0, 50};
    const WorldMapView map = WorldMapView::instance();
    const ResBattleTile tile(cityIndex);
    const bool isOfBattle = tile.isThere && tile.city.cityType() == WorldCityType::NewResourceBattleTile;
    // The position is asked for just when the tile belongs to the battle. It is then tested
    // together with the map, since everything below needs both; without them the list is empty.
    const auto place = isOfBattle ? tile.city.GetPositionInMap() : std::nullopt;
    if (!map || !place) return {};
    CCLoadSprite::loadDynamicResourceByName("activity_res");
    Drawing drawing(map);
    if (const NodePtr ground = CCLoadSprite::createSprite("goodsResBg.png")) {
        // The ground is placed by its lower left corner, 128 to the left of the tile's point and
        // 64 below it. The treasure is measured from that same corner.
        ground->setAnchorPoint(0, 0);
        ground->setTag(cityIndex);
        drawing.addPicture(ground, *place + kCorner);
    }
    drawing.addPicture(createResBattleTreasure(tile), *place + kCorner + kResBattleTreasure);
    if (ResBattleTile::occupant(cityIndex)) {
        drawOccupied(drawing, map, tile, cityIndex, *place);
        // A tile that is held gets no shield, whatever the state of the battle.
        return drawing.nodes;
    }
    const ResBattle battle = ResBattle::current();
    const int state = battle.state();
    // While resources are collected, just the tiles that have none left are locked; before that,
    // all free tiles are. Without a battle no shield is drawn.
    const bool isLocked = state == ResBattle::NotStarted || state == ResBattle::Preparing ||
                          (state == ResBattle::Collecting && !tile.hasResources);
    if (battle && isLocked) drawing.addPicture(createShield(), *place + kShield, cityIndex);
    return drawing.nodes;
}
