/*
 * Decides what stands on a tile of the world map and paints the land beneath it. infoAt takes the
 * record that the data holds for a tile; without one it asks wild, which derives the land from the
 * index alone and from whether this is home, and keeps the answer in known_ until setLand clears
 * it. The hash in scattered drives both wild and the scenery, so the same tile looks the same each
 * time. pointOf, placeOf and tileAt convert between indexes, tiles and map points, and kindOf
 * links a tile's info with its row in kKinds.
 */
#include "local/game/WorldTiles.h"

#include <cmath>
#include <iterator>

#include "engine/Painter.h"
#include "game/WorldMapView/WorldGuideType.h"
#include "host/EnumNumber.h"
#include "host/ResourceType.h"
#include "host/WorldCityType.h"
#include "local/LocalHost.h"
#include "local/Player.h"

namespace {

using namespace painting;

// Marks rows that fit whatever resType a tile has; Resource rows name one resource instead.
constexpr int kAnyResource = -1;

// A row with a share of 0 is never scattered over the land by wild, but still gives name, guide
// and picture to tiles that the data tells of.
struct Kind {
    WorldCityType type;
    int resource;
    const char* name;  ///< text id
    const char* picture;
    int share;       ///< of a thousand tiles
    int guide = -1;  ///< one of `WorldGuideType`
};
// The order matters twice: kindOf returns the first row that fits, and wild walks the shares from
// the top. The shares add up to 218, so 782 of a thousand numbers leave a tile empty. Changing a
// share or moving a row with one changes what stands on the land.
constexpr Kind kKinds[] = {
    {WorldCityType::PlayerCity, kAnyResource, "host_tile_castle", "quest_BigCastle_icon1.png", 40,
     WorldGuideType::CityGuide},
    {WorldCityType::Resource, WorldResourceType::Wood, "host_tile_wood", "quest_Sawmill_icon1.png", 30,
     WorldGuideType::WoodGuide},
    {WorldCityType::Resource, WorldResourceType::Food, "host_tile_food", "quest_Farm_icon1.png", 30,
     WorldGuideType::FoodGuide},
    {WorldCityType::Resource, WorldResourceType::Iron, "host_tile_iron", "quest_Iron Mine_icon1.png", 22,
     WorldGuideType::IronGuide},
    {WorldCityType::Resource, WorldResourceType::Stone, "host_tile_stone", "quest_Mithril Mine_icon1.png", 16,
     WorldGuideType::StoneGuide},
    {WorldCityType::Resource, WorldResourceType::Gold, "host_tile_gold", "0021.png", 6, WorldGuideType::GoldGuide},
    {WorldCityType::Resource, WorldResourceType::Silver, "host_tile_steel", "quest_Iron Mine_icon1.png", 0},
    {WorldCityType::Barbarian, kAnyResource, "host_tile_barbarian", "barbarian_lv1.png", 40,
     WorldGuideType::BarbarianGuide},
    {WorldCityType::Ruins, kAnyResource, "host_tile_ruins", "quest_Ruins_icon1.png", 16, WorldGuideType::RelicGuide},
    {WorldCityType::AllianceFortress, kAnyResource, "host_tile_fortress", "territory_building_lv1.png", 6},
    {WorldCityType::AllianceTower, kAnyResource, "host_tile_tower", "territory_tower0.png", 8},
    {WorldCityType::AllianceWarehouse, kAnyResource, "host_tile_warehouse", "territory_warehouse0.png", 4},
    {WorldCityType::Throne, kAnyResource, "host_tile_throne", "icon_Allance_head_throne.png", 0},
    {WorldCityType::Trebuchet, kAnyResource, "host_tile_trebuchet", "dj_7.png", 0},
    {WorldCityType::KingdomMiracle, kAnyResource, "host_tile_miracle", "KingdomMiracle_icon.png", 0},
    {WorldCityType::KingdomAttBuilding, kAnyResource, "190500", "tile_icon_attack.png", 0},
    {WorldCityType::KingdomDefBuilding, kAnyResource, "190501", "tile_icon_shield.png", 0},
    {WorldCityType::tile_flagsbuilding, kAnyResource, "host_tile_totem", "totem.png", 0},
};
/// In the middle of the kingdom, with free land around it.
constexpr Vec2 kThrone{590, 590};
// Counted in columns and rows, which makes a square of 7 by 7 tiles with the throne in its middle.
constexpr float kAroundThrone = 3;
/// Where the player's city stands at first. Around it only the places in sight between the main screen's entries are
/// taken; the rest of what is seen from there is open land.
constexpr Vec2 kValley{600, 600};
constexpr const char* kLords[] = {"Aldric", "Maren", "Tobias", "Ysolde", "Bertram", "Runa", "Cedric", "Ilse",
                                  "Oswin",  "Freya", "Gerold", "Linnet", "Hakon",   "Edda", "Rowan",  "Sunniva"};

// Mixes the bits of an index so that neighbouring tiles get unrelated numbers. The result depends
// on nothing but the index, and unsigned arithmetic makes the overflow of the products well
// defined.
unsigned scattered(int index) {
    auto number = static_cast<unsigned>(index) * 2654435761u;
    number = (number ^ number >> 15) * 2246822519u;
    return number ^ number >> 13;
}

// Tiles of type LuaNewTile carry their real type in luaType, the others in cityType. A resource
// tile must match in resType too; one with a resource that has no row gives nullptr, so callers
// need a fallback.
const Kind* kindOf(const Dictionary& info) {
    const bool isOfFeature = info.integer("cityType") == static_cast<int>(WorldCityType::LuaNewTile);
    const int type = info.integer(isOfFeature ? "luaType" : "cityType");
    for (const Kind& kind : kKinds) {
        const bool fits = kind.resource == kAnyResource || kind.resource == info.integer("resType");
        if (static_cast<int>(kind.type) == type && fits) return &kind;
    }
    return nullptr;
}

SpriteFramePtr painted(std::unique_ptr<Texture> texture, Size size) {
    auto frame = std::make_shared<SpriteFrame>();
    // The size of the texture has to be read before the pointer is moved into the frame. source is
    // in pixels, while size is how large the picture appears on the map.
    frame->source = {0, 0, static_cast<float>(texture->width), static_cast<float>(texture->height)};
    frame->texture = std::move(texture);
    frame->size = size;
    return frame;
}

constexpr int kPixels = 128;

SpriteFramePtr paintTrees() {
    Painter paint(kPixels, ink(0x2c4630));
    // Each foot is the bottom of a trunk; shadow, trunk, crown and highlight are placed relative
    // to it. Later shapes lie over earlier ones, so the order within the chain counts.
    for (const Vec2 foot : {Vec2{-30, -4}, Vec2{26, 4}, Vec2{0, -26}, Vec2{40, -30}, Vec2{-42, -34}}) {
        paint.shape(circle(17, foot + Vec2{3, -4}), ink(0x203020, 0.25f))
            .shape(stroke(foot, foot + Vec2{0, 14}, 6), ink(0x5a4632))
            .shape(circle(17, foot + Vec2{0, 24}), ink(0x6f9a52), ink(0x3c6238))
            .shape(circle(9, foot + Vec2{-4, 30}), ink(0x86ae60, 0.6f));
    }
    return painted(paint.picture(), {150, 150});
}

SpriteFramePtr paintHills() {
    Painter paint(kPixels, ink(0x6c6250));
    // Gives a shape as a function that is negative inside: below the two slopes that meet at the
    // top, and above the base line at y = -30. With its top at (-18, 34) and slope 1.4, the first
    // hill is 64 high and reaches about 46 to each side at its base.
    const auto peak = [](Vec2 top, float slope) {
        return [=](Vec2 p) { return std::max((p.y - top.y + std::fabs(p.x - top.x) * slope) * 0.7f, -30 - p.y); };
    };
    // The snow is the part of the first hill that lies within a circle around its top. The second
    // hill comes last and so stands in front.
    paint.shape(peak({-18, 34}, 1.4f), ink(0xa59a82), ink(0x7a705c))
        .shape(both(peak({-18, 34}, 1.4f), circle(18, {-18, 36})), ink(0xece8dc))
        .shape(peak({26, 12}, 1.2f), ink(0x8f856e), ink(0x6d634f));
    return painted(paint.picture(), {170, 170});
}

SpriteFramePtr paintPond() {
    Painter paint(kPixels, ink(0x4d7d96));
    // Doubling y makes the oval half as high as wide, like a tile: 58 to each side and 29 up and
    // down at k = 1. The factor 0.6 makes up roughly for the steeper growth that the doubling
    // causes.
    const auto oval = [](float k) { return [=](Vec2 p) { return (std::hypot(p.x, p.y * 2) - 58 * k) * 0.6f; }; };
    paint.shape(oval(1), ink(0xb5a577)).shape(oval(0.88f), ink(0x6fa6bd), ink(0x447892));
    paint.shape(either(stroke({-20, 6}, {4, 6}, 3), stroke({4, -8}, {26, -8}, 3)), ink(0xffffff, 0.4f));
    return painted(paint.picture(), {190, 190});
}

}  // namespace

