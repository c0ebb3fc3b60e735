/*
 * Draws the city from plain coloured rectangles: striped ground, streets, houses, trees and the
 * castle. `build` lays these down once, from the ground up, and ends with a castle without a skin.
 * `dressCastle` can then be called again with a skin, whose picture lends two colours to the same
 * blocks. The tables hold the shapes, and `addBlocks` turns a table into one node that is sorted
 * as a whole.
 */
#include "local/CityArt.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <vector>

#include "engine/Files.h"
#include "engine/Texture.h"
#include "host/ImperialData.h"
#include "local/CityBuildings.h"

namespace {

// A rectangle measured from the origin of its group, with y growing upwards.
struct Block {
    Rect area;
    Color4 color;
};
// `dressCastle` tells the parts of the castle apart by these colours, so a part that should be
// treated differently needs a colour of its own.
constexpr Color4 kMeadow{58, 84, 66, 255}, kField{66, 94, 70, 255}, kRoad{128, 112, 92, 255}, kKerb{96, 88, 74, 255};
constexpr Color4 kWall{112, 104, 108, 255}, kWallEdge{136, 126, 126, 255}, kTower{126, 116, 118, 255};
constexpr Color4 kKeep{142, 130, 128, 255}, kGate{52, 42, 42, 255}, kLight{255, 196, 96, 255}, kHouse{150, 122, 96, 255};
constexpr Color4 kRoof{120, 62, 54, 255}, kShade{0, 0, 0, 50}, kTree{44, 70, 52, 255}, kTreeTop{70, 104, 70, 255};

/// The castle, from the back to the front; its middle is at (320, 540).
constexpr Block kCastleBlocks[] = {
    {{10, 300, 620, 40}, kShade},
    {{230, 440, 180, 300}, kKeep},    {{215, 735, 210, 22}, kWallEdge}, {{245, 757, 34, 26}, kKeep},
    {{303, 757, 34, 26}, kKeep},      {{361, 757, 34, 26}, kKeep},      {{262, 650, 18, 34}, kLight},
    {{311, 650, 18, 34}, kLight},     {{360, 650, 18, 34}, kLight},     {{262, 570, 18, 34}, kLight},
    {{360, 570, 18, 34}, kLight},     {{120, 440, 90, 90}, kHouse},     {{110, 530, 110, 34}, kRoof},
    {{150, 470, 20, 26}, kLight},     {{430, 450, 96, 84}, kHouse},     {{420, 534, 116, 34}, kRoof},
    {{468, 478, 20, 26}, kLight},     {{40, 320, 560, 130}, kWall},     {{40, 450, 560, 14}, kWallEdge},
    {{40, 320, 80, 210}, kTower},     {{30, 530, 100, 18}, kWallEdge},  {{70, 450, 16, 34}, kLight},
    {{520, 320, 80, 210}, kTower},    {{510, 530, 100, 18}, kWallEdge}, {{552, 450, 16, 34}, kLight},
    {{270, 320, 100, 110}, kGate},    {{282, 320, 6, 100}, kWallEdge},  {{317, 320, 6, 100}, kWallEdge},
    {{352, 320, 6, 100}, kWallEdge},
};
// The point of the table that is laid on the castle's place in the city.
constexpr Vec2 kCastleMiddle{320, 540};

// The origin is the middle of the foot, so a house stands on the point it is given and its shade
// reaches a little below.
constexpr Block kHouseBlocks[] = {
    {{-50, -6, 104, 14}, kShade}, {{-42, 0, 84, 56}, kHouse}, {{-50, 56, 100, 30}, kRoof},
    {{-24, 20, 14, 20}, kLight},  {{12, 0, 18, 32}, kGate},
};
constexpr Block kTreeBlocks[] = {
    {{-22, -5, 44, 10}, kShade}, {{-5, 0, 10, 20}, kKerb}, {{-20, 16, 40, 40}, kTree}, {{-12, 40, 24, 26}, kTreeTop},
};

struct Street {
    Vec2 from;
    Vec2 to;
};
// Streets that meet repeat the same end point exactly; `addBand` relies on this to close the
// crossings. The last entries join the western net at (-563, 1505) to the eastern one at (1980,
// 812).
constexpr Street kStreets[] = {
    {{-1904, 1887}, {-1610, 1732}}, {{-1904, 1887}, {-2159, 1738}}, {{-1904, 1887}, {-2056, 1967}},
    {{-1610, 1732}, {-1315, 1879}}, {{-1610, 1732}, {-1894, 1589}}, {{-1610, 1732}, {-1288, 1570}},
    {{-1315, 1879}, {-1002, 1720}}, {{-2035, 1661}, {-1894, 1589}}, {{-2035, 1661}, {-2159, 1738}},
    {{-2035, 1661}, {-2172, 1591}}, {{-1894, 1589}, {-1585, 1426}}, {{-1894, 1589}, {-2037, 1508}},
    {{-1002, 1720}, {-1288, 1570}}, {{-1002, 1720}, {-751, 1598}}, {{-1288, 1570}, {-1585, 1426}},
    {{-751, 1598}, {-563, 1505}}, {{-1310, 1288}, {-1576, 1156}}, {{-1310, 1288}, {-1585, 1426}},
    {{-1576, 1156}, {-1410, 1070}}, {{-1585, 1426}, {-1801, 1328}}, {{-2037, 1508}, {-2172, 1591}},
    {{3010, 373}, {2817, 491}}, {{3010, 373}, {3206, 230}}, {{3010, 373}, {3365, 536}}, {{2240, 664}, {2111, 738}},
    {{2240, 664}, {2514, 440}}, {{2619, 1120}, {2516, 956}}, {{2619, 1120}, {2822, 995}}, {{2516, 956}, {2311, 828}},
    {{1980, 812}, {2111, 738}}, {{2311, 828}, {2111, 738}}, {{2817, 491}, {2514, 440}}, {{2514, 440}, {2289, 323}},
    {{2514, 440}, {3206, 230}}, {{2822, 995}, {2941, 934}}, {{2822, 995}, {2956, 1074}}, {{3507, 1252}, {3327, 1156}},
    {{2941, 934}, {3081, 987}}, {{2289, 323}, {2817, 491}}, {{2289, 323}, {2477, 253}}, {{3206, 230}, {3032, 128}},
    {{2559, -53}, {2225, 98}}, {{2559, -53}, {3032, 128}}, {{2225, 98}, {2076, 176}}, {{3327, 1156}, {3507, 1014}},
    {{3081, 987}, {3202, 887}}, {{3081, 987}, {2956, 1074}}, {{3202, 887}, {3507, 1014}}, {{3365, 536}, {3509, 650}},
    {{3365, 536}, {3213, 665}}, {{-563, 1505}, {60, 1190}},
    {{60, 1190}, {190, 730}}, {{190, 730}, {560, 700}}, {{560, 700}, {560, 800}}, {{560, 700}, {1980, 812}},
};

// Ground lies under all kerbs, and all kerbs lie under all roads.
constexpr int kGroundOrder = -3, kKerbOrder = -2, kRoadOrder = -1;

NodePtr addBlocks(Node& to, std::span<const Block> blocks, Vec2 at, int order) {
    // The blocks share one parent, so they stack in the order of the table and the whole group
    // takes a single place among its neighbours.
    NodePtr group = Node::create();
    for (const Block& block : blocks) {
        auto fill = LayerColor::create(block.color, block.area.size());
        fill->setPosition(block.area.origin());
        group->addChild(std::move(fill));
    }
    group->setPosition(at);
    to.addChild(group, order);
    return group;
}

/// The colours of a castle.
struct Dress {
    Color4 wall{255, 255, 255, 255};
    Color4 roof = kRoof;
    bool isWorn = false;

