// A medal with its stars and its glow.
#pragma once

#include <memory>
#include <string>

#include "MedalCell_ui.h"
#include "engine/Node.h"
#include "host/AchievementController.h"

struct MedalWall;

class MedalCell : public Layer {
public:
    struct Row {
        std::string id;
        std::shared_ptr<MedalWall> wall;
    };

    void refreshCell(const Row& row);
    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override { return touch.isWithin(10); }
    void onTap(float x, float y) override;

    std::shared_ptr<MedalCell_ui> ui;

private:
    void showFrame();
    void showStars();
    void addParticle();

    Row row_;
    MedalInfo medal_;
};
