// A fire that a player can play with: a tap makes it flare up, or now and then die down.
#pragma once

#include <memory>
#include <optional>

#include "engine/Node.h"

class ParticleFireAni : public Layer {
public:
    static std::shared_ptr<ParticleFireAni> create();

    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override;

private:
    Node* clickNode_ = nullptr;
    Node* fire_ = nullptr;
    Node* flares_ = nullptr;
    bool first_ = true;
    /// When it last took a touch, wherever that was, by the scene's clock.
    std::optional<double> touchedAt_;
};
