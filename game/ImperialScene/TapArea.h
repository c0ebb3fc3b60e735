// An area around a point of the city that is tapped.
#pragma once

#include <functional>
#include <memory>

#include "engine/Node.h"

/// A finger on a figure goes less than 10 points, on tablets too.
inline bool isTapOnFigure(const Touch& touch) { return touch.isWithin(9.99f); }

class TapArea : public Node {
public:
    /// What lies below gets the touch too unless the area swallows it.
    static std::shared_ptr<TapArea> create(float side, bool swallows, std::function<void()> tapped);

    bool onTouchBegan(float x, float y) override;
    void onTap(float x, float y) override;
    bool isTap(const Touch& touch) const override { return isTapOnFigure(touch); }

private:
    std::function<void()> tapped_;
};
