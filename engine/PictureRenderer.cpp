/*
 * Draws a canvas into a texture in memory with the processor alone, and can save it as a PNG.
 * `renderPicture` sets up a `Picture` and hands it to `drawQuads` as the target for clips and
 * quads. `Picture` picks one of four ways to draw a quad, from a plain fill to a turned,
 * soft-edged one, and they all end in `Ink::lay`. Scaled and turned textures are read from halved
 * copies, which are kept between pictures by texture id and dropped when long unused. Rows run
 * from the top down, and colours are weighted by opacity before they are mixed.
 */
#include <SDL_image.h>

#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "engine/Log.h"
#include "engine/Quads.h"
#include "engine/Renderer.h"
#include "engine/Texture.h"

namespace {

// The four channels of a pixel side by side, 16 bits each: one multiplication weighs them all.
using Channels = std::uint64_t;
// Keeps the low byte of each 16-bit lane, clearing what a right shift brings down from the lane
// above. As a pixel it is opaque white, which is how quads without a texture use it.
constexpr Channels kBytes = 0x00FF00FF00FF00FF;

Channels spreadOut(const std::uint8_t* pixel) {
    return Channels(pixel[0]) | Channels(pixel[1]) << 16 | Channels(pixel[2]) << 32 | Channels(pixel[3]) << 48;
}
unsigned channel(Channels pixel, int index) { return unsigned(pixel >> (16 * index)) & 255; }

/// A texture with its colours weighted by their opacity, and halved again and again: small copies are drawn from small
/// pictures, so that nothing flickers or frays.
class Prepared {
public:
    struct Level {
        int width, height;
        std::vector<Channels> pixels;

        const Channels* row(int y) const { return pixels.data() + static_cast<std::size_t>(y) * width; }
    };

    // Weighting comes before any averaging, so that the colour of transparent pixels can't bleed
    // into their neighbours. A part of 200 at opacity 128 becomes (25600 + 127) / 255 = 100.
    explicit Prepared(const Texture& texture) {
        Level whole{texture.width, texture.height, {}};
        whole.pixels.reserve(texture.rgba().size() / 4);
        for (std::size_t i = 0; i < texture.rgba().size(); i += 4) {
            const unsigned a = texture.rgba()[i + 3];
            const auto weighted = [&](std::size_t part) {
                return static_cast<std::uint8_t>((texture.rgba()[i + part] * a + 127) / 255);
            };
            const std::uint8_t pixel[] = {weighted(0), weighted(1), weighted(2), static_cast<std::uint8_t>(a)};
            whole.pixels.push_back(spreadOut(pixel));
        }
        levels_.push_back(std::move(whole));
    }

    /// The level that needs no more than two of its pixels for one of the picture.
    const Level& level(float pixelsForOne, float& shrunk) {
        std::size_t wanted = 0;
        // With 5 texture pixels for one, `shrunk` goes 1, 0.5, 0.25 and stops as 1.25 is below
        // 1.8: level 2. Six halvings are the limit. Missing levels are made on demand, which can
        // move the vector's contents, so a returned level holds only until the next call on the
        // same texture.
        for (shrunk = 1; pixelsForOne * shrunk >= 1.8f && wanted < 6; shrunk /= 2) ++wanted;
        while (levels_.size() <= wanted) levels_.push_back(half(levels_.back()));
        return levels_[wanted];
    }

    // The number of the last picture that drew with it; `renderPicture` decides by it what to
    // drop.
    unsigned used = 0;

private:
    // Averages blocks of two by two. An odd last row or column is left out (5 wide becomes 2),
    // while a side of 1 stays 1 and counts its only pixel twice.
    static Level half(const Level& from) {
        Level to{std::max(1, from.width / 2), std::max(1, from.height / 2), {}};
        to.pixels.reserve(static_cast<std::size_t>(to.width) * to.height);
        for (int y = 0; y < to.height; ++y) {
            const Channels* upper = from.row(std::min(2 * y, from.height - 1));
            const Channels* lower = from.row(std::min(2 * y + 1, from.height - 1));
            for (int x = 0; x < to.width; ++x) {
                const int left = std::min(2 * x, from.width - 1), right = std::min(2 * x + 1, from.width - 1);
                // Four bytes add up to 1020 at most, which fits a lane, so the channels don't
                // disturb each other.
                to.pixels.push_back((upper[left] + upper[right] + lower[left] + lower[right]) >> 2 & kBytes);
            }
        }
        return to;
    }

