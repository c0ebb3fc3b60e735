// What the heroes have earned by themselves. The player has it already; here it flies to where it is kept.
#include <string>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "EmpireHeroGetRewardView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/empireHero/battle/EmpireHeroRewardCell.h"
#include "host/PopupBaseView.h"
#include "host/PortActController.h"
#include "host/ResourceType.h"

class EmpireHeroGetRewardView : public PopupBaseView {
public:
    /// Counts by item id.
    static std::shared_ptr<EmpireHeroGetRewardView> create(int exp, const Dictionary& items);

    void onGetRewardClick();

    std::shared_ptr<EmpireHeroGetRewardView_ui> ui;

private:
    // The items in the form that flyReward takes, kept from create() until the player presses the
    // button.
    Array rewards_;
};

namespace {

const ScreenRows screens{
    {"EmpireHeroGetRewardView",
     creates<&EmpireHeroGetRewardView::create>,
     {2450, Dictionary{{"214000", 6}, {"214012", 1}, {"214101", 2}, {"214104", 1}, {"214105", 1}}}},
};

}  // namespace

std::shared_ptr<EmpireHeroGetRewardView> EmpireHeroGetRewardView::create(int exp, const Dictionary& items) {
    auto view = std::make_shared<EmpireHeroGetRewardView>();
    if (!EmpireHeroGetRewardView_ui::create(*view)) return nullptr;
    EmpireHeroGetRewardView_ui& ui = *view->ui;
    ui.m_rewardBtn->setTitle(getLang("700239"));
    ui.m_titleLabel->setString(getLang("700217"));
    ui.m_expTitle->setString(getLang("700317"));
    ui.m_expLabel->setString(std::to_string(exp));
    std::vector<RewardEntry> shown;
    // Each item is entered twice: as a RewardEntry for the table and as a dictionary for the
    // flight. Both lists come from the same loop, so what flies is what was shown.
    for (const auto& [id, count] : items) {
        shown.emplace_back(R_GOODS, id, count);
        view->rewards_.add(Dictionary{{"type", std::to_string(R_GOODS)},
                                      {"value", Dictionary{{"itemId", id}, {"num", count.text()}}}});
    }
    // The entries are first split into rows, since one table cell holds several items.
    ui.setTableViewDataSource<EmpireHeroRewardCell>(ui.m_pTableView23, EmpireHeroRewardCell::split(shown));
    return view;
}

// Only items fly. The experience is shown as a number and isn't in rewards_, so a reward of
// experience alone just closes the popup. Nothing is requested from the server here.
void EmpireHeroGetRewardView::onGetRewardClick() {
    if (rewards_.size() > 0) PortActController::flyReward(rewards_, true);
    closeSelf();
}
