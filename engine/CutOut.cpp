/*
 * Copies a frame's pixels into a new texture and scales each alpha by the share that a caller's
 * function answers for that place. A frame without a texture is first drawn into a picture, so
 * both kinds run through the same loop. The round cut is the same copy with a disc as its
 * function.
 */
#include "engine/CutOut.h"

#include <algorithm>
#include <cmath>

#include "engine/Renderer.h"
#include "engine/Sprite.h"

namespace {

/// What the frame looks like; art that is not there lies on a dark ground.
std::shared_ptr<Texture> pictureOf(const SpriteFrame& frame) {
    constexpr float kFine = 2;
    constexpr Color4 kGround{42, 31, 24, 255};
    Canvas canvas(frame.size);
    const Rect area{0, 0, frame.size.width, frame.size.height};
    canvas.fill({}, area, kGround);
    drawFrame(canvas, {}, frame, area, StandIn::None);
    return renderPicture(canvas, kFine);
}

}  // namespace

SpriteFramePtr cutOut(const SpriteFrame& frame, const std::function<float(Vec2)>& kept) {
    const std::shared_ptr<Texture> drawn = frame.texture ? frame.texture : pictureOf(frame);
    const Rect source = frame.texture ? frame.source : Rect{0, 0, float(drawn->width), float(drawn->height)};
    const int left = int(source.x), top = int(source.y), width = int(source.width), height = int(source.height);
    const float across = frame.size.width / source.width, down = frame.size.height / source.height;
    Texture::Pixels rgba;
    rgba.reserve(static_cast<std::size_t>(width) * height * 4);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            // Rows are `drawn->width` pixels apart, not `source.width`, as the frame may be one
            // part of a larger texture.
            const std::uint8_t* pixel =
                &drawn->rgba()[(static_cast<std::size_t>(top + y) * drawn->width + left + x) * 4];
            // Taken at pixel middles, in points: four pixels over four points give -1.5, -0.5, 0.5
            // and 1.5.
            const Vec2 place{(float(x) + 0.5f - source.width / 2) * across,
                             (source.height / 2 - float(y) - 0.5f) * down};
            rgba.insert(rgba.end(), pixel, pixel + 3);
            // Clamped because `kept` may answer outside 0 to 1, as the disc of `cutRound` does.
            rgba.push_back(static_cast<std::uint8_t>(float(pixel[3]) * std::clamp(kept(place), 0.0f, 1.0f)));
        }
    }
    auto cut = std::make_shared<SpriteFrame>();
    cut->name = frame.name;
    cut->texture = std::make_shared<Texture>(width, height, std::move(rgba));
    cut->source = {0, 0, float(width), float(height)};
    cut->size = frame.size;
    return cut;
}

SpriteFramePtr cutRound(const SpriteFrame& frame, float radius) {
    const float edge = std::min({radius, frame.size.width / 2, frame.size.height / 2});
    // Fades over one point: with an edge of 20 the share is 1 at 19.5, 0.5 at 20 and 0 at 20.5.
    return cutOut(frame, [edge](Vec2 place) { return edge + 0.5f - std::hypot(place.x, place.y); });
}
