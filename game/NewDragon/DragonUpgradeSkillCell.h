// A dragon skill with a tick, in the popups that swap and raise skills.
#pragma once

#include <cmath>
#include <memory>
#include <string>
#include <vector>

#include "DragonUpgradeSkillCell_ui.h"
#include "engine/ScrollView.h"

class DragonUpgradeSkillCell : public TableViewCell {
public:
    struct Row {
        std::string skill;
        /// The popup's chosen skills.
        const std::vector<std::string>* chosen = nullptr;
    };
    static std::shared_ptr<DragonUpgradeSkillCell> create();
    void refreshCell(const Row& row);
    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override { return std::fabs(touch.way().y) < 30; }
    void onTap(float x, float y) override;

    std::shared_ptr<DragonUpgradeSkillCell_ui> ui;

private:
    void showTick();

    Row row_;
};
