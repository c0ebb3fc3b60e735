// The rows of the cave's skill page: a slot, a skill that can be eaten, and one that can take the slot.
#pragma once

#include <memory>
#include <set>
#include <string>

#include "DragonSkillCell_New_ui.h"
#include "DragonSkillChangeCell_New_ui.h"
#include "DragonSkillIconCell_New_ui.h"
#include "engine/ScrollView.h"

/// What is chosen on the page, by the skills' uuids.
struct DragonSkillChoice {
    std::string curSkill;               ///< in the chosen slot; empty for none
    std::set<std::string> selectSkill;  ///< to be eaten
};

class DragonSkillIconCell_New : public TableViewCell {
public:
    struct Row {
        std::string skill, dragon;
        DragonSkillChoice* owner;
    };
    static std::shared_ptr<DragonSkillIconCell_New> create();
    void refreshCell(const Row& row, int idx);
    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override;

    std::shared_ptr<DragonSkillIconCell_New_ui> ui;

private:
    void look(bool isChosen);
    std::string skill_;
};

class DragonSkillCell_New : public TableViewCell {
public:
    struct Row {
        std::string skill, itemId;
        int quality = 0, level = 0;
        bool strengthens = false;
        DragonSkillChoice* owner = nullptr;
    };
    static std::shared_ptr<DragonSkillCell_New> create();
    void refreshCell(const Row& row);
    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTap(float x, float y) override;

    std::shared_ptr<DragonSkillCell_New_ui> ui;

private:
    std::string skill_;
};

class DragonSkillChangeCell_New : public TableViewCell {
public:
    struct Row {
        std::string skill, dragon;
        int quality = 0;
        int specials = 0;  ///< in the dragon's slots
        bool strengthens = false;
        DragonSkillChoice* owner = nullptr;
    };
    void refreshCell(const Row& row);
    void onReplaceClick();

    std::shared_ptr<DragonSkillChangeCell_New_ui> ui;

private:
    Row row_;
};
