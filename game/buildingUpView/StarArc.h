// A building's way to its next star: a dial that fills, with sparks that run along it to the medal at its foot.
#pragma once

#include "engine/Node.h"

/// A part of the arc, drawn from its beginning. It covers the whole arc at 100.
class StarArcBar : public Node {
public:
    explicit StarArcBar(Color4 color) : color_(color) {}

    /// Grows from nothing to `percent`.
    void fill(float percent, float seconds);

protected:
    void draw(Canvas& canvas, const Paint& paint) override;

private:
    Color4 color_;
    float shown_ = 0;
    int timer_ = 0;
};

class StarArc : public Node {
public:
    /// `rate` is the exact progress in percent. What lights up at the end stands in `front`.
    static std::shared_ptr<StarArc> create(double rate, Node* front);
    /// Where the percentage stands; out of sight for a progress between two steps.
    static Vec2 labelPlace(int rate);

private:
    void showComing();
    void showReached();
    void playParticle();
    void stepFirst(Node& spark, int step);
    void stepSecond(Node& spark, int step);
    void lightMedal();

    double exact_ = 0;
    int rate_ = 0;
    Node* front_ = nullptr;
};
