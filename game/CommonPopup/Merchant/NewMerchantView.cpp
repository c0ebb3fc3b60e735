// The travelling merchant, who has other goods every day. While the hot store is open they stand there by their kinds.
#include <algorithm>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/SendAbout.h"
#include "CommonLib/UpToDate.h"
#include "NewMerchantView_ui.h"
#include "engine/Label.h"
#include "game/CommonPopup/Merchant/MerchantHead.h"
#include "game/CommonPopup/Merchant/NewMerchantCells.h"
#include "game/utility/LoadingMark.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GuideController.h"
#include "host/PopupBaseView.h"
#include "host/TipsView.h"
#include "host/UIComponent.h"

namespace {

class NewMerchantView : public PopupBaseView {
public:
    static std::shared_ptr<NewMerchantView> create();

    void onEnter() override;
    bool onTouchBegan(float, float) override { return true; }
    void onTipClick() { TipsView::show(getLang("176020")); }
    void onRefreshClick();

    std::shared_ptr<NewMerchantView_ui> ui;

private:
    void refreshView();
    void showTimes();

    bool isHotStore_ = false;
    LoadingMark loading_;
};

const ScreenRows screens{{"NewMerchantView", creates<&NewMerchantView::create>, {}, Shown::Full}};

MerchantStock& stock() { return MerchantStock::getInstance(); }

std::shared_ptr<NewMerchantView> NewMerchantView::create() {
    auto view = std::make_shared<NewMerchantView>();
    if (!NewMerchantView_ui::create(*view)) return nullptr;
    GuideController::triggerWhenDue("3140100");
    return view;
}

void NewMerchantView::onEnter() {
    setTitleName(getLang("merchant_title"));
    UIComponent::showPopupView(HudMode::Trade);
    CCSafeNotificationCenter::observe(this, {kMerchantInfo, kMerchantRefreshed, kMerchantBought},
                                      [this] { refreshView(); });
    CCSafeNotificationCenter::observe(this, {kRowAgreed, kCardAgreed}, [] { stock().buyAsked(); });
    stock().forget();
    askUntilKnown(
        this, [] { return stock().isKnown() || stock().isUnpacking(); }, &MerchantStock::ask);
    const auto askAnew = [this] {
        stock().forget();
        refreshView();
    };
    CCSafeNotificationCenter::observe(this, kAnswerLost, askAnew);
    followDay(this, askAnew);
    followEnd(
        this, [this] { return isHotStore_ && !stock().isHotStoreOpen(); }, askAnew);
    scheduleInScene([this](float) { showTimes(); }, 1);
    refreshView();
}

void NewMerchantView::onRefreshClick() {
    if (canPay(stock().refreshCost())) stock().refresh(stock().isHotStoreOpen());
}

void NewMerchantView::showTimes() {
    MerchantHead(*ui).showTime();
    ui->m_activityTimeLeftText->setVisible(stock().isHotStoreOpen());
    ui->m_activityTimeLeftText->setString(getLang("176014", format_time(stock().secondsOfHotStore())));
}

void NewMerchantView::refreshView() {
    const auto& best = stock().best();
    const auto isBest = [&](const MerchantStock::OfferPtr& offer) { return best && best->holdsWhat(*offer); };
    MerchantHead(*ui).show(std::ranges::any_of(stock().offers(), isBest), CC_ITOA);
    showTimes();
    isHotStore_ = stock().isHotStoreOpen();
    const bool isWaiting = !stock().isKnown() && stock().offers().empty();
    if (isWaiting) loading_.show(*ui->m_originList);
    else loading_.hide();
    ui->m_originList->setVisible(!isHotStore_ && !isWaiting);
    ui->m_newInfoList->setVisible(isHotStore_);
    if (!isHotStore_) return ui->updateTableViewDataSource<NewMerchantCell>(ui->m_originList, stock().offers());

    constexpr int kKinds = 4;
    std::vector<std::vector<MerchantStock::OfferPtr>> kinds(kKinds);
    for (const auto& offer : stock().offers()) {
        // What has no kind, or an unknown one, stands among the others.
        const int kind = offer->kind >= 1 && offer->kind <= kKinds ? offer->kind : kKinds;
        kinds[static_cast<std::size_t>(kind - 1)].push_back(offer);
    }
    ui->updateTableViewDataSource<NewMerchantBigCell>(ui->m_newInfoList, kinds);
}

}  // namespace
