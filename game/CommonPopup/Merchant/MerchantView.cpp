// The older stall of the travelling merchant. His goods lie with the host, which also sells them; he asks before gold is
// spent on others when the price is news, or the best offer would be lost.
#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/UpToDate.h"
#include "MerchantView_Lua_ui.h"
#include "game/CommonPopup/Merchant/MerchantCell.h"
#include "game/CommonPopup/Merchant/MerchantHead.h"
#include "game/CommonPopup/Merchant/MerchantStock.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/utility/LoadingMark.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/GuideController.h"
#include "host/KeyValueStore.h"
#include "host/OnItsWay.h"
#include "host/PopupBaseView.h"
#include "host/StoreBuyConfirmDialog.h"
#include "host/TipsView.h"
#include "host/UIComponent.h"

namespace {

/// Why the player is asked before gold is spent on other goods. What was asked is kept on this device.
class RefreshTip {
public:
    enum Kind { None, FirstToday, PriceChanged, BestIsHere };

    static Kind of(int cost, bool isBestHere) {
        if (isBestHere) return BestIsHere;
        if (KeyValueStore::text("merchante.fresh.key") != today()) return FirstToday;
        switch (KeyValueStore::integer("merchante.fresh.show.flag")) {
            case 0: return KeyValueStore::integer("merchante.fresh.cost") == cost ? None : PriceChanged;
            case 1: return cost > MerchantTools::getMerchanteCostTip() ? PriceChanged : None;
            default: return None;
        }
    }

    static void agreed(Kind kind, int cost) {
        const int warnings = KeyValueStore::integer("merchante.fresh.show.flag");
        if (kind == PriceChanged) KeyValueStore::set("merchante.fresh.show.flag", warnings + 1);
        if (kind == FirstToday) {
            KeyValueStore::set("merchante.fresh.key", today());
            KeyValueStore::set("merchante.fresh.show.flag", 0);
        }
        KeyValueStore::set("merchante.fresh.cost", cost);
    }

private:
    static std::string today() { return Value(GlobalDataCtr::getTomorrowTime()).text(); }
};

constexpr char kPurchase[] = "merchant's purchase";
/// Posted by the purchase dialog.
constexpr Notification kStallAgreed{"MerchantCell_Buy_CB"};

class MerchantView : public PopupBaseView {
public:
    static std::shared_ptr<MerchantView> create();

    void onEnter() override;
    void onExit() override { MerchantTools::setMerchante_animation(false); }
    bool onTouchBegan(float, float) override { return true; }
    void onTipClick() { TipsView::show(getLang("104952")); }
    void onRefreshClick();

    std::shared_ptr<MerchantView_Lua_ui> ui;

private:
    void showHead() const;
    void turnRows();
    void refreshList(float pause);
    void ask(const MerchantOffer& offer);
    void buy(const MerchantOffer& offer);
    void endPurchase();

