/*
 * Walks a canvas's items in order and turns them into parallelograms and clip rectangles in target
 * pixels, with the y axis flipped to point down. Drawing holds the state of one such pass, the
 * viewport and the stack of clips. Text goes through TextStore, which keeps rasterized pixels by
 * text id and scale and may answer with pixels of another scale. drawQuads ends the store's frame
 * after the last item, and the store's aging counts on that.
 */
#include "engine/Quads.h"

#include <algorithm>
#include <cmath>

#include "engine/Texture.h"

namespace {

class Drawing {
public:
    Drawing(const Canvas& canvas, const Viewport& view, TextStore& texts, QuadTarget& target)
        : view_(view), height_(canvas.window().height), texts_(texts), target_(target) {
        clips_.push_back(pixels({0, 0, canvas.window().width, canvas.window().height}));
        target_.clip(clips_.back());
    }

    void draw(const DrawItem& item) {
        switch (item.kind) {
            case DrawItem::Kind::Fill: target_.draw(quad(item.transform, item.area, item.color)); break;
            case DrawItem::Kind::Picture: drawPicture(item); break;
            case DrawItem::Kind::Text: drawText(item); break;
            // The area is taken as scene points: neither the item's transform nor the outer clip
            // is applied here. The window's rectangle lies at the bottom of the stack, so Unclip
            // finds a clip to return to as long as it pairs with an earlier Clip.
            case DrawItem::Kind::Clip:
                clips_.push_back(pixels(item.area));
                target_.clip(clips_.back());
                break;
            case DrawItem::Kind::Unclip:
                clips_.pop_back();
                target_.clip(clips_.back());
                break;
        }
    }

private:
    // Points count up from the bottom, pixels down from the top. With height 100, scale 2 and
    // offset {10, 0}, the point {5, 90} becomes {5, 10} and then {20, 20}.
    Vec2 pixel(Vec2 point) const { return Vec2{point.x, height_ - point.y} * view_.scale + view_.offset; }

    Rect pixels(const Rect& area) const {
        const Vec2 corner = pixel({area.x, area.y + area.height});
        return {corner.x, corner.y, area.width * view_.scale, area.height * view_.scale};
    }

    // Three mapped corners are enough: their differences keep any turn, skew or mirroring of the
    // transform.
    Quad quad(const Transform& transform, const Rect& area, Color4 color) const {
        const Vec2 topLeft = pixel(transform.apply({area.x, area.y + area.height}));
        Quad quad;
        quad.corner = topLeft;
        quad.across = pixel(transform.apply({area.x + area.width, area.y + area.height})) - topLeft;
        quad.down = pixel(transform.apply({area.x, area.y})) - topLeft;
        quad.color = color;
        return quad;
    }

    /// Moves upright edges to whole pixels: neighbours then leave no seam, whoever draws them.
    static Quad snapped(Quad quad) {
        if (quad.across.y != 0 || quad.down.x != 0) return quad;
        // The far edge is rounded, not the width, so parts that share an edge agree on its pixel:
        // one from 10.4 to 15.6 goes to 10 and 16, and the next starts at 16.
        const Vec2 end = quad.corner + quad.across + quad.down;
        quad.corner = {std::round(quad.corner.x), std::round(quad.corner.y)};
        quad.across.x = std::round(end.x) - quad.corner.x;
        quad.down.y = std::round(end.y) - quad.corner.y;
        return quad;
    }

    void drawPart(const DrawItem& item, const Rect& area, const Rect& source) {
        if (area.width <= 0 || area.height <= 0) return;
        Quad part = quad(item.transform, area, item.color);
        if (item.insets != Insets{}) part = snapped(part);
        part.texture = item.texture;
        part.source = source;
        part.gray = item.gray;
        target_.draw(part);
    }

    void drawPicture(const DrawItem& item) {
        const Insets& in = item.insets;
        const Rect &area = item.area, &source = item.source;
        if (in == Insets{}) {
            drawPart(item, area, source);
            return;
        }
        // Borders that don't fit shrink together, so that round corners stay round.
        const float fit = std::min({1.0f, area.width / float(std::max(1, in.left + in.right)),
                                    area.height / float(std::max(1, in.top + in.bottom))});
        // With insets of 20 left and right on an area 30 wide, fit is 0.75: the edges lie at 0,
        // 15, 15 and 30, and drawPart skips the empty middle.
        const float x[] = {area.x, area.x + float(in.left) * fit, area.x + area.width - float(in.right) * fit,
                           area.x + area.width};
        // Listed from the top down to match v, though y grows upwards; hence y[row + 1] is the
        // bottom of a row.
        const float y[] = {area.y + area.height, area.y + area.height - float(in.top) * fit,
                           area.y + float(in.bottom) * fit, area.y};
        const float u[] = {source.x, source.x + in.left, source.x + source.width - in.right, source.x + source.width};
        const float v[] = {source.y, source.y + in.top, source.y + source.height - in.bottom, source.y + source.height};
        for (int row = 0; row < 3; ++row) {
            for (int column = 0; column < 3; ++column) {
                drawPart(item, {x[column], y[row + 1], x[column + 1] - x[column], y[row] - y[row + 1]},
                         {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]});
            }
        }
    }

