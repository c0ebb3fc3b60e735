// The travelling merchant, who has other goods every day. While the hot store is open they stand there by their kinds.
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "NewMerchantView_ui.h"
#include "engine/Label.h"
#include "game/CommonPopup/Merchant/MerchantHead.h"
#include "game/CommonPopup/Merchant/NewMerchantCells.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/DayEnd.h"
#include "host/GameController.h"
#include "host/GuideController.h"
#include "host/PopupBaseView.h"
#include "host/TipsView.h"
#include "host/UIComponent.h"

namespace {

// Keeps no goods of its own: each redraw reads merchantStock(), and the requests go out through it
// as well. Notifications bring the redraws, and a call every second moves the clocks.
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
    void update();
    void onCellBuy(const Value& agreed);

    /// When the goods on show are replaced.
    double restock_ = GlobalData::tomorrowTime();
    WaitInterface waiting_;
};

const ScreenRows screens{{"NewMerchantView", creates<&NewMerchantView::create>, {}, Shown::Full}};

std::shared_ptr<NewMerchantView> NewMerchantView::create() {
    auto view = std::make_shared<NewMerchantView>();
    if (!NewMerchantView_ui::create(*view)) return nullptr;
    view->setTitleName(getLang("merchant_menu"));
    GuideController::triggerWhenDue("3140100");
    view->ui->m_sprRefresh->setVisible(false);
    constexpr float kGap = 8;
    const Label& title = *view->ui->m_timeTitleText;
    // The time follows the translated title, whose width differs by language: a title at 100 that
    // is 60 wide puts it at 168.
    view->ui->m_timeLeftText->setPositionX(title.getPositionX() + title.getContentSize().width + kGap);
    // What lay there the last time is not shown.
    merchantStock().purge();
    merchantStock().askAnew();
    return view;
}

void NewMerchantView::onEnter() {
    UIComponent::showPopupView(HudMode::Trade);
    CCSafeNotificationCenter::observe(this, {kMerchantInfo, kMerchantRefreshed, kMerchantBought},
                                      [this] { refreshView(); });
    // Rows and cards post what the player has agreed to buy. The purchase is made only while this
    // view is running.
    CCSafeNotificationCenter::observe(this, {kRowAgreed, kCardAgreed}, [this](const Value& agreed) {
        if (isRunning()) onCellBuy(agreed);
    });
    // MerchantCommand posts this for a refusal too, so the waiting sign can't outlast a failed
    // purchase.
    CCSafeNotificationCenter::observe(this, kMerchantAnswered, [this] { waiting_.remove(); });
    // Covers a player who leaves before the answer has come.
    atExit([this] { waiting_.remove(); });
    scheduleInScene([this](float) { update(); }, 1);
    // create() asked for the goods before this view was listening. An answer that came in between
    // is drawn here; without one the call returns at once.
    refreshView();
}

void NewMerchantView::onRefreshClick() {
    // Nothing is paid before its price is known.
    if (!merchantStock().isKnown()) return merchantStock().askAnew();
    // The stock is told whether the hot store is open at the moment of the click.
    if (canPay(merchantStock().refreshCost())) merchantStock().refresh(merchantStock().isHotStoreOpen());
}

void NewMerchantView::onCellBuy(const Value& agreed) {
    const auto offer = MerchantOffer::agreed(agreed.dictionary());
    // The offer is rebuilt from the notification's dictionary. Both checks come before the waiting
    // sign, so a purchase that is not sent leaves no sign behind.
    if (!offer || !canPay(offer->price, offer->priceType)) return;
    // Before it is sent: a host may answer at once.
    waiting_.show(ui->node_waitInterface);
    merchantStock().buy(*offer);
}

/// The clocks run from the first answer on.
void NewMerchantView::update() {
    if (!merchantStock().isKnown()) return;
    // Once the time is reached, restock_ moves on to the end of the new day, which keeps the next
    // second's call from asking again.
    if (restock_ <= getTimeStamp()) {
        GlobalData::moveResetOn();
        restock_ = GlobalData::endOfDay();
        merchantStock().askAnew();
    }
    MerchantHead(*ui).showTime();
    ui->m_activityTimeLeftText->setVisible(merchantStock().isHotStoreOpen());
    ui->m_activityTimeLeftText->setString(getLang("176014") + format_time(merchantStock().secondsOfHotStore()));
}

/// A purchase of an earlier visit may be answered before the list.
void NewMerchantView::refreshView() {
    if (!merchantStock().isKnown()) return;
    constexpr float kBest = 90;
    const auto& best = merchantStock().best();
    const MerchantHead head(*ui);
    // There may be no best offer. The head is told even so, with an empty count, so that an
    // earlier one doesn't stay on show.
    head.showBest(best, best ? "x" + CC_ITOA(best->itemNum) : "", kBest);
    if (best) best->showTip(*ui->m_picNode1);
    head.showRefresh(merchantStock().refreshCost() > 0 ? CC_CMDITOA(merchantStock().refreshCost()) : "");
    // Sets the clocks right away instead of leaving them stale for up to a second.
    update();
    const bool isHotStore = merchantStock().isHotStore();
    ui->m_originList->setVisible(!isHotStore);
    ui->m_newInfoList->setVisible(isHotStore);
    // Only one of the two lists is visible. The plain one takes the offers as they come and needs
    // no sorting by kind.
    if (!isHotStore) return ui->updateTableViewDataSource<NewMerchantCell>(ui->m_originList, merchantStock().offers());

    constexpr int kKinds = 4;
    std::vector<std::vector<MerchantStock::OfferPtr>> kinds(kKinds);
    for (const auto& offer : merchantStock().offers()) {
        if (offer->kind < 0) continue;
        // Kinds count from one, rows from zero: kind 2 goes to kinds[1]. Kind 0 and those above 4
        // join the last row, so 0 and 7 both land in kinds[3]. Negative kinds were dropped above.
        // The list gets four rows even if some are empty.
        const int kind = offer->kind >= 1 && offer->kind <= kKinds ? offer->kind : kKinds;
        kinds[kind - 1].push_back(offer);
    }
    ui->updateTableViewDataSource<NewMerchantBigCell>(ui->m_newInfoList, kinds);
}

}  // namespace
