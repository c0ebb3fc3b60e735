/*
 * Draws the city's ground, kerbs and roads, scatters houses and trees over what is left, and sets
 * up the castle, all as children of one layer. One table of streets serves twice: each entry
 * becomes two bands, and its distance to a spot helps decide whether a house, a tree or nothing
 * goes there. `build` loads the sprite sheet first, since the sprites are then created by name,
 * and ends with a castle in default colours. `dressCastle` can be called again on the same layer,
 * because it finds the previous castle by its name and replaces it.
 */
#include "local/game/CityArt.h"

#include <algorithm>
#include <cmath>
#include <string_view>

#include "engine/Files.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "host/ImperialData.h"
#include "local/game/CityBuildings.h"

namespace {

constexpr float kCastleScale = 0.84f;

/// The pictures are drawn larger than they stand in the city, for a close look.
constexpr float kArtScale = 2.0f / 3;
constexpr Color4 kRoad{176, 154, 120, 255}, kKerb{112, 100, 78, 255};
constexpr Color3 kRoof{176, 84, 68};
constexpr Color3 kRoofs[] = {kRoof, {150, 112, 74}, {116, 124, 140}, {134, 92, 74}};

struct Street {
    Vec2 from;
    Vec2 to;
};
// Ends are in city coordinates, and streets that share an end meet there. No entry may have two
// equal ends, because `distanceTo` divides by the squared length. The long street at a height of
// 700 passes below the castle, and the short one at x = 560 leads up to it.
constexpr Street kStreets[] = {
    {{-1904, 1887}, {-1610, 1732}}, {{-1904, 1887}, {-2159, 1738}}, {{-1904, 1887}, {-2056, 1967}},
    {{-1610, 1732}, {-1315, 1879}}, {{-1610, 1732}, {-1894, 1589}}, {{-1610, 1732}, {-1288, 1570}},
    {{-1315, 1879}, {-1002, 1720}}, {{-2035, 1661}, {-1894, 1589}}, {{-2035, 1661}, {-2159, 1738}},
    {{-2035, 1661}, {-2172, 1591}}, {{-1894, 1589}, {-1585, 1426}}, {{-1894, 1589}, {-2037, 1508}},
    {{-1002, 1720}, {-1288, 1570}}, {{-1002, 1720}, {-751, 1598}},  {{-1288, 1570}, {-1585, 1426}},
    {{-751, 1598}, {-563, 1505}},   {{-1310, 1288}, {-1576, 1156}}, {{-1310, 1288}, {-1585, 1426}},
    {{-1576, 1156}, {-1410, 1070}}, {{-1585, 1426}, {-1801, 1328}}, {{-2037, 1508}, {-2172, 1591}},
    {{3010, 373}, {2817, 491}},     {{3010, 373}, {3206, 230}},     {{3010, 373}, {3365, 536}},
    {{2240, 664}, {2111, 738}},     {{2240, 664}, {2514, 440}},     {{2619, 1120}, {2516, 956}},
    {{2619, 1120}, {2822, 995}},    {{2516, 956}, {2311, 828}},     {{1980, 812}, {2111, 738}},
    {{2311, 828}, {2111, 738}},     {{2817, 491}, {2514, 440}},     {{2514, 440}, {2289, 323}},
    {{2514, 440}, {3206, 230}},     {{2822, 995}, {2941, 934}},     {{2822, 995}, {2956, 1074}},
    {{3507, 1252}, {3327, 1156}},   {{2941, 934}, {3081, 987}},     {{2289, 323}, {2817, 491}},
    {{2289, 323}, {2477, 253}},     {{3206, 230}, {3032, 128}},     {{2559, -53}, {2225, 98}},
    {{2559, -53}, {3032, 128}},     {{2225, 98}, {2076, 176}},      {{3327, 1156}, {3507, 1014}},
    {{3081, 987}, {3202, 887}},     {{3081, 987}, {2956, 1074}},    {{3202, 887}, {3507, 1014}},
    {{3365, 536}, {3509, 650}},     {{3365, 536}, {3213, 665}},     {{-563, 1505}, {60, 1290}},
    {{60, 1290}, {155, 700}},       {{-900, 700}, {1740, 700}},     {{560, 700}, {560, 800}},
    {{1740, 700}, {1980, 812}},     {{-900, 700}, {-1410, 1070}},
};

// From the bottom up. Kerbs have an order of their own so that, where streets meet, no kerb lies
// across another street's road.
constexpr int kGroundOrder = -3, kKerbOrder = -2, kRoadOrder = -1;

// The anchor in the middle of the lower edge puts the picture's foot on the node's origin, which
// is why houses and the castle can be stacked from several pictures without offsets.
void addPicture(Node& to, const char* picture, Color3 color = {255, 255, 255}) {
    auto sprite = Sprite::create(picture);
    sprite->setAnchorPoint({0.5f, 0});
    sprite->setScale(kArtScale);
    sprite->setColor(color);
    to.addChild(std::move(sprite));
}

/// The colours of a castle.
struct Dress {
    Color3 wall{255, 255, 255};
    Color3 roof = kRoof;
};

/// Without a skin it has the colours of the player's civilization. Otherwise they are taken from the skin's picture: its walls stand left and right of the middle, its roofs at the top.
Dress dressOf(const std::string& skin, int civilization) {
    // Index 0 merely fills the table, as the test below starts at 1. Without a skin, 0, negative
    // numbers and numbers above 3 all end with the default roof.
    constexpr Color3 kCivilizations[] = {kRoof, {62, 112, 172}, {190, 138, 52}, {168, 62, 54}};
    if (skin.empty() && civilization > 0 && civilization < static_cast<int>(std::size(kCivilizations)))
        return {.roof = kCivilizations[civilization]};
    if (skin.empty()) return {};
    const SpriteFramePtr frame = SpriteFrameCache::getInstance().get(skin);
    if (!frame->texture) return {};
    // Takes shares of the frame, from 0 to below 1, and turns them into a pixel of the whole
    // texture, in which the frame may be just a part.
    const auto pixel = [&](float x, float y) -> Color3 {
        const int column = static_cast<int>(frame->source.x + frame->source.width * x),
                  row = static_cast<int>(frame->source.y + frame->source.height * y);
        // Four bytes a pixel, row after row across the full texture width: at a width of 512, row
        // 2 and column 3 start at byte (2 * 512 + 3) * 4 = 4108.
        const std::size_t at = (static_cast<std::size_t>(row) * static_cast<std::size_t>(frame->texture->width) +
                                static_cast<std::size_t>(column)) *
                               4;
        const auto& rgba = frame->texture->rgba();
        return {rgba[at], rgba[at + 1], rgba[at + 2]};
    };
    // How light common stones are is drawn already: only dark ones darken them.
    constexpr int kCommon = 170;
    const Color3 wall = pixel(0.42f, 0.5f);
    // Dividing by at least 170 keeps the hue and rules out a division by zero; dividing by the
    // lightest channel keeps results within 255. Walls of (85, 80, 75) become (127, 120, 112),
    // while (200, 180, 160) become (255, 229, 204).
    const int lightest = std::max({kCommon, int{wall.r}, int{wall.g}, int{wall.b}});
    const auto lit = [&](int part) { return static_cast<std::uint8_t>(part * 255 / lightest); };
    return {{lit(wall.r), lit(wall.g), lit(wall.b)}, pixel(0.5f, 0.2f)};
}

void addBand(Node& to, const Street& street, float width, Color4 color, int order) {
    const Vec2 way = street.to - street.from;
    // The extra length reaches past both ends by 0.3 of the width, which closes the gap where two
    // bands meet at an angle. A kerb 56 wide on a street 2640 long gets 2673.6.
    auto band = LayerColor::create(color, {std::hypot(way.x, way.y) + width * 0.6f, width});
    band->setIgnoreAnchorPointForPosition(false);
    band->setPosition((street.from + street.to) * 0.5f);
    // Radians become degrees, and the sign flips because a positive rotation turns clockwise here
    // while atan2 counts the other way.
    band->setRotation(-std::atan2(way.y, way.x) * 57.2958f);
    to.addChild(std::move(band), order);
}

float distanceTo(const Street& street, Vec2 point) {
    const Vec2 way = street.to - street.from, off = point - street.from;
    // The share of the way at which the point's foot falls. Clamping it to 0 and 1 measures from
    // the nearer end when the point lies beyond the street, instead of from an endless line.
    const float along = std::clamp((off.x * way.x + off.y * way.y) / (way.x * way.x + way.y * way.y), 0.0f, 1.0f);
    const Vec2 rest = off - way * along;
    return std::hypot(rest.x, rest.y);
}

/// Houses along the streets and trees away from them, on a loose grid.
void addSurroundings(Node& layer) {
    constexpr float kStep = 150, kHouseFrom = 78, kHouseTo = 150;
    int number = 0;
    for (float y = -ImperialData::BottomSceneHeight + 60; y < ImperialData::TopSceneHeight; y += kStep * 0.62f) {
        for (float x = -ImperialData::LeftSceneWidth; x < ImperialData::RightSceneWidth; x += kStep) {
            // Counts skipped spots too, so shift, roof colour and choice of trees depend on the
            // grid alone and come out the same on every run. Number 2, for example, is shifted by
            // 134 % 90 = 44 to the right and by 2 up.
            ++number;
            const Vec2 at{x + static_cast<float>(number * 67 % 90), y + static_cast<float>(number * 41 % 40)};
            if (CityBuildings::isTaken(at)) continue;
            float nearest = 10000;
            for (const Street& street : kStreets) nearest = std::min(nearest, distanceTo(street, at));
            // Closer than 78 to the middle of a street stays empty, from 78 to below 150 comes a
            // house, and from there on every third number gets trees.
            if (nearest < kHouseFrom) continue;
            const bool isHouse = nearest < kHouseTo;
            if (!isHouse && number % 3 != 0) continue;
            NodePtr place = Node::create();
            place->setPosition(at);
            if (isHouse) cityArt::addHouse(*place, kRoofs[static_cast<std::size_t>(number) % std::size(kRoofs)]);
            else addPicture(*place, "city_trees.png");
            place->setScale(isHouse ? 0.72f : 1);
            layer.addChild(std::move(place), depthAt(at.y));
        }
    }
}

}  // namespace

