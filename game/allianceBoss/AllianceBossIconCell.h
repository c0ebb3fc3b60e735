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
};

class AllianceBossIconCell : public TableViewCell {
public:
    static std::shared_ptr<AllianceBossIconCell> create(int);

    void refreshCell(const BossGroupRow& row, int);

    /// All kinds, one of them chosen.
    static std::vector<BossGroupRow> rowsFor(const std::string& chosen);

    std::shared_ptr<AllianceBossIcon_ui> ui;
};
