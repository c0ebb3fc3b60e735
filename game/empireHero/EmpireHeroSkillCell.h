// A row of a list of skills: what one gives at a star, and whether the hero has it already.
#pragma once

#include <memory>
#include <string>

#include "EmpireHeroSkillCell_ui.h"
#include "engine/ScrollView.h"

class EmpireHeroSkillCell : public TableViewCell {
public:
    struct Row {
        std::string skillId;
        /// The star whose value is shown.
        int star = 1;
        bool unlock = false;
    };

    void refreshCell(const Row& row);

    std::shared_ptr<EmpireHeroSkillCell_ui> ui;
};
