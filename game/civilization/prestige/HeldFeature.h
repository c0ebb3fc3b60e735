// A feature of a civilization as a picture that explains itself while it is held.
#pragma once

#include <functional>

#include "engine/FollowsDrags.h"
#include "engine/Node.h"
#include "game/civilization/CivilizationController.h"

/// Says what a feature is, at a place in the window; without a feature nothing is said any more.
using ExplainFeature = std::function<void(const CivilizationFeature* feature, Vec2 at)>;

class HeldFeature : public Layer, public FollowsDrags {
public:
    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float, float) override { hide(); }
    void onTouchCancelled(float, float) override { hide(); }
    void onExit() override { hide(); }

protected:
    /// `area` takes the touches.
    void hold(const CivilizationFeature& feature, const Node* area, ExplainFeature explain);
    /// The feature's picture in the middle of `place`; without a size as large as it is.
    void showIcon(Node& place, float size = 0) const;
    const CivilizationFeature& feature() const { return feature_; }

private:
    void hide();

    CivilizationFeature feature_;
    const Node* area_ = nullptr;
    ExplainFeature explain_;
    Vec2 from_;
    bool isHeld_ = false;
};
