#include "game/HighTech/ProgressRing.h"

#include <cmath>
#include <numbers>

#include "engine/Canvas.h"

ProgressRing* ProgressRing::addTo(Node& parent, float radius) {
    const auto ring = std::make_shared<ProgressRing>();
    ring->radius_ = radius;
    parent.addChild(ring);
    return ring.get();
}

void ProgressRing::draw(Canvas& canvas, const Paint& paint) {
    /// The whole arc is this much of a circle.
    constexpr float kArc = 0.56F, kWidth = 10, kEdge = 1.5F;
    constexpr int kPieces = 40;
    constexpr Color3 kDone{250, 190, 70}, kOpen{58, 40, 24};
    const float step = kArc * 2 * std::numbers::pi_v<float> / kPieces;
    const float length = step * radius_;
    const auto fill = [&](int piece, float width, Color3 color) {
        const float angle = (static_cast<float>(piece) + 0.5F) * step, cosine = std::cos(angle), sine = std::sin(angle);
        const Transform turned{cosine, -sine, sine, cosine, 0, 0};
        canvas.fill(turned.then(paint.transform), {-length / 2 - 0.5F, radius_ - width / 2, length + 1, width},
                    {color.r, color.g, color.b, paint.color.a});
    };
    for (int i = 0; i < kPieces; ++i) fill(i, kWidth, kOpen);
    for (int i = 0; static_cast<float>(i) + 0.5F < share_ * kPieces; ++i) fill(i, kWidth - 2 * kEdge, kDone);
}
