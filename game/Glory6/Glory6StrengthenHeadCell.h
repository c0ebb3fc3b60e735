// A kind of the new army in the list of those whose skills can be strengthened.
#pragma once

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
    void onTap(float, float) override { onClickArmyInfo(); }

    std::shared_ptr<Glory6StrengthenHeadCell_ui> ui;

private:
    void setData();

    StrengthenedArmy army_;
};
