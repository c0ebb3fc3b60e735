// The frame of light around the merchant's better offers.
#pragma once

#include "engine/Node.h"

class Scale9Sprite;

class MerchantShining : public Node {
public:
    /// A frame of that size around the node's origin.
    static std::shared_ptr<MerchantShining> create(Color3 color, Size size);

    void setShineColor(Color3 color);
    void setShineAlpha(std::uint8_t alpha);
    /// The sparks above it.
    void showEff2(bool isShown);
    /// A light runs over the frame again and again.
    void startPlay(bool isPlaying);

private:
    /// After so many seconds.
    void sweep(int pause);

    std::shared_ptr<Scale9Sprite> frame_;
    NodePtr light_;
    NodePtr sparks_;
    bool isPlaying_ = false;
};
