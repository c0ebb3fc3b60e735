// What places in the group stage bring: a tab for alliances that win there, and one for the others.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "DragonWorldCupGroupPrizeView_ui.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/ScrollView.h"
#include "game/command/DragonWorldCupCommands.h"
#include "game/dragonWorldCup/DragonWorldCupRewardCell.h"
#include "game/utility/StackedRows.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PopupBaseView.h"

// Shows the rewards of the group stage in two tabs, winners first. create() sends the request and
// the notification of its reply leads to showRewards(), which draws the chosen tab from the
// manager's record. The tabs can be changed before that, but their list stays empty until rewards
// have arrived during this visit.
class DragonWorldCupGroupPrizeView : public PopupBaseView {
public:
    static std::shared_ptr<DragonWorldCupGroupPrizeView> create();

    void onEnter() override;
    void onClickWin() { showTab(true); }
    void onClickLose() { showTab(false); }

    std::shared_ptr<DragonWorldCupGroupPrizeView_ui> ui;

private:
    void showTab(bool ofWinners);
    void showRewards();

    // Outlives the wait for the reply: a tab chosen meanwhile is the one that gets filled.
    bool ofWinners_ = true;
    /// Rewards kept from an earlier visit aren't shown: they may be of another season.
    bool hasRewards_ = false;
};

namespace {

const ScreenRows screens{
    {"DragonWorldCupGroupPrizeView", creates<&DragonWorldCupGroupPrizeView::create>, {}, Shown::Full}};

// Titles a band by its places: 1 and 3 give the text with both numbers, 4 and -1 the one with 4
// alone, as -1 means no lower end. If either bound is missing, the title is empty, and the bounds
// aren't read.
NodePtr prizeOf(const WorldCupRewardBand& band) {
    const std::string title = !band.min || !band.max ? std::string()
                              : *band.max == -1      ? getLang("140199", *band.min)
                                                     : getLang("140200", *band.min, *band.max);
    return createWorldCupPrize(title, band.reward);
}

}  // namespace

std::shared_ptr<DragonWorldCupGroupPrizeView> DragonWorldCupGroupPrizeView::create() {
    auto view = std::make_shared<DragonWorldCupGroupPrizeView>();
    if (!DragonWorldCupGroupPrizeView_ui::create(*view)) return nullptr;
    std::make_shared<DragonWorldCupGroupRewardCmd>()->send();
    return view;
}

void DragonWorldCupGroupPrizeView::onEnter() {
    setTitleName(getLang("5200016"));
    CCSafeNotificationCenter::observe(this, kWorldCupGroupRewards, [this] { showRewards(); });
}

// The flag has to be set before the tab is drawn, because showTab() makes prizes only when it is
// set.
void DragonWorldCupGroupPrizeView::showRewards() {
    if (!worldCup().getGroupRewardData().isKnown) return;
    hasRewards_ = true;
    showTab(ofWinners_);
}

// Also runs for a tap on a tab, so it rebuilds the list from the record instead of keeping one
// list for each tab.
void DragonWorldCupGroupPrizeView::showTab(bool ofWinners) {
    ofWinners_ = ofWinners;
    constexpr Color3 kChosen{255, 96, 80};
    for (Button* tab : {ui->m_winBtn, ui->m_loseBtn}) {
        const bool isChosen = tab == (ofWinners ? ui->m_winBtn : ui->m_loseBtn);
        // The chosen tab can't be pressed again; its colour marks it as the open one.
        tab->setEnabled(!isChosen);
        tab->setColor(isChosen ? kChosen : colors::kWhite);
    }
    const WorldCupGroupReward& rewards = worldCup().getGroupRewardData();
    std::vector<NodePtr> prizes;
    for (const WorldCupRewardBand& band : ofWinners ? rewards.win : rewards.lose) {
        // Prizes that couldn't be made are left out, so the stack has no null rows.
        if (const NodePtr prize = hasRewards_ ? prizeOf(band) : nullptr) prizes.push_back(prize);
    }
    constexpr float kGap = 8;
    stackRows(*ui->m_listNode, prizes, kGap);
}
