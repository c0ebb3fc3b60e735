// A submitted frame as quads of pixels: what drawing into a window and into a picture have in common.
#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/Canvas.h"
#include "engine/Text.h"

/// A part of a texture, or a plain colour, over a parallelogram. Pixels count from the target's top left.
struct Quad {
    Vec2 corner;  ///< where the source's top left goes
    Vec2 across;  ///< from there to its top right
    Vec2 down;    ///< and to its bottom left
    const Texture* texture = nullptr;
    Rect source;
    Color4 color;
    bool gray = false;
};

class QuadTarget {
public:
    virtual ~QuadTarget() = default;
    virtual void draw(const Quad& quad) = 0;
    /// Later quads are drawn only inside.
    virtual void clip(Rect pixels) = 0;
};

/// Where the scene lies in the target: pixels a point, and the pixels left free on the left and on top.
struct Viewport {
    float scale = 1;
    Vec2 offset;
};

/// Keeps the pixels of the texts that were drawn lately.
class TextStore {
public:
    /// While a text changes its size it is drawn stretched, and anew when the size has settled. `exact`: always anew.
    explicit TextStore(bool exact) : exact_(exact) {}

    const TextPixels& get(const TextImage& text, float scale);
    void endFrame();

private:
    struct Variant {
        float scale;
        std::uint64_t used;
        TextPixels pixels;
    };
    std::unordered_map<std::uint64_t, std::vector<Variant>> texts_;
    std::uint64_t frame_ = 1;
    bool exact_;
};

void drawQuads(const Canvas& canvas, const Viewport& viewport, TextStore& texts, QuadTarget& target);
