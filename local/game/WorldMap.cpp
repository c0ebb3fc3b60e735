/*
 * Draws the world map around a movable point, `eye_`, which is the map point in the middle of the
 * window. Touches, `goTo` and features that shift the map itself all end up changing `eye_`.
 * `prepare` then places the map by it, draws the tiles that came into view, releases those that
 * left it, and moves the marches along their ways. Each drawn tile is held in `shown_` with its
 * nodes and its data, so that it can be taken off again as a whole. The wishes, the filled
 * rectangle and the marches are kept between calls, and clearing them is how a fresh drawing is
 * asked for.
 */
#include "local/game/WorldMap.h"

#include <algorithm>
#include <cmath>

#include "engine/Colors.h"
#include "engine/Director.h"
#include "engine/Fit.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/AvatarType.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/MarchInfo.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/WorldCityType.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Tables.h"
#include "local/game/PlaceMenu.h"
#include "local/game/TileMenus.h"

namespace {

/// Two tiles to each side of the player's city stand between the main screen's entries.
constexpr float kNear = 0.64f;
// In units of a window 640 wide: `touchMoved` multiplies it by the device scale, so a window 1280
// wide needs a move of 28 before it is a drag.
constexpr float kTapDistance = 14;
/// What lies on the ground is drawn below what stands on the map. That is drawn in the order of the tiles' indexes.
constexpr int kGroundDepth = -1;
constexpr Color3 kOwn{150, 236, 130}, kOthers{255, 240, 214}, kFoes{255, 168, 140};

Size window() { return Director::getInstance().getWinSize(); }
/// How much larger than on a phone things are drawn.
float deviceScale() { return window().width / 640; }
// Up to a width of about 914 the scale stays at 0.64, as 0.7 of the device scale is below 1 there.
// A window 1536 wide has a device scale of 2.4 and gets 0.64 * 1.68, about 1.08, so a wider window
// also sees more of the map.
float mapScale() { return kNear * std::max(1.0f, deviceScale() * 0.7f); }

NodePtr addLayer(const NodePtr& to) {
    NodePtr layer = Node::create();
    to->addChild(layer);
    return layer;
}

Vec2 home() { return WorldTiles::pointOf(HostRef::named("WorldController").call<int>("getSelfCityIndex")); }

}  // namespace

// The eye has no picture. It is a node so that actions can glide it, and it stands beside the map,
// not in it, so that moving the map does not move it. The list of layers is also their order from
// back to front.
WorldMap::WorldMap(LocalHost& host) : host_(host) {
    setName("world");
    setVisible(false);
    setTouchEnabled(true);
    eye_ = Node::create();
    addChild(eye_);
    map_ = Node::create();
    addChild(map_);
    for (NodePtr* layer : {&ground_, &roads_, &cities_, &marches_, &labels_, &unbatched_, &overlaps_, &menus_})
        *layer = addLayer(map_);
}

// The handlers only drop or replace what is drawn. After a full `redraw` it is the next `prepare`
// that fills the view again, so several full updates in a row cost one drawing.
void WorldMap::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_MAP_UPDATE, [this] { redraw(); });
    CCSafeNotificationCenter::observe(this, MSG_RECREATE_MAP_CITY, [this] { redraw(); });
    CCSafeNotificationCenter::observe(this, MSG_SCENE_CHANGED, [this] { closeMenu(); });
    CCSafeNotificationCenter::observe(this, MSG_MAP_UPDATE_SINGLE,
                                      [this](const Value& index) { redraw(index.integer()); });
}

// The tile is rounded and held within the map, so callers may pass points outside it. An open menu
// is closed here, and a glide under way is stopped, as it would otherwise go on pulling the eye to
// its old goal. A map that is not shown jumps even when a glide is asked for.
void WorldMap::goTo(Vec2 tile, bool glides) {
    constexpr float kSeconds = 0.3f;
    constexpr int kLast = WorldTiles::kSide - 1;
    const Vec2 within{std::clamp(std::round(tile.x), 0.0f, float(kLast)),
                      std::clamp(std::round(tile.y), 0.0f, float(kLast))};
    closeMenu();
    eye_->stopAllActions();
    if (glides && isShown())
        eye_->runAction(actions::easeInOut(actions::moveTo(kSeconds, WorldTiles::placeOf(within))));
    else eye_->setPosition(WorldTiles::placeOf(within));
}

