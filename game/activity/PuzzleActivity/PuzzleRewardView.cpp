// What a whole painting brings, and the button that claims it, once for each painting.

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "PuzzleRewardCell_ui.h"
#include "PuzzleRewardView_ui.h"
#include "engine/Control.h"
#include "game/command/PuzzleCommands.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/RewardLook.h"
#include "host/CommonNodes.h"
#include "host/ModelLayer.h"
#include "host/PopupBaseView.h"
#include "host/RewardController.h"

namespace {

// Shows the contents of a painting's reward and lets the player claim it while at least one waits.
// Creating the view sends the question, kPuzzleRewards then fills the list and the count, and
// kPuzzleClaimed brings the count that is left after a claim. Both go through showWaiting, which
// keeps rNum_, the button's state and its title in step.
class PuzzleRewardCell : public TableViewCell {
public:
    void refreshCell(const RewardEntry& reward) {
        constexpr int kOfAmounts = 4;
        // A reward without an id is a plain amount, such as a resource, and takes picture and name
        // from its type; one with an id takes both from its item record.
        const bool isAmount = reward.id.empty();
        const RewardLook look = isAmount ? typeLook(reward.type, 0, kOfAmounts) : recordLook(reward);
        look.draw(*ui->m_picNode, {.scale = 0.9F});
        ui->m_name->setString(isAmount ? RewardController::getNameByType(reward.type, 1)
                                       : LibaoCommonFunc::itemName(reward.id));
        ui->m_labItem->setString("x" + reward.count.text());
    }

    std::shared_ptr<PuzzleRewardCell_ui> ui;
};

class PuzzleRewardView : public PopupBaseView {
public:
    static std::shared_ptr<PuzzleRewardView> create() {
        auto view = std::make_shared<PuzzleRewardView>();
        if (!PuzzleRewardView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        lowerModelLayer(*view);
        // Starts with the button disabled, so nothing can be claimed before the server has told
        // the count.
        view->showWaiting(0);
        std::make_shared<GetPuzzleRewardInfoCommand>()->send();
        return view;
    }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, kPuzzleRewards, [this](const Value& reply) {
            ui->setTableViewDataSource<PuzzleRewardCell>(ui->m_itemTableView,
                                                         readRewards(reply.dictionary().array("rewardInfo")));
            showWaiting(reply.dictionary().integer("cnt"));
        });
        // Only the count is read: what a painting brings stays the same, so the list isn't built
        // again.
        CCSafeNotificationCenter::observe(
            this, kPuzzleClaimed, [this](const Value& reply) { showWaiting(reply.dictionary().integer("cnt")); });
    }
    void onClickRwdBtn() {
        // Sends nothing while no reward waits. The count isn't lowered here; that is left to the
        // reply.
        if (rNum_ <= 0) return;
        std::make_shared<GetPuzzleRewardCommand>()->send();
    }

    std::shared_ptr<PuzzleRewardView_ui> ui;

private:
    void showWaiting(int count) {
        rNum_ = count;
        ui->m_useBtn->setEnabled(count > 0);
        // The count joins the title only above zero: 2 gives the text with " x 2" after it, 0 the
        // text alone.
        CCCommonUtilsForLua::setButtonTitle(
            ui->m_useBtn, getLang("105036") + (count > 0 ? " x " + std::to_string(count) : std::string()));
    }

    /// Paintings whose reward waits.
    int rNum_ = 0;
};

const ScreenRows screens{{"PuzzleRewardView", creates<&PuzzleRewardView::create>, {}, Shown::Dialog}};

}  // namespace
