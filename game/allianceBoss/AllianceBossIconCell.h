// A kind of boss in the strip that the boss screen and its rankings have.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "AllianceBossIcon_ui.h"
#include "engine/ScrollView.h"

struct BossGroupRow {
    std::string groupId;
    bool isChosen = false;
    float icon = 0;
};

class AllianceBossIconCell : public TableViewCell {
public:
    void refreshCell(const BossGroupRow& row);

    /// All kinds, one of them chosen, with icons of that size.
    static std::vector<BossGroupRow> rowsFor(const std::string& chosen, float icon);

    std::shared_ptr<AllianceBossIcon_ui> ui;
};
