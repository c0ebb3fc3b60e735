// Turns a submitted frame into pixels: those of a window, or of a picture that needs no window.
#pragma once

#include <memory>
#include <string>

#include "engine/Canvas.h"

class Texture;
struct SDL_Window;

/// Draws the frame into a picture with `scale` pixels a point.
std::shared_ptr<Texture> renderPicture(const Canvas& canvas, float scale = 1);
/// The same, written as a PNG file; false, and one log line, when that fails.
bool savePicture(const Canvas& canvas, const std::string& path, float scale = 1);

/// Draws frames into a window of any size, as large as they fit and centred. The window outlives the renderer.
class WindowRenderer {
public:
    explicit WindowRenderer(SDL_Window* window);
    ~WindowRenderer();

    /// False when the system offers no way to draw into the window.
    bool isReady() const;
    /// False, and no work, when the frame looks like the one that the window shows.
    bool draw(const Canvas& canvas);
    /// The window lost what it showed: the next frame is drawn in any case.
    void forgetFrame();
    /// Where a place of the window (as mouse and finger events give it) lies in the scene drawn last.
    Vec2 toPoints(float x, float y) const;

private:
    struct Pixels;
    std::unique_ptr<Pixels> pixels_;
};
