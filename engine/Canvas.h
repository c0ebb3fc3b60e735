// What a frame is drawn into: a list of quads, texts and clips that a renderer later turns into pixels.
#pragma once

#include <vector>

#include "engine/Geometry.h"

class Texture;
class TextImage;

/// Widths of a picture's borders that keep their size while it stretches, in its pixels.
struct Insets {
    std::uint16_t left = 0, top = 0, right = 0, bottom = 0;

    bool operator==(const Insets&) const = default;
};

/// One thing to draw. Corners are in window points from the bottom left.
struct DrawItem {
    enum class Kind : std::uint8_t { Fill, Picture, Text, Clip, Unclip };

    Kind kind = Kind::Fill;
    bool gray = false;  ///< a picture without its colours
    Color4 color;
    Insets insets;  ///< of a picture
    Transform transform;
    Rect area;                         ///< in node coordinates; for Clip in window points
    Rect source;                       ///< part of the texture, in pixels from its top left
    const Texture* texture = nullptr;  ///< alive until the frame is drawn: held by the nodes and the caches
    const TextImage* text = nullptr;   ///< the same
};

/// The submitted frame. Reused from frame to frame, so that a steady scene allocates nothing.
class Canvas {
public:
    explicit Canvas(Size window) : window_(window) {}

    void begin(Size window);
    void fill(const Transform& transform, Rect area, Color4 color);
    /// A source of negative width is drawn mirrored.
    void picture(const Transform& transform, Rect area, const Texture& texture, Rect source, Color4 color,
                 bool gray = false);
    /// Keeps the borders' size, as frames, buttons and bars need it.
    void stretched(const Transform& transform, Rect area, const Texture& texture, Rect source, Insets insets,
                   Color4 color, bool gray = false);
    void text(const Transform& transform, Rect area, const TextImage& image, Color4 color);
    void pushClip(Rect windowArea);
    void popClip();

    /// False when nothing of the rectangle can be seen.
    bool isVisible(const Transform& transform, Rect area) const;

    const std::vector<DrawItem>& items() const { return items_; }
    Size window() const { return window_; }

private:
    DrawItem* add(DrawItem::Kind kind, const Transform& transform, const Rect& area, Color4 color);

    Size window_;
    std::vector<DrawItem> items_;
    std::vector<Rect> clips_;
};
