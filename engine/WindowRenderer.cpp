/*
 * Shows a canvas in an SDL window and repaints only the parts that differ from the frame before.
 * draw() first lets isShown() compare the canvas with the remembered items, which either ends the
 * call or leaves the parts to repaint in `drawn`. Those are filled with the background colour, and
 * drawQuads() then hands clips and quads back to Pixels, which cuts them to these parts. The
 * result gathers in a kept texture that is copied to the window as a whole. toPoints() goes the
 * other way, with the viewport of the last drawn frame.
 */
#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "engine/Log.h"
#include "engine/Quads.h"
#include "engine/Renderer.h"
#include "engine/Texture.h"

namespace {

// Leaves out the picture and the text, whose addresses prove nothing; callers compare contentOf()
// beside it.
bool isSame(const DrawItem& a, const DrawItem& b) {
    const Transform &s = a.transform, &t = b.transform;
    return a.kind == b.kind && a.gray == b.gray && a.color == b.color && a.insets == b.insets && a.area == b.area &&
           a.source == b.source && s.a == t.a && s.b == t.b && s.c == t.c && s.d == t.d && s.tx == t.tx && s.ty == t.ty;
}

/// Of the picture or the text; another one may come to lie at the same address.
std::uint64_t contentOf(const DrawItem& item) {
    return item.texture ? item.texture->id : item.text ? item.text->id : 0;
}

/// Where the item may leave a mark, in window points.
Rect extentOf(const DrawItem& item) {
    // A clip's area is taken as it is, without the transform that the other kinds go through.
    if (item.kind == DrawItem::Kind::Clip) return item.area;
    Rect area = item.area;
    if (item.kind == DrawItem::Kind::Text) {
        // Outlines and long letters reach beyond a text's size.
        const float margin = area.height / 2 + 8;
        // A text 20 high gets a margin of 18 and so grows by 36 in both directions.
        area = {area.x - margin, area.y - margin, area.width + 2 * margin, area.height + 2 * margin};
    }
    return item.transform.bounds(area);
}

/// Parts of the window in pixels, none of which touches another.
class Parts {
public:
    void add(SDL_Rect part) {
        if (SDL_RectEmpty(&part)) return;
        for (std::size_t i = 0; i < parts_.size();) {
            if (!SDL_HasIntersection(&parts_[i], &part)) {
                ++i;
                continue;
            }
            // The part grows to the box around both, which may now reach one that was passed
            // already, so the search starts over. With {0,0,10,10} and {20,0,10,10} stored, adding
            // {5,0,20,10} first gives {0,0,25,10} and in the end a single {0,0,30,10}.
            SDL_UnionRect(&parts_[i], &part, &part);
            parts_.erase(parts_.begin() + static_cast<std::ptrdiff_t>(i));
            i = 0;
        }
        parts_.push_back(part);
    }
    void clear() { parts_.clear(); }
    auto begin() const { return parts_.begin(); }
    auto end() const { return parts_.end(); }

private:
    std::vector<SDL_Rect> parts_;
};

SDL_Rect boundsOf(const Quad& quad) {
    const Vec2 a = quad.corner, b = a + quad.across, c = b + quad.down, d = a + quad.down;
    const int left = int(std::floor(std::min({a.x, b.x, c.x, d.x}))),
              top = int(std::floor(std::min({a.y, b.y, c.y, d.y})));
    // The extra pixel keeps the far edge inside: from 10.2 to 20.5 the left is 10 and the width 21
    // - 10 + 1 = 12.
    return {left, top, int(std::ceil(std::max({a.x, b.x, c.x, d.x}))) - left + 1,
            int(std::ceil(std::max({a.y, b.y, c.y, d.y}))) - top + 1};
}

}  // namespace

struct WindowRenderer::Pixels : public QuadTarget {
    struct Uploaded {
        SDL_Texture* texture;
        std::uint64_t used;
    };

    ~Pixels() override {
        // Textures go before the renderer, because SDL frees a renderer's textures along with it
        // and their handles would be dead afterwards.
        for (const auto& [key, uploaded] : textures) SDL_DestroyTexture(uploaded.texture);
        if (picture) SDL_DestroyTexture(picture);
        if (renderer) SDL_DestroyRenderer(renderer);
    }