    std::vector<Level> levels_;
};

/// A prepared texture that this many pictures did without is dropped.
constexpr unsigned kPicturesKept = 20;

std::unordered_map<std::uint64_t, Prepared>& preparedTextures() {
    // Created with `new` and never deleted, so no destructor runs when the program ends.
    // References to entries stay valid while others are added.
    static auto& textures = *new std::unordered_map<std::uint64_t, Prepared>;
    return textures;
}

/// The nearest whole pixel; what is absurdly far away, or no number, stays far outside of every picture.
int wholePixel(float place) {
    constexpr float kFar = 1e6f;
    // The comparison is false for NaN as well, which then ends at the far left or top. The cap
    // comes before the rounding because a huge float doesn't fit an int.
    return place > -kFar ? int(std::lround(std::min(place, kFar))) : int(-kFar);
}

/// Draws quads with the processor, so that pictures come out the same everywhere.
class Picture : public QuadTarget {
public:
    // Every pixel starts opaque, and `Ink::lay` writes only the three colours, so the finished
    // picture has no transparency. The clip starts empty: nothing is drawn before `clip` is
    // called.
    Picture(int width, int height, unsigned number)
        : width_(width), height_(height), number_(number), pixels_(static_cast<std::size_t>(width) * height * 4, 255) {
        constexpr std::uint8_t kEmpty[] = {20, 14, 10};
        for (std::size_t i = 0; i < pixels_.size(); i += 4) std::copy_n(kEmpty, 3, &pixels_[i]);
    }

    void clip(Rect area) override {
        left_ = std::clamp(wholePixel(area.x), 0, width_);
        top_ = std::clamp(wholePixel(area.y), 0, height_);
        // The lower bound is the left edge just set, so an area outside the picture becomes empty
        // rather than reversed.
        right_ = std::clamp(wholePixel(area.x + area.width), left_, width_);
        bottom_ = std::clamp(wholePixel(area.y + area.height), top_, height_);
    }

    void draw(const Quad& quad) override {
        // Quads that are turned, leaning, mirrored or without extent go the slow way; the other
        // three rely on positive, upright sides. An exact copy needs the source's size and a
        // corner on whole pixels: a 30 by 10 piece at (5, 7) is copied, at (5.5, 7) it is
        // stretched.
        if (quad.across.y != 0 || quad.down.x != 0 || quad.across.x <= 0 || quad.down.y <= 0) {
            drawTurned(quad);
        } else if (!quad.texture) {
            drawPlain(quad);
        } else if (quad.across.x == quad.source.width && quad.down.y == quad.source.height &&
                   quad.corner.x == std::floor(quad.corner.x) && quad.corner.y == std::floor(quad.corner.y)) {
            drawExact(quad);
        } else {
            drawStretched(quad);
        }
    }

    // Moves the pixels out, so it must be the last call.
    std::shared_ptr<Texture> done() { return std::make_shared<Texture>(width_, height_, std::move(pixels_)); }

private:
    /// The whole pixels that an upright quad covers inside of the clip.
    struct Box {
        int x0, y0, x1, y1;
    };

    Box box(const Quad& quad, bool atLeastOne) const {
        const int x0 = wholePixel(quad.corner.x), y0 = wholePixel(quad.corner.y);
        // Both edges are rounded rather than the size, so quads that share an edge meet without
        // gap or overlap: from 2.3 with width 4.4, the columns are 2 to 6. `x1` and `y1` are
        // exclusive.
        int x1 = wholePixel(quad.corner.x + quad.across.x), y1 = wholePixel(quad.corner.y + quad.down.y);
        if (atLeastOne) {
            x1 = std::max(x1, x0 + 1);
            y1 = std::max(y1, y0 + 1);
        }
        // Clipping comes last, so that a line widened to one pixel still can't leave the clip.
        return {std::max(x0, left_), std::max(y0, top_), std::min(x1, right_), std::min(y1, bottom_)};
    }

