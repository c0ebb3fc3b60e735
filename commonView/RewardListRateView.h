// Lists how likely each item of a drawn reward is.
#pragma once

#include <vector>

#include "RewardListRateView_ui.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardEntry.h"

class RewardListRateView : public PanelPopup {
public:
    static std::shared_ptr<RewardListRateView> create(const std::vector<RewardEntry>& rewards);

    void onConfirmBtnClick() { closeSelf(); }

    std::shared_ptr<RewardListRateView_ui> ui;
};
