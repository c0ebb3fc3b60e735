#include "engine/EffectLook.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <string>

#include "engine/Painter.h"
#include "engine/StandIns.h"

using namespace painting;

namespace {

constexpr float kTurn = 2 * std::numbers::pi_v<float>;

enum class Effect { None, Flames, Ring, Burst, Sparks, Drift, Rain };

struct EffectLook {
    Effect effect = Effect::None;
    Color3 color{255, 255, 255};
    /// Layers of one effect, which lie upon each other, differ by it.
    float phase = 0;
};

Effect effectOf(std::string_view name) {
    using standIns::hasWord;
    if (name.ends_with("_rain")) return Effect::Rain;
    if (name.find("BG_") != name.npos || name.find("Jail_") != name.npos) return Effect::Drift;
    if (hasWord(name, {"showfire"})) return Effect::Ring;
    if (hasWord(name, {"firework", "*hit", "break", "level", "rank", "feedback", "achievement", "done", "win"}))
        return Effect::Burst;
    if (hasWord(name, {"fire", "flame", "burn", "cinder"})) return Effect::Flames;
    if (hasWord(name, {"glow", "light", "*sel", "active", "select", "guid", "speed", "crown", "researching"}))
        return Effect::Ring;
    if (hasWord(name, {"star", "stars", "dust", "spark", "tails", "spring", "snow", "rose", "blood", "wish", "ice",
                       "particle"}))
        return Effect::Sparks;
    return Effect::None;
}

Color3 colorOf(std::string_view name) {
    using standIns::hasWord;
    if (hasWord(name, {"blood"})) return {220, 40, 40};
    if (hasWord(name, {"rose"})) return {255, 120, 150};
    if (hasWord(name, {"spring", "ice", "snow"})) return {190, 225, 255};
    return {255, 255, 255};
}

const EffectLook& lookOf(std::string_view name) {
    static auto& looks = *new std::map<std::string, EffectLook, std::less<>>;
    if (const auto found = looks.find(name); found != looks.end()) return found->second;
    const float phase = std::fmod(float(std::hash<std::string_view>()(name) % 997) * 0.618f, 1.0f);
    return looks.emplace(name, EffectLook{effectOf(name), colorOf(name), phase}).first->second;
}

/// `inkAt` gets a point between -1 and 1 on both axes, up is more.
template <class InkAt>
const Texture& painted(InkAt inkAt) {
    constexpr int kSize = 64;
    Texture::Pixels rgba;
    for (int y = 0; y < kSize; ++y) {
        for (int x = 0; x < kSize; ++x) {
            const Ink ink = inkAt(Vec2{(float(x) + 0.5f) * 2 / kSize - 1, 1 - (float(y) + 0.5f) * 2 / kSize});
            for (float part : {ink.r, ink.g, ink.b, ink.a})
                rgba.push_back(static_cast<std::uint8_t>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)));
        }
    }
    return *new Texture(kSize, kSize, std::move(rgba));
}

/// One tongue: white-hot at its heart, red where it ends.
const Texture& flame() {
    static const Texture& texture = painted([](Vec2 p) {
        const float up = (p.y + 1) / 2;
        const float width = 1.9f * std::pow(up, 0.5f) * std::pow(1 - up, 1.3f);
        // The tip leans over.
        const float heat = width > 0 ? (1 - std::fabs(p.x - 0.25f * up * up) / width) * (1.15f - 0.55f * up) : 0;
        Ink ink = heat < 0.4f ? mix(painting::ink(0xd83a16), painting::ink(0xff9a24), heat / 0.4f)
                              : mix(painting::ink(0xff9a24), painting::ink(0xfff0b4), (heat - 0.4f) / 0.4f);
        ink.a = std::clamp(heat / 0.4f, 0.0f, 1.0f);
        return ink;
    });
    return texture;
}

const Texture& ring() {
    static const Texture& texture = painted([](Vec2 p) {
        const float away = std::hypot(p.x, p.y), off = (away - 0.74f) / 0.13f;
        return ink(0xffe2a0, std::exp(-off * off) + 0.16f * std::max(0.0f, 1 - away));
    });
    return texture;
}

const Texture& rays() {
    static const Texture& texture = painted([](Vec2 p) {
        constexpr float kRays = 10;
        const float away = std::hypot(p.x, p.y);
        const float ray = std::pow(0.5f + 0.5f * std::cos(std::atan2(p.y, p.x) * kRays), 3.0f);
        return ink(0xffe9b0, std::max(0.0f, 1 - away) * (0.35f + 0.65f * ray));
    });
    return texture;
}

