// A building's way to its next star: an arc that fills, with sparks that run along it to the medal at its end.
#pragma once

#include "engine/Node.h"

class StarArc : public Node {
public:
    /// `rate` is the exact progress in percent. What lights up at the end stands in `front`.
    static std::shared_ptr<StarArc> create(double rate, Node* front);
    /// Where the percentage stands; out of sight for a progress between two steps.
    static Vec2 labelPlace(int rate);

private:
    void addBar(const char* picture, int rate, double exactRate);
    void showReached();
    void playParticle();
    void stepFirst(Node& spark, int step);
    void stepSecond(Node& spark, int step);
    void lightMedal();

    double exact_ = 0;
    int rate_ = 0;
    Node* front_ = nullptr;
};
