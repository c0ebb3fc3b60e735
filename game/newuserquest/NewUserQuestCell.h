// A task of the carnival as a row of its day.
#pragma once

#include "NewUserQuestCell_ui.h"
#include "engine/ScrollView.h"
#include "game/newuserquest/CarnivalTask.h"

class NewUserQuestCell : public TableViewCell {
public:
    void refreshCell(const CarnivalTaskPtr& task);

    void onGotoClick();
    void onAwardButtonClick();

    std::shared_ptr<NewUserQuestCell_ui> ui;

private:
    CarnivalTaskPtr task_;
};
