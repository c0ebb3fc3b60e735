#include <SDL_image.h>

#include "engine/Log.h"
#include "engine/Quads.h"
#include "engine/Renderer.h"
#include "engine/Texture.h"

namespace {

struct Sample {
    float r = 0, g = 0, b = 0, a = 0;  ///< colours already weighted by a, 0 to 255
};

/// Draws quads with the processor, so that pictures come out the same everywhere.
class Picture : public QuadTarget {
public:
    Picture(int width, int height) : width_(width), height_(height), pixels_(static_cast<std::size_t>(width) * height * 4, 255) {
        constexpr std::uint8_t kEmpty[] = {20, 14, 10};
        for (std::size_t i = 0; i < pixels_.size(); i += 4) std::copy_n(kEmpty, 3, &pixels_[i]);
    }

    void clip(Rect area) override {
        left_ = std::clamp(int(std::lround(area.x)), 0, width_);
        top_ = std::clamp(int(std::lround(area.y)), 0, height_);
        right_ = std::clamp(int(std::lround(area.x + area.width)), left_, width_);
        bottom_ = std::clamp(int(std::lround(area.y + area.height)), top_, height_);
    }

    void draw(const Quad& quad) override {
        const bool upright = quad.across.y == 0 && quad.down.x == 0 && quad.across.x > 0 && quad.down.y > 0;
        upright ? drawUpright(quad) : drawTurned(quad);
    }

    std::shared_ptr<Texture> done() { return std::make_shared<Texture>(width_, height_, std::move(pixels_)); }

private:
    void drawUpright(const Quad& quad) {
        int x0 = int(std::lround(quad.corner.x)), x1 = int(std::lround(quad.corner.x + quad.across.x));
        int y0 = int(std::lround(quad.corner.y)), y1 = int(std::lround(quad.corner.y + quad.down.y));
        // A thin line stays a line in a small picture.
        if (!quad.texture) {
            x1 = std::max(x1, x0 + 1);
            y1 = std::max(y1, y0 + 1);
        }
        const float stepX = quad.source.width / quad.across.x, stepY = quad.source.height / quad.down.y;
        x0 = std::max(x0, left_), x1 = std::min(x1, right_);
        y0 = std::max(y0, top_), y1 = std::min(y1, bottom_);
        const Sample plain{255, 255, 255, 255};
        for (int y = y0; y < y1; ++y) {
            const float v = quad.source.y + (float(y) + 0.5f - quad.corner.y) * stepY;
            std::uint8_t* pixel = at(x0, y);
            for (int x = x0; x < x1; ++x, pixel += 4) {
                const float u = quad.source.x + (float(x) + 0.5f - quad.corner.x) * stepX;
                blend(pixel, quad, quad.texture ? sample(quad, u, v, stepX, stepY) : plain, 1);
            }
        }
    }

    void drawTurned(const Quad& quad) {
        const Transform place{quad.across.x, quad.across.y, quad.down.x, quad.down.y, quad.corner.x, quad.corner.y};
        const Rect bounds = place.bounds({0, 0, 1, 1});
        const Transform back = place.inverse();
        const float wide = std::hypot(quad.across.x, quad.across.y), high = std::hypot(quad.down.x, quad.down.y);
        if (!(wide > 0) || !(high > 0)) return;
        const float stepX = std::fabs(quad.source.width) / wide, stepY = std::fabs(quad.source.height) / high;
        const int x0 = std::max(left_, int(bounds.x) - 1), x1 = std::min(right_, int(bounds.x + bounds.width) + 2);
        const int y0 = std::max(top_, int(bounds.y) - 1), y1 = std::min(bottom_, int(bounds.y + bounds.height) + 2);
        for (int y = y0; y < y1; ++y) {
            for (int x = x0; x < x1; ++x) {
                const Vec2 p = back.apply({float(x) + 0.5f, float(y) + 0.5f});
                const float inside = std::min(std::min(p.x, 1 - p.x) * wide, std::min(p.y, 1 - p.y) * high);
                if (inside <= -0.5f) continue;
                const float u = quad.source.x + std::clamp(p.x, 0.0f, 1.0f) * quad.source.width;
                const float v = quad.source.y + std::clamp(p.y, 0.0f, 1.0f) * quad.source.height;
                blend(at(x, y), quad, quad.texture ? sample(quad, u, v, stepX, stepY) : Sample{255, 255, 255, 255},
                      std::min(1.0f, inside + 0.5f));
            }
        }
    }

