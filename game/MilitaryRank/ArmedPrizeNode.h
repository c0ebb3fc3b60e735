// The icons of the military rank's prizes, and the bubble that tells what a tapped one is.
#pragma once

#include <cmath>
#include <functional>
#include <memory>
#include <string>

#include "engine/Node.h"
#include "game/utility/RewardEntry.h"

class ArmedPrizeNode : public Node {
public:
    static constexpr float kSize = 110;
    using Pressed = std::function<void(const ArmedPrizeNode& icon)>;

    enum class Look : std::uint8_t {
        OnStrip,  ///< the count stands on a strip below the picture
        Plain,    ///< the picture is as large as the icon, and pressed wherever the finger has been meanwhile
    };

    static std::shared_ptr<ArmedPrizeNode> create(const RewardEntry& reward, Look look, Pressed pressed);

    /// Empty for what is no item.
    const std::string& getItemId() const { return itemId_; }
    bool onTouchBegan(float x, float y) override { return isShown() && isPointInside({x, y}); }
    bool isTap(const Touch& touch) const override {
        const bool isNear = std::fabs(touch.way().x) <= 18 && std::fabs(touch.way().y) <= 18;
        return (isNear || look_ == Look::Plain) && isPointInside(touch.location);
    }
    void onTap(float, float) override {
        if (pressed_) pressed_(*this);
    }

private:
    Look look_ = Look::OnStrip;
    std::string itemId_;
    Pressed pressed_;
};

/// A name and a description, with an arrow that points down at an icon. It goes with the next touch, wherever that begins.
class ItemDescPanel : public Node {
public:
    static std::shared_ptr<ItemDescPanel> create(const std::string& itemId);
    bool onTouchBegan(float, float) override { return removeFromParent(), false; }
    /// Its middle, in the window.
    void addArrow(Vec2 worldPoint);
};

/// Over the icon; `scale` beside the screen's other parts.
void showItemBubble(Node& screen, const ArmedPrizeNode& icon, float scale = 1);
