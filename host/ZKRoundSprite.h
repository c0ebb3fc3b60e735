// A sprite cut to a circle.
#pragma once

#include <memory>

#include "engine/CutOut.h"
#include "engine/Sprite.h"

class ZKRoundSprite {
public:
    static std::shared_ptr<Sprite> createWithSpriteFrame(const SpriteFramePtr& frame, float radius) {
        return frame ? Sprite::create(cutRound(*frame, radius)) : nullptr;
    }
};
