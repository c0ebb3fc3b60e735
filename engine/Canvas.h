// What a frame is drawn into: a list of quads, texts and clips that a renderer later turns into pixels.
#pragma once

#include <memory>
#include <vector>

#include "engine/Geometry.h"

class Texture;
class TextImage;

/// One thing to draw. Corners are in window points from the bottom left.
struct DrawItem {
    enum class Kind : std::uint8_t { Fill, Picture, Text, Clip, Unclip };

    Kind kind;
    Color4 color;
    Transform transform;
    Rect area;                           ///< in node coordinates; for Clip in window points
    Rect source;                         ///< part of the texture, in pixels from its top left
    const Texture* texture = nullptr;    ///< alive until the frame is drawn: held by the caches
    const TextImage* text = nullptr;
};

/// The submitted frame. Reused from frame to frame, so that a steady scene allocates nothing.
class Canvas {
public:
    explicit Canvas(Size window) : window_(window) {}

    void begin(Size window);
    void fill(const Transform& transform, Rect area, Color4 color);
    void picture(const Transform& transform, Rect area, const Texture& texture, Rect source, Color4 color);
    void text(const Transform& transform, Rect area, const TextImage& image, Color4 color);
    void pushClip(Rect windowArea);
    void popClip();

    /// False when nothing of the rectangle can be seen.
    bool isVisible(const Transform& transform, Rect area) const;

    const std::vector<DrawItem>& items() const { return items_; }
    Size window() const { return window_; }

private:
    Size window_;
    std::vector<DrawItem> items_;
    std::vector<Rect> clips_;
};
