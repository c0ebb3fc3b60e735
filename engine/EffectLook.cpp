/*
 * Draws animated effects that are known only by name: words in the name choose a kind and a
 * colour, which `lookOf` works out once and keeps together with a phase. Nothing is stored per
 * spark or tongue; place, size and opacity follow from `age`, so the same age gives the same
 * picture. The textures made here are painted at first use and live to the end of the program.
 * After drawing, `drawEffect` looks through the canvas items and writes again the texts that the
 * effect came to lie over.
 */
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

enum class Effect { None, Flames, Brazier, Ember, Ring, Burst, Sparks, Drift, Rain };

struct EffectLook {
    Effect effect = Effect::None;
    Color3 color{255, 255, 255};
    /// Layers of one effect, which lie upon each other, differ by it.
    float phase = 0;
};

// The first match wins, so the order counts: the ending Rank_Up_Particle is asked for before the
// list with "rank", which stands for a burst.
Effect effectOf(std::string_view name) {
    using standIns::hasWord;
    if (name.ends_with("_rain")) return Effect::Rain;
    if (name.find("BG_") != name.npos || name.find("Jail_") != name.npos) return Effect::Drift;
    if (hasWord(name, {"showfire"})) return Effect::Ember;
    if (hasWord(name, {"uifire"})) return Effect::Brazier;
    // Flies from one place to another.
    if (name.ends_with("Rank_Up_Particle")) return Effect::Sparks;
    if (hasWord(name, {"firework", "*hit", "break", "level", "rank", "done", "science", "cardout"}))
        return Effect::Burst;
    if (hasWord(name, {"fire", "flame", "burn", "cinder"})) return Effect::Flames;
    // What can be claimed, and what was earned, glows on.
    if (hasWord(name, {"glow", "light", "*sel", "active", "select", "guid", "speed", "crown", "researching", "feedback",
                       "achievement", "chest", "pack", "package", "gift", "notice", "skill"}))
        return Effect::Ring;
    if (hasWord(name, {"star", "stars", "dust", "spark", "tails", "spring", "snow", "rose", "blood", "wish", "ice",
                       "win", "particle", "products", "exp", "mineral", "forge"}))
        return Effect::Sparks;
    return Effect::None;
}

// White stands for no colour of its own: `drawRing` then takes gold if the paint is white too, and
// `drawSparks` leaves the paint's colour.
Color3 colorOf(std::string_view name) {
    using standIns::hasWord;
    if (hasWord(name, {"blood"})) return {220, 40, 40};
    if (hasWord(name, {"rose"})) return {255, 120, 150};
    if (hasWord(name, {"spring", "ice", "snow"})) return {190, 225, 255};
    if (hasWord(name, {"glowr"})) return {255, 90, 70};
    if (hasWord(name, {"glowb"})) return {80, 170, 255};
    if (hasWord(name, {"glowg"})) return {130, 230, 70};
    if (hasWord(name, {"gloww"})) return {225, 230, 240};
    return {255, 255, 255};
}

const EffectLook& lookOf(std::string_view name) {
    // Map entries do not move when others are added, so the references handed out stay good.
    // `std::less<>` lets a `string_view` be looked up without building a string.
    static auto& looks = *new std::map<std::string, EffectLook, std::less<>>;
    if (const auto found = looks.find(name); found != looks.end()) return found->second;
    // The fraction spreads names over 0 to 1: a remainder of 10 gives 6.18 and so 0.18. A name
    // keeps its phase for the whole run.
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
            // The clamp is needed because formulas overshoot: `ring` reaches 1.04 at its
            // brightest.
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
        // Half the width at this height, 0 at foot and tip. In the middle, at `up` 0.5, it is
        // 0.55, the lean is 0.06 and the heat comes to 0.77.
        const float width = 1.9f * std::pow(up, 0.5f) * std::pow(1 - up, 1.3f);
        // The tip leans over.
        const float heat = width > 0 ? (1 - std::fabs(p.x - 0.25f * up * up) / width) * (1.15f - 0.55f * up) : 0;
        // Heat from 0 to 0.4 goes from red to orange, from 0.4 to 0.8 on to pale yellow. The alpha
        // is full from 0.4 on, so only the red part is see-through.
        Ink ink = heat < 0.4f ? mix(painting::ink(0xd83a16), painting::ink(0xff9a24), heat / 0.4f)
                              : mix(painting::ink(0xff9a24), painting::ink(0xfff0b4), (heat - 0.4f) / 0.4f);
        ink.a = std::clamp(heat / 0.4f, 0.0f, 1.0f);
        return ink;
    });
    return texture;
}