Dictionary tilesAtHome() { return HostRef::named("WorldController").call<Dictionary>("atHome", "tiles"); }

// An index below 1 is treated as the first tile, so callers that must tell it apart have to check
// the index themselves. Index 721201 gives 721200, which is column 600 in row 600.
Vec2 WorldTiles::pointOf(int index) {
    const int tile = std::max(1, index) - 1;
    return {static_cast<float>(tile % kSide), static_cast<float>(tile / kSide)};
}

// A step along a column or row moves half a tile sideways and half a tile down, and y grows
// upwards. Tile (600, 600) lies at (153728, 76864). The added constants keep the middle of the
// leftmost and the lowest tile half a tile inside the map.
Vec2 WorldTiles::placeOf(Vec2 tile) {
    return {(tile.x - tile.y + kSide) * kWidth / 2, (2 * kSide - 1 - tile.x - tile.y) * kHeight / 2};
}

Vec2 WorldTiles::tileAt(Vec2 place) {
    // Solves placeOf for the difference and the sum of column and row. For (153728, 76864) across
    // is 0 and down is 1200, which gives tile (600, 600) again.
    const float across = place.x / (kWidth / 2) - kSide, down = 2 * kSide - 1 - place.y / (kHeight / 2);
    return {std::round((down + across) / 2), std::round((down - across) / 2)};
}