    std::uint8_t* at(int x, int y) { return pixels_.data() + (static_cast<std::size_t>(y) * width_ + x) * 4; }

    /// `stepX` and `stepY`: how many pixels of the texture fall on one of the picture; more than one are averaged.
    static Sample sample(const Quad& quad, float u, float v, float stepX, float stepY) {
        constexpr float kMost = 6;
        const int acrossCount = int(std::ceil(std::clamp(stepX - 0.25f, 1.0f, kMost)));
        const int downCount = int(std::ceil(std::clamp(stepY - 0.25f, 1.0f, kMost)));
        if (acrossCount == 1 && downCount == 1) return between(quad, u, v);
        Sample sum;
        for (int j = 0; j < downCount; ++j) {
            for (int i = 0; i < acrossCount; ++i) {
                const Sample one = between(quad, u + ((float(i) + 0.5f) / float(acrossCount) - 0.5f) * stepX,
                                           v + ((float(j) + 0.5f) / float(downCount) - 0.5f) * stepY);
                sum = {sum.r + one.r, sum.g + one.g, sum.b + one.b, sum.a + one.a};
            }
        }
        const float k = 1 / float(acrossCount * downCount);
        return {sum.r * k, sum.g * k, sum.b * k, sum.a * k};
    }

    /// The colour between the four nearest pixels of the texture.
    static Sample between(const Quad& quad, float u, float v) {
        const Texture& texture = *quad.texture;
        const float fx = std::clamp(u - 0.5f, 0.0f, float(texture.width - 1)), fy = std::clamp(v - 0.5f, 0.0f, float(texture.height - 1));
        const int x = int(fx), y = int(fy);
        const int nextX = std::min(x + 1, texture.width - 1), nextY = std::min(y + 1, texture.height - 1);
        const float right = fx - float(x), below = fy - float(y);
        Sample sum;
        const auto add = [&](int px, int py, float weight) {
            if (weight <= 0) return;
            const std::uint8_t* p = &texture.rgba[(static_cast<std::size_t>(py) * texture.width + px) * 4];
            const float a = weight * float(p[3]), k = a / 255;
            sum.r += k * float(p[0]), sum.g += k * float(p[1]), sum.b += k * float(p[2]), sum.a += a;
        };
        add(x, y, (1 - right) * (1 - below));
        add(nextX, y, right * (1 - below));
        add(x, nextY, (1 - right) * below);
        add(nextX, nextY, right * below);
        return sum;
    }

    static void blend(std::uint8_t* pixel, const Quad& quad, Sample s, float coverage) {
        if (s.a <= 0) return;
        if (quad.gray) s.r = s.g = s.b = 0.3f * s.r + 0.59f * s.g + 0.11f * s.b;
        const float opacity = coverage * float(quad.color.a) / 255;
        const float keep = 1 - s.a / 255 * opacity;
        pixel[0] = std::uint8_t(float(pixel[0]) * keep + s.r * opacity * float(quad.color.r) / 255 + 0.5f);
        pixel[1] = std::uint8_t(float(pixel[1]) * keep + s.g * opacity * float(quad.color.g) / 255 + 0.5f);
        pixel[2] = std::uint8_t(float(pixel[2]) * keep + s.b * opacity * float(quad.color.b) / 255 + 0.5f);
    }

    int width_, height_;
    std::vector<std::uint8_t> pixels_;
    int left_ = 0, top_ = 0, right_ = 0, bottom_ = 0;
};

}  // namespace

std::shared_ptr<Texture> renderPicture(const Canvas& canvas, float scale) {
    static TextStore& texts = *new TextStore(true);
    const auto pixels = [scale](float points) { return std::max(1, int(std::lround(points * scale))); };
    Picture picture(pixels(canvas.window().width), pixels(canvas.window().height));
    drawQuads(canvas, {scale, {}}, texts, picture);
    return picture.done();
}

bool savePicture(const Canvas& canvas, const std::string& path, float scale) {
    const std::shared_ptr<Texture> picture = renderPicture(canvas, scale);
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(picture->rgba.data()), picture->width, picture->height, 32,
                                           picture->width * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    if (surface && IMG_SavePNG(surface.get(), path.c_str()) == 0) return true;
    logging::warn("Picture " + path + " can't be written: " + IMG_GetError());
    return false;
}