    Color4 tint(Color4 stone) const {
        if (!isWorn) return stone;
        // Stone is scaled by the wall's colour, where 132 leaves it as it is: 112 stays 112 at 132
        // and becomes 169 at 200. The limit of 255 keeps bright walls from wrapping round in the
        // byte.
        const auto part = [](int a, int b) { return static_cast<std::uint8_t>(std::min(255, a * b / 132)); };
        return {part(stone.r, wall.r), part(stone.g, wall.g), part(stone.b, wall.b), stone.a};
    }
};

/// Taken from the skin's picture: its walls stand left and right of the middle, its roofs at the top.
Dress dressOf(const std::string& skin) {
    if (skin.empty()) return {};
    const SpriteFramePtr frame = SpriteFrameCache::getInstance().get(skin);
    // A frame without a texture has no pixels to read, so the castle keeps its plain colours.
    if (!frame->texture) return {};
    const auto pixel = [&](float x, float y) -> Color4 {
        // x and y are fractions of the frame, with rows counted from the top; the frame's own
        // offset leads to its place in the sheet.
        const int column = static_cast<int>(frame->source.x + frame->source.width * x), row = static_cast<int>(frame->source.y + frame->source.height * y);
        // Four bytes make a pixel: in a sheet 100 wide, row 2 and column 5 start at byte 820.
        const std::size_t at = (static_cast<std::size_t>(row) * static_cast<std::size_t>(frame->texture->width) + static_cast<std::size_t>(column)) * 4;
        const auto& rgba = frame->texture->rgba();
        return {rgba[at], rgba[at + 1], rgba[at + 2], 255};
    };
    return {pixel(0.42f, 0.5f), pixel(0.5f, 0.2f), true};
}

void addBand(Node& to, const Street& street, float width, Color4 color, int order) {
    const Vec2 way = street.to - street.from;
    // The band is longer than the street by 0.6 of its width, so that bands overlap where streets
    // meet: a width of 44 adds 13.2 at each end.
    auto band = LayerColor::create(color, {std::hypot(way.x, way.y) + width * 0.6f, width});
    // Makes the position mean the middle of the band, which is set halfway between the two ends.
    band->setIgnoreAnchorPointForPosition(false);
    band->setPosition((street.from + street.to) * 0.5f);
    // Turns radians into degrees; the sign changes because the angle is measured anticlockwise and
    // the rotation runs clockwise.
    band->setRotation(-std::atan2(way.y, way.x) * 57.2958f);
    to.addChild(std::move(band), order);
}

float distanceTo(const Street& street, Vec2 point) {
    const Vec2 way = street.to - street.from, off = point - street.from;
    // The nearest point is held between the two ends: for a street from (0, 0) to (100, 0) and the
    // point (130, 40), 1.3 becomes 1 and the distance is 50. The two ends must differ, or this
    // divides by zero.
    const float along = std::clamp((off.x * way.x + off.y * way.y) / (way.x * way.x + way.y * way.y), 0.0f, 1.0f);
    const Vec2 rest = off - way * along;
    return std::hypot(rest.x, rest.y);
}

/// Houses along the streets and trees away from them, on a loose grid.
void addSurroundings(Node& layer) {
    constexpr float kStep = 150, kHouseFrom = 78, kHouseTo = 150;
    constexpr Rect kCastleYard{200, 690, 720, 620};
    int number = 0;
    for (float y = -ImperialData::BottomSceneHeight + 60; y < ImperialData::TopSceneHeight; y += kStep * 0.62f) {
        for (float x = -ImperialData::LeftSceneWidth; x < ImperialData::RightSceneWidth; x += kStep) {
            // Counted before any place is skipped, so a place that is left out does not move the
            // others.
            ++number;
            // The shift follows from the number alone, up to 89 across and 39 up, so the city
            // looks the same each time: number 1 moves by (67, 1), number 2 by (44, 2).
            const Vec2 at{x + static_cast<float>(number * 67 % 90), y + static_cast<float>(number * 41 % 40)};
            if (kCastleYard.contains(at) || CityBuildings::isTaken(at)) continue;
            float nearest = 10000;
            for (const Street& street : kStreets) nearest = std::min(nearest, distanceTo(street, at));
            // Closer than 78 to a street the place stays empty, from 78 to below 150 it gets a
            // house, and farther off every third number gets a tree.
            if (nearest < kHouseFrom) continue;
            if (nearest < kHouseTo) addBlocks(layer, kHouseBlocks, at, depthAt(at.y));
            else if (number % 3 == 0) addBlocks(layer, kTreeBlocks, at, depthAt(at.y));
        }
    }
}

}  // namespace

