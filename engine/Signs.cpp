/*
 * Paints signs as layers of shapes on a square of 96 units, with the origin in its middle and y
 * upwards. A shape is a function from a point to a number that is negative inside, 0 on the edge
 * and positive outside, much like a distance. So std::max of two such numbers keeps what the
 * shapes share, as both does, and a radius minus a distance stands for what lies outside a circle.
 * Later layers cover earlier ones, which several signs use for rims and to hide parts. paintSign
 * wraps the painting in a function that it hands to the texture.
 */
#include "engine/Signs.h"

using namespace painting;

namespace {

Texture::Pixels paint(Sign sign, Ink color, int size) {
    constexpr float kUnits = 96;
    // Maps the 96 units to the pixels asked for: at a size of 64 a unit is two thirds of a pixel,
    // and the coordinates below stay the same for any size.
    Painter paint(size, color, float(size) / kUnits);
    const Ink dark = mix(color, kOutline, 0.45f);
    // A bar through the origin. The length counts to each side, so (0, 34, 15) runs from (-34, 0)
    // to (34, 0), and a quarter of pi with 36 ends near (25.5, 25.5).
    const auto cross = [](float angle, float length, float width) {
        const Vec2 end{std::cos(angle) * length, std::sin(angle) * length};
        return stroke(end * -1, end, width);
    };
    switch (sign) {
        case Sign::Close:
            paint.shape(
                either(cross(std::numbers::pi_v<float> / 4, 36, 15), cross(-std::numbers::pi_v<float> / 4, 36, 15)),
                color);
            break;
        case Sign::Plus:
            paint.shape(either(cross(0, 34, 15), cross(std::numbers::pi_v<float> / 2, 34, 15)), color);
            break;
        case Sign::Minus: paint.shape(cross(0, 34, 15), color); break;
        case Sign::Left:
            // The strokes share the point (-18, 0), the tip. Right negates x; Up and Down are
            // Right and Left with x and y swapped, so a change to one has to go into all four to
            // keep them alike.
            paint.shape(either(stroke({14, 32}, {-18, 0}, 15), stroke({-18, 0}, {14, -32}, 15)), color);
            break;
        case Sign::Right:
            paint.shape(either(stroke({-14, 32}, {18, 0}, 15), stroke({18, 0}, {-14, -32}, 15)), color);
            break;
        case Sign::Up:
            paint.shape(either(stroke({-32, -14}, {0, 18}, 15), stroke({0, 18}, {32, -14}, 15)), color);
            break;
        case Sign::Down:
            paint.shape(either(stroke({-32, 14}, {0, -18}, 15), stroke({0, -18}, {32, 14}, 15)), color);
            break;
        case Sign::Tick:
            paint.shape(either(stroke({-32, 0}, {-8, -26}, 15), stroke({-8, -26}, {34, 28}, 15)), color);
            break;
        case Sign::Info: paint.shape(either(circle(9, {0, 30}), stroke({0, 8}, {0, -30}, 15)), color); break;
        case Sign::Coin:
            paint.shape(circle(42), color, dark)
                .shape(circle(33), mix(color, dark, 0.6f))
                .shape(star(4, 24, 0.5f), color);
            break;
        case Sign::Gem:
            paint.shape(star(6, 44, 0.87f), dark)
                .shape(star(6, 34, 0.87f), color)
                .shape(star(6, 18, 0.87f), mix(color, ink(0xffffff), 0.5f));
            break;
        case Sign::Star: paint.shape(star(5, 46, 0.5f), color, mix(color, dark, 0.7f)); break;
        case Sign::Shield: {
            // Two circles of 64 k overlap in a form that is at most 34 k wide to each side and
            // ends in a point near y = -34.5 k; the box cuts its top at 42 k. The 60 needs no k,
            // as the overlap is narrower anyway. With k at 0.8 the same form lies inside the first
            // and leaves a dark edge.
            const auto shield = [](float k) {
                return both(both(circle(64 * k, {-30 * k, 22 * k}), circle(64 * k, {30 * k, 22 * k})),
                            roundBox(60, 42 * k, 6 * k));
            };
            paint.shape(shield(1), dark)
                .shape(shield(0.8f), color)
                .shape(stroke({0, 26}, {0, -30}, 7), dark)
                .shape(stroke({-22, 8}, {22, 8}, 7), dark);
            break;
        }
        case Sign::Person:
            // The circle's middle lies at y = -46, where the box cuts it, so only its upper half
            // is left as shoulders. They reach up to -6 and the head down to -1, which leaves a
            // gap between the two.
            paint.shape(both(circle(40, {0, -46}), roundBox(48, 46, 4)), color, mix(color, dark, 0.5f))
                .shape(circle(19, {0, 18}), color);
            break;
        case Sign::Scroll:
            paint.shape(roundBox(30, 38, 5), color)
                .shape(roundBox(38, 8, 8, {0, 36}), dark)
                .shape(roundBox(38, 8, 8, {0, -36}), dark);
            for (float y : {14.0f, 0.0f, -14.0f}) paint.shape(stroke({-18, y}, {18, y}, 4), dark);
            break;
        case Sign::Clock:
            paint.shape(circle(42), dark).shape(circle(33), color);
            // One hand points straight up, 22 units long; the other is 17.5 long and turned by
            // about 121 degrees clockwise, close to four o'clock.
            paint.shape(either(stroke({0, 0}, {0, 22}, 8), stroke({0, 0}, {15, -9}, 8)), dark);
            break;
        case Sign::Chest:
            // The lid spans y from 6 to 26 and the body from -26 to 0, so the dark box behind them
            // shows as a seam, with the lock across it.
            paint.shape(roundBox(40, 32, 8), dark)
                .shape(roundBox(34, 10, 6, {0, 16}), color)
                .shape(roundBox(34, 13, 4, {0, -13}), color)
                .shape(roundBox(8, 11, 3, {0, 0}), dark);
            break;
        case Sign::Flask:
            paint.shape(either(circle(30, {0, -12}), roundBox(10, 20, 2, {0, 24})), dark)
                .shape(circle(23, {0, -12}), color)
                .shape(roundBox(16, 5, 3, {0, 40}), color);
            break;
        case Sign::Log:
            // Each log is finished before the next, so the upper one, last in the list, lies over
            // the lower two: its middle is 39.4 units from theirs, less than the 42 of two radii.
            for (const Vec2 end : {Vec2{-20, -18}, Vec2{20, -18}, Vec2{0, 16}}) {
                paint.shape(circle(21, end), dark).shape(circle(15, end), color).shape(circle(6, end), dark);
            }
            break;
        case Sign::Ingot: {
            const auto bar = [](Vec2 at, float width) {
                // Captures by value, since at and width are gone when bar returns.
                return [=](Vec2 p) {
                    const float y = p.y - at.y;
                    // Half the height is 11. The half width falls from 21 at the bottom to 21 - 22
                    // * 0.35 = 13.3 at the top. The 0.94 is about 1 / sqrt(1 + 0.35 * 0.35), which
                    // turns the sideways gap into the distance from the slanted side.
                    return std::max(std::fabs(y) - 11, (std::fabs(p.x - at.x) - width + (y + 11) * 0.35f) * 0.94f);
                };
            };
            paint.shape(bar({-22, -18}, 21), color, dark)
                .shape(bar({22, -18}, 21), color, dark)
                .shape(bar({0, 10}, 21), color);
            break;
        }
        case Sign::Wheat:
            paint.shape(stroke({0, -42}, {0, 20}, 5), dark);
            for (const float y : {-14.0f, 4.0f, 22.0f}) {
                paint.shape(either(stroke({-6, y - 4}, {-20, y + 10}, 13), stroke({6, y - 4}, {20, y + 10}, 13)),
                            color);
            }
            paint.shape(stroke({0, 30}, {0, 38}, 13), color);
            break;
        case Sign::Lock:
            // A ring with a radius of 20 and 5 to each side of it, solid from 15 to 25. The body,
            // painted next, reaches up to y = 6 and hides the lower part, so that an arch is left.
            paint.shape([](Vec2 p) { return std::fabs(std::hypot(p.x, p.y - 14) - 20) - 5; }, mix(color, dark, 0.35f))
                .shape(roundBox(32, 24, 6, {0, -18}), color, mix(color, dark, 0.3f))
                .shape(either(circle(6, {0, -12}), stroke({0, -14}, {0, -28}, 6)), dark);
            break;
        case Sign::Rock: {
            const auto stone = [&](Vec2 at, float size) {
                const auto whole = [=](Vec2 p) {
                    const float x = std::fabs(p.x - at.x), y = p.y - at.y;
                    return std::max({std::fabs(y) - size * 0.75f, x * 0.9f + y * 0.43f - size * 0.95f, x - size});
                };
                // The side away from the light.
                const auto shade = [=](Vec2 p) {
                    return std::max(whole(p) + 2, (at.x - p.x) * 0.8f + (p.y - at.y) * 0.6f + size * 0.1f);
                };
                paint.shape(whole, color).shape(shade, mix(color, dark, 0.5f));
            };
            stone({-20, -16}, 22);
            stone({22, -18}, 19);
            stone({2, 14}, 21);
            break;
        }
        case Sign::Hills: {
            const auto hill = [](Vec2 top, float width) {
                return [=](Vec2 p) {
                    // With a width of 60 the sides fall at 45 degrees, and 0.7, about 1 / sqrt(2),
                    // makes the value a distance. A smaller width gives steeper sides. The second
                    // term cuts the hill off at y = -30.
                    return std::max((p.y - top.y) * 0.7f + std::fabs(p.x - top.x) * 0.7f * 60 / width, -30 - p.y);
                };
            };
            paint.shape(circle(9, {24, 22}), color)
                .shape(hill({-12, 24}, 60), color)
                .shape(hill({20, 0}, 60), mix(color, dark, 0.5f));
            break;
        }
        case Sign::Sword:
            paint.shape(stroke({-16, -16}, {34, 34}, 13), color, mix(color, dark, 0.4f))
                .shape(stroke({-30, -6}, {-6, -30}, 10), dark)
                .shape(stroke({-20, -20}, {-34, -34}, 9), dark);
            break;
        case Sign::Bow:
            // Keeps the part of a ring around (-16, 0) that lies right of x = -4. There the ring's
            // middle line is about 38 above and below 0, which is where the string of the next
            // layer ends.
            paint.shape([](Vec2 p) { return std::max(std::fabs(std::hypot(p.x + 16, p.y) - 40) - 5, -4 - p.x); }, color)
                .shape(stroke({-4, 38}, {-4, -38}, 4), dark)
                .shape(either(stroke({-36, 0}, {34, 0}, 6), star(3, 10, 0.5f)), color);
            break;
        case Sign::Horse:
            paint
                .shape(either(stroke({-14, -38}, {4, 18}, 30), stroke({4, 20}, {30, -2}, 20)), color,
                       mix(color, dark, 0.5f))
                .shape(either(stroke({0, 28}, {4, 42}, 9), stroke({-28, -30}, {-16, 26}, 9)), dark)
                .shape(circle(4, {10, 16}), dark);
            break;
        case Sign::Dragon:
            // The lambda is negative outside two circles of 26 around (-26, -22) and (26, -22), so
            // both takes them out of the big circle; fabs handles the two sides at once.
            paint
                .shape(both(circle(44, {0, 4}), [](Vec2 p) { return 26 - std::hypot(std::fabs(p.x) - 26, p.y + 22); }),
                       color, mix(color, dark, 0.5f))
                .shape(either(stroke({-8, 22}, {-18, 42}, 8), stroke({8, 22}, {18, 42}, 8)), dark)
                .shape(stroke({0, 24}, {0, -40}, 14), color)
                .shape(either(circle(4, {-6, 18}), circle(4, {6, 18})), dark);
            break;
        case Sign::Flag:
            // 14 minus the distance takes a round bite out of the cloth, which ends at x = 36: the
            // bite around (42, 20) goes in to 28.
            paint.shape(stroke({-26, 42}, {-26, -42}, 7), dark)
                .shape(both(roundBox(30, 20, 3, {6, 20}), [](Vec2 p) { return 14 - std::hypot(p.x - 42, p.y - 20); }),
                       color);
            break;
        case Sign::Castle:
            paint.shape(roundBox(38, 24, 2, {0, -16}), color, mix(color, dark, 0.5f));
            for (const float x : {-30.0f, 0.0f, 30.0f})
                paint.shape(roundBox(9, 22, 2, {x, x == 0 ? 20.0f : 8.0f}), color);
            paint.shape(either(circle(10, {0, -18}), roundBox(10, 11, 1, {0, -30})), dark);
            break;
        case Sign::Hammer:
            paint.shape(stroke({-24, -34}, {10, 14}, 10), dark)
                .shape(stroke({-10, 32}, {32, 2}, 24), color, mix(color, dark, 0.4f));
            break;
        case Sign::Eye:
            // Circles of 50 with their middles 28 below and 28 above overlap in a lens that
            // reaches 22 units up and down and about 41 to each side.
            paint.shape(both(circle(50, {0, -28}), circle(50, {0, 28})), color)
                .shape(circle(15), dark)
                .shape(circle(6, {4, 5}), color);
            break;
        case Sign::Lens:
            paint.shape(stroke({14, -14}, {34, -34}, 13), dark)
                .shape([](Vec2 p) { return std::fabs(std::hypot(p.x + 8, p.y - 8) - 25) - 5; }, color);
            break;
        case Sign::Cross:
            paint.shape(either(roundBox(13, 38, 3), roundBox(38, 13, 3)), color, mix(color, dark, 0.3f));
            break;
        case Sign::Helmet:
            paint
                .shape(either(both(circle(36), roundBox(40, 20, 1, {0, 18})), roundBox(36, 18, 6, {0, -14})), color,
                       mix(color, dark, 0.5f))
                .shape(either(stroke({-22, 0}, {22, 0}, 8), stroke({0, 0}, {0, -30}, 7)), dark);
            break;
        case Sign::Ring:
            paint.shape([](Vec2 p) { return std::fabs(std::hypot(p.x, p.y + 10) - 25) - 6; }, mix(color, dark, 0.3f))
                .shape(
                    [](Vec2 p) {
                        // The star has its middle at the origin; taking 27 from y puts it at (0,
                        // 27), on top of the ring, whose outer edge ends at 21.
                        return star(6, 17, 0.87f)({p.x, p.y - 27});
                    },
                    color);
            break;
        case Sign::Boots:
            paint
                .shape(either(roundBox(13, 34, 4, {-10, 6}), roundBox(28, 11, 8, {4, -26})), color,
                       mix(color, dark, 0.5f))
                .shape(either(stroke({-22, 30}, {2, 30}, 7), stroke({-22, -38}, {30, -38}, 5)), dark);
            break;
        case Sign::Armour:
            paint
                .shape(either(roundBox(24, 34, 8, {0, -6}), either(circle(14, {-26, 20}), circle(14, {26, 20}))), color,
                       mix(color, dark, 0.5f))
                .shape(circle(12, {0, 32}), dark)
                .shape(either(stroke({0, 14}, {0, -34}, 4), stroke({-18, -12}, {18, -12}, 4)), dark);
            break;
        case Sign::Legs:
            paint
                .shape(either(roundBox(26, 11, 4, {0, 28}),
                              either(roundBox(11, 34, 5, {-15, -4}), roundBox(11, 34, 5, {15, -4}))),
                       color, mix(color, dark, 0.5f))
                .shape(either(stroke({-24, 24}, {24, 24}, 5),
                              either(stroke({-24, -8}, {-6, -8}, 5), stroke({6, -8}, {24, -8}, 5))),
                       dark);
            break;
        case Sign::Book:
            // Shifted 4 to the right, the inner box leaves 11 units of the cover on the left, as a
            // spine, and 3 on the right.
            paint.shape(roundBox(32, 38, 5), dark).shape(roundBox(25, 33, 2, {4, 0}), color);
            for (const float y : {16.0f, 4.0f}) paint.shape(stroke({-10, y}, {18, y}, 5), dark);
            break;
        case Sign::Pack:
            paint.shape(roundBox(34, 26, 4, {0, -14}), color, mix(color, dark, 0.4f))
                .shape(roundBox(40, 9, 3, {0, 14}), color)
                .shape(either(stroke({0, 20}, {0, -38}, 10),
                              either(stroke({0, 24}, {-18, 38}, 9), stroke({0, 24}, {18, 38}, 9))),
                       dark);
            break;
        case Sign::Bolt:
            paint.shape(either(stroke({10, 40}, {-14, 2}, 13),
                               either(stroke({-14, 2}, {14, 2}, 11), stroke({14, 2}, {-10, -40}, 11))),
                        color);
            break;
        case Sign::Heart:
            paint.shape(
                either(either(circle(20, {-16, 14}), circle(20, {16, 14})),
                       both([](Vec2 p) { return (std::fabs(p.x) - p.y - 38) * 0.7f; }, [](Vec2 p) { return p.y - 6; })),
                color, mix(color, dark, 0.3f));
            break;
        case Sign::Key:
            paint.shape([](Vec2 p) { return std::fabs(std::hypot(p.x + 18, p.y - 18) - 15) - 5; }, color)
                .shape(either(stroke({-8, 8}, {30, -30}, 9),
                              either(stroke({14, -14}, {24, -4}, 8), stroke({26, -26}, {36, -16}, 8))),
                       color);
            break;
        case Sign::Flower:
            paint.shape(stroke({0, -6}, {0, -44}, 6), dark);
            for (int petal = 0; petal < 5; ++petal) {
                // A fifth of a full turn, 72 degrees. With sin for x and cos for y the first petal
                // stands straight above the middle, at (0, 30).
                const float angle = static_cast<float>(petal) * 1.2566f;
                paint.shape(circle(13, {std::sin(angle) * 18, 12 + std::cos(angle) * 18}), color);
            }
            paint.shape(circle(9, {0, 12}), dark);
            break;
        case Sign::Egg:
            // Narrower at the top.
            paint
                .shape(
                    [](Vec2 p) { return std::hypot(p.x * (p.y > 0 ? 1.3f : 1.15f), p.y > 0 ? p.y * 0.8f : p.y) - 36; },
                    color, dark)
                .shape(circle(7, {-10, 12}), mix(color, ink(0xffffff), 0.5f));
            break;
        case Sign::Wheel:
            paint.shape([](Vec2 p) { return std::fabs(std::hypot(p.x, p.y) - 34) - 6; }, color);
            // Each bar goes through the middle, so four angles 45 degrees apart give eight spokes.
            // They end at 32, within the rim, which is solid from 28 to 40.
            for (const float angle : {0.0f, 0.7854f, 1.5708f, 2.3562f}) paint.shape(cross(angle, 32, 6), color);
            paint.shape(circle(10), dark);
            break;
        case Sign::Skull:
            paint.shape(either(circle(32, {0, 8}), roundBox(18, 16, 4, {0, -26})), color, mix(color, dark, 0.4f))
                .shape(either(circle(9, {-13, 6}), circle(9, {13, 6})), dark)
                .shape(either(stroke({-6, -28}, {-6, -40}, 4), stroke({6, -28}, {6, -40}, 4)), dark);
            break;
        case Sign::Dot: paint.shape(circle(40), ink(0xfff0d8)).shape(circle(32), color, dark); break;
        case Sign::None: break;
    }
    return paint.done();
}

}  // namespace

std::unique_ptr<Texture> paintSign(Sign sign, Ink color, int size) {
    // The function holds copies of sign, color and size, so it can still run after paintSign has
    // returned.
    return std::make_unique<Texture>(size, size, [=] { return paint(sign, color, size); });
}
