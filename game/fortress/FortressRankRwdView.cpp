// What the places of the expedition's present stage win, and where the player stands.
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "FortressRankRwdView_ui.h"
#include "engine/Label.h"
#include "game/fortress/FortressController.h"
#include "game/fortress/FortressNotifications.h"
#include "game/utility/RankRewardWidget.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"

namespace {

FortressController& expedition() { return FortressController::getInstance(); }

class FortressRankRwdView : public PopupBaseView {
public:
    /// Nothing for a stage that configuration doesn't know.
    static std::shared_ptr<FortressRankRwdView> create();
    void onEnter() override;
    void onClickHistoryBtn() { openFull("FortressHistoryView"); }

    std::shared_ptr<FortressRankRwdView_ui> ui;

private:
    void refresh();
    void showBands();
};

const ScreenRows screens{{"FortressRankRwdView", creates<&FortressRankRwdView::create>, {}, Shown::Full}};

std::shared_ptr<FortressRankRwdView> FortressRankRwdView::create() {
    auto view = std::make_shared<FortressRankRwdView>();
    if (!expedition().getCurStageData() || !FortressRankRwdView_ui::create(*view)) return nullptr;
    return view;
}

/// Rewards, a new place and the next stage may arrive while the list is open.
void FortressRankRwdView::onEnter() {
    setTitleName(getLang("140041"));
    refresh();
    if (const FortressStageData* stage = expedition().getCurStageData()) stage->checkAndRequestRewardData();
    CCSafeNotificationCenter::observe(this, kFortressPoints, [this] { refresh(); });
    CCSafeNotificationCenter::observe(this, MSG_GET_REWARD_DETAIL_BACK, [this] { showBands(); });
}

void FortressRankRwdView::refresh() {
    constexpr float kGap = 5;
    ui->m_info2Label->setString(getLang("108104", ""));
    const int rank = expedition().getMyCurRank();
    ui->m_info3Label->setString(rank > 0 ? CC_CMDITOA(rank) : "5,000+");
    ui->m_info3Label->setPositionX(ui->m_info2Label->getPosition().x + ui->m_info2Label->getContentSize().width + kGap);
    showBands();
}

void FortressRankRwdView::showBands() {
    const FortressStageData* stage = expedition().getCurStageData();
    if (!stage) return;
    ui->m_titleTxt->setString(stage->getName());
    std::vector<RankRewardWidgetData> bands;
    for (const FortressStageRankRwdData& band : stage->getRankRewardArr()) {
        if (!band.getBottomRank()) continue;
        bands.emplace_back(*band.getBottomRank(), band.getTopRank() ? Value(*band.getTopRank()) : Value(),
                           band.getRwdData());
    }
    ui->m_listNode->removeAllChildren();
    if (const auto list = RankRewardWidget::create(ui->m_listNode->getContentSize(), bands))
        ui->m_listNode->addChild(list);
}

}  // namespace