namespace {

bool isNearThrone(Vec2 tile) {
    return std::max(std::fabs(tile.x - kThrone.x), std::fabs(tile.y - kThrone.y)) <= kAroundThrone;
}

/// Steps to the right and down on the window, half a tile each.
bool isOpenValley(Vec2 tile) {
    // Open is the area within 7 steps across and 16 down, without the inner area of 2 by 6. Tile
    // (601, 601) is 0 across and 2 down, so something may stand there; (604, 604) is 8 down and
    // stays open.
    constexpr float kSeenAcross = 7, kSeenDown = 16, kFreeAcross = 2, kFreeDown = 6;
    const Vec2 off = tile - kValley;
    const float across = std::fabs(off.x - off.y), down = std::fabs(off.x + off.y);
    return across <= kSeenAcross && down <= kSeenDown && (across > kFreeAcross || down > kFreeDown);
}

}  // namespace

Dictionary WorldTiles::wild(int index) const {
    // Only every other row, so that neighbours don't cover each other.
    const Vec2 tile = pointOf(index);
    // Has to come before the next check, which would leave the throne's own tile empty as well.
    if (tile == kThrone && isHome_) return {{"cityType", static_cast<int>(WorldCityType::Throne)}};
    if (isNearThrone(tile) || isOpenValley(tile)) return {};
    if ((static_cast<int>(tile.x) + static_cast<int>(tile.y)) % 2 != 0) return {};
    const unsigned number = scattered(index);
    // The digits of one number are used for separate choices: the last three for the kind, the
    // next for the level, the higher ones for the lord. 1234025 gives 25 and so a city, level 1 +
    // 1234 % 20 = 15, and lord 61 % 16 = 13, Edda.
    int chance = static_cast<int>(number % 1000);
    for (const Kind& kind : kKinds) {
        // Each row takes a slice of 0 to 999 as wide as its share. 105 becomes 65, 35, 5 and then
        // -17, which picks iron.
        chance -= kind.share;
        if (chance >= 0) continue;
        // Elsewhere there are only the players who came there; what else stands there is told.
        if (!isHome_ && kind.type != WorldCityType::PlayerCity) return {};
        Dictionary info{{"cityType", static_cast<int>(kind.type)}, {"level", static_cast<int>(1 + number / 1000 % 20)}};
        if (kind.resource != kAnyResource) info.set("resType", kind.resource);
        if (kind.type == WorldCityType::PlayerCity) {
            const std::string lord = kLords[number / 20000 % std::size(kLords)];
            info.set("name", lord);
            info.set("getPlayerInfo", Dictionary{{"name", lord}, {"uid", "wild" + std::to_string(index)}});
        }
        return info;
    }
    return {};
}

