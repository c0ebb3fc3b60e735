#include "engine/Signs.h"

using namespace painting;

std::unique_ptr<Texture> paintSign(Sign sign, painting::Ink color, int size) {
    constexpr float kUnits = 96;
    Painter paint(size, color, float(size) / kUnits);
    const Ink dark = mix(color, kOutline, 0.45f);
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
        case Sign::Minus:
            paint.shape(cross(0, 34, 15), color);
            break;
        case Sign::Left:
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
        case Sign::Info:
            paint.shape(either(circle(9, {0, 30}), stroke({0, 8}, {0, -30}, 15)), color);
            break;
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
        case Sign::Star:
            paint.shape(star(5, 46, 0.5f), color, mix(color, dark, 0.7f));
            break;
        case Sign::Shield: {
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
            paint.shape(either(stroke({0, 0}, {0, 22}, 8), stroke({0, 0}, {15, -9}, 8)), dark);
            break;
        case Sign::Chest:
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
            for (const Vec2 end : {Vec2{-20, -18}, Vec2{20, -18}, Vec2{0, 16}}) {
                paint.shape(circle(21, end), dark).shape(circle(15, end), color).shape(circle(6, end), dark);
            }
            break;
        case Sign::Ingot: {
            const auto bar = [](Vec2 at, float width) {
                return [=](Vec2 p) {
                    const float y = p.y - at.y;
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
            paint.shape([](Vec2 p) { return std::fabs(std::hypot(p.x, p.y - 14) - 20) - 5; }, mix(color, dark, 0.35f))
                .shape(roundBox(32, 24, 6, {0, -18}), color, mix(color, dark, 0.3f))
                .shape(either(circle(6, {0, -12}), stroke({0, -14}, {0, -28}, 6)), dark);
            break;
        case Sign::Hills: {
            const auto hill = [](Vec2 top, float width) {
                return [=](Vec2 p) {
                    return std::max((p.y - top.y) * 0.7f + std::fabs(p.x - top.x) * 0.7f * 60 / width, -30 - p.y);
                };
            };
            paint.shape(circle(9, {24, 22}), color)
                .shape(hill({-12, 24}, 60), color)
                .shape(hill({20, 0}, 60), mix(color, dark, 0.5f));
            break;
        }
        case Sign::None:
            break;
    }
    return paint.done();
}