    /// What the list shows.
    std::vector<MerchantOffer> offers_;
    LoadingMark loading_;
};

const ScreenRows screens{{"MerchantView", creates<&MerchantView::create>, {}, Shown::Full}};

MerchantStock& stock() { return MerchantStock::getInstance(); }

std::vector<MerchantOffer> offersOfHost() {
    std::vector<MerchantOffer> offers;
    for (const MerchantToolInfo& record : MerchantTools::toolMerchantInfos()) offers.emplace_back(record);
    return offers;
}

bool isBest(const MerchantOffer& offer) {
    const MerchantOffer best(MerchantTools::merchantBestTool());
    return best.itemId != 0 && best.holdsWhat(offer) && best.color == offer.color;
}

bool isBestHere() {
    const auto offers = offersOfHost();
    return std::any_of(offers.begin(), offers.end(), isBest);
}

std::shared_ptr<MerchantView> MerchantView::create() {
    auto view = std::make_shared<MerchantView>();
    if (!MerchantView_Lua_ui::create(*view, ViewType::Trade)) return nullptr;
    GuideController::triggerWhenDue("3140100");
    return view;
}

void MerchantView::onEnter() {
    setTitleName(getLang("merchant_stall"));
    UIComponent::showPopupView(HudMode::Trade);
    CCSafeNotificationCenter::observe(this, MSG_TOOL_MERCHANTE_LEAVE, [this] { closeSelf(); });
    CCSafeNotificationCenter::observe(this, kMerchantInfo, [this] { refreshList(0); });
    CCSafeNotificationCenter::observe(this, kMerchantRefreshed, [this] { turnRows(); });
    CCSafeNotificationCenter::observe(this, SHOW_CUR_WAITE, [this] { refreshList(0); });
    CCSafeNotificationCenter::observe(this, DEL_CUR_WAITE, [this] { endPurchase(); });
    followEnd(
        this, [] { return MerchantTools::merchantCurrIndex() != 0 && !OnItsWay::has(kPurchase); },
        [this] { endPurchase(); });
    CCSafeNotificationCenter::observe(this, kStallAgreed, [this] {
        if (const auto asked = stock().takeAsked()) buy(*asked);
    });
    stock().forget();
    askUntilKnown(
        this, [] { return stock().isKnown() || stock().isUnpacking(); }, &MerchantStock::ask);
    followDay(this, [this] {
        stock().forget();
        showHead();
    });
    scheduleInScene([this](float) { MerchantHead(*ui).showTime(); }, 1);
    refreshList(0);
}

// --- Other goods

void MerchantView::onRefreshClick() {
    const int cost = stock().refreshCost();
    const auto kind = RefreshTip::of(cost, isBestHere());
    const auto refresh = [kind](int price) {
        if (!stock().isKnown()) return;
        RefreshTip::agreed(kind, price);
        stock().refresh(false);
    };
    if (kind == RefreshTip::None || (kind != RefreshTip::BestIsHere && cost == 0)) {
        if (canPay(cost)) refresh(cost);
        return;
    }
    stock().askToRefresh(this, kind == RefreshTip::BestIsHere ? "104951" : "104939", refresh);
}

void MerchantView::showHead() const { MerchantHead(*ui).show(isBestHere(), CC_CMDITOA); }

/// One row after the other.
void MerchantView::turnRows() {
    constexpr float kPause = 0.15f, kLongest = 2;
    MerchantTools::setMerchante_animation(true);
    scheduleOnce([] { MerchantTools::setMerchante_animation(false); }, kLongest);
    refreshList(kPause);
}

void MerchantView::refreshList(float pause) {
    showHead();
    const std::vector<MerchantOffer> before = std::exchange(offers_, offersOfHost());
    const auto beingBought = static_cast<std::size_t>(std::max(0, MerchantTools::merchantCurrIndex()));
    std::vector<MerchantCell::Row> rows;
    float wait = 0;
    for (std::size_t i = 0; i < offers_.size(); ++i) {
        const bool isOther = i < before.size() && !before[i].isSoldAs(offers_[i]);
        rows.push_back({.offer = offers_[i],
                        .isBest = isBest(offers_[i]),
                        .isBeingBought = i + 1 == beingBought,
                        .turnsAfter = std::make_shared<std::optional<float>>(),
                        .ask = [this](const MerchantOffer& offer) { ask(offer); }});
        if (!isOther) continue;
        *rows.back().turnsAfter = wait;
        wait += pause;
    }
    const bool isWaiting = !stock().isKnown() && rows.empty();
    if (isWaiting) loading_.show(*ui->m_infoList);
    else loading_.hide();
    ui->m_infoList->setVisible(!isWaiting);
    ui->updateTableViewDataSource<MerchantCell>(ui->m_infoList, rows);
    // What comes into view later lies there already.
    for (const MerchantCell::Row& row : rows) row.turnsAfter->reset();
}

// --- A purchase

void MerchantView::ask(const MerchantOffer& offer) {
    if (OnItsWay::has(kPurchase)) OnItsWay::tell();
    else stock().askToBuy(offer, kStallAgreed);
}

/// What the question showed, if it still lies there.
void MerchantView::buy(const MerchantOffer& offer) {
    const auto records = MerchantTools::toolMerchantInfos();
    const auto record = std::find_if(records.begin(), records.end(), [&](const MerchantToolInfo& other) {
        return MerchantOffer(other).isSoldAs(offer) && other.num() > 0;
    });
    if (!stock().isKnown()) return OnItsWay::tell();
    if (record == records.end()) return CCCommonUtilsForLua::flyHint(getLang("merchant_gone"));
    if (!canPay(offer.price, offer.priceType) || !OnItsWay::begin(kPurchase, {DEL_CUR_WAITE}, {})) return;
    MerchantTools::setMerchantCurrIndex(static_cast<int>(record - records.begin()) + 1);
    MerchantTools::buyMerchantTool(*record, [offer] {
        MerchantTools::setMerchantCurrIndex(0);
        offer.tellBought();
        CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK);
    });
}

/// When it was refused, or no answer came, what lies here may be out of date.
void MerchantView::endPurchase() {
    if (MerchantTools::merchantCurrIndex() != 0) {
        MerchantTools::setMerchantCurrIndex(0);
        MerchantStock::ask();
    }
    refreshList(0);
}

}  // namespace