bool WorldTiles::isCrowded(int index, const Dictionary& records, int home) const {
    // One column and one row further is the tile straight below on the window. Its column and row
    // add up to an even number whenever this tile's do, so the check for every other row in wild
    // doesn't keep the two apart.
    constexpr int kRowOn = kSide + 1;
    const auto isTold = [&](int other) { return other == home || records.has(std::to_string(other)); };
    // Told tiles and the player's own push wild ones away on both sides. Between two wild ones
    // only the one in front counts; if both gave way to each other, both would vanish.
    return isTold(index - kRowOn) || isTold(index + kRowOn) || !wild(index + kRowOn).empty();
}

namespace {

/// How many tiles it is wide and deep.
int sideOf(const Dictionary& record) {
    const bool isFortress = enumNumber(record["luaType"]) == static_cast<int>(WorldCityType::Civilization_castle);
    return isFortress ? 2 : std::max(1, record.dictionary("getLuaMap").integer("grid", 1));
}

}  // namespace

int WorldTiles::buildingAt(int index, const Dictionary& records) {
    constexpr int kWidest = 4;
    // A building reaches from its own tile towards lower columns and rows, so the search goes
    // towards higher ones. With a fortress of side 2 at 5000, tile 3798 finds it one to the right
    // and one down: 3798 + 1 + 1201. The tile itself comes first, and buildings wider than kWidest
    // aren't found from their far tiles.
    for (int below = 0; below < kWidest * kWidest; ++below) {
        const int right = below % kWidest, down = below / kWidest, covering = index + right + down * kSide;
        const Value* record = records.find(std::to_string(covering));
        if (record && std::max(right, down) < sideOf(record->dictionary())) return covering;
    }
    return index;
}

