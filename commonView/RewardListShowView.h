// Lists what a reward holds.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "RewardListShowView_ui.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardEntry.h"

class RewardListShowView : public PanelPopup {
public:
    struct Param {
        /// Reward whose entries may still arrive; empty for a ready list.
        std::string rewardId;
        std::vector<RewardEntry> reward;
        /// Empty for the usual title and caption.
        std::string titleName;
        std::string btnName;
        /// 1 for a reward that is drawn by chance: a button shows the chances.
        int showtype = 0;
        /// Called by the OK button before the list closes.
        std::function<void()> callBack;
    };

    static std::shared_ptr<RewardListShowView> create(Param param);

    void onOkBtnClick();
    void onInfoBtnClick();
    void onEnter() override;

    std::shared_ptr<RewardListShowView_ui> ui;

private:
    void showList();
    /// The entries of the reward have arrived.
    void refreshData();

    Param param_;
};
