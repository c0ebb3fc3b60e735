// A daily task as a row of the page, and as the one that it recommends.
#pragma once

#include "TaskEverydayViewCell_ui.h"
#include "engine/ScrollView.h"
#include "game/Tavern/DailyTaskInfo.h"

class DailyTaskCell : public TableViewCell {
public:
    static std::shared_ptr<DailyTaskCell> create();
    void refreshCell(const DailyTaskPtr& task);

    void onGoButtonClick();
    void onAward_01ButtonClick();
    void onHelpButtonClick();

    std::shared_ptr<TaskEverydayViewCell_ui> ui;

private:
    DailyTaskPtr task_;
};
