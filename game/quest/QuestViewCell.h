// A quest of the list, with a button that claims it or one that tells more.
#pragma once

#include <optional>
#include <string>

#include "CommonLib/Controller.h"
#include "QuestCellTask_v2_ui.h"
#include "engine/ScrollView.h"
#include "host/GameController.h"
#include "host/QuestController.h"

/// What the quest list and its rows know of each other, also when the screen opens the next time.
struct QuestList : Controller<QuestList> {
    /// The step at which the tutorial waits for a tap on the list.
    std::string guideKey;
    /// The row that was claimed last: its next quest comes with a turn.
    int changeIndex = -1;
    /// Where the last claim was pressed, in the window: from there it flies to the stage's bar.
    std::optional<Vec2> claimPoint;
};

inline QuestList& questList() { return QuestList::getInstance(); }

class QuestViewCell : public TableViewCell {
public:
    /// A tap on a quest may go so far up or down, and any way to the side.
    static constexpr float kTapHeight = 30;

    static std::shared_ptr<QuestViewCell> create();
    void refreshCell(const QuestInfo& quest, int idx);

    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override;
    void onTap(float x, float y) override;

    void onRewardBtnClick();
    void onGoToBtnClick();

    std::shared_ptr<QuestCellTask_v2_ui> ui;

private:
    void draw();
    bool isInside(float x, float y) const;

    QuestInfo m_info;
    int m_index = 0;
    /// This row's claim is under way.
    bool m_rewardClick = false;
    WaitInterface m_waitInterface;
};
