// The streets of the city, as points that figures walk between, and the ways over them.
#pragma once

#include <initializer_list>
#include <map>
#include <span>
#include <vector>

#include "engine/Geometry.h"

struct NpcPoint {
    Vec2 pos;
    /// Points that a figure may go to from here.
    std::vector<int> linkPoint;
};

/// Points are numbered from 1.
class PointTable {
public:
    PointTable(std::initializer_list<NpcPoint> points) : points_(points) {}

    int count() const { return static_cast<int>(points_.size()); }
    const NpcPoint& operator[](int number) const { return points_[number - 1]; }

private:
    std::vector<NpcPoint> points_;
};

/// A street between two neighbouring points of the left city.
struct StreetLine {
    int first = 0;
    int second = 0;

    Vec2 middle() const;
    bool operator==(const StreetLine&) const = default;
};

/// Where workers stand to help at a building.
struct BuildLocation {
    /// Numbers of the lines beside it, from 1: one worker each.
    std::vector<int> sides;
    Vec2 pos;
};

extern const PointTable ImperialPointTable;        ///< the left city
extern const PointTable RighteImperialPointTable;  ///< the right city
std::span<const StreetLine> ImperialLines();
/// By a building's position number. No place of the city takes workers yet.
const std::map<int, BuildLocation>& FunBuildLocation();

/// The points of a way with the fewest streets in the left city, both ends included; empty when there is none.
std::vector<int> getRoutineByPtIdx(int idx1, int idx2);

struct Route {
    float length = 10'000'000;
    std::vector<int> points;
    /// Walker and target may be on one street, where no point lies on the way.
    bool found = false;
};
/// The shortest way from `spos` on one street to `epos` on another.
Route getNearearestRoute(StreetLine from, Vec2 spos, StreetLine to, Vec2 epos);
