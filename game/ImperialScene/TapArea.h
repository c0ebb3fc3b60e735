// An area around a point of the city that is tapped.
#pragma once

#include <functional>
#include <memory>

#include "engine/Node.h"

class TapArea : public Node {
public:
    /// What lies below gets the touch too unless the area swallows it.
    static std::shared_ptr<TapArea> create(float side, bool swallows, std::function<void()> tapped);

    bool onTouchBegan(float x, float y) override;
    void onTap(float x, float y) override;

private:
    std::function<void()> tapped_;
};
