// How far a research is, as an arc around its picture.
#pragma once

#include "engine/Sprite.h"

class ProgressRing : public Sprite {
public:
    /// Adds one to a node that is turned to where the arc begins.
    static ProgressRing* addTo(Node& parent);

    /// 0 to 1 of the arc.
    void setShare(double share);

private:
    SpriteFramePtr whole_;
};