    void clip(Rect area) override {
        // Both edges are rounded, not the width, so that clips which share an edge meet without a
        // gap or an overlap. From 0.4 with a width of 10.2 the edges are 0 and 11.
        const int x = int(std::lround(area.x)), y = int(std::lround(area.y));
        const SDL_Rect box{x, y, int(std::lround(area.x + area.width)) - x, int(std::lround(area.y + area.height)) - y};
        // draw() paints through this list alone, so a clip has to come before the quads that it
        // holds.
        seen.clear();
        for (const SDL_Rect& part : drawn) {
            SDL_Rect both;
            if (SDL_IntersectRect(&part, &box, &both)) seen.push_back(both);
        }
    }

    void draw(const Quad& quad) override {
        SDL_Texture* texture = quad.texture ? upload(*quad.texture, quad.gray) : nullptr;
        // Without its texture the quad would be painted as a plain coloured area, so it is left
        // out.
        if (quad.texture && !texture) return;
        const SDL_Color color{quad.color.r, quad.color.g, quad.color.b, quad.color.a};
        const float width = quad.texture ? float(quad.texture->width) : 1,
                    height = quad.texture ? float(quad.texture->height) : 1;
        // SDL wants shares of the texture, not pixels: a source at 64 that is 32 wide, in a
        // picture 128 wide, runs from 0.5 to 0.75.
        const float u0 = quad.source.x / width, u1 = (quad.source.x + quad.source.width) / width;
        const float v0 = quad.source.y / height, v1 = (quad.source.y + quad.source.height) / height;
        const Vec2 a = quad.corner, b = a + quad.across, c = b + quad.down, d = a + quad.down;
        const SDL_Vertex corners[] = {{{a.x, a.y}, color, {u0, v0}},
                                      {{b.x, b.y}, color, {u1, v0}},
                                      {{c.x, c.y}, color, {u1, v1}},
                                      {{d.x, d.y}, color, {u0, v1}}};
        constexpr int kTriangles[] = {0, 1, 2, 0, 2, 3};
        const SDL_Rect bounds = boundsOf(quad);
        // The whole quad is submitted once for each part that it meets, cut by the clip. As the
        // parts don't overlap, a translucent pixel is blended once only.
        for (const SDL_Rect& part : seen) {
            if (!SDL_HasIntersection(&part, &bounds)) continue;
            SDL_RenderSetClipRect(renderer, &part);
            SDL_RenderGeometry(renderer, texture, corners, 4, kTriangles, 6);
        }
    }

