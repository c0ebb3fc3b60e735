// Paints small textures from shapes that are given by their distance functions: for art that is not there.
#pragma once

#include <algorithm>
#include <cmath>
#include <memory>
#include <numbers>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Texture.h"

namespace painting {

// Channels run from 0 to 1, and the colour isn't weighted by `a`. `Painter::done` scales them to
// bytes without clamping, so a value outside the range wouldn't survive the conversion.
struct Ink {
    float r, g, b, a = 1;
};

// Takes 0xRRGGBB: 0xc9a25a gives 201, 162 and 90, each divided by 255.
constexpr Ink ink(int rgb, float a = 1) {
    return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, a};
}

inline Ink mix(Ink from, Ink to, float share) {
    const float k = std::clamp(share, 0.0f, 1.0f);
    return {from.r + (to.r - from.r) * k, from.g + (to.g - from.g) * k, from.b + (to.b - from.b) * k,
            from.a + (to.a - from.a) * k};
}

/// Paints shapes given by their distance functions (negative inside) with soft edges.
class Painter {
public:
    /// `unit`: pixels for one unit of the shapes.
    Painter(int size, Ink edge, float unit = 1)
        : size_(size), unit_(unit), pixels_(static_cast<std::size_t>(size) * size, Ink{edge.r, edge.g, edge.b, 0}) {}

    // Asks `distance` at each pixel's centre, with the origin in the middle of the square and y
    // upwards, while row 0 is the top one. With size 4 and unit 1, the first pixel is asked at
    // (-1.5, 1.5). Later shapes lie over earlier ones.
    template <class Distance>
    Painter& shape(Distance distance, Ink top, Ink bottom) {
        for (int y = 0; y < size_; ++y) {
            const Ink color = mix(top, bottom, (float(y) + 0.5f) / float(size_));
            for (int x = 0; x < size_; ++x) {
                const float half = float(size_) / 2;
                // The point goes to the function in units and the answer comes back in pixels, so
                // edges are one pixel soft at any `unit`: 0.5 inside covers fully, 0 half, 0.5
                // outside not at all.
                const float d = distance(Vec2{float(x) + 0.5f - half, half - float(y) - 0.5f} * (1 / unit_)) * unit_;
                lay(pixels_[static_cast<std::size_t>(y) * size_ + x], color, std::clamp(0.5f - d, 0.0f, 1.0f));
            }
        }
        return *this;
    }
    template <class Distance>
    Painter& shape(Distance distance, Ink color) {
        return shape(distance, color, color);
    }

    Texture::Pixels done() const {
        Texture::Pixels rgba;
        rgba.reserve(pixels_.size() * 4);
        for (const Ink& p : pixels_) {
            for (float part : {p.r, p.g, p.b, p.a}) rgba.push_back(static_cast<std::uint8_t>(std::lround(part * 255)));
        }
        return rgba;
    }
    std::unique_ptr<Texture> picture() const { return std::make_unique<Texture>(size_, size_, done()); }

private:
    // Ordinary "over" blending for unweighted colours: `k` is the new colour's part in the
    // combined opacity. On an empty pixel `k` is 1, so the edge colour given to the constructor
    // stays only where no shape reaches.
    static void lay(Ink& under, Ink over, float coverage) {
        const float a = over.a * coverage;
        const float whole = a + under.a * (1 - a);
        // Both are transparent: there is nothing to mix, and `k` would divide by zero.
        if (whole <= 0) return;
        const float k = a / whole;
        under = {under.r + (over.r - under.r) * k, under.g + (over.g - under.g) * k, under.b + (over.b - under.b) * k,
                 whole};
    }

    int size_;
    float unit_;
    std::vector<Ink> pixels_;
};

inline auto roundBox(float halfWidth, float halfHeight, float radius, Vec2 center = {}) {
    return [=](Vec2 p) {
        const float x = std::fabs(p.x - center.x) - halfWidth + radius,
                    y = std::fabs(p.y - center.y) - halfHeight + radius;
        // The box is shrunk by the radius, measured, and grown again. With half sizes 10 and 6 and
        // radius 2, the point (10, 0) gives x = 2, y = -4 and so 2 + 0 - 2 = 0: on the edge.
        return std::hypot(std::max(x, 0.0f), std::max(y, 0.0f)) + std::min(std::max(x, y), 0.0f) - radius;
    };
}

inline auto circle(float radius, Vec2 center = {}) {
    return [=](Vec2 p) { return std::hypot(p.x - center.x, p.y - center.y) - radius; };
}

// A line with round ends, because `share` stops at the ends of the segment. From (0, 0) to (10, 0)
// with width 4, the point (13, 4) is measured from (10, 0): 5 - 2 = 3. `a` and `b` must differ, as
// their squared distance is the divisor.
inline auto stroke(Vec2 a, Vec2 b, float width) {
    return [=](Vec2 p) {
        const Vec2 along = b - a, to = p - a;
        const float share =
            std::clamp((to.x * along.x + to.y * along.y) / (along.x * along.x + along.y * along.y), 0.0f, 1.0f);
        return std::hypot(to.x - along.x * share, to.y - along.y * share) - width / 2;
    };
}

/// A regular star or, with `inner` 1, a polygon.
inline auto star(int points, float radius, float inner) {
    return [=](Vec2 p) {
        const float sector = std::numbers::pi_v<float> / float(points);
        // Folds the plane into one half of one point of the star, measured clockwise from straight
        // up. With 5 points a sector is 36 degrees: 50 degrees folds to 72 - 50 = 22.
        float angle = std::fabs(std::fmod(std::atan2(p.x, p.y) + 2 * std::numbers::pi_v<float>, 2 * sector));
        if (angle > sector) angle = 2 * sector - angle;
        const float r = std::hypot(p.x, p.y);
        const Vec2 q{r * std::sin(angle), r * std::cos(angle)};
        const Vec2 tip{0, radius}, dent{radius * inner * std::sin(sector), radius * inner * std::cos(sector)};
        const Vec2 edge = dent - tip;
        // The signed distance to the endless line from tip to dent, negative on the centre's side,
        // so tips stay pointed. With `inner` 1 the dents are corners too: 3 points make a hexagon.
        return (edge.x * (q.y - tip.y) - edge.y * (q.x - tip.x)) / std::hypot(edge.x, edge.y);
    };
}

template <class A, class B>
auto both(A a, B b) {
    // The larger distance is negative only where both are: the overlap. The smaller one in
    // `either` joins the shapes.
    return [=](Vec2 p) { return std::max(a(p), b(p)); };
}
template <class A, class B>
auto either(A a, B b) {
    return [=](Vec2 p) { return std::min(a(p), b(p)); };
}

constexpr Ink kOutline = ink(0x2a1b12);
constexpr Ink kGold = ink(0xc9a25a);
constexpr Ink kParchment = ink(0xeeddb6);

}  // namespace painting
