// An active skill of a hero in a list: used when it is learned, and otherwise shown in his talents.
#pragma once

#include <string>

#include "HeroSkillCell_ui.h"
#include "engine/Control.h"
#include "engine/ScrollView.h"

class HeroSkillCell : public TableViewCell {
public:
    void refreshCell(const std::string& skillId);

    void onEnter() override;
    void onBtnUseClick(Node* sender, int event);
    void onBtnViewClick(Node* sender, int event);

    std::shared_ptr<HeroSkillCell_ui> ui;

protected:
    virtual void showName(const std::string& name);

    std::string skillId_;
    /// The touch that uses the skill or opens its talent.
    int actsOn_ = kTouchUpInside;

private:
    void showState();

    bool isActive_ = false;
};

/// In the list of one hero: it also tells from which level on the skill can be learned, and acts before the finger is lifted.
class NewHeroSkillLayerCell : public HeroSkillCell {
public:
    static std::shared_ptr<NewHeroSkillLayerCell> create();

protected:
    void showName(const std::string& name) override;
};

/// Leads to the talent that brings the skill.
void openTalentOfSkill(const std::string& skillId);