    SDL_Texture* upload(const Texture& picture, bool gray) {
        // The plain and the gray form of a picture are separate textures: id 7 has the keys 14 and
        // 15.
        const std::uint64_t key = picture.id * 2 + (gray ? 1 : 0);
        if (const auto found = textures.find(key); found != textures.end()) {
            found->second.used = frame;
            return found->second.texture;
        }
        SDL_Texture* texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC,
                                                 picture.width, picture.height);
        // A failure isn't remembered, so the next quad with this picture tries again.
        if (!texture) {
            logging::warn(std::string("A picture can't be shown: ") + SDL_GetError());
            return nullptr;
        }
        std::vector<std::uint8_t> pixels;
        if (gray) {
            pixels = picture.rgba();
            for (std::size_t i = 0; i < pixels.size(); i += 4) {
                // The weights add up to 100, so the result stays within a byte: 200, 100 and 50
                // give 12450 / 100 = 124. Alpha keeps its value.
                pixels[i] = pixels[i + 1] = pixels[i + 2] =
                    std::uint8_t((pixels[i] * 30 + pixels[i + 1] * 59 + pixels[i + 2] * 11) / 100);
            }
        }
        SDL_UpdateTexture(texture, nullptr, gray ? pixels.data() : picture.rgba().data(), picture.width * 4);
        SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
        SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
        textures.emplace(key, Uploaded{texture, frame});
        return texture;
    }

    void forgetUnused() {
        constexpr std::uint64_t kFramesKept = 300;
        // Counts drawn frames only, since draw() returns earlier when nothing has changed, and
        // sweeps on every 300th. At frame 600 a texture last used in frame 299 goes, one used in
        // frame 300 stays.
        if (++frame % kFramesKept != 0) return;
        std::erase_if(textures, [&](const auto& entry) {
            if (entry.second.used + kFramesKept >= frame) return false;
            SDL_DestroyTexture(entry.second.texture);
            return true;
        });
    }

    /// Remembers the frame; true when the window shows it already.
    bool isShown(const Canvas& canvas, int width, int height) {
        const std::vector<DrawItem>& items = canvas.items();
        const bool same =
            shownWidth == width && shownHeight == height && scene == canvas.window() &&
            std::equal(items.begin(), items.end(), shown.begin(), shown.end(), isSame) &&
            std::equal(items.begin(), items.end(), contents.begin(), contents.end(),
                       [](const DrawItem& item, std::uint64_t content) { return contentOf(item) == content; });
        // Texts that changed their size are drawn sharply by the second frame.
        constexpr int kDraws = 2;
        // New content sets this to 1 and the first repeat to 2, and both are drawn. The next
        // repeat would be 3, is held at 2 and reports that the window is up to date.
        draws = same ? draws + 1 : 1;
        if (draws > kDraws) {
            draws = kDraws;
            return true;
        }
        // The parts of the last change are painted again, together with the new ones if there are
        // any. On a plain repeat `changed` stays empty, so the areas are not carried any further.
        drawn = changed;
        changed.clear();
        if (same) return false;
        // The comparison needs the old items and the viewport of the last draw, which still holds
        // while the window and the scene keep their sizes. It therefore runs before `shown` is
        // replaced.
        if (shownWidth == width && shownHeight == height && scene == canvas.window()) findChanges(items);
        else changed.add({0, 0, width, height});
        for (const SDL_Rect& part : changed) drawn.add(part);
        shownWidth = width;
        shownHeight = height;
        shown = items;
        contents.clear();
        for (const DrawItem& item : items) contents.push_back(contentOf(item));
        return false;
    }

    void findChanges(const std::vector<DrawItem>& items) {
        const auto stays = [&](std::size_t now, std::size_t before) {
            return isSame(items[now], shown[before]) && contentOf(items[now]) == contents[before];
        };
        const std::size_t shorter = std::min(items.size(), shown.size());
        // Skips what is equal at both ends, so that one inserted item doesn't mark all behind it.
        // From A B C D to A X B C D, first is 1 and last is 3, which leaves only X. The bound on
        // `last` keeps the two ends from counting an item twice.
        std::size_t first = 0, last = 0;
        while (first < shorter && stays(first, first)) ++first;
        while (last < shorter - first && stays(items.size() - 1 - last, shown.size() - 1 - last)) ++last;

        // With equal counts the items between are compared place by place; otherwise their places
        // say nothing and all of them are marked.
        const bool paired = items.size() == shown.size();
        const auto add = [&](const DrawItem& item) {
            // A clip alters what is visible of other items, so its own area isn't enough and the
            // whole window is marked.
            const bool clips = item.kind == DrawItem::Kind::Clip || item.kind == DrawItem::Kind::Unclip;
            changed.add(clips ? SDL_Rect{0, 0, shownWidth, shownHeight} : pixelsOf(extentOf(item)));
        };
        for (std::size_t i = first; i + last < items.size(); ++i) {
            if (!paired || !stays(i, i)) add(items[i]);
        }
        // The old places are marked too, or a moved or removed item would leave its picture
        // behind.
        for (std::size_t i = first; i + last < shown.size(); ++i) {
            if (!paired || !stays(i, i)) add(shown[i]);
        }
    }

    SDL_Rect pixelsOf(const Rect& area) const {
        // Edges are smoothed and moved to whole pixels.
        constexpr float kMargin = 2;
        const auto within = [](float value, int size) { return int(std::clamp(value, 0.0f, float(size))); };
        const float x = area.x * viewport.scale + viewport.offset.x;
        // Points count from the bottom, pixels from the top: in a scene 100 high at scale 2
        // without an offset, an area at 10 that is 20 high starts at pixel 140, before the margin.
        const float y = (scene.height - area.y - area.height) * viewport.scale + viewport.offset.y;
        const int left = within(x - kMargin, shownWidth), top = within(y - kMargin, shownHeight);
        // The extra 1 makes up for the cut to whole numbers. At scale 1 and offset 0, an area from
        // 10 to 30 gives 8 to 33.
        return {left, top, within(x + area.width * viewport.scale + kMargin + 1, shownWidth) - left,
                within(y + area.height * viewport.scale + kMargin + 1, shownHeight) - top};
    }

    /// What the window shows is kept, so that only what changed is drawn. Without it everything is.
    void preparePicture(int width, int height) {
        int oldWidth = 0, oldHeight = 0;
        if (picture) SDL_QueryTexture(picture, nullptr, nullptr, &oldWidth, &oldHeight);
        // A missing picture counts as 0 by 0, so its creation is tried again here on each drawn
        // frame.
        if (oldWidth != width || oldHeight != height) {
            if (picture) SDL_DestroyTexture(picture);
            picture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, width, height);
            if (picture) SDL_SetTextureBlendMode(picture, SDL_BLENDMODE_NONE);
        }
        // In the picture the last frame is still there. The window's own buffer need not keep its
        // content after a present, so without the picture the list is widened to everything.
        if (picture && SDL_SetRenderTarget(renderer, picture) == 0) return;
        drawn.clear();
        drawn.add({0, 0, width, height});
    }

    Parts changed;               ///< by the last frame: texts that changed their size are drawn sharply by the next
    Parts drawn;                 ///< by this frame
    std::vector<SDL_Rect> seen;  ///< of them, inside the clip
    SDL_Texture* picture = nullptr;
    std::vector<DrawItem> shown;
    // Holds contentOf() for each entry of `shown`, in the same order, noted while the items were
    // current; the pointers in `shown` are not followed later.
    std::vector<std::uint64_t> contents;
    int shownWidth = 0, shownHeight = 0;
    int draws = 0;
    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    std::unordered_map<std::uint64_t, Uploaded> textures;
    std::uint64_t frame = 1;
    TextStore texts{false};
    Viewport viewport;
    Size scene;
};

