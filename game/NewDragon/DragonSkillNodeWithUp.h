// A slot of a dragon with its skill: a tap on it swaps the skill, its button raises it.
#pragma once

#include <memory>
#include <string>

#include "DragonSkillNodeWithUp_ui.h"
#include "engine/ScrollView.h"

class DragonSkillNodeWithUp : public TableViewCell {
public:
    struct Row {
        std::string skill, dragon;
    };
    static std::shared_ptr<DragonSkillNodeWithUp> create();
    void refreshCell(const Row& row);

    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override;

    std::shared_ptr<DragonSkillNodeWithUp_ui> ui;

private:
    bool isLocked() const;
    void replace() const;
    void raise() const;

    Row row_;
};

NodePtr createDragonSkillNodeWithUp(const std::string& skillUuid, const std::string& dragonUuid);
