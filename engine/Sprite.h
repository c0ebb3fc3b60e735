// Pictures in the scene: plain sprites, stretched frames, and bars that fill.
#pragma once

#include "engine/Canvas.h"
#include "engine/Node.h"
#include "engine/Texture.h"

/// One picture, as large as its frame, anchored at its middle.
class Sprite : public Node {
public:
    Sprite();
    static std::shared_ptr<Sprite> create(std::string_view frameName);
    static std::shared_ptr<Sprite> create(SpriteFramePtr frame);

    void setFrame(SpriteFramePtr frame);
    void setFrame(std::string_view frameName);
    const SpriteFramePtr& getFrame() const { return frame_; }
    void setFlippedX(bool flipped) { flippedX_ = flipped; }
    /// Drawn without its colours, as what can't be used is.
    void setGray(bool gray) { gray_ = gray; }

protected:
    void draw(Canvas& canvas, const Paint& paint) override;

private:
    SpriteFramePtr frame_;
    bool flippedX_ = false;
    bool gray_ = false;
};

/// A frame whose corners keep their size while the rest stretches to the content size.
class Scale9Sprite : public Node {
public:
    Scale9Sprite();
    static std::shared_ptr<Scale9Sprite> create(std::string_view frameName, Size size = {});

    void setFrame(SpriteFramePtr frame) { frame_ = std::move(frame); }
    void setFrame(std::string_view frameName);
    const SpriteFramePtr& getFrame() const { return frame_; }
    /// Widths of the fixed borders in pixels of the frame; a third of it each unless set.
    void setInsets(float left, float top, float right, float bottom);
    void setGray(bool gray) { gray_ = gray; }

protected:
    void draw(Canvas& canvas, const Paint& paint) override;

private:
    SpriteFramePtr frame_;
    Insets insets_;
    bool hasInsets_ = false;
    bool gray_ = false;
};

/// Draws a frame, or the stand-in of a missing one, over `area`. `as` tells what it is used for, which counts more than
/// its name (None: only the name counts). Panels, buttons and bars keep their borders when they stretch.
void drawFrame(Canvas& canvas, const Paint& paint, const SpriteFrame& frame, Rect area, StandIn as, bool gray = false);

/// A bar that shows its frame from the left up to a share of its width.
class ProgressBar : public Node {
public:
    ProgressBar();
    static std::shared_ptr<ProgressBar> create(std::string_view frameName, Size size);

    void setFrame(std::string_view frameName);
    /// 0 to 100; other values count as the nearer end.
    void setPercentage(float percentage);
    float getPercentage() const { return percentage_; }
    void setFromRight(bool fromRight) { fromRight_ = fromRight; }

protected:
    void draw(Canvas& canvas, const Paint& paint) override;

private:
    SpriteFramePtr frame_;
    float percentage_ = 0;
    bool fromRight_ = false;
};
