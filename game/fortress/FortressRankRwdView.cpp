// What the places of the expedition's present stage win, and where the player stands.
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "FortressRankRwdView_ui.h"
#include "game/fortress/FortressParts.h"
#include "game/utility/RankRewardWidget.h"
#include "host/PopupBaseView.h"

namespace {

class FortressRankRwdView : public PopupBaseView {
public:
    /// Nothing for a stage that configuration doesn't know.
    static std::shared_ptr<FortressRankRwdView> create();
    void onEnter() override;
    void onClickHistoryBtn() { openFull("FortressHistoryView"); }

    std::shared_ptr<FortressRankRwdView_ui> ui;

private:
    void showBands(const FortressStageData& stage);
    void showPlace();
};

const ScreenRows screens{{"FortressRankRwdView", creates<&FortressRankRwdView::create>, {}, Shown::Full}};

// The stage is looked up before the layout is built, so an unknown one costs nothing more. Both
// parts are filled once, here; onEnter only sets titles.
std::shared_ptr<FortressRankRwdView> FortressRankRwdView::create() {
    auto view = std::make_shared<FortressRankRwdView>();
    const FortressStageData* stage = expedition().getCurStageData();
    if (!stage || !FortressRankRwdView_ui::create(*view)) return nullptr;
    fortressParts::coverGround(*view->ui);
    view->showBands(*stage);
    view->showPlace();
    return view;
}

void FortressRankRwdView::onEnter() {
    setTitleName(getLang("140041"));
    ui->m_titleTxt->setString(getLang("140041"));
}

void FortressRankRwdView::showPlace() {
    constexpr float kGap = 5;
    const int rank = expedition().getMyCurRank();
    ui->m_info2Label->setString(getLang("108104", ""));
    // A rank of 0 or less means that no place is known, and the text for places beyond the list
    // stands in for it.
    ui->m_info3Label->setString(rank > 0 ? CC_CMDITOA(rank) : "5,000+");
    // Puts the place right behind its caption. The caption's width depends on its text, so this
    // must follow setString.
    ui->m_info3Label->setPositionX(ui->m_info2Label->getPosition().x + ui->m_info2Label->getContentSize().width + kGap);
}

void FortressRankRwdView::showBands(const FortressStageData& stage) {
    std::vector<RankRewardWidgetData> bands;
    for (const FortressStageRankRwdData& band : stage.getRankRewardArr()) {
        // A band without a first place can't be shown, and reading its empty value below would be
        // undefined.
        if (!band.getBottomRank()) continue;
        // A band without an end passes an empty value as its last place, so "6-;REWARD" arrives as
        // 6 and nothing.
        bands.emplace_back(*band.getBottomRank(), band.getTopRank() ? Value(*band.getTopRank()) : Value(),
                           band.getRwdData());
    }
    if (const auto list = RankRewardWidget::create(ui->m_listNode->getContentSize(), bands))
        ui->m_listNode->addChild(list);
}

}  // namespace