WindowRenderer::WindowRenderer(SDL_Window* window) : pixels_(std::make_unique<Pixels>()) {
    pixels_->window = window;
    pixels_->renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_PRESENTVSYNC);
    // Software rendering is the second choice. If that fails too, isReady() stays false and draw()
    // does nothing.
    if (!pixels_->renderer) pixels_->renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE);
    if (!pixels_->renderer) logging::line(std::string("The window can't be drawn into: ") + SDL_GetError());
}

// Stands here because the unique_ptr needs the complete Pixels to delete it.
WindowRenderer::~WindowRenderer() = default;

bool WindowRenderer::isReady() const { return pixels_->renderer != nullptr; }

// draw() refuses a width of 0, so the next frame is sure to differ in size and is painted whole.
void WindowRenderer::forgetFrame() { pixels_->shownWidth = 0; }

bool WindowRenderer::draw(const Canvas& canvas) {
    if (!isReady()) return false;
    Pixels& pixels = *pixels_;
    int width = 0, height = 0;
    if (SDL_GetRendererOutputSize(pixels.renderer, &width, &height) != 0 || width <= 0 || height <= 0) return false;
    if (pixels.isShown(canvas, width, height)) return false;
    pixels.scene = canvas.window();
    // The smaller scale lets the whole scene fit, centred. A scene of 720 by 1280 in 1920 by 1080
    // pixels gets 0.84375 and an offset of 656 from the left.
    const float scale = std::min(float(width) / pixels.scene.width, float(height) / pixels.scene.height);
    pixels.viewport = {scale,
                       {std::floor((float(width) - pixels.scene.width * scale) / 2),
                        std::floor((float(height) - pixels.scene.height * scale) / 2)}};

    // Comes before the filling, because it chooses the target and may widen `drawn`.
    pixels.preparePicture(width, height);
    SDL_RenderSetClipRect(pixels.renderer, nullptr);
    SDL_SetRenderDrawBlendMode(pixels.renderer, SDL_BLENDMODE_NONE);
    SDL_SetRenderDrawColor(pixels.renderer, 20, 14, 10, 255);
    for (const SDL_Rect& part : pixels.drawn) SDL_RenderFillRect(pixels.renderer, &part);
    SDL_SetRenderDrawBlendMode(pixels.renderer, SDL_BLENDMODE_BLEND);
    drawQuads(canvas, pixels.viewport, pixels.texts, pixels);
    SDL_RenderSetClipRect(pixels.renderer, nullptr);
    // A target is set only when the kept picture is in use; otherwise the quads went straight to
    // the window.
    if (SDL_GetRenderTarget(pixels.renderer)) {
        SDL_SetRenderTarget(pixels.renderer, nullptr);
        SDL_RenderCopy(pixels.renderer, pixels.picture, nullptr, nullptr);
    }
    SDL_RenderPresent(pixels.renderer);
    pixels.forgetUnused();
    return true;
}

Vec2 WindowRenderer::toPoints(float x, float y) const {
    const Pixels& pixels = *pixels_;
    int windowWidth = 0, windowHeight = 0, width = 0, height = 0;
    SDL_GetWindowSize(pixels.window, &windowWidth, &windowHeight);
    if (!isReady() || windowWidth <= 0 || SDL_GetRendererOutputSize(pixels.renderer, &width, &height) != 0)
        return {x, y};
    // The window's size and the renderer's may differ on dense displays. With 800 against 1600, x
    // = 100 is pixel 200; an offset of 40 and a scale of 2 then give point 80.
    const float density = float(width) / float(windowWidth);
    const Vec2 point = (Vec2{x, y} * density - pixels.viewport.offset) * (1 / pixels.viewport.scale);
    return {point.x, pixels.scene.height - point.y};
}
