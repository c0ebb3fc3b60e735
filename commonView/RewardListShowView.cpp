// Lists what a reward holds.
#include <functional>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "NewbeeCastlePopupCell_ui.h"
#include "RewardListShowView_ui.h"
#include "commonView/RewardListRateView.h"
#include "engine/ScrollView.h"
#include "game/utility/FitPanel.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardEntry.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"
#include "host/RewardData.h"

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

namespace {

class RewardListShowCell : public TableViewCell {
public:
    void refreshCell(const RewardEntry& reward) {
        LibaoCommonFunc::createRewardItemTouchNode(
            reward,
            {.iconNode = ui->m_iconNode, .iconSize = 60, .nameLabel = ui->m_nameLabel, .numLabel = ui->m_numLabel});
    }
    std::shared_ptr<NewbeeCastlePopupCell_ui> ui;
};

const ScreenRows screens{
    {"RewardListShowView",
     [](const Args& args) {
         const Dictionary data = args.dictionary(0);
         // A caller that opens this screen by name can pass what the button does.
         std::function<void()> callBack = args.function<>();
         if (data.has("callBack")) callBack = [done = data["callBack"]] { done(); };
         return RewardListShowView::create({data.text("rewardId"), rewardsOf(data["reward"]), data.text("titleName"),
                                            data.text("btnName"), data.integer("showtype"), callBack});
     },
     {Dictionary{{"reward", "7001"}, {"showtype", 1}}}},
};

}  // namespace

std::shared_ptr<RewardListShowView> RewardListShowView::create(Param param) {
    auto view = std::make_shared<RewardListShowView>();
    if (!RewardListShowView_ui::create(*view)) return nullptr;
    view->param_ = std::move(param);
    view->watchOutside(view->ui->m_sprBG);
    view->showList();
    return view;
}

void RewardListShowView::showList() {
    ui->m_infoBtn->setVisible(param_.showtype == 1);
    CCCommonUtilsForLua::setButtonTitle(ui->m_btnOk, param_.btnName.empty() ? getLang("101274") : param_.btnName);
    ui->m_titleLabel->setString(param_.titleName.empty() ? getLang("105114") : param_.titleName);
    ui->setTableViewDataSource<RewardListShowCell>(ui->m_pTableView1, param_.reward);
    fitPanel(*ui->m_titleLabel->getParent(), *ui->m_pTableView1);
}

void RewardListShowView::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_GET_REWARD_DETAIL_BACK, [this] { refreshData(); });
    // They may have arrived before.
    if (param_.reward.empty()) refreshData();
}

void RewardListShowView::refreshData() {
    if (param_.rewardId.empty()) return;
    param_.reward = readRewards(GlobalData::getCachedRewardData(param_.rewardId));
    showList();
}

void RewardListShowView::onOkBtnClick() {
    if (param_.callBack) param_.callBack();
    closeSelf();
}

void RewardListShowView::onInfoBtnClick() {
    if (!param_.reward.empty()) PopupViewController::addPopupView(RewardListRateView::create(param_.reward));
}