void cityArt::build(Node& layer) {
    SpriteFrameCache::getInstance().addSheet(files::dataPath() + "/art/city.json");
    constexpr float kPiece = 256;
    for (float y = -ImperialData::BottomSceneHeight; y < ImperialData::TopSceneHeight; y += kPiece) {
        for (float x = -ImperialData::LeftSceneWidth; x < ImperialData::RightSceneWidth; x += kPiece) {
            auto meadow = Sprite::create("city_meadow.png");
            meadow->setAnchorPoint({0, 0});
            meadow->setPosition(x, y);
            layer.addChild(std::move(meadow), kGroundOrder);
        }
    }
    for (const Street& street : kStreets) {
        addBand(layer, street, 56, kKerb, kKerbOrder);
        addBand(layer, street, 44, kRoad, kRoadOrder);
    }
    addSurroundings(layer);
    dressCastle(layer, "");
}

void cityArt::addHouse(Node& to, Color3 roof) {
    addPicture(to, "city_house_walls.png");
    addPicture(to, "city_house_roof.png", roof);
}

void cityArt::dressCastle(Node& layer, const std::string& skin, int civilization) {
    constexpr std::string_view kName = "castle";
    constexpr float kFoot = -240;
    if (Node* before = layer.findByName(kName)) before->removeFromParent();
    const Dress dress = dressOf(skin, civilization);
    NodePtr castle = Node::create();
    castle->setName(kName);
    castle->setPosition(kCastle + Vec2{0, kFoot});
    // So that the entries at both sides of the window leave it free.
    castle->setScale(kCastleScale);
    // Later children lie over earlier ones, so the walls come first. Separate pictures let walls
    // and roofs take different tints while the lights keep their own colours.
    addPicture(*castle, "city_castle_walls.png", dress.wall);
    addPicture(*castle, "city_castle_roofs.png", dress.roof);
    addPicture(*castle, "city_castle_lights.png");
    layer.addChild(castle, depthAt(kCastle.y + kFoot));
}
