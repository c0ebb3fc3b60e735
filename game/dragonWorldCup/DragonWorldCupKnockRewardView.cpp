// What the rounds of the knockout bring, or those of the final.
#include <algorithm>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "DragonWorldCupKnockRewardView_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/command/DragonWorldCupCommands.h"
#include "game/dragonWorldCup/DragonWorldCupRewardCell.h"
#include "game/utility/StackedRows.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameController.h"
#include "host/PopupBaseView.h"

// Lists the rewards of each round, for the knockout or for the final. create() fixes which of the
// two it is and sends the matching request; both are answered through the same notification, so
// showRewards() picks the record by `playOff_`. That flag must therefore agree with the request
// that was sent.
class DragonWorldCupKnockRewardView : public PopupBaseView {
public:
    static std::shared_ptr<DragonWorldCupKnockRewardView> create(bool playOff);

    void onEnter() override;

    std::shared_ptr<DragonWorldCupKnockRewardView_ui> ui;

private:
    void showRewards();

    bool playOff_ = false;
};

namespace {

const ScreenRows screens{
    {"DragonWorldCupKnockRewardView", creates<&DragonWorldCupKnockRewardView::create>, {false}, Shown::Full}};

// The final has texts of its own for rounds 1 and 2. Its further rounds, and all those of the
// knockout, share one text that takes the number.
std::string titleOf(int round, bool playOff) {
    if (playOff && round == 1) return getLang("140254");
    if (playOff && round == 2) return getLang("140255");
    return getLang("140268", round);
}

}  // namespace

std::shared_ptr<DragonWorldCupKnockRewardView> DragonWorldCupKnockRewardView::create(bool playOff) {
    auto view = std::make_shared<DragonWorldCupKnockRewardView>();
    if (!DragonWorldCupKnockRewardView_ui::create(*view)) return nullptr;
    view->playOff_ = playOff;
    view->ui->m_playoffTitle->setString(getLang(playOff ? "140327" : "5200128"));
    if (playOff) std::make_shared<DragonworldCupPlayOffRewardCmd>()->send({.covers = true});
    else std::make_shared<DragonWorldCupChampionRewardCmd>()->send({.covers = true});
    return view;
}

void DragonWorldCupKnockRewardView::onEnter() {
    setTitleName(getLang("5200016"));
    // Lifts the cover of the request if the player leaves before the answer.
    atExit(GameController::removeWaitInterface);
    CCSafeNotificationCenter::observe(this, kWorldCupRoundRewards, [this] { showRewards(); });
}

void DragonWorldCupKnockRewardView::showRewards() {
    // A copy, so that sorting leaves the manager's record in the order of the server.
    std::vector<WorldCupRoundReward> award =
        playOff_ ? worldCup().getPlayOffRewardData() : worldCup().getChampionRewardData();
    // Puts the latest round of the knockout first: 1, 2, 3 becomes 3, 2, 1, and equal rounds keep
    // their order. The final's rounds stay as the server sent them.
    if (!playOff_) std::ranges::stable_sort(award, std::greater(), &WorldCupRoundReward::round);
    std::vector<NodePtr> prizes;
    for (const WorldCupRoundReward& each : award) {
        if (const NodePtr prize = createWorldCupPrize(titleOf(each.round, playOff_), each.reward))
            prizes.push_back(prize);
    }
    constexpr float kGap = 8;
    stackRows(*ui->m_infoList, prizes, kGap);
}
