// A task of the current chapter: it is claimed, or the player is led to where it is done.
#pragma once

#include "ChapterCell_ui.h"
#include "engine/ScrollView.h"
#include "host/Value.h"

class ChapterCell : public TableViewCell {
public:
    void refreshCell(const Dictionary& task);

    void onAwardButtonClick();
    void onEnterButtonClick();
    void onEnter() override;

    std::shared_ptr<ChapterCell_ui> ui;

private:
    std::string field(const char* name) const;
    void showState();
    /// False while the host doesn't know the reward.
    bool showReward();
    /// Points at this task: another one waits for it.
    void highlight();

    std::string task_id;
};
