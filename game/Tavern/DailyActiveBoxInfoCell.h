// A box over the bar of the day's points: a tap shows what is in it.
#pragma once

#include <memory>

#include "DailyActiveBoxInfoCell_lua_ui.h"

class DailyActiveBoxInfoCell : public Layer {
public:
    enum class Look : std::uint8_t { Usual, Better, Best };
    /// Players of large castles see the better ones.
    static Look lookOf(int place, int castleLevel);

    /// `place` counts from 1.
    static std::shared_ptr<DailyActiveBoxInfoCell> create(int box, int place, Look look);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float x, float y) override { onTouchEnded(x, y); }
    /// On tablets, too.
    bool isTap(const Touch& touch) const override { return touch.isWithin(10); }
    void onTap(float x, float y) override;
    void updateInfo();

    std::shared_ptr<DailyActiveBoxInfoCell_lua_ui> ui;

private:
    int box_ = 0;
    int place_ = 0;
};
