// A row of a list of rewards: icon, name and count. A tap explains the item.
#pragma once

#include <memory>

#include "engine/FollowsDrags.h"
#include "engine/Node.h"
#include "game/utility/LibaoCommonFunc.h"

class Lua_GoldMoreInfoCell_ui;

class Lua_GoldMoreInfoCell : public Layer, public FollowsDrags {
public:
    struct Info {
        RewardEntry item;
        /// Taps outside this node are not for the row.
        const Node* parent = nullptr;
        /// Whether a tap also names what has no item of its own, such as gold.
        bool tellsAmounts = true;
    };
    static std::shared_ptr<Lua_GoldMoreInfoCell> create(int idx = 0);

    void refreshCell(const Info& info, int idx = 0);

    bool onTouchBegan(float x, float y) override;
    void touchMoved(const Touch& touch) override { isDragged_ = isDragged_ || !touch.isWithin(kTap); }
    bool isTap(const Touch& touch) const override { return !isDragged_ && touch.isWithin(kTap); }
    void onTap(float x, float y) override;

    std::shared_ptr<Lua_GoldMoreInfoCell_ui> ui;

private:
    static constexpr float kTap = 14;

    Info info_;
    /// The finger went too far, though it may come back.
    bool isDragged_ = false;
};
