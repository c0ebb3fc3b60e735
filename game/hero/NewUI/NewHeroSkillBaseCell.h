// A gift of a hero's: it comes with a star and is raised with items.
#pragma once

#include "HeroSkillLayerCell_New_ui.h"
#include "engine/ScrollView.h"
#include "game/hero/HeroSkillInfo.h"

class NewHeroSkillBaseCell : public TableViewCell {
public:
    void refreshCell(const NewHeroBaseSkillInfo& skill);

    void onEnter() override;
    void onBtnUpLevelClick();
    void onBtnUpStarClick();

    std::shared_ptr<HeroSkillLayerCell_New_ui> ui;

private:
    void setData();
    void showCost(int level);
    void showLine(Node& holder, const char* prefix, const std::string& value);

    NewHeroBaseSkillInfo skill_{""};
};