void drawFlames(Canvas& canvas, const Paint& paint, const EffectLook& look, float age, Vec2 at) {
    constexpr int kTongues = 5;
    constexpr float kLife = 0.8f, kRise = 26, kSpread = 22;
    constexpr Size kTongue{58, 74};
    drawCentred(canvas, paint, standIns::glow(), at, {150, 120},
                0.25f + 0.05f * std::sin(age * 9 + look.phase * kTurn));
    for (int i = 0; i < kTongues; ++i) {
        const float share = std::fmod(age / kLife + float(i) * 0.618f + look.phase, 1.0f);
        // The outer ones are lower.
        const float aside = std::sin(float(i) * 2.4f + look.phase * kTurn);
        const float size = (1.15f - 0.6f * std::fabs(aside)) * (1 - 0.5f * share);
        const float sway = 4 * std::sin(age * 7 + float(i) * 2);
        drawCentred(canvas, paint, flame(),
                    {at.x + aside * kSpread + sway * share, at.y + kTongue.height * (size - 1) / 2 + share * kRise},
                    kTongue * size, std::min(1.0f, 4 * share) * (1 - share * share));
    }
}

void drawRing(Canvas& canvas, const Paint& paint, float age, Vec2 at, Size area) {
    constexpr float kUsual = 96;
    const float side = std::max({area.width, area.height, kUsual}) * (1 + 0.04f * std::sin(age * 3));
    drawCentred(canvas, paint, ring(), at, {side, side}, 0.4f + 0.15f * std::sin(age * 3));
}

/// Plays once.
void drawBurst(Canvas& canvas, const Paint& paint, float age, Vec2 at) {
    constexpr float kSeconds = 0.8f, kSize = 220;
    if (age >= kSeconds) return;
    const float share = age / kSeconds, side = kSize * std::sqrt(share);
    drawCentred(canvas, paint, rays(), at, {side, side}, 1 - share);
}

/// Rise and fade, each on its own way; drifting ones do it over the whole screen.
void drawSparks(Canvas& canvas, const Paint& paint, const EffectLook& look, float age, Vec2 at) {
    constexpr int kSparks = 9;
    constexpr float kSpark = 13;
    const bool isWide = look.effect == Effect::Drift;
    const float life = isWide ? 9 : 1.4f, rise = isWide ? 700 : 70, spread = isWide ? 290 : 34;
    Paint spark = paint;
    if (look.color != Color3{255, 255, 255}) spark.color = {look.color.r, look.color.g, look.color.b, paint.color.a};
    for (int i = 0; i < kSparks; ++i) {
        const float share = std::fmod(age / life + float(i) * 0.618f, 1.0f);
        const float x = std::sin(float(i) * 2.4f) * spread + std::sin(age * 2 + float(i)) * 4;
        const float side = kSpark * (1 - share * 0.5f);
        drawCentred(canvas, spark, standIns::glow(), {at.x + x, at.y + share * rise - (isWide ? rise / 2 : rise / 3)},
                    {side, side}, 0.9f * std::sin(share * kTurn / 2));
    }
}

/// Over the whole screen.
void drawRain(Canvas& canvas, const Paint& paint, float age) {
    constexpr int kDrops = 70;
    constexpr Size kScreen{640, 1136}, kDrop{3, 54};
    constexpr float kFall = 0.8f, kOpacity = 0.55f;
    Paint water = paint;
    water.color = {150, 190, 255, paint.color.a};
    for (int i = 0; i < kDrops; ++i) {
        const float across = std::fmod(float(i) * 0.618f, 1.0f),
                    down = std::fmod(age / kFall + float(i) * 0.377f, 1.0f);
        drawCentred(canvas, water, standIns::glow(), {(across - 0.5f) * kScreen.width, (0.5f - down) * kScreen.height},
                    kDrop, kOpacity);
    }
}

}  // namespace

void drawCentred(Canvas& canvas, const Paint& paint, const Texture& picture, Vec2 at, Size size, float opacity) {
    Color4 color = paint.color;
    color.a = static_cast<std::uint8_t>(float(color.a) * std::clamp(opacity, 0.0f, 1.0f));
    canvas.picture(paint.transform, {at.x - size.width / 2, at.y - size.height / 2, size.width, size.height}, picture,
                   {0, 0, float(picture.width), float(picture.height)}, color);
}

void drawEffect(Canvas& canvas, const Paint& paint, std::string_view name, float age, Size area) {
    const EffectLook& look = lookOf(name);
    const Vec2 middle{area.width / 2, area.height / 2};
    switch (look.effect) {
        case Effect::None: break;
        case Effect::Flames: drawFlames(canvas, paint, look, age, middle); break;
        case Effect::Ring: drawRing(canvas, paint, age, middle, area); break;
        case Effect::Burst: drawBurst(canvas, paint, age, middle); break;
        case Effect::Sparks:
        case Effect::Drift: drawSparks(canvas, paint, look, age, middle); break;
        case Effect::Rain: drawRain(canvas, paint, age); break;
    }
}