    /// A thin line stays a line in a small picture.
    void drawPlain(const Quad& quad) {
        const Box area = box(quad, true);
        const Ink ink(quad, 256);
        for (int y = area.y0; y < area.y1; ++y) {
            std::uint8_t* pixel = at(area.x0, y);
            for (int x = area.x0; x < area.x1; ++x, pixel += 4) ink.lay(pixel, kBytes);
        }
    }

    /// Pixel on pixel, as texts mostly are.
    void drawExact(const Quad& quad) {
        const Box area = box(quad, false);
        const Ink ink(quad, 256);
        // What to add to a place in the picture to get the place in the texture: with the source
        // at 40 and the corner at 5, column 8 reads column 43.
        const int fromX = int(quad.source.x) - int(quad.corner.x), fromY = int(quad.source.y) - int(quad.corner.y);
        for (int y = area.y0; y < area.y1; ++y) {
            std::uint8_t* pixel = at(area.x0, y);
            const std::uint8_t* from =
                &quad.texture
                     ->rgba()[(static_cast<std::size_t>(y + fromY) * quad.texture->width + area.x0 + fromX) * 4];
            for (int x = area.x0; x < area.x1; ++x, pixel += 4, from += 4) {
                const unsigned a = from[3];
                if (a == 0) continue;
                // Weighted on the spot from the texture itself, so this way needs no prepared
                // copy.
                const std::uint8_t weighted[] = {std::uint8_t(from[0] * a / 255), std::uint8_t(from[1] * a / 255),
                                                 std::uint8_t(from[2] * a / 255), from[3]};
                ink.lay(pixel, spreadOut(weighted));
            }
        }
    }

    void drawStretched(const Quad& quad) {
        const Box area = box(quad, false);
        if (area.x0 >= area.x1 || area.y0 >= area.y1) return;
        const Ink ink(quad, 256);
        float shrunk = 1;
        // Texture pixels for one picture pixel. A source with negative width or height gives a
        // negative step and is read backwards, hence `fabs` when the level is chosen.
        const float stepX = quad.source.width / quad.across.x, stepY = quad.source.height / quad.down.y;
        // An edge that is pressed together lengthwise stays as sharp as the corners beside it.
        const Prepared::Level& level =
            prepare(*quad.texture).level(std::min(std::fabs(stepX), std::fabs(stepY)), shrunk);
        columns_.clear();
        for (int x = area.x0; x < area.x1; ++x) {
            // Worked out once and used for every row. For a 20 by 20 source at 0 drawn 10 by 10 at
            // 0, the step is 2 and `shrunk` 0.5: column 3 reads at 3.5 * 2 * 0.5 = 3.5, the centre
            // of pixel 3 in the halved level.
            columns_.push_back(tap((quad.source.x + (float(x) + 0.5f - quad.corner.x) * stepX) * shrunk, level.width));
        }
        for (int y = area.y0; y < area.y1; ++y) {
            const Tap down = tap((quad.source.y + (float(y) + 0.5f - quad.corner.y) * stepY) * shrunk, level.height);
            const Channels *upper = level.row(down.first), *lower = level.row(down.second);
            std::uint8_t* pixel = at(area.x0, y);
            for (const Tap& across : columns_) {
                ink.lay(pixel, between(upper, lower, across, down.share));
                pixel += 4;
            }
        }
    }