const Texture& ring() {
    static const Texture& texture = painted([](Vec2 p) {
        // The bell curve peaks at 0.74 from the middle and is down to 0.37 at 0.61 and 0.87; the
        // second part adds a faint fill inside.
        const float away = std::hypot(p.x, p.y), off = (away - 0.74f) / 0.13f;
        return ink(0xffffff, std::exp(-off * off) + 0.16f * std::max(0.0f, 1 - away));
    });
    return texture;
}

/// The same around what is no square: a button, a tag.
const Texture& rim() {
    static const Texture& texture = painted([](Vec2 p) {
        // The light peaks where `roundBox` answers 0 and fades to both sides of it, since `off` is
        // squared.
        const float off = roundBox(0.62f, 0.62f, 0.3f)(p) / 0.16f;
        return ink(0xffffff, std::exp(-off * off));
    });
    return texture;
}

/// The iron bowl that a fire on a page burns in.
const Texture& brazier() {
    // Each part is set down twice, first wider in the outline colour and then slimmer in its own,
    // which leaves a dark rim: the stem is 12 and then 7 wide. `release` gives the picture up to
    // the static reference, so it is never freed.
    static const Texture& texture =
        *painting::Painter(96, kOutline)
             .shape(stroke({0, -10}, {0, -36}, 12), kOutline)
             .shape(stroke({-20, -38}, {20, -38}, 11), kOutline)
             .shape(both(circle(40, {0, 14}), roundBox(42, 18, 4, {0, -6})), kOutline)
             .shape(stroke({-37, 12}, {37, 12}, 13), kOutline)
             .shape(stroke({0, -10}, {0, -36}, 7), ink(0x54463a))
             .shape(stroke({-20, -38}, {20, -38}, 6), ink(0x6b5a4a))
             .shape(both(circle(36, {0, 14}), roundBox(38, 15, 4, {0, -6})), ink(0x6b5a4a), ink(0x2e251e))
             .shape(stroke({-37, 12}, {37, 12}, 7), ink(0x9a8266))
             .picture()
             .release();
    return texture;
}

const Texture& rays() {
    static const Texture& texture = painted([](Vec2 p) {
        constexpr float kRays = 10;
        const float away = std::hypot(p.x, p.y);
        // The cosine peaks ten times a turn and the third power narrows the peaks; between them
        // 0.35 of the light stays.
        const float ray = std::pow(0.5f + 0.5f * std::cos(std::atan2(p.y, p.x) * kRays), 3.0f);
        return ink(0xffe9b0, std::max(0.0f, 1 - away) * (0.35f + 0.65f * ray));
    });
    return texture;
}

void drawFlames(Canvas& canvas, const Paint& paint, const EffectLook& look, float age, Vec2 at) {
    constexpr int kTongues = 11;
    constexpr float kLife = 0.8f, kRise = 26, kSpread = 22;
    constexpr Size kTongue{58, 74};
    drawCentred(canvas, paint, standIns::glow(), at, {150, 120},
                0.25f + 0.05f * std::sin(age * 9 + look.phase * kTurn));
    for (int i = 0; i < kTongues; ++i) {
        // Each tongue runs through its life again and again, set apart by 0.618: at age 0.4 with
        // phase 0, tongue 1 is at 0.5 + 0.618, so at 0.118.
        const float share = std::fmod(age / kLife + float(i) * 0.618f + look.phase, 1.0f);
        // The outer ones are lower.
        const float aside = std::sin(float(i) * 2.4f + look.phase * kTurn);
        const float size = (1.15f - 0.6f * std::fabs(aside)) * (1 - 0.5f * share);
        const float sway = 4 * std::sin(age * 7 + float(i) * 2);
        // A shrunken tongue is centred lower so that its foot does not lift: at size 0.5 it is 37
        // tall and its centre drops by 18.5, which leaves the foot at -37 as at full size. The
        // opacity is 0 at both ends of the life, which hides the jump back.
        drawCentred(canvas, paint, flame(),
                    {at.x + aside * kSpread + sway * share, at.y + kTongue.height * (size - 1) / 2 + share * kRise},
                    kTongue * size, std::min(1.0f, 4 * share) * (1 - share * share));
    }
}

