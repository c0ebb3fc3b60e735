// The weakened soldiers of one kind, and how many of them the player picks for the cure.
#pragma once

#include <memory>
#include <string>

#include "Glory6NewArmyCureCell_ui.h"
#include "engine/ScrollView.h"
#include "game/utility/CountChoice.h"

class Glory6NewArmyCureCell : public TableViewCell {
public:
    static std::shared_ptr<Glory6NewArmyCureCell> create();
    void refreshCell(const std::string& armyId) { setData(armyId); }
    void setData(const std::string& armyId);

    void onAddClick() { choice_.add(1); }
    void onSubClick() { choice_.add(-1); }

    std::shared_ptr<Glory6NewArmyCureCell_ui> ui;

private:
    std::string armyId_;
    CountChoice choice_;
};