// An eye at exactly zero counts as not placed yet; `prepare` uses the same sign to go to the
// player's city first.
Vec2 WorldMap::middle() const {
    return eye_->getPosition() == Vec2{} ? home() : WorldTiles::tileAt(eye_->getPosition());
}

// The order matters: `follow` settles where the eye is before the view is worked out from it, and
// changed wishes empty `filled_` before it is compared with the view, so that the tiles are drawn
// anew in the same pass.
void WorldMap::prepare() {
    // The first look is at the player's own city.
    if (eye_->getPosition() == Vec2{}) goTo(home());
    follow();
    // The new wishes are stored while the old ones are compared. Both city pictures and march
    // banners depend on them, so the marches are dropped too, and `drawMarches` builds them again
    // below.
    if (const MapWishes now = mapWishes(host_); std::exchange(wishes_, now) != now) {
        redraw();
        for (const auto& [uuid, march] : std::exchange(marching_, {})) march->removeFromParent();
    }
    // The window's size in map units: at a scale of 0.64, a width of 640 shows 1000 units.
    const Size seen = window() * (1 / map_->getScale());
    const Vec2 at = eye_->getPosition();
    const Rect view{at.x - seen.width / 2, at.y - seen.height / 2, seen.width, seen.height};
    // Tiles are drawn a little beyond the view, so that a short move needs no new ones.
    const bool isFilled =
        filled_.contains(view.origin()) && filled_.contains({view.x + view.width, view.y + view.height});
    // The filled part reaches one tile width past the view on all sides. Nothing is drawn again
    // until a corner of the view leaves it, and then the margin is laid around the new view.
    if (!isFilled)
        fillView({view.x - WorldTiles::kWidth, view.y - WorldTiles::kWidth, view.width + 2 * WorldTiles::kWidth,
                  view.height + 2 * WorldTiles::kWidth});
    drawMarches();
}

// Keeps the eye and the map in step. What others did to the map's position since the last call is
// first turned into a move of the eye; then the map is placed so that the eye's point falls in the
// middle of the window. Without the first step their move would be undone.
void WorldMap::follow() {
    const float scale = mapScale();
    // A map pushed 64 to the right at a scale of 0.64 means that the eye went 100 to the left.
    // When the scale has changed, `placed_` was worked out for another scale, and the difference
    // says nothing about a move.
    if (const Vec2 moved = map_->getPosition() - placed_; map_->getScale() == scale && moved != Vec2{}) {
        eye_->setPosition(eye_->getPosition() - moved * (1 / scale));
    }
    const Vec2 at = eye_->getPosition();
    map_->setScale(scale);
    map_->setPosition(placed_ = {window().width / 2 - at.x * scale, window().height / 2 - at.y * scale});
    // Menus lie in the scaled map but keep their size on the screen: on a window 640 wide they get
    // 1 / 0.64, which the map's 0.64 brings back to 1.
    for (const NodePtr& menu : menus_->getChildren()) menu->setScale(deviceScale() / scale);
}

// The pieces start at whole multiples of their width and not at the edge of the view, so the
// pattern stays where it was when another view is filled. `std::floor` also rounds down left of
// and below zero, where a cast would leave a gap.
void WorldMap::layGround(const Rect& view) {
    constexpr float kPiece = WorldTiles::kWidth;
    ground_->removeAllChildren();
    for (float y = std::floor(view.y / kPiece) * kPiece; y < view.y + view.height; y += kPiece) {
        for (float x = std::floor(view.x / kPiece) * kPiece; x < view.x + view.width; x += kPiece) {
            auto piece = Sprite::create(WorldTiles::ground());
            piece->setAnchorPoint(0, 0);
            piece->setPosition(x, y);
            ground_->addChild(std::move(piece));
        }
    }
}

