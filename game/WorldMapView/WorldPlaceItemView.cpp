/*
 * Lets the player drag a picture two by two tiles large over the world map and confirm it where
 * all four tiles are free. Each drag goes through keepInside, which holds the picture in the
 * window and shifts the map, and on to reDraw, which marks the tiles, stores the lowest one and
 * switches the confirm button. confirm turns that tile into an index for the caller's function and
 * closes the view. The picture lives in window points and the tiles in map points, so every step
 * between them has to apply the map's position and zoom.
 */
#include "game/WorldMapView/WorldPlaceItemView.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "CommonLib/commonPlus.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Sprite.h"
#include "game/utility/TileDiamond.h"
#include "game/utility/gameConst.h"
#include "host/CCLoadSprite.h"
#include "host/CommonDevice.h"
#include "host/SceneController.h"
#include "host/WorldMapView.h"

namespace {

constexpr Size kBox{2 * kTileWidth, 2 * kTileHeight};
/// From the picture's corner to the middle of the lowest tile under it.
constexpr Vec2 kToCenter{kTileWidth, kTileHeight / 2};

std::shared_ptr<Button> makeButton(const std::string& title, std::string_view name, std::function<void()> action) {
    constexpr Size kSize{160, 70};
    constexpr float kFont = 24;
    auto button = Button::create(title, kFont, "gold_btn.png", kSize);
    button->setFrameForState("grey_btn.png", ControlState::Disabled);
    button->setName(name);
    button->setTouchPriority(0);
    button->addHandler(kTouchUpInside, [action = std::move(action)](Node*, int) { action(); });
    return button;
}

const ScreenRows screens{{"WorldPlaceItemView", [](const Args& args) -> NodePtr {
                              // The view takes its positions from the world map, so the map is
                              // opened at the player's own tile first.
                              if (!WorldMapView::instance())
                                  SceneController::gotoWorldTile(WorldController::selfIndex());
                              // The picture is fixed here; the caller supplies only the function
                              // that receives the tile.
                              return WorldPlaceItemView::create(
                                  {[] { return CCLoadSprite::createSprite("pic443000_2.png"); }, args.function<int>()});
                          }}};

}  // namespace

std::shared_ptr<WorldPlaceItemView> WorldPlaceItemView::create(const PlaceData& placeData) {
    constexpr int kSheets = 206;
    auto view = std::make_shared<WorldPlaceItemView>();
    if (!view->init()) return nullptr;
    view->setHDPanelFlag(true);
    view->setModelLayerOpacity(0);
    view->setContentSize(Director::getInstance().getWinSize());
    // The map is never mirrored, and the picture's places are the map's.
    if (CCCommonUtilsForLua::isFlip()) view->setScaleX(-1);
    view->placeData_ = placeData;
    if (CCCommonUtilsForLua::isIosAndroidPad()) view->scale_ = WORLD_DEFAULT_HD_SCALE;
    loadCommonResource(kSheets, true);
    // Comes after placeData_ and scale_ are set, because build reads both.
    view->build();
    return view;
}

void WorldPlaceItemView::build() {
    const auto markers = Node::create();
    const auto box = Node::create();
    markers_ = markers.get();
    box_ = box.get();
    // Added before the box, so that the marks lie under the picture.
    addChild(markers);
    addChild(box);
    box->setName("m_placeBox");
    box->setContentSize(kBox);
    box->setScale(scale_);
    const HostRef home = WorldController::selfPoint();
    const Vec2 tile{home.get<float>("x"), home.get<float>("y")};
    // With kToCenter added, the lowest tile's middle starts half a tile to the left of the
    // player's city and half a tile below it, which is the neighbouring diamond.
    box->setPosition(WorldController::getInLayerPoint(tile) - Vec2{1.5F * kTileWidth, kTileHeight} * scale_);

    if (const auto figure = placeData_.figure ? placeData_.figure() : nullptr) {
        figure->setPosition(kToCenter);
        box->addChild(figure);
    }
    addButtons();
    // Nothing is being dragged yet, so the map slides if the start position lies too near an edge.
    keepInside(false);
    setTouchEnabled(true);
}

void WorldPlaceItemView::addButtons() {
    constexpr float kApart = 30, kPlateHeight = 96;
    const auto plate = CCLoadSprite::createScale9Sprite("technology_11.png");
    const auto cancel = makeButton(getLang("115021"), "m_cancelBtn", [this] { closeSelf(); });
    const auto confirm = makeButton(getLang("115302"), "m_confirmBtn", [this] { this->confirm(); });
    confirmBtn_ = confirm.get();
    // Half the distance between the middles of the buttons. At a width of 160 it is (160 + 30) / 2
    // = 95, which leaves a gap of 30; the plate is then 4 * 95 + 30 = 410 wide and reaches 30 past
    // each button.
    const float aside = (cancel->getContentSize().width + kApart) / 2;
    if (plate) {
        plate->setContentSize(4 * aside + kApart, kPlateHeight);
        plate->setPosition(kBox.width / 2, 0);
        box_->addChild(plate);
    }
    cancel->setPosition(kBox.width / 2 - aside, 0);
    confirm->setPosition(kBox.width / 2 + aside, 0);
    box_->addChild(cancel);
    box_->addChild(confirm);
}

