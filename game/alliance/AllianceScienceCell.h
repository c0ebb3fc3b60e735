// A row of the alliance's science tree: the head of a floor, which opens and closes, or one of its sciences.
#pragma once

#include <memory>

#include "AllScienceCell_lua_ui.h"
#include "engine/ScrollView.h"
#include "host/ScienceController.h"

struct ScienceRow {
    int floor = 0;
    /// Nothing for the head of the floor.
    int scienceId = 0;
    bool isOpen = false;
    bool isLocked = false;
    bool isLast = false;

    float height() const { return scienceId == 0 ? 90.0F : 155.0F; }
};

class AllianceScienceCell : public TableViewCell {
public:
    static std::shared_ptr<AllianceScienceCell> create(int);

    void refreshCell(const ScienceRow& row, int);
    void onResearchClick();
    void onEnter() override;

    std::shared_ptr<AllScienceCell_lua_ui> ui;

private:
    void showFloor();
    void showScience();
    void showTime();

    ScienceRow row_;
    bool isResearching_ = false;
};