    void drawText(const DrawItem& item) {
        const Transform& t = item.transform;
        const float scale = std::hypot(t.a, t.b) * view_.scale;
        if (!(scale > 0)) return;
        // The pixels may be of another scale than the one asked for, so sizes in points are
        // divided by text.scale.
        const TextPixels& text = texts_.get(*item.text, scale);
        const float margin = float(text.margin) / text.scale;
        const float width = float(text.letters->width) / text.scale, height = float(text.letters->height) / text.scale;
        Quad quad = this->quad(
            t, {item.area.x - margin, item.area.y + item.area.height + margin - height, width, height}, item.color);
        const bool upright = t.b == 0 && t.c == 0 && t.a > 0 && std::fabs(t.a - t.d) < 0.001f * t.a;
        // Only pixels made for exactly this scale may replace the computed size; stretched ones
        // must keep it.
        if (upright && text.scale == scale) {
            // Pixel on pixel, so that letters stay sharp.
            quad.corner = {std::round(quad.corner.x), std::round(quad.corner.y)};
            quad.across = {float(text.letters->width), 0};
            quad.down = {0, float(text.letters->height)};
        }
        quad.source = {0, 0, float(text.letters->width), float(text.letters->height)};
        // Drawn first, to lie under the letters, and faded with the item: alpha 200 under an
        // item's 128 gives 100.
        if (text.outline) {
            Quad outline = quad;
            const Color4 color = item.text->style.outline;
            outline.texture = text.outline.get();
            outline.color = {color.r, color.g, color.b, static_cast<std::uint8_t>(color.a * item.color.a / 255)};
            target_.draw(outline);
        }
        quad.texture = text.letters.get();
        target_.draw(quad);
    }

    Viewport view_;
    float height_;
    TextStore& texts_;
    QuadTarget& target_;
    std::vector<Rect> clips_;
};

}  // namespace

// The reference holds until the next call for the same text or endFrame, as both may move or erase
// variants.
const TextPixels& TextStore::get(const TextImage& text, float scale) {
    std::vector<Variant>& variants = texts_[text.id];
    auto wanted = std::find_if(variants.begin(), variants.end(), [&](const Variant& v) { return v.scale == scale; });
    if (wanted == variants.end()) wanted = variants.insert(wanted, Variant{scale, 0, {}});
    // Read before used is overwritten: a scale asked for in frames 7 and 8 counts as settled in
    // frame 8. Until then its entry has no letters and only records the request.
    const bool settled = wanted->used + 1 == frame_;
    wanted->used = frame_;
    if (wanted->pixels.letters) return wanted->pixels;

    Variant* nearest = nullptr;
    for (Variant& variant : variants) {
        const bool nearer = !nearest || std::fabs(variant.scale - scale) < std::fabs(nearest->scale - scale);
        if (variant.pixels.letters && nearer) nearest = &variant;
    }
    if (exact_ || settled || !nearest) {
        wanted->pixels = rasterize(text, scale);
        return wanted->pixels;
    }
    // Keeps the stretched variant from being dropped while the size is still changing.
    nearest->used = frame_;
    return nearest->pixels;
}

void TextStore::endFrame() {
    // Frames of a window follow each other closely; pictures are mostly of different screens.
    const std::uint64_t kept = exact_ ? 3 : 120;
    // Sweeps once in kept frames. With 120, the sweep at frame 240 drops what was last used in
    // frame 119 or before.
    if (++frame_ % kept != 0) return;
    for (auto& [id, variants] : texts_) {
        std::erase_if(variants, [&](const Variant& variant) { return variant.used + kept < frame_; });
    }
    std::erase_if(texts_, [](const auto& text) { return text.second.empty(); });
}

void drawQuads(const Canvas& canvas, const Viewport& viewport, TextStore& texts, QuadTarget& target) {
    Drawing drawing(canvas, viewport, texts, target);
    for (const DrawItem& item : canvas.items()) drawing.draw(item);
    texts.endFrame();
}