// Goes over the tiles row by row and sorts them into three: those drawn before keep their nodes,
// those no longer in view are released, and new ones are drawn. The new ones wait in `added` until
// the old are released, so features hear of the tiles that go before those that come.
void WorldMap::fillView(const Rect& view) {
    filled_ = view;
    layGround(view);
    std::map<int, Shown> before;
    before.swap(shown_);
    std::vector<int> added;
    const int first = static_cast<int>(view.y / (WorldTiles::kHeight / 2)),
              last = static_cast<int>((view.y + view.height) / (WorldTiles::kHeight / 2));
    for (int row = first; row <= last; ++row) {
        const float y = static_cast<float>(row) * WorldTiles::kHeight / 2;
        // Rows lie half a tile's height apart, and every odd one is shifted by half a width, as
        // the diamonds interlock. A negative odd row gives a remainder of -1, which is not 0
        // either, so it is shifted as well.
        const float shift = row % 2 == 0 ? 0 : WorldTiles::kWidth / 2;
        for (float x = std::floor(view.x / WorldTiles::kWidth) * WorldTiles::kWidth + shift; x < view.x + view.width;
             x += WorldTiles::kWidth) {
            const Vec2 tile = WorldTiles::tileAt({x, y});
            if (!WorldTiles::isOnMap(static_cast<int>(tile.x), static_cast<int>(tile.y))) continue;
            const int index = WorldTiles::indexOf(static_cast<int>(tile.x), static_cast<int>(tile.y));
            if (auto known = before.extract(index)) shown_.insert(std::move(known));
            else added.push_back(index);
        }
    }
    for (const auto& [index, left] : before) release(left);
    for (const int index : added) shown_[index] = draw(index);
}

// Meant to be called while `draw` runs the feature layer for a tile: the picture goes into
// `added_`, which `draw` empties into that tile's nodes, and so is released with it. Any tag other
// than the shadow and the level's panel gives the monster's picture.
void WorldMap::addPicture(BatchTagType tag, int index, const std::string& monster) {
    constexpr float kMonster = 170;
    constexpr Vec2 kLevel{-92, -30};
    const Vec2 at = WorldTiles::placeOf(WorldTiles::pointOf(index));
    NodePtr node;
    Vec2 place = at;
    int depth = index;
    if (tag == BatchTagType::Shadow) {
        node = Sprite::create("shadow_oval.png");
        fitInto(*node, 150);
        node->setOpacity(90);
        // One step below the tile's own pictures, so that the shadow stays behind the monster
        // whichever of the two is added first.
        --depth;
    } else if (tag == BatchTagType::MonsterProBG1) {
        node = Scale9Sprite::create("caption_panel.png", {46, 34});
        place = at + kLevel;
    } else {
        const Dictionary row = host_.configuration().row("world_monster", monster);
        node = Sprite::create(row.text("picture", "monster_world.png"));
        fitInto(*node, kMonster);
        place = at + Vec2{0, 50};
        if (tag == BatchTagType::MonsterDead) {
            node->setRotation(80);
            node->setColor({150, 150, 150});
        } else if (tag == BatchTagType::MonsterAttack) {
            // A blow goes 14 to the right and back, then rests for three times 0.18 seconds: 0.9
            // seconds in all, without end.
            constexpr float kBlow = 0.18f;
            node->runAction(actions::repeatForever(actions::sequence(
                {actions::moveBy(kBlow, {14, 0}), actions::moveBy(kBlow, {-14, 0}), actions::delay(3 * kBlow)})));
        }
    }
    node->setPosition(place);
    cities_->addChild(node, depth, index);
    added_.push_back(std::move(node));
}

// Drawn one step above the tile's own picture, and handed to the tile through `added_` just as in
// `addPicture`.
void WorldMap::addEffect(NodePtr effect, int index) {
    if (!effect) return;
    cities_->addChild(effect, index + 1, index);
    added_.push_back(std::move(effect));
}

void WorldMap::showRange(NodePtr range, int index) {
    // At most one range is shown at a time. `range_` does not own it, so a range that went away
    // otherwise is simply not found here. Passing null only takes the earlier one off, as
    // `onTouchBegan` does.
    if (const NodePtr earlier = range_.lock()) earlier->removeFromParent();
    if (!range) return;
    range->setPosition(WorldTiles::placeOf(WorldTiles::pointOf(index)));
    range_ = range;
    cities_->addChild(std::move(range), kGroundDepth);
}

