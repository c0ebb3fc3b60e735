/*
 * Holds the street maps of both city halves and finds ways through the left one. A figure's place
 * is a street, given by two point numbers, plus a position on it. getNearearestRoute joins two
 * such places by trying the ends of both streets, and asks getRoutineByPtIdx for the points
 * between them.
 */
#include "game/ImperialScene/ImperialPoints.h"

#include <algorithm>
#include <array>

#include "CommonLib/Format.h"

// A point's number is its place in this list, and the links, ImperialLines and saved street ends
// all use it, so an insertion in the middle would shift them. Points with a single link, such as
// 12, are dead ends where a walker turns back.
const PointTable ImperialPointTable{
    {{-1903.8f, 1886.9f}, {2, 18, 12}},
    {{-1609.5f, 1731.6f}, {1, 3, 5, 7}},
    {{-1314.7f, 1878.6f}, {2, 6}},
    {{-2035.4f, 1661.0f}, {5, 18, 9}},
    {{-1894.3f, 1588.8f}, {2, 4, 14, 16}},
    {{-1001.8f, 1719.5f}, {3, 7, 8}},
    {{-1287.5f, 1569.7f}, {2, 6, 14}},
    {{-750.7f, 1597.5f}, {6, 17}},
    {{-2172.2f, 1590.9f}, {4, 16}},
    {{-1310.1f, 1288.5f}, {11, 14}},
    {{-1575.8f, 1155.5f}, {10, 13}},
    {{-2056.1f, 1967.4f}, {1}},
    {{-1409.8f, 1070.0f}, {11}},
    {{-1585.2f, 1426.2f}, {5, 7, 10, 15}},
    {{-1800.9f, 1327.9f}, {14}},
    {{-2037.2f, 1507.7f}, {5, 9}},
    {{-562.7f, 1504.7f}, {8}},
    {{-2159.2f, 1737.6f}, {1, 4}},
};

// Numbered on its own: point 2 here has nothing to do with point 2 on the left, and the route
// search below does not know this table.
const PointTable RighteImperialPointTable{
    {{3010.2f, 373.2f}, {8, 14, 23}},  {{2240.0f, 663.7f}, {7, 9}},      {{2619.4f, 1120.2f}, {4, 10}},
    {{2516.5f, 956.3f}, {3, 6}},       {{1979.6f, 811.6f}, {7}},         {{2310.7f, 827.7f}, {4, 7}},
    {{2111.4f, 737.6f}, {2, 5, 6}},    {{2816.6f, 490.6f}, {1, 9}},      {{2514.4f, 439.7f}, {2, 8, 13, 14}},
    {{2821.9f, 994.8f}, {3, 12, 27}},  {{3506.7f, 1252.0f}, {18}},       {{2940.9f, 933.8f}, {10, 19}},
    {{2289.2f, 323.4f}, {8, 15}},      {{3206.2f, 230.5f}, {1, 22}},     {{2477.1f, 252.8f}, {13}},
    {{2559.3f, -53.4f}, {17, 22}},     {{2224.9f, 98.4f}, {16, 26}},     {{3326.7f, 1155.6f}, {11, 21}},
    {{3080.9f, 987.0f}, {12, 20, 27}}, {{3202.0f, 887.2f}, {19, 21}},    {{3506.7f, 1014.1f}, {18, 20}},
    {{3031.6f, 127.8f}, {14, 16}},     {{3365.0f, 535.8f}, {1, 24, 25}}, {{3509.4f, 650.3f}, {23}},
    {{3213.3f, 665.2f}, {23}},         {{2075.6f, 175.5f}, {17}},        {{2956.5f, 1074.1f}, {10, 19}},
};

std::span<const StreetLine> ImperialLines() {
    // Each street of the left table once, though its links name it from both ends: 42 links make
    // 21 lines. The order counts, as BuildLocation refers to lines by number.
    static constexpr std::array<StreetLine, 21> lines{{
        {1, 2},  {1, 18}, {1, 12}, {2, 3},  {2, 5},  {2, 7},   {3, 6},   {4, 5},   {4, 18},  {4, 9},  {5, 14},
        {5, 16}, {6, 7},  {6, 8},  {7, 14}, {8, 17}, {10, 11}, {10, 14}, {11, 13}, {14, 15}, {16, 9},
    }};
    return lines;
}

const std::map<int, BuildLocation>& FunBuildLocation() {
    static const std::map<int, BuildLocation> locations;
    return locations;
}

// Both numbers must be set, since the default 0 is no valid point.
Vec2 StreetLine::middle() const { return (ImperialPointTable[first].pos + ImperialPointTable[second].pos) * 0.5f; }

// A breadth-first search. From 1 to 14 it reaches 2, 18 and 12, then 3, 5 and 7 from 2, and finds
// 14 from 5, which gives 1, 2, 5, 14. Street 7-14 would be as good, but 5 stands earlier in the
// links of 2. Equal ends give an empty list.
std::vector<int> getRoutineByPtIdx(int idx1, int idx2) {
    // Where each point was reached from; the search spreads street by street.
    std::map<int, int> reachedFrom{{idx1, 0}};
    std::vector<int> reached{idx1};
    // Goes by index because the list grows during the loop. The 0 stored for the first point ends
    // the way back, as no point has that number.
    for (std::size_t next = 0; next < reached.size(); ++next) {
        const int point = reached[next];
        for (const int link : ImperialPointTable[point].linkPoint) {
            if (!reachedFrom.emplace(link, point).second) continue;
            reached.push_back(link);
            if (link != idx2) continue;
            std::vector<int> way;
            for (int at = idx2; at != 0; at = reachedFrom[at]) way.push_back(at);
            std::reverse(way.begin(), way.end());
            return way;
        }
    }
    return {};
}

Route getNearearestRoute(StreetLine from, Vec2 spos, StreetLine to, Vec2 epos) {
    if (from == to || from == StreetLine{to.second, to.first}) return {ccpDistance(spos, epos), {}, true};

    Route best;
    for (const int start : {from.first, from.second}) {
        for (const int end : {to.first, to.second}) {
            // Streets that meet share a point, which the search would not return: from 1-2 to 2-5
            // the way is just point 2.
            std::vector<int> points = start == end ? std::vector{start} : getRoutineByPtIdx(start, end);
            if (points.empty()) continue;
            // The pieces on the two streets count as well, so a way with more points can still
            // win.
            float length =
                ccpDistance(ImperialPointTable[start].pos, spos) + ccpDistance(ImperialPointTable[end].pos, epos);
            for (std::size_t i = 1; i < points.size(); ++i) {
                length += ccpDistance(ImperialPointTable[points[i - 1]].pos, ImperialPointTable[points[i]].pos);
            }
            if (length < best.length) best = {length, std::move(points), true};
        }
    }
    return best;
}