void drawBrazier(Canvas& canvas, const Paint& paint, const EffectLook& look, float age, Vec2 at) {
    constexpr float kAbove = 12, kBelow = 18;
    constexpr Size kBowl{76, 76};
    drawFlames(canvas, paint, look, age, {at.x, at.y + kAbove});
    // Drawn after the flames, so the bowl covers their feet.
    drawCentred(canvas, paint, brazier(), {at.x, at.y - kBelow}, kBowl, 1);
}

/// Small and soft: many of them stand along an edge, or one at the end of a bar.
void drawEmber(Canvas& canvas, const Paint& paint, const EffectLook& look, float age, Vec2 at) {
    constexpr float kSide = 40;
    Paint light = paint;
    light.color = {255, 170, 70, paint.color.a};
    drawCentred(canvas, light, standIns::glow(), at, {kSide, kSide},
                0.5f + 0.1f * std::sin(age * 5 + look.phase * kTurn));
}

/// Goes around a thing of that size.
void drawRing(Canvas& canvas, const Paint& paint, const EffectLook& look, float age, Vec2 at, Size area) {
    constexpr Color3 kGold{255, 226, 160}, kPlain{255, 255, 255};
    constexpr float kUsual = 64, kAround = 1.5f, kLong = 1.4f;
    const float longer = std::max(area.width, area.height), shorter = std::min(area.width, area.height);
    const float breath = std::sin(age * 3), strength = 0.55f + 0.15f * breath;
    Paint light = paint;
    // Only an untinted paint takes the effect's colour; a tint from outside wins.
    if (Color3{paint.color.r, paint.color.g, paint.color.b} == kPlain) {
        const Color3 color = look.color == kPlain ? kGold : look.color;
        light.color = {color.r, color.g, color.b, paint.color.a};
    }
    // 100 by 80 still gets the round light, 150 wide before it breathes; 100 by 70 gets the
    // stretched rim. An empty area comes this way too and uses the usual 64.
    if (longer <= shorter * kLong) {
        const float side = (longer > 0 ? longer : kUsual) * kAround * (1 + 0.04f * breath);
        return drawCentred(canvas, light, ring(), at, {side, side}, strength);
    }
    // Of the rim's 64 pixels these borders leave 4 in the middle to stretch.
    constexpr std::uint16_t kBorder = 30;
    constexpr float kOutside = 12;
    light.color.a = static_cast<std::uint8_t>(float(light.color.a) * strength);
    const Size around{area.width + 2 * kOutside, area.height + 2 * kOutside};
    canvas.stretched(paint.transform, {at.x - around.width / 2, at.y - around.height / 2, around.width, around.height},
                     rim(), {0, 0, float(rim().width), float(rim().height)}, {kBorder, kBorder, kBorder, kBorder},
                     light.color);
}

/// Plays once.
void drawBurst(Canvas& canvas, const Paint& paint, float age, Vec2 at, Size area) {
    constexpr float kSeconds = 0.8f, kUsual = 80, kBeyond = 1.8f, kStrength = 0.7f;
    if (age >= kSeconds) return;
    const float longer = std::max(area.width, area.height);
    // The root makes it open fast and then slow down: at age 0.2 the share is 0.25, the side half
    // its full size and the opacity 0.525.
    const float share = age / kSeconds, side = (longer > 0 ? longer : kUsual) * kBeyond * std::sqrt(share);
    drawCentred(canvas, paint, rays(), at, {side, side}, kStrength * (1 - share));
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
        // Sparks rise from about -23 to +47 around the middle, drifting ones from -350 to +350.
        // The half sine makes each one invisible when it starts over.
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
        // The two steps differ, which scatters the drops over both axes. Each falls from 568 to
        // -568 in 0.8 seconds, around the effect's origin and not the middle of its area.
        const float across = std::fmod(float(i) * 0.618f, 1.0f),
                    down = std::fmod(age / kFall + float(i) * 0.377f, 1.0f);
        drawCentred(canvas, water, standIns::glow(), {(across - 0.5f) * kScreen.width, (0.5f - down) * kScreen.height},
                    kDrop, kOpacity);
    }
}

