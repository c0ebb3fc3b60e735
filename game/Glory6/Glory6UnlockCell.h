// One condition of a locked building, with how far the player has come and where he can go on.
#pragma once

#include <memory>

#include "Glory6UnlockCell_ui.h"
#include "engine/ScrollView.h"

/// What a building's next step can wait for.
enum GloryCondition : int {
    UNLOCK_QUEST_NUM = 1,
    UNLOCK_RAPE_RESOURCE,
    UNLOCK_LORD_LEVEL,
    UNLOCK_TECH_POWER,
    UNLOCK_GOLDEN_SUIT,
    UNLOCK_ARMY_NUM,
    UNLOCK_ATTACK_VICTORY,
    UNLOCK_HEAL_NUM,
    UNLOCK_KILL_NUM,
    UNLOCK_ANABASIS_VICTORY,
};

struct GloryConditionRow {
    /// A `GloryCondition`, or the id of a building whose level counts.
    int unlockType = 0;
    double current = 0;
    double max = 0;

    bool isMet() const { return current >= max; }
    bool isBuilding() const { return unlockType > 1000; }
};

class Glory6UnlockCell : public TableViewCell {
public:
    static std::shared_ptr<Glory6UnlockCell> create();
    void refreshCell(const GloryConditionRow& row);
    Node* getPicNode() const { return ui->m_picNode; }
    void onGotoBtnClick();

    std::shared_ptr<Glory6UnlockCell_ui> ui;

private:
    void showBuilding();
    void showCount();

    GloryConditionRow row_;
};
