// A place of the material workshop where a material waits, or one that is still locked.
#pragma once

#include <cmath>
#include <memory>

#include "ToolCreateViewCell_ui.h"
#include "engine/Node.h"

class ToolCreateView;

class ToolCreateViewCell : public Layer {
public:
    static std::shared_ptr<ToolCreateViewCell> create(int idx, ToolCreateView* workshop);

    /// 0 empties it.
    void show(int material);
    /// What would stand there if the player let go now.
    void preview(int material);
    void lock();
    bool isLocked() const { return isLocked_; }
    int material() const { return material_; }

    void onCancelBtnClick();
    bool onTouchBegan(float x, float y) override { return isPointInside({x, y}); }
    bool isTap(const Touch& touch) const override { return std::hypot(touch.way().x, touch.way().y) < 10; }
    void onTap(float x, float y) override;

    std::shared_ptr<ToolCreateViewCell_ui> ui;

private:
    ToolCreateView* workshop_ = nullptr;
    int idx_ = 0;
    int material_ = 0;
    bool isLocked_ = false;
};
