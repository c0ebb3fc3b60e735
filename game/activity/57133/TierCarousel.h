// The tiers of the group-buy side by side: the one in the middle is the largest. Drawn aside, it comes to rest on a tier.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/Node.h"
#include "game/activity/57133/activityController_57113.h"

class ActivityView_57133_box_ui;

class TierCarousel : public Node {
public:
    struct Style {
        float pitch;
        /// Those aside are darker.
        bool isShaded = false;
        /// Also by a finger that goes up or down: no page around it scrolls.
        bool isDrawnAnyWay = false;
        /// Taps go by the tier that was the largest when the finger left it, not by the one that comes to rest.
        bool keepsFocus = false;
    };

    static std::shared_ptr<TierCarousel> create(Size area, Style style);

    /// The first tier that is not reached stands in the middle.
    void setRewardList(const GroupBuyInfo& info);
    /// The tier in the middle, counted from 0.
    std::size_t curRewardIndex() const { return focused_; }

    /// It has come to rest.
    std::function<void()> rested;
    /// On the tier in the middle, or on one beside it.
    std::function<void(std::size_t tier)> tapped;

    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void onTouchEnded(float, float) override;
    void onTouchCancelled(float x, float y) override { onTouchEnded(x, y); }
    void onTap(float x, float y) override;
    /// A drag that ends where it began is none.
    bool isTap(const Touch& touch) const override { return touch.stayedWithin(Touch::tremble()); }

private:
    enum class Drag { None, Possible, On };

    void setCount(std::size_t count);
    void moveRewardList(float x);
    void moveEndRewardList();
    /// Where the row of tiers stands when this one is in the middle.
    float offsetOf(std::size_t tier) const { return (1 - static_cast<float>(tier)) * style_.pitch; }

    Style style_{};
    Node* row_ = nullptr;
    std::vector<std::shared_ptr<ActivityView_57133_box_ui>> boxes_;
    std::size_t focused_ = 0;
    /// Where a drag will end.
    std::size_t next_ = 0;
    Drag drag_ = Drag::None;
    Vec2 start_;
    float from_ = 0;
};
