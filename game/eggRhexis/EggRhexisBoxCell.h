// A box that opens at a score of the golden eggs' event.
#pragma once

#include <memory>

#include "engine/Node.h"

class EggRhexisBoxCell_ui;

class EggRhexisBoxCell : public Layer {
public:
    static std::shared_ptr<EggRhexisBoxCell> create(int index);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float, float) override;
    void onTouchEnded(float, float) override { scaleTo(kRest); }
    void onTouchCancelled(float, float) override { scaleTo(kRest); }
    bool isTap(const Touch&) const override { return !hasMoved_; }
    void onTap(float, float) override;

    std::shared_ptr<EggRhexisBoxCell_ui> ui;

private:
    static constexpr float kRest = 0.6f;

    void setBoxStatus();
    void setBoxOpen() const;
    void scaleTo(float scale) const;

    int m_index = 0;
    bool m_isCanReward = false;
    /// The finger did, since it came down.
    bool hasMoved_ = false;
};