/// Whether something that was drawn after the text, before `end`, lies over it.
bool isCovered(const std::vector<DrawItem>& items, std::size_t text, std::size_t end, const Rect& area) {
    for (std::size_t i = text + 1; i < end; ++i) {
        const DrawItem& item = items[i];
        const bool isDrawn = item.kind != DrawItem::Kind::Clip && item.kind != DrawItem::Kind::Unclip;
        if (isDrawn && item.transform.bounds(item.area).intersects(area)) return true;
    }
    return false;
}

/// What was drawn from `effect` on never lies over a text: those below it are written once more.
void keepTextsAbove(Canvas& canvas, std::size_t effect) {
    struct Hidden {
        // A copy, since writing texts adds to the canvas's items and may move them.
        DrawItem text;
        Rect clip;
    };
    const std::vector<DrawItem>& items = canvas.items();
    std::vector<Hidden> hidden;
    std::vector<Rect> clips{{0, 0, canvas.window().width, canvas.window().height}};
    for (std::size_t i = 0; i < effect; ++i) {
        const DrawItem& item = items[i];
        if (item.kind == DrawItem::Kind::Clip) clips.push_back(item.area);
        // The window at the bottom stays, so `clips.back()` is valid even after an unmatched end.
        if (item.kind == DrawItem::Kind::Unclip && clips.size() > 1) clips.pop_back();
        if (item.kind != DrawItem::Kind::Text) continue;
        const Rect area = item.transform.bounds(item.area);
        const bool isBelow =
            std::any_of(items.begin() + static_cast<std::ptrdiff_t>(effect), items.end(),
                        [&](const DrawItem& part) { return part.transform.bounds(part.area).intersects(area); });
        // A text that was already covered before the effect came must stay so, and is not written
        // again.
        if (isBelow && !isCovered(items, i, effect, area)) hidden.push_back({item, clips.back()});
    }
    for (const Hidden& each : hidden) {
        canvas.pushClip(each.clip);
        canvas.text(each.text.transform, each.text.area, *each.text.text, each.text.color);
        canvas.popClip();
    }
}

}  // namespace

void drawCentred(Canvas& canvas, const Paint& paint, const Texture& picture, Vec2 at, Size size, float opacity) {
    Color4 color = paint.color;
    color.a = static_cast<std::uint8_t>(float(color.a) * std::clamp(opacity, 0.0f, 1.0f));
    canvas.picture(paint.transform, {at.x - size.width / 2, at.y - size.height / 2, size.width, size.height}, picture,
                   {0, 0, float(picture.width), float(picture.height)}, color);
}

bool effectsLookAlike(std::string_view a, std::string_view b) {
    const EffectLook &one = lookOf(a), &other = lookOf(b);
    // The phase is left out: looks that differ only in timing count as alike.
    return one.effect == other.effect && one.color == other.color;
}

void drawEffect(Canvas& canvas, const Paint& paint, std::string_view name, float age, Size area) {
    const EffectLook& look = lookOf(name);
    if (look.effect == Effect::None) return;
    const Vec2 middle{area.width / 2, area.height / 2};
    // Marks where the effect's items begin. A burst that is over adds none, and the texts are then
    // left alone.
    const std::size_t before = canvas.items().size();
    switch (look.effect) {
        case Effect::None: break;
        case Effect::Flames: drawFlames(canvas, paint, look, age, middle); break;
        case Effect::Brazier: drawBrazier(canvas, paint, look, age, middle); break;
        case Effect::Ember: drawEmber(canvas, paint, look, age, middle); break;
        case Effect::Ring: drawRing(canvas, paint, look, age, middle, area); break;
        case Effect::Burst: drawBurst(canvas, paint, age, middle, area); break;
        case Effect::Sparks:
        case Effect::Drift: drawSparks(canvas, paint, look, age, middle); break;
        case Effect::Rain: drawRain(canvas, paint, age); break;
    }
    if (canvas.items().size() > before) keepTextsAbove(canvas, before);
}
