// What one of the king's gifts holds.
#include <memory>
#include <string>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "KingOfAllServerGiftBagCell_ui.h"
#include "KingOfAllServerGiftBagView_ui.h"
#include "engine/Label.h"
#include "game/crossThrone/ThroneDialog.h"
#include "game/utility/RewardLook.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"
#include "host/RewardData.h"

// Draws one reward: picture and name come from its look, the amount from the entry itself.
class CrossThroneGiftDetailCell : public TableViewCell {
public:
    void refreshCell(const RewardEntry& reward) {
        const RewardLook look = prizeLook(reward);
        look.draw(*ui->m_iconNode, {.picture = 50, .ground = 60});
        ui->m_nameLabel->setString(look.name);
        ui->m_numLabel->setString(reward.amountText());
    }

    std::shared_ptr<KingOfAllServerGiftBagCell_ui> ui;
};

// Shows contents that may arrive late. create() asks for them when none are cached, onEnter()
// draws what is there, and a later notification for the same reward draws the list again.
class CrossThroneGiftDetailView : public ThroneDialog {
public:
    static std::shared_ptr<CrossThroneGiftDetailView> create(const std::string& rewardId, const std::string& nameId);

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, MSG_GET_REWARD_DETAIL_BACK, [this](const Value& arrived) {
            // The notification is shared by all rewards and carries the id of the one that
            // arrived. Answers for other ids must not redraw this list.
            if (arrived.text() == rewardId_) showRewards();
        });
        // Also draws without waiting for a notification: cached contents bring none, and an answer
        // that came before the observer was registered would otherwise go unnoticed.
        showRewards();
    }
    void onOkButtonClick() { closeSelf(); }

    std::shared_ptr<KingOfAllServerGiftBagView_ui> ui;

private:
    // Looks the rewards up by id each time, so it can run again whenever new contents arrive.
    void showRewards() { ui->setTableViewDataSource<CrossThroneGiftDetailCell>(ui->m_listNode, rewardsOf(rewardId_)); }

    std::string rewardId_;
};

namespace {

const ScreenRows screens{
    {"CrossThroneGiftDetailView", creates<&CrossThroneGiftDetailView::create>, {"57193001", "throne_gift_1"}}};

}  // namespace

std::shared_ptr<CrossThroneGiftDetailView> CrossThroneGiftDetailView::create(const std::string& rewardId,
                                                                             const std::string& nameId) {
    auto view = std::make_shared<CrossThroneGiftDetailView>();
    if (!KingOfAllServerGiftBagView_ui::create(*view)) return nullptr;
    // Must be set before the view enters the scene, because onEnter() compares and draws by this
    // id.
    view->rewardId_ = rewardId;
    view->ui->m_titleLabel->setString(getLang(nameId));
    CCCommonUtilsForLua::setButtonTitle(view->ui->m_okButton, getLang("confirm"));
    view->standOver(view->ui->m_touchNode);
    // Contents that are already cached aren't asked for again.
    if (GlobalData::getCachedRewardData(rewardId).empty()) GlobalData::checkAndRequestRewardData(rewardId);
    return view;
}
