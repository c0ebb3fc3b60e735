// Points, sizes, rectangles, colours and the affine transform that the scene is drawn with.
#pragma once

#include <cmath>
#include <cstdint>

struct Vec2 {
    float x = 0;
    float y = 0;

    Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    Vec2 operator*(float f) const { return {x * f, y * f}; }
    bool operator==(const Vec2&) const = default;
};

struct Size {
    float width = 0;
    float height = 0;

    Size operator*(float f) const { return {width * f, height * f}; }
    bool operator==(const Size&) const = default;
};

// The origin is the corner with the smallest x and y. Width and height are meant to be 0 or more:
// with a negative one no point is contained.
struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    // The edges belong to the rectangle here but not in intersects(): with x = 0 and width 10 it
    // contains a point at x = 10, yet does not intersect a neighbour that begins there.
    bool contains(Vec2 p) const { return p.x >= x && p.x <= x + width && p.y >= y && p.y <= y + height; }
    bool intersects(const Rect& o) const {
        return x < o.x + o.width && o.x < x + width && y < o.y + o.height && o.y < y + height;
    }
    Vec2 origin() const { return {x, y}; }
    Size size() const { return {width, height}; }
    bool operator==(const Rect&) const = default;
};

struct Color3 {
    std::uint8_t r = 255;
    std::uint8_t g = 255;
    std::uint8_t b = 255;

    bool operator==(const Color3&) const = default;
};

struct Color4 {
    std::uint8_t r = 255;
    std::uint8_t g = 255;
    std::uint8_t b = 255;
    std::uint8_t a = 255;

    bool operator==(const Color4&) const = default;
};

/// x' = a*x + c*y + tx, y' = b*x + d*y + ty.
struct Transform {
    // The defaults leave each point where it is.
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Vec2 apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }

    /// This transform's result fed into `outer`.
    Transform then(const Transform& outer) const {
        // The order matters: doubling and then moving by 10 takes x = 3 to 16, moving first and
        // then doubling takes it to 26.
        return {outer.a * a + outer.c * b,
                outer.b * a + outer.d * b,
                outer.a * c + outer.c * d,
                outer.b * c + outer.d * d,
                outer.a * tx + outer.c * ty + outer.tx,
                outer.b * tx + outer.d * ty + outer.ty};
    }

    /// A flattened node (scale 0) has no inverse; its points all fall on the origin.
    Transform inverse() const {
        const float det = a * d - b * c;
        // The second test catches a NaN or infinite determinant, which would otherwise spread into
        // the results.
        if (det == 0 || !std::isfinite(det)) return {0, 0, 0, 0, 0, 0};
        const float k = 1 / det;
        // For a = d = 2 and tx = 10 this gives a = 0.5 and tx = -5, which takes 16 back to 3.
        return {d * k, -b * k, -c * k, a * k, (c * ty - d * tx) * k, (b * tx - a * ty) * k};
    }

    /// The upright rectangle around the transformed one.
    Rect bounds(const Rect& r) const {
        // All four corners are needed, as a rotation can make any of them the outermost: 10 by 4
        // turned by 90 degrees is 4 by 10.
        const Vec2 p[4] = {apply({r.x, r.y}), apply({r.x + r.width, r.y}), apply({r.x, r.y + r.height}),
                           apply({r.x + r.width, r.y + r.height})};
        Vec2 lo = p[0], hi = p[0];
        // Starting from a corner and not from zero keeps the origin out of the result.
        for (const Vec2& q : p) {
            lo = {std::fmin(lo.x, q.x), std::fmin(lo.y, q.y)};
            hi = {std::fmax(hi.x, q.x), std::fmax(hi.y, q.y)};
        }
        return {lo.x, lo.y, hi.x - lo.x, hi.y - lo.y};
    }
};
