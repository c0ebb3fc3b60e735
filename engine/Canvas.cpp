/*
 * Collects a frame as a list of draw items, leaving out what is fully transparent or outside the
 * current clip. begin() must come first in each frame: it empties the lists and switches turning
 * back off. The fill, picture and text calls all pass through add(), which does the culling and
 * fixes the transform. Clips nest on a stack, and each push or pop also leaves an item in the list
 * for the renderer.
 */
#include "engine/Canvas.h"

#include <algorithm>

#include "engine/Mirror.h"

namespace {

Rect common(const Rect& a, const Rect& b) {
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    // Areas that don't overlap give a width or height of 0, never a negative one.
    return {x, y, std::max(0.0f, std::min(a.x + a.width, b.x + b.width) - x),
            std::max(0.0f, std::min(a.y + a.height, b.y + b.height) - y)};
}

/// The same place with its left and right exchanged.
Transform turned(const Transform& t, const Rect& area) {
    // A point x goes to middle - x: for an area from 10 to 30 middle is 40, so 10 and 30 change
    // places and the area stays where it was.
    const float middle = 2 * area.x + area.width;
    return {-t.a, -t.b, t.c, t.d, t.tx + t.a * middle, t.ty + t.b * middle};
}

bool turnsBack = false;

}  // namespace

void mirror::turnBack(bool on) { turnsBack = on; }
// A negative determinant, a * d - b * c, means that the transform mirrors.
bool mirror::isTurnedBack(const Transform& t) { return turnsBack && t.a * t.d < t.b * t.c; }

void Canvas::begin(Size window) {
    window_ = window;
    items_.clear();
    clips_.clear();
    turnsBack = false;
}

DrawItem* Canvas::add(DrawItem::Kind kind, const Transform& transform, const Rect& area, Color4 color) {
    // Callers must expect null here. A pointer they do get holds only until the next item is
    // added, since the vector may move its items.
    if (color.a == 0 || !isVisible(transform, area)) return nullptr;
    DrawItem& item = items_.emplace_back();
    item.kind = kind;
    item.color = color;
    item.transform = mirror::isTurnedBack(transform) ? turned(transform, area) : transform;
    item.area = area;
    return &item;
}

void Canvas::fill(const Transform& transform, Rect area, Color4 color) {
    add(DrawItem::Kind::Fill, transform, area, color);
}

void Canvas::picture(const Transform& transform, Rect area, const Texture& texture, Rect source, Color4 color,
                     bool gray) {
    stretched(transform, area, texture, source, {}, color, gray);
}

void Canvas::stretched(const Transform& transform, Rect area, const Texture& texture, Rect source, Insets insets,
                       Color4 color, bool gray) {
    DrawItem* item = add(DrawItem::Kind::Picture, transform, area, color);
    if (!item) return;
    item->texture = &texture;
    item->source = source;
    item->insets = insets;
    item->gray = gray;
}

void Canvas::text(const Transform& transform, Rect area, const TextImage& image, Color4 color) {
    if (DrawItem* item = add(DrawItem::Kind::Text, transform, area, color)) item->text = &image;
}

void Canvas::pushClip(Rect windowArea) {
    const Rect outer = clips_.empty() ? Rect{0, 0, window_.width, window_.height} : clips_.back();
    // Cut to the outer clip, so an inner one can't show more than its parent. An empty result is
    // pushed as well, to keep pushes and pops in pairs.
    clips_.push_back(common(outer, windowArea));
    DrawItem& item = items_.emplace_back();
    item.kind = DrawItem::Kind::Clip;
    item.area = clips_.back();
}

void Canvas::popClip() {
    if (clips_.empty()) return;
    clips_.pop_back();
    items_.emplace_back().kind = DrawItem::Kind::Unclip;
}

bool Canvas::isVisible(const Transform& transform, Rect area) const {
    const Rect view = clips_.empty() ? Rect{0, 0, window_.width, window_.height} : clips_.back();
    // Turned or skewed areas are tested by their bounding box, so one that only comes near a
    // corner of the view may still count as visible.
    if (transform.b != 0 || transform.c != 0) return view.intersects(transform.bounds(area));
    // Most nodes stand upright: two corners tell.
    const float x0 = transform.a * area.x + transform.tx, x1 = x0 + transform.a * area.width;
    const float y0 = transform.d * area.y + transform.ty, y1 = y0 + transform.d * area.height;
    // A negative scale puts x1 before x0, hence min and max. Areas that merely touch the view's
    // edge don't count.
    return std::min(x0, x1) < view.x + view.width && std::max(x0, x1) > view.x &&
           std::min(y0, y1) < view.y + view.height && std::max(y0, y1) > view.y;
}
