// A row of a list of rewards: icon, name and count. A tap explains the item.
#pragma once

#include <memory>

#include "engine/Node.h"
#include "game/utility/RewardEntry.h"

class Lua_GoldMoreInfoCell_ui;

class Lua_GoldMoreInfoCell : public Layer {
public:
    struct Info {
        RewardEntry item;
        /// Whether a tap also names what has no item of its own, such as gold.
        bool tellsAmounts = true;
    };
    static std::shared_ptr<Lua_GoldMoreInfoCell> create();

    void refreshCell(const Info& info);

    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override { return touch.stayedWithin(Touch::kScrolls); }
    void onTap(float x, float y) override;

    std::shared_ptr<Lua_GoldMoreInfoCell_ui> ui;

private:
    Info info_;
};
