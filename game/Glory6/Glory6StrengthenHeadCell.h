// A kind of the new army in the list of those whose skills can be strengthened.
#pragma once

#include <cmath>
#include <memory>
#include <string>
#include <vector>

#include "Glory6StrengthenHeadCell_ui.h"

/// A kind of soldier and the ids of its skills.
struct StrengthenedArmy {
    static constexpr std::size_t kSkills = 4;

    std::string id;
    std::vector<std::string> new_skill;

    /// Those with all of their skills, by their ids.
    static std::vector<StrengthenedArmy> all();
};

class Glory6StrengthenHeadCell : public Layer {
public:
    static std::shared_ptr<Glory6StrengthenHeadCell> create(const StrengthenedArmy& army);

    void onClickArmyInfo();

    /// Not where the list cuts the cell off.
    bool onTouchBegan(float x, float y) override { return ui->m_touchNode->isPointInside({x, y}); }
    bool isTap(const Touch& touch) const override {
        constexpr float kReach = 10;
        return std::abs(touch.way().x) <= kReach && std::abs(touch.way().y) <= kReach;
    }
    void onTap(float x, float y) override {
        if (onTouchBegan(x, y)) onClickArmyInfo();
    }

    std::shared_ptr<Glory6StrengthenHeadCell_ui> ui;

private:
    void setData();
    void addGround();

    StrengthenedArmy army_;
};