    // Goes the other way round: each pixel centre near the quad is taken back into the unit
    // square, where 0 to 1 runs along `across` and `down`.
    void drawTurned(const Quad& quad) {
        const Transform place{quad.across.x, quad.across.y, quad.down.x, quad.down.y, quad.corner.x, quad.corner.y};
        const Rect bounds = place.bounds({0, 0, 1, 1});
        const Transform back = place.inverse();
        const float wide = std::hypot(quad.across.x, quad.across.y), high = std::hypot(quad.down.x, quad.down.y);
        // Written as `!(x > 0)` to catch NaN too. A side of no length has no inverse to work with,
        // and values that aren't finite must not reach the casts below.
        if (!(wide > 0) || !(high > 0) || !std::isfinite(wide + high + bounds.x + bounds.y)) return;
        // The margin leaves room for the soft edge. Clamping to the clip happens while the numbers
        // are still floats, so that the casts can't overflow.
        const int x0 = int(std::clamp(bounds.x - 1, float(left_), float(right_))),
                  x1 = int(std::clamp(bounds.x + bounds.width + 2, float(left_), float(right_)));
        const int y0 = int(std::clamp(bounds.y - 1, float(top_), float(bottom_))),
                  y1 = int(std::clamp(bounds.y + bounds.height + 2, float(top_), float(bottom_)));
        if (x0 >= x1 || y0 >= y1) return;
        float shrunk = 1;
        const Prepared::Level* level = nullptr;
        if (quad.texture) {
            // Here the axis that is pressed together more decides, unlike in `drawStretched`.
            level = &prepare(*quad.texture)
                         .level(std::max(std::fabs(quad.source.width) / wide, std::fabs(quad.source.height) / high),
                                shrunk);
        }
        for (int y = y0; y < y1; ++y) {
            for (int x = x0; x < x1; ++x) {
                const Vec2 p = back.apply({float(x) + 0.5f, float(y) + 0.5f});
                // The distance to the nearest side in picture pixels, negative outside. With
                // `wide` 40 and `p.x` 0.01 it is 0.4, if no other side is nearer: coverage 0.9, or
                // 230 of 256.
                const float inside = std::min(std::min(p.x, 1 - p.x) * wide, std::min(p.y, 1 - p.y) * high);
                if (inside <= -0.5f) continue;
                const Ink ink(quad, unsigned(std::min(1.0f, inside + 0.5f) * 256));
                if (!level) {
                    ink.lay(at(x, y), kBytes);
                    continue;
                }
                // Pixels on the soft edge can have their centre just outside the quad; clamping
                // gives them the colour of its border.
                const Tap across =
                    tap((quad.source.x + std::clamp(p.x, 0.0f, 1.0f) * quad.source.width) * shrunk, level->width);
                const Tap down =
                    tap((quad.source.y + std::clamp(p.y, 0.0f, 1.0f) * quad.source.height) * shrunk, level->height);
                ink.lay(at(x, y), between(level->row(down.first), level->row(down.second), across, down.share));
            }
        }
    }

    /// Two neighbours along one axis, and how much of 256 the second counts.
    struct Tap {
        int first, second;
        unsigned share;
    };

    // Pixel centres lie at halves: 3.75 becomes place 3.25, so pixels 3 and 4 with a share of 64.
    // At either end of the level the place is clamped, and at the far end both neighbours are the
    // last pixel.
    static Tap tap(float at, int length) {
        const float place = std::clamp(at - 0.5f, 0.0f, float(length - 1));
        const int first = int(place);
        return {first, std::min(first + 1, length - 1), unsigned((place - float(first)) * 256)};
    }

    // Mixes along the row first, then between the rows. The two weights add up to 256, so a lane
    // reaches at most 255 * 256 and never spills over. Values 100 and 200 with a share of 64 give
    // (19200 + 12800) >> 8 = 125.
    static Channels between(const Channels* upper, const Channels* lower, const Tap& across, unsigned down) {
        const Channels above =
            (upper[across.first] * (256 - across.share) + upper[across.second] * across.share) >> 8 & kBytes;
        const Channels below =
            (lower[across.first] * (256 - across.share) + lower[across.second] * across.share) >> 8 & kBytes;
        return (above * (256 - down) + below * down) >> 8 & kBytes;
    }

