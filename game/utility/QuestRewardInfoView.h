// What a chest or a box holds, with a message and one button that its opener decides on.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "BoxInfoCell_v2_ui.h"
#include "DailyActiveBoxInfoView_v2_ui.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardEntry.h"

class QuestRewardInfoView : public PanelPopup {
public:
    static std::shared_ptr<QuestRewardInfoView> create(const Array& rewards = {});

    /// The button runs `claim`, if there is one, and closes the popup.
    void setCallback(std::function<void()> claim, const std::string& button, const std::string& message);
    /// Congratulates: the chest is earned.
    void showTitle();
    void onOkClick();

    std::shared_ptr<DailyActiveBoxInfoView_v2_ui> ui;

private:
    std::function<void()> claim_;
};

/// One reward of such a list, 530 by 100 points.
class QuestRewardInfoCell : public Layer {
public:
    /// With a reward the cell is filled at once; lists fill theirs with `refreshCell`.
    static std::shared_ptr<QuestRewardInfoCell> create();
    static std::shared_ptr<QuestRewardInfoCell> create(const Dictionary& reward);

    void setData(const Dictionary& reward) { refreshCell(RewardEntry(reward)); }
    void refreshCell(const RewardEntry& reward);

    std::shared_ptr<BoxInfoCell_v2_ui> ui;
};