NodePtr WorldMap::captionOf(const Dictionary& info) const {
    const bool isFoe = info.integer("cityType") == static_cast<int>(WorldCityType::Barbarian);
    constexpr float kFont = 26, kHeight = 36, kMargin = 8;
    auto name = Label::create(info.text("name"), kFont);
    name->setColor(info.boolean("isOwn") ? kOwn : isFoe ? kFoes : kOthers);
    auto strip = Scale9Sprite::create("caption_panel.png");
    // `x` is where the next label begins, and in the end the width of the strip. With a level 20
    // wide and a name 100 wide they start at 8 and 36, and the strip becomes 144 wide. That is why
    // its size is set last. A level of 0 is left out.
    float x = kMargin;
    const auto add = [&](const std::shared_ptr<Label>& label) {
        label->setAnchorPoint(0, 0.5f);
        label->setPosition(x, kHeight / 2);
        x += label->getContentSize().width + kMargin;
        strip->addChild(label);
    };
    if (const int level = info.integer("level")) {
        auto number = Label::create(std::to_string(level), kFont);
        number->setColor(colors::kHeading);
        add(number);
    }
    add(name);
    strip->setContentSize({x, kHeight});
    return strip;
}

// Asks the feature layer first and draws the host's own picture only if that gave no nodes. The
// nodes of either kind are gathered in the result, as `release` can take off only what is listed
// there.
WorldMap::Shown WorldMap::draw(int index) {
    constexpr float kPicture = 156;
    Shown made;
    made.info = HostRef::named("WorldController").call<Value>("getCityInfoByIndex", index);
    const Vec2 tile = WorldTiles::pointOf(index), at = WorldTiles::placeOf(tile);
    const auto add = [&](const NodePtr& node, Vec2 place, int depth) {
        node->setPosition(place);
        cities_->addChild(node, depth, index);
        made.nodes.push_back(node);
    };
    // A tile without data gets scenery at most. Its `info` stays empty, so `release` sends no
    // event for it, just as none is sent here.
    if (!made.info) {
        if (const SpriteFramePtr scenery = WorldTiles::sceneryAt(index))
            add(Sprite::create(scenery), at + Vec2{0, 16}, index);
        return made;
    }
    if (host_.features.drawTile) {
        for (const Value& node : host_.features.drawTile(index)) {
            if (const auto drawn = node.as<Node>()) made.nodes.push_back(drawn);
        }
        // `added_` must be left empty, or the next tile would take over these pictures and remove
        // them with its own.
        for (NodePtr& picture : std::exchange(added_, {})) made.nodes.push_back(std::move(picture));
    }
    const Dictionary info = made.info.dictionary();
    if (made.nodes.empty()) {
        const bool isOwn = info.boolean("isOwn");
        const std::string skin =
            isOwn && wishes_.castleSkins
                ? HostRef::named("AvatarController").call<std::string>("pictureFor", AvatarType_Castle)
                : "";
        auto picture = Sprite::create(skin.empty() ? WorldTiles::pictureOf(info) : skin);
        const bool isThrone = info.integer("cityType") == static_cast<int>(WorldCityType::Throne);
        // The throne is fitted into 312, the player's own city into 187.2 and the rest into 156.
        fitInto(*picture, kPicture * (isThrone ? 2 : isOwn ? 1.2f : 1));
        add(picture, at + Vec2{0, 20}, index);
        if (const std::string office = GlobalData::playerInfo().officer(); isOwn && !office.empty()) {
            auto sign = Sprite::create("icon_" + office + ".png");
            fitInto(*sign, wishes_.smallOffices ? 34 : 64);
            add(sign, at + Vec2{0, wishes_.smallOffices ? 106.0f : 122.0f}, index + 1);
        }
        // Over the roof of the next tile, but behind a large building that stands before both.
        if (wishes_.names)
            add(captionOf(info), at + Vec2{0, isThrone ? -112.0f : -58.0f},
                WorldTiles::indexOf(static_cast<int>(tile.x) + 1, static_cast<int>(tile.y) + 1) + 1);
    }
    if (info.has("range")) {
        // The feature layer draws how far it reaches.
        const Dictionary asked{{"range", info["range"]}};
        // The answer comes back in the question: whoever handles the event puts the node into
        // `asked` under `rangeNode`. Without one, no range is drawn.
        host_.fireEvent("createTotemBounder", asked);
        if (const auto range = asked["rangeNode"].as<Node>()) {
            range->setPosition(at);
            cities_->addChild(range, kGroundDepth);
            made.nodes.push_back(range);
        }
    }
    host_.fireEvent("world_createCity", made.info);
    return made;
}

// The event goes out while the nodes are still in place. A node may have lost its parent already,
// as features hold some of them too, hence the check.
void WorldMap::release(const Shown& shown) const {
    if (shown.info) host_.fireEvent("world_releaseCity", shown.info);
    for (const NodePtr& node : shown.nodes) {
        if (node->getParent()) node->removeFromParent();
    }
}

