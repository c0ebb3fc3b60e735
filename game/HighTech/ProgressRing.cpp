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
    constexpr float kArc = 0.56F, kWidth = 8;
    constexpr int kPieces = 40;
    constexpr Color3 kDone{250, 190, 70}, kOpen{42, 32, 24}, kLocked{110, 110, 110};
    const float step = kArc * 2 * std::numbers::pi_v<float> / kPieces;
    const float length = step * radius_;
    for (int i = 0; i < kPieces; ++i) {
        const float angle = (static_cast<float>(i) + 0.5F) * step, cosine = std::cos(angle), sine = std::sin(angle);
        const bool isDone = static_cast<float>(i) + 0.5F < share_ * kPieces;
        const Color3 color = gray_ ? kLocked : isDone ? kDone : kOpen;
        const Transform turned{cosine, -sine, sine, cosine, 0, 0};
        canvas.fill(turned.then(paint.transform), {-length / 2 - 0.5F, radius_ - kWidth / 2, length + 1, kWidth},
                    {color.r, color.g, color.b, paint.color.a});
    }
}