Value WorldTiles::infoAt(int index, const Dictionary& records, int home) {
    const Vec2 tile = pointOf(index);
    // pointOf turns indexes below 1 into the first tile, so they have to be refused here on their
    // own.
    if (index < 1 || !isOnMap(static_cast<int>(tile.x), static_cast<int>(tile.y))) return {};
    Dictionary info = records.dictionary(std::to_string(index));
    if (info.empty()) {
        // Only a player's world has land of its own.
        if (!host_.hasSampleData()) return {};
        // An entry is made even when the tile stays empty, so each tile is decided once per land.
        // A record that arrives later for a neighbour doesn't change a tile that is already known.
        const auto [known, isNew] = known_.try_emplace(index);
        if (isNew && !isCrowded(index, records, home) && buildingAt(index, records) == index)
            known->second = wild(index);
        info = known->second;
    }
    // A camp that was beaten leaves open land.
    if (info.empty() || info.boolean("isGone")) return {};
    // kindOf compares numbers, so a type given as text has to be turned into one before it is
    // called below.
    if (info["cityType"].isText()) info.set("cityType", enumNumber(info["cityType"]));
    const Vec2 place = placeOf(tile);
    // Only fields that are missing are set; what the data or wild already said stays. That is how
    // a wild city keeps its lord's name instead of the name of its kind.
    const auto fill = [&](const char* name, const Value& value) {
        if (!info.has(name)) info.set(name, value);
    };
    const Kind* kind = kindOf(info);
    fill("cityIndex", index);
    fill("tileServerId", host_.player().record()["selfServerId"]);
    fill("luaType", Value());
    fill("getLuaData", Value());
    fill("getLuaMap", Value());
    fill("getPlayerInfo", Value());
    fill("GetPositionInMap", Dictionary{{"x", place.x}, {"y", place.y}});
    fill("name", kind ? host_.text(kind->name) : "");
    return info;
}

int WorldTiles::guideOf(const Dictionary& info) {
    const Kind* kind = kindOf(info);
    return kind ? kind->guide : -1;
}

std::string WorldTiles::pictureOf(const Dictionary& info) {
    const Kind* kind = kindOf(info);
    // A picture named in the info itself goes before the one of its kind.
    return info.text("picture", kind ? kind->picture : "orignal_tile_allpic.png");
}

SpriteFramePtr WorldTiles::sceneryAt(int index) {
    // Painted once, at the first call, and shared by all tiles after that.
    static const SpriteFramePtr pictures[] = {paintTrees(), paintHills(), paintPond()};
    if (isNearThrone(pointOf(index))) return nullptr;
    // The shifted index keeps the scenery from following the number that wild uses for the same
    // tile. Of a hundred numbers 16 give trees, 4 hills, 3 a pond and the rest nothing.
    const unsigned number = scattered(index + 7919) % 100;
    if (number < 16) return pictures[0];
    if (number < 20) return pictures[1];
    return number < 23 ? pictures[2] : nullptr;
}

SpriteFramePtr WorldTiles::ground() {
    static const SpriteFramePtr frame = [] {
        constexpr int kSize = static_cast<int>(kWidth);
        // The number grows by 1/256 per point sideways and by 1/128 upwards, together about
        // 0.00873 straight across an edge. Dividing by it gives a distance in points, and the 1
        // taken off below makes the line two points wide.
        constexpr float kSteep = 0.00873f;  // how much an edge's number changes with a point across it
        Painter paint(kSize, ink(0x6f8f52));
        const auto edge = [](float slope) {
            return [=](Vec2 p) {
                // From one side of the picture to the other the number changes by 1, from bottom
                // to top by 2. Both are whole, so the lines meet when pieces are laid side by
                // side.
                const float number = (p.x + kWidth / 2) / kWidth + slope * (p.y + kWidth / 2) / kHeight;
                return std::fabs(number - std::floor(number) - 0.5f) / kSteep - 1;
            };
        };
        // Rounds to the tile's middle along both edge directions. The sum is even in one row of
        // tiles and odd in the next: the corner at (-128, -128) gives 0 and 0, the tile at (0,
        // -64) gives 1 and 0. So light and dark rows alternate.
        const auto row = [](Vec2 p) {
            const float y = (p.y + kWidth / 2) / kHeight, x = (p.x + kWidth / 2) / kWidth;
            const auto up = std::lround(x + y), down = std::lround(x - y);
            return (up + down) % 2 == 0 ? -1.0f : 1.0f;
        };
        // The constant -1 is inside everywhere and fills the whole picture; rows and then edges go
        // on top.
        paint.shape([](Vec2) { return -1.0f; }, ink(0x71904f)).shape(row, ink(0x7a9856));
        paint.shape(either(edge(1), edge(-1)), ink(0x5c7a44, 0.6f));
        return painted(paint.picture(), {kWidth, kWidth});
    }();
    return frame;
}