    /// Lays pixels of a quad over those of the picture, tinted by the quad's colour.
    class Ink {
    public:
        /// `coverage` of 256.
        Ink(const Quad& quad, unsigned coverage) : gray_(quad.gray) {
            // Adding the top bit stretches 255 to 256, so that full opacity multiplies and shifts
            // without loss; 127 stays 127.
            const unsigned opacity = (quad.color.a + (quad.color.a >> 7)) * coverage >> 8;
            const std::uint8_t parts[] = {quad.color.r, quad.color.g, quad.color.b, 255};
            // The colours get the opacity as well, because the pixels they multiply are weighted
            // by theirs. The fourth factor is opacity alone.
            for (int i = 0; i < 4; ++i) factor_[i] = (parts[i] + (parts[i] >> 7)) * opacity >> 8;
        }

        void lay(std::uint8_t* pixel, Channels source) const {
            if (source == 0) return;
            unsigned parts[] = {channel(source, 0), channel(source, 1), channel(source, 2)};
            // The weights add up to 256, so white stays white. The tint comes afterwards and still
            // colours the gray.
            if (gray_) parts[0] = parts[1] = parts[2] = (parts[0] * 77 + parts[1] * 151 + parts[2] * 28) >> 8;
            const unsigned covered = channel(source, 3) * factor_[3];
            // An opaque pixel at full opacity gives 65280 + 510, shifted to 256: nothing of the
            // old pixel is kept.
            const unsigned keep = 256 - ((covered + (covered >> 7)) >> 8);
            // The source is weighted already, so it is added and not multiplied by its opacity
            // again. Rounding may carry the sum past 255, hence the limit.
            for (int i = 0; i < 3; ++i)
                pixel[i] = std::uint8_t(std::min(255u, (pixel[i] * keep + parts[i] * factor_[i] + 128) >> 8));
        }

    private:
        unsigned factor_[4];
        bool gray_;
    };

    Prepared& prepare(const Texture& texture) {
        // The copy is built only when the id isn't there yet; afterwards the texture's pixels
        // aren't read again while the entry lasts.
        Prepared& prepared = preparedTextures().try_emplace(texture.id, texture).first->second;
        prepared.used = number_;
        return prepared;
    }

    std::uint8_t* at(int x, int y) { return pixels_.data() + (static_cast<std::size_t>(y) * width_ + x) * 4; }

    int width_, height_;
    unsigned number_;
    std::vector<std::uint8_t> pixels_;
    // A member rather than a local, so that its memory serves one quad after the other.
    std::vector<Tap> columns_;
    int left_ = 0, top_ = 0, right_ = 0, bottom_ = 0;
};

}  // namespace

std::shared_ptr<Texture> renderPicture(const Canvas& canvas, float scale) {
    // The texts, the counter and the prepared textures outlive the call and have no lock, so
    // pictures must not be made on two threads at once.
    static TextStore& texts = *new TextStore(true);
    static unsigned number = 0;
    ++number;
    // Runs before drawing, with the new number: a texture last used in picture 5 goes when picture
    // 26 begins.
    std::erase_if(preparedTextures(), [](const auto& entry) { return entry.second.used + kPicturesKept < number; });
    const auto pixels = [scale](float points) { return std::max(1, int(std::lround(points * scale))); };
    Picture picture(pixels(canvas.window().width), pixels(canvas.window().height), number);
    drawQuads(canvas, {scale, {}}, texts, picture);
    return picture.done();
}

bool savePicture(const Canvas& canvas, const std::string& path, float scale) {
    const std::shared_ptr<Texture> picture = renderPicture(canvas, scale);
    // The surface only borrows the pixels, so `picture` has to outlive it; being declared first,
    // it is destroyed last. RGBA32 means red, green, blue, alpha in memory order on any machine.
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(picture->rgba().data()), picture->width,
                                           picture->height, 32, picture->width * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    // A surface that couldn't be created and a file that couldn't be written end alike: a warning
    // and false.
    if (surface && IMG_SavePNG(surface.get(), path.c_str()) == 0) return true;
    logging::warn("Picture " + path + " can't be written: " + IMG_GetError());
    return false;
}
