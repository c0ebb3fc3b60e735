// A row of a list of rewards: icon, name and count. A tap explains the item.
#pragma once

#include <memory>

#include "engine/Node.h"
#include "game/utility/LibaoCommonFunc.h"

class Lua_GoldMoreInfoCell_ui;

class Lua_GoldMoreInfoCell : public Layer {
public:
    struct Info {
        RewardEntry item;
        /// Taps outside this node are not for the row.
        const Node* parent = nullptr;
    };
    static std::shared_ptr<Lua_GoldMoreInfoCell> create(int idx = 0);

    void refreshCell(const Info& info, int idx = 0);

    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override { return touch.isWithin(14); }
    void onTap(float x, float y) override;

    std::shared_ptr<Lua_GoldMoreInfoCell_ui> ui;

private:
    Info info_;
};
