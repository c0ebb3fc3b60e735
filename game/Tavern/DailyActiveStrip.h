// The bar of the day's points with the boxes over it. It scrolls sideways.
#pragma once

#include <map>
#include <memory>

#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"

class DailyActiveStrip : public Node {
public:
    static std::shared_ptr<DailyActiveStrip> create(Size size);

    /// Shows the boxes as they are now, and the points that the player has seen. The bar takes no touches until `grow`
    /// has brought it to the present points.
    void reloadData();
    void grow();
    /// Just past the bar's end, in the window.
    Vec2 endInWorld() const;
    /// Where the hand points, from the strip's left: at the last box in view that can be opened, or where one was before.
    /// Nothing before there was any.
    std::optional<float> claimableX() const;

private:
    void addBoxes();
    void scrollTo(float x);
    void showWidth(float width);
    /// How far the bar is filled by so many points.
    float widthOf(int points) const;
    void step(float dt);

    ScrollView* scroll_ = nullptr;
    Scale9Sprite* ground_ = nullptr;
    Scale9Sprite* bar_ = nullptr;
    /// Below the boxes and above them.
    Node* glow_ = nullptr;
    Node* head_ = nullptr;
    Label* score_ = nullptr;
    Node* boxes_ = nullptr;
    std::map<int, float> places_;
    /// The width of the boxes up to the first that can be opened. It stays when there is none any more.
    float claimable_ = 0;
    float width_ = 0;
    float wanted_ = 0;
    int shown_ = 0;
    int points_ = 0;
    int timer_ = 0;
};