void WorldMap::redraw(int index) {
    if (index == 0) {
        // `shown_` is emptied before the first tile is released, so that a handler that comes back
        // to the map finds no half-released tiles in it.
        for (const auto& [tile, shown] : std::exchange(shown_, {})) release(shown);
        filled_ = {};
        return;
    }
    // A tile out of view is passed over: it is drawn from its current data when `fillView` reaches
    // it. One in view is released before it is drawn, so the two events stay in pairs.
    auto* known = findIn(shown_, index);
    if (!known) return;
    release(*known);
    *known = draw(index);
}

/// A march is a line to where it goes, with its banner on the way.
void WorldMap::drawMarches() {
    const Dictionary world = host_.object("WorldController")->data;
    // While `isWatching` is set the list counts as empty, and so the step below takes all drawn
    // marches off.
    const Dictionary marches = world.boolean("isWatching") ? Dictionary() : world.dictionary("m_marchInfo");
    std::erase_if(marching_, [&](const auto& known) {
        if (marches.has(known.first)) return false;
        known.second->removeFromParent();
        return true;
    });
    for (const auto& [uuid, march] : marches.records()) {
        if (march.integer("startPointIndex") < 1 || march.integer("endPointIndex") < 1) continue;
        const Vec2 from = WorldTiles::placeOf(WorldTiles::pointOf(march.integer("startPointIndex")));
        const Vec2 to = WorldTiles::placeOf(WorldTiles::pointOf(march.integer("endPointIndex")));
        const Vec2 way = to - from;
        // The end lies at least one millisecond after the start, which keeps the division below
        // from being one by zero.
        const double start = march.number("startStamp"), end = std::max(start + 1, march.number("endStamp"));
        // Stamps are in milliseconds and the world's time in seconds. From 10000 to 20000, at a
        // time of 15, the share is 0.5. It is held between 0 and 1, so a march waits at its start
        // or its goal outside that span.
        const auto share = static_cast<float>(std::clamp((host_.worldTime() * 1000 - start) / (end - start), 0.0, 1.0));
        NodePtr& drawn = marching_[uuid];
        const int target = march.integer("endPointIndex");
        // The node's tag is the tile it goes to. When a known march gets another goal, its line no
        // longer fits and is built anew.
        if (drawn && drawn->getTag() != target) {
            drawn->removeFromParent();
            drawn = nullptr;
        }
        if (!drawn) {
            drawn = Node::create();
            auto line = LayerColor::create({255, 226, 130, 170}, {std::hypot(way.x, way.y), 7});
            // With its anchor in force the strip is placed and turned by its middle, which is put
            // halfway between the two tiles.
            line->setIgnoreAnchorPointForPosition(false);
            line->setPosition((from + to) * 0.5f);
            // Radians become degrees with 180 / pi, and the direction is reversed: a way of (100,
            // 100) gives -45.
            line->setRotation(-std::atan2(way.y, way.x) * 57.2958f);
            drawn->addChild(std::move(line));
            std::string picture = HostRef::named("AvatarController").call<std::string>("pictureFor", AvatarType_March);
            auto banner = Sprite::create(!wishes_.riders   ? "tile_icon_flag.png"
                                         : picture.empty() ? "soldier_cavalry.png"
                                                           : picture);
            fitInto(*banner, wishes_.riders ? 96 : 48);
            // The banner has to stay the last child: it is moved below, and found in
            // `isOwnMarchAt`, as the back of the list.
            drawn->addChild(std::move(banner));
            marches_->addChild(drawn, 0, target);
        }
        // Where it stays it leaves the place's name in sight.
        drawn->getChildren().back()->setPosition(from + way * share + Vec2{0, share < 1 ? 24.0f : 84.0f});
    }
}

// A finger on the map takes hold of it: a glide stops where it is. Whether this becomes a tap or a
// drag is left to `touchMoved`, so the mark of the last drag is cleared.
bool WorldMap::onTouchBegan(float, float) {
    showRange(nullptr, 0);
    host_.postNotification(SCENE_TOUCHES_BEGAN);
    eye_->stopAllActions();
    isDrag_ = false;
    return true;
}

