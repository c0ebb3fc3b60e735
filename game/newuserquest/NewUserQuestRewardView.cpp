// What the carnival gives to those who finish it.
#include <algorithm>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "NewUserQuestRewardCell_ui.h"
#include "NewUserQuestRewardView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/newuserquest/CarnivalRewards.h"
#include "game/newuserquest/NewUserQuestCommands.h"
#include "game/newuserquest/NewUserQuestController.h"
#include "game/newuserquest/NewUserQuestNotifications.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/Skeletons.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"

// Popup for the final reward. create fills the texts, the chest and the item rows once; afterwards
// only the button changes, on entry and when the claim is answered, each time from the
// controller's finalStatus.
class NewUserQuestRewardView : public PanelPopup {
public:
    static std::shared_ptr<NewUserQuestRewardView> create();

    void onEnter() override;
    void onAwardButtonClick();

    std::shared_ptr<NewUserQuestRewardView_ui> ui;

private:
    void refreshButton();
};

/// Up to five of the items.
class NewUserQuestRewardCell : public TableViewCell {
public:
    void refreshCell(const std::vector<RewardEntry>& rewards) { CarnivalRewards(*ui).show(rewards); }

    std::shared_ptr<NewUserQuestRewardCell_ui> ui;
};

namespace {

const ScreenRows screens{{"NewUserQuestRewardView", creates<&NewUserQuestRewardView::create>}};

}  // namespace

std::shared_ptr<NewUserQuestRewardView> NewUserQuestRewardView::create() {
    constexpr int kWholeScore = 100;
    constexpr float kChest = 0.7f;
    auto view = std::make_shared<NewUserQuestRewardView>();
    // This gives view->ui its value, so nothing may read ui before it, and a layout that fails
    // ends in null.
    if (!NewUserQuestRewardView_ui::create(*view)) return nullptr;
    const auto& ui = *view->ui;
    view->watchOutside(ui.m_touchNode);
    ui.m_desLabel->setString(getLang("601156", kWholeScore));
    ui.m_precentLabel->setString(std::to_string(carnival().finalScore) + "%");
    if (const auto chest = createSkeleton("Spine/Imperial/Carnival_Chest.json", "Imperial/Imperial_32.atlas")) {
        chest->setScale(kChest);
        ui.m_boxNode->addChild(chest);
        // The layout's own chest is hidden only once the skeleton exists, so a skeleton that can't
        // be made leaves it in view.
        ui.m_chest->setVisible(false);
    }
    std::vector<std::vector<RewardEntry>> rows;
    const std::vector<RewardEntry>& rewards = carnival().finalReward;
    for (std::size_t i = 0; i < rewards.size(); i += CarnivalRewards::kSlots) {
        // The min keeps the last row inside the list: 12 items give the ranges 0 to 5, 5 to 10 and
        // 10 to 12. An empty list gives no rows.
        const std::size_t end = std::min(rewards.size(), i + CarnivalRewards::kSlots);
        rows.emplace_back(rewards.begin() + static_cast<std::ptrdiff_t>(i),
                          rewards.begin() + static_cast<std::ptrdiff_t>(end));
    }
    view->ui->setTableViewDataSource<NewUserQuestRewardCell>(ui.m_pTableView23, std::move(rows));
    return view;
}

void NewUserQuestRewardView::onEnter() {
    // The reward may have been claimed before this popup opened, and then no notification would
    // come to set the button.
    refreshButton();
    CCSafeNotificationCenter::observe(this, MSG_NewUserQuestEndReward, [this] { refreshButton(); });
}

void NewUserQuestRewardView::refreshButton() {
    const bool isClaimed = carnival().finalStatus == NewUserQuestController::FinalClaimed;
    CCCommonUtilsForLua::setButtonTitle(ui->m_AwardButton, getLang(isClaimed ? "601153" : "601152"));
    // In the other states the button stays enabled, even with the goal not reached, so that a
    // press still gets to the hint in onAwardButtonClick.
    if (isClaimed) ui->m_AwardButton->setEnabled(false);
}

void NewUserQuestRewardView::onAwardButtonClick() {
    // Read at the press and not kept from the opening, as a push can change finalStatus while the
    // popup is up.
    switch (carnival().finalStatus) {
        case NewUserQuestController::FinalClaimed: return;
        case NewUserQuestController::FinalReached:
            std::make_shared<CmdNewUserQuestEndReward>()->send({.sign = ui->m_AwardButton});
            return;
        // Takes FinalOpen and also values outside the enum, such as the 0 that finalStatus holds
        // before any data.
        default: LuaController::flyHint(getLang("601157"));
    }
}
