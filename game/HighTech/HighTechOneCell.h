// A research in its chapter. A tap opens it.
#pragma once

#include "HighTechOneCell_ui.h"
#include "engine/Node.h"

class ProgressRing;
class Sprite;

class HighTechOneCell : public Layer {
public:
    /// Nothing for an unknown research.
    static std::shared_ptr<HighTechOneCell> create(const std::string& scienceId);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTap(float x, float y) override;

    std::shared_ptr<HighTechOneCell_ui> ui;

private:
    void refreshView();
    void showTime();

    std::string scienceId_;
    ProgressRing* ring_ = nullptr;
    std::shared_ptr<Sprite> icon_;
};