void WorldMap::touchMoved(const Touch& touch) {
    const Vec2 way = touch.location - touch.start;
    // Once the finger has gone far enough the touch stays a drag, even if it comes back to where
    // it began.
    if (!isDrag_ && std::hypot(way.x, way.y) < kTapDistance * deviceScale()) return;
    isDrag_ = true;
    constexpr float kEdge = WorldTiles::kSide - 1;
    // The eye goes against the finger, and by more than it when the map is drawn smaller: 64 on
    // the screen are 100 on the map at a scale of 0.64.
    const Vec2 at = eye_->getPosition() - (touch.location - touch.previous) * (1 / map_->getScale());
    const Vec2 tile = WorldTiles::tileAt(at);
    // A step that would take the middle of the view off the map is dropped whole, and the eye
    // stays where it was.
    if (tile.x >= 0 && tile.y >= 0 && tile.x <= kEdge && tile.y <= kEdge) eye_->setPosition(at);
}

void WorldMap::touchEnded(const Touch& touch) {
    if (isDrag_) return;
    // With a menu open, a tap only closes it and opens nothing else. After that the order is what
    // lies in front: banners, then castles by their pictures, then the tile itself.
    if (!menus_->getChildren().empty()) return closeMenu();
    const Vec2 place = map_->convertToNodeSpace(touch.location);
    if (isOwnMarchAt(place)) return listMarches(host_);
    if (const int castle = castleAt(place)) return openTile(castle);
    const Vec2 tile = WorldTiles::tileAt(place);
    if (WorldTiles::isOnMap(static_cast<int>(tile.x), static_cast<int>(tile.y))) {
        const int index = WorldTiles::indexOf(static_cast<int>(tile.x), static_cast<int>(tile.y));
        openTile(WorldTiles::buildingAt(index, host_.object("WorldController")->data.dictionary("tiles")));
    }
}

/// On the banner that is drawn on its way. Troops at their place are found in its menu.
bool WorldMap::isOwnMarchAt(Vec2 place) const {
    constexpr float kBanner = 36;
    const double now = host_.worldTime() * 1000;
    // Both `place` and the banners are in map units, so the reach of 36 shrinks and grows with the
    // map. Marches that are not drawn, belong to others or have arrived are passed over.
    return std::ranges::any_of(MarchInfo::all(), [&](const MarchInfo& march) {
        const auto* drawn = findIn(marching_, march.uuid());
        if (!drawn || march.ownerType() != PlayerSelf || march.get<double>("endStamp") <= now) return false;
        const Vec2 away = place - (*drawn)->getChildren().back()->getPosition();
        return std::hypot(away.x, away.y) < kBanner;
    });
}

int WorldMap::castleAt(Vec2 place) const {
    if (!wishes_.castlesFirst) return 0;
    // Relative to the middle of the tile: a picture reaches 100 above it and 40 below, so a tap on
    // a roof finds the castle although the point lies over another tile.
    constexpr Rect kPicture{-68, -40, 136, 140};
    // What stands further down covers what is behind it.
    for (auto shown = shown_.rbegin(); shown != shown_.rend(); ++shown) {
        const Dictionary info = shown->second.info.dictionary();
        const auto kind = static_cast<WorldCityType>(info.integer("cityType"));
        const bool isTall =
            info.boolean("isOwn") || kind == WorldCityType::PlayerCity || kind == WorldCityType::DEFENSOR;
        if (isTall && kPicture.contains(place - WorldTiles::placeOf(WorldTiles::pointOf(shown->first))))
            return shown->first;
    }
    return 0;
}

// The feature layer is asked only about a tile with data, and a true answer means that it has
// opened something itself. In every other case the host's own menu comes up.
void WorldMap::openTile(int index) {
    closeMenu();
    const Value info = HostRef::named("WorldController").call<Value>("getCityInfoByIndex", index);
    if (info && host_.features.createTile && host_.features.createTile(index)) return;
    showTileMenu(host_, *this, index, info.dictionary());
}

// `goTo` must come before the menu is added, since it closes whatever menu is open and would take
// this one away as well.
void WorldMap::showMenu(NodePtr menu, int index) {
    const Vec2 tile = WorldTiles::pointOf(index);
    // Its buttons need room on all sides.
    goTo(tile, true);
    menu->setPosition(WorldTiles::placeOf(tile));
    menu->setName(kPlaceMenu);
    menus_->addChild(std::move(menu));
}

void WorldMap::closeMenu() { menus_->removeAllChildren(); }