void cityArt::build(Node& layer) {
    // `dressOf` looks up skins by name in this cache; the castle built below asks for none.
    SpriteFrameCache::getInstance().addSheet(files::dataPath() + "/art/city.json");
    const float width = ImperialData::LeftSceneWidth + ImperialData::RightSceneWidth;
    const float height = ImperialData::TopSceneHeight + ImperialData::BottomSceneHeight;
    constexpr float kRow = 116;
    // Rows are added until the height is covered, so the last one may reach past the top.
    for (int row = 0; static_cast<float>(row) * kRow < height; ++row) {
        auto ground = LayerColor::create(row % 2 == 0 ? kMeadow : kField, {width, kRow});
        ground->setPosition(-ImperialData::LeftSceneWidth, static_cast<float>(row) * kRow - ImperialData::BottomSceneHeight);
        layer.addChild(std::move(ground), kGroundOrder);
    }
    for (const Street& street : kStreets) {
        // The kerb is 12 wider than the road and shows 6 on each side. As roads have the higher
        // order, a kerb does not cut across another street at a crossing.
        addBand(layer, street, 56, kKerb, kKerbOrder);
        addBand(layer, street, 44, kRoad, kRoadOrder);
    }
    addSurroundings(layer);
    dressCastle(layer, "");
}

void cityArt::dressCastle(Node& layer, const std::string& skin) {
    constexpr std::string_view kName = "castle";
    // Takes away the castle of an earlier call, so that one stands at a time; the name set at the
    // end is how it is found.
    if (Node* before = layer.findByName(kName)) before->removeFromParent();
    const Vec2 corner = kCastle - kCastleMiddle;
    const Dress dress = dressOf(skin);
    // A copy, because the table is constant and the colours change with the skin.
    std::vector<Block> blocks(std::begin(kCastleBlocks), std::end(kCastleBlocks));
    for (Block& block : blocks) {
        // Roofs take the dress's roof colour, and with a skin the wall edges do too. Shade, gate
        // and lights keep theirs, and all else is tinted.
        if (block.color == kRoof || (dress.isWorn && block.color == kWallEdge)) block.color = dress.roof;
        else if (block.color != kShade && block.color != kGate && block.color != kLight) block.color = dress.tint(block.color);
    }
    // The depth is taken at the castle's foot, from the first block of the table, so the shade has
    // to stay first there.
    addBlocks(layer, blocks, corner, depthAt(corner.y + kCastleBlocks[0].area.y))->setName(kName);
}
