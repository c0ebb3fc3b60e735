// Shows what a reward holds, before it is earned.
#pragma once

#include <string>
#include <vector>

#include "RewardShowView_ui.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardEntry.h"

class RewardShowView : public PanelPopup {
public:
    static std::shared_ptr<RewardShowView> create(const std::vector<RewardEntry>& rewards, const std::string& title);

    void onCloseBtnClick() { closeSelf(); }

    std::shared_ptr<RewardShowView_ui> ui;
};
