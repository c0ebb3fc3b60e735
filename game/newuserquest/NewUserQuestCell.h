// A task of the carnival as a row of its day.
#pragma once

#include "NewUserQuestCell_ui.h"
#include "engine/ScrollView.h"
#include "game/newuserquest/CarnivalTask.h"

class NewUserQuestCell : public TableViewCell {
public:
    struct Row {
        CarnivalTaskPtr task;
        Node* list;
    };

    void refreshCell(const Row& row);

    void onGotoClick();
    void onAwardButtonClick();

    std::shared_ptr<NewUserQuestCell_ui> ui;

private:
    CarnivalTaskPtr task_;
};
