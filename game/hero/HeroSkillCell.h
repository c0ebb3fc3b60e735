// An active skill of a hero in a list: used when it is learned, and otherwise shown in his talents.
#pragma once

#include <string>

#include "HeroSkillCell_ui.h"
#include "engine/ScrollView.h"

class HeroSkillCell : public TableViewCell {
public:
    static std::shared_ptr<HeroSkillCell> create(int idx);
    void refreshCell(const std::string& skillId, int idx);

    void onEnter() override;
    void onBtnUseClick();
    void onBtnViewClick();

    std::shared_ptr<HeroSkillCell_ui> ui;

private:
    void showWhenLearnable();
    void showState();

    std::string skillId_;
    bool isActive_ = false;
};

/// Leads to the talent that brings the skill.
void openTalentOfSkill(const std::string& skillId);