// The way that the box must go to be inside its limits, zero if it is there already. At x = -40
// the answer is 40 to the right.
Vec2 WorldPlaceItemView::getMovePoint() const {
    constexpr float kBottom = 140 + DOWN_HEIGHT, kTop = 140;
    const Size window = Director::getInstance().getWinSize();
    const Vec2 at = box_->getPosition();
    const Vec2 least{0, kBottom * scale_};
    // In a window too small for the box the upper limit would fall below the lower one, which
    // std::clamp does not allow; max makes them equal instead.
    const Vec2 most{std::max(least.x, window.width - kBox.width * scale_),
                    std::max(least.y, window.height - (kBox.height + kTop) * scale_)};
    return Vec2{std::clamp(at.x, least.x, most.x), std::clamp(at.y, least.y, most.y)} - at;
}

void WorldPlaceItemView::keepInside(bool isDragged) {
    constexpr float kFastest = 15, kSeconds = 0.2F;
    const Vec2 way = getMovePoint();
    const float length = std::hypot(way.x, way.y);
    const NodePtr map = WorldController::getMapNode();
    // The exact comparison works, because clamp returns an unchanged position and the difference
    // is then precisely 0.
    if (length == 0 || !map) return reDraw();
    box_->setPosition(box_->getPosition() + way);
    if (isDragged) {
        // The map follows by at most 15 points for each touch event: a way of 60 is cut to a
        // quarter, while one of 10 is taken whole.
        map->setPosition(map->getPosition() + way * std::min(1.0F, kFastest / length));
        return reDraw();
    }
    map->runAction(actions::moveBy(kSeconds, way));
    // Waits until the slide is over, since reDraw reads the map's position at that moment.
    performWithDelay(
        this, [this] { reDraw(); }, kSeconds);
}

void WorldPlaceItemView::reDraw() {
    constexpr float kSmaller = 0.95F;
    markers_->removeAllChildren();
    const NodePtr map = WorldController::getMapNode();
    if (!map) return;
    const float zoom = map->getScale();
    // From window to map points: take off the map's position, then divide by the zoom. With the
    // map at x = -300 and a zoom of 1.5, window x 150 becomes 450 / 1.5 = 300.
    const Vec2 under = (box_->getPosition() + kToCenter * scale_ - map->getPosition()) * (1 / zoom);
    const Vec2 center = WorldController::getTilePointByViewPoint(under);
    center_ = center;
    bool isFree = true;
    // The lowest tile and its three neighbours with a smaller x, y or both.
    for (const Vec2 off : {Vec2{0, 0}, Vec2{-1, 0}, Vec2{-1, -1}, Vec2{0, -1}}) {
        const Vec2 tile = center + off;
        const bool canStand = WorldController::isCanRelocationTile(tile);
        // canStand is worked out beforehand, so every tile gets its own colour even after one has
        // failed.
        isFree = isFree && canStand;
        const auto marker = CCLoadSprite::createSprite(canStand ? "green_block.png" : "red_block.png");
        if (!marker) continue;
        // The same conversion the other way round, so the marks lie exactly on the map's tiles.
        marker->setPosition(map->getPosition() + WorldController::getViewPointByTilePoint(tile) * zoom);
        marker->setScale(kSmaller * zoom);
        marker->setOpacity(200);
        marker->runAction(actions::repeatForever(actions::sequence({actions::fadeTo(1, 50), actions::fadeTo(1, 200)})));
        markers_->addChild(marker);
    }
    confirmBtn_->setEnabled(isFree);
}

bool WorldPlaceItemView::onTouchBegan(float x, float y) {
    isMoving_ = isTouchInside(box_, x, y);
    touchStart_ = {x, y};
    boxStart_ = box_->getPosition();
    return true;
}

void WorldPlaceItemView::onTouchMoved(float x, float y) {
    constexpr float kHeld = 20;
    const Vec2 way = Vec2{x, y} - touchStart_;
    if (!isMoving_ || std::hypot(way.x, way.y) < kHeld) return;
    // Counted from where the touch began, not from the last event, so corrections by keepInside do
    // not add up during a drag.
    box_->setPosition(boxStart_ + way);
    keepInside(true);
}

void WorldPlaceItemView::onTouchEnded(float x, float y) {
    // A tap that neither began nor ended on the picture closes the view, unless it ended on the
    // confirm button.
    if (!isMoving_ && !isTouchInside(box_, x, y) && !isTouchInside(confirmBtn_, x, y)) closeSelf();
}

void WorldPlaceItemView::confirm() {
    // center_ is empty until reDraw has run with a map, for example during the first slide.
    if (!center_ || !placeData_.place) return;
    const auto place = placeData_.place;
    place(WorldController::getIndexByPoint(WorldController::toPoint(*center_)));
    closeSelf();
}
