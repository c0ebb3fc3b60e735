// How far a research is, as an arc around its picture.
#pragma once

#include "engine/Node.h"

class ProgressRing : public Node {
public:
    /// Adds one to a node that is turned to where the arc begins.
    static ProgressRing* addTo(Node& parent, float radius);

    /// 0 to 1 of the arc.
    void setShare(double share) { share_ = static_cast<float>(share); }

protected:
    void draw(Canvas& canvas, const Paint& paint) override;

private:
    float radius_ = 0;
    float share_ = 0;
};
