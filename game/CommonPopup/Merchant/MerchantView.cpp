// The older stall of the travelling merchant. His goods lie with the host, which also sells them; he asks before gold is
// spent on others when the price is news, or the best offer would be lost.
#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "MerchantView_Lua_ui.h"
#include "game/CommonPopup/Merchant/MerchantCell.h"
#include "game/CommonPopup/Merchant/MerchantHead.h"
#include "game/CommonPopup/Merchant/MerchantStock.h"
#include "game/CommonPopup/Merchant/NewMerchantCommand.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/LoadingMark.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonItemDescNode.h"
#include "host/CommonItems.h"
#include "host/DayEnd.h"
#include "host/EquipmentController.h"
#include "host/GuideController.h"
#include "host/KeyValueStore.h"
#include "host/OnItsWay.h"
#include "host/PopupBaseView.h"
#include "host/StoreBuyConfirmDialog.h"
#include "host/TipsView.h"
#include "host/UIComponent.h"

namespace {

MerchantStock& stock() { return MerchantStock::getInstance(); }

std::vector<MerchantOffer> offersOfHost() {
    std::vector<MerchantOffer> offers;
    for (const MerchantToolInfo& record : MerchantTools::toolMerchantInfos()) offers.emplace_back(record);
    return offers;
}

/// Nothing on a day without one.
std::optional<MerchantOffer> bestOfHost() {
    const MerchantToolInfo best = MerchantTools::merchantBestTool();
    return best.itemId() == 0 ? std::nullopt : std::optional(MerchantOffer(best));
}

bool isBest(const MerchantOffer& offer) {
    const auto best = bestOfHost();
    return best && best->holdsWhat(offer) && best->color == offer.color;
}

/// The host counts the best offer by its `num`.
bool isBestIn(const std::vector<MerchantOffer>& offers) {
    const auto best = bestOfHost();
    return best && std::ranges::any_of(offers, [&](const MerchantOffer& offer) {
               return offer.itemId == best->itemId && offer.itemNum == best->num && offer.color == best->color;
           });
}

/// Why the player is asked before gold is spent on other goods.
enum class Warning { None, FirstToday, PriceChanged, BestIsHere };

/// What he agreed to, what he paid last, and how far the warnings have gone are kept on this device.
constexpr char kAgreedOn[] = "merchante.fresh.key", kPaid[] = "merchante.fresh.cost",
               kWarned[] = "merchante.fresh.show.flag";

/// Each look moves the warnings about the price on.
Warning nextWarning() {
    const std::vector<MerchantOffer> offers = offersOfHost();
    if (isBestIn(offers)) return Warning::BestIsHere;
    const std::string agreedOn = KeyValueStore::text(kAgreedOn);
    const double today = GlobalDataCtr::getTomorrowTime();
    if (!agreedOn.empty() && today > tonumber(agreedOn) + 0.1) return Warning::FirstToday;
    const int cost = stock().refreshCost(), warned = KeyValueStore::integer(kWarned);
    const bool isNews = warned == 0   ? KeyValueStore::integer(kPaid) != cost
                        : warned == 1 ? cost > MerchantTools::getMerchanteCostTip()
                                      : false;
    if (warned == 0 || isNews) KeyValueStore::set(kWarned, warned + 1);
    if (isNews) return Warning::PriceChanged;
    return agreedOn.empty() ? Warning::FirstToday : Warning::None;
}

std::string purchaseOf(const MerchantOffer& offer) {
    return "merchant's purchase " + std::to_string(offer.itemId) + " " + std::to_string(offer.itemNum);
}

class MerchantView : public PopupBaseView {
public:
    static std::shared_ptr<MerchantView> create();

    void onEnter() override;
    void onExit() override { loading_.hide(); }
    bool onTouchBegan(float, float) override { return true; }
    void onTouchEnded(float x, float y) override;
    void onTipClick() { TipsView::show(getLang("104952")); }
    void onRefreshClick();

    std::shared_ptr<MerchantView_Lua_ui> ui;

private:
    /// Which rows turn over to show what lies there now.
    enum class Turning { None, Changed, All };
    /// So many rows come to rest before the host hears that they did.
    static constexpr int kTurned = 4;

    void askForGoods();
    void showHead() const;
    void refreshList(Turning turning);
    void ask(const MerchantOffer& offer, Vec2 from, const std::function<void()>& closed);
    static void buy(const MerchantOffer& offer);

    /// What the list shows.
    std::vector<MerchantOffer> offers_;
    /// The first answer has come.
    bool isInit_ = false;
    int rested_ = kTurned;
    StoreBuyConfirmDialog question_;
    LoadingMark loading_;
};

const ScreenRows screens{{"MerchantView", creates<&MerchantView::create>, {}, Shown::Full}};

std::shared_ptr<MerchantView> MerchantView::create() {
    auto view = std::make_shared<MerchantView>();
    if (!MerchantView_Lua_ui::create(*view, ViewType::Trade)) return nullptr;
    GuideController::triggerWhenDue("3140100");
    // Nobody may have heard how the last purchase ended.
    MerchantTools::setMerchantCurrIndex(0);
    // The first row gives way only a little.
    view->ui->m_infoList->scrolled = [list = view->ui->m_infoList] {
        constexpr float kMost = 20;
        const Vec2 offset = list->getContentOffset();
        const float lowest = list->minContainerOffset().y - kMost;
        if (offset.y < lowest) list->setContentOffset({offset.x, lowest});
    };
    return view;
}

void MerchantView::onEnter() {
    setTitleName("");
    stock().keepCost();
    UIComponent::showPopupView(HudMode::Trade);
    CCSafeNotificationCenter::observe(this, MSG_TOOL_MERCHANTE_LEAVE, [this] {
        question_.closeSelf();
        closeSelf();
    });
    CCSafeNotificationCenter::observe(this, kMerchantInfo, [this] {
        isInit_ = true;
        loading_.hide();
        refreshList(Turning::None);
    });
    CCSafeNotificationCenter::observe(this, kMerchantRefreshed, [this] {
        loading_.hide();
        refreshList(Turning::All);
    });
    CCSafeNotificationCenter::observe(this, kMerchantRowRests, [this] {
        if (rested_ < kTurned && ++rested_ == kTurned) MerchantTools::setMerchante_animation(false);
    });
    CCSafeNotificationCenter::observe(this, SHOW_CUR_WAITE, [this] {
        loading_.show(*ui->m_waiteNode);
        refreshList(Turning::None);
    });
    CCSafeNotificationCenter::observe(this, DEL_CUR_WAITE, [this] {
        loading_.hide();
        MerchantTools::setMerchantCurrIndex(0);
        refreshList(Turning::Changed);
    });
    CCSafeNotificationCenter::observe(this, MSG_BUY_CONFIRM_OK, [] { nextWarning(); });
    followDay(this, [this] {
        KeyValueStore::set(kPaid, 0);
        KeyValueStore::set(kWarned, 0);
        question_.closeSelf();
        MerchantTools::setMerchantCurrIndex(0);
        askForGoods();
        showHead();
    });
    scheduleInScene([this](float) { MerchantHead(*ui).showTime(); }, 1);
    if (!isInit_) askForGoods();
    refreshList(Turning::None);
}

void MerchantView::askForGoods() {
    stock().askAnew();
    loading_.show(*ui->m_waiteNode, NewMerchantInfoCmd::kName);
}

// --- Other goods

void MerchantView::onRefreshClick() {
    const Warning warning = nextWarning();
    const auto refresh = [this, warning](int price) {
        if (canPay(price)) {
            KeyValueStore::set(kPaid, price);
            rested_ = 0;
            MerchantTools::setMerchante_animation(true);
            stock().refresh(false);
            loading_.show(*ui->m_waiteNode, NewMerchantRefreshCmd::kName);
        }
        if (warning != Warning::FirstToday) return;
        KeyValueStore::set(kAgreedOn, Value(GlobalDataCtr::getTomorrowTime()).text());
        KeyValueStore::set(kWarned, 0);
    };
    const int cost = stock().refreshCost();
    const bool isBestHere = warning == Warning::BestIsHere;
    if (warning == Warning::None || (!isBestHere && cost == 0)) return refresh(cost);
    askToPay(this, {.text = getLang(isBestHere ? "104951" : "104939"),
                    .button = getLang("104932"),
                    .price = [] { return stock().refreshCost(); },
                    .pay = refresh});
}

void MerchantView::showHead() const {
    const auto best = isInit_ ? bestOfHost() : std::nullopt;
    const bool hasBest = best.has_value();
    MerchantHead(*ui).show(best, CC_CMDITOA, CC_ITOA);
    ui->m_bestNowPrice->setVisible(hasBest && best->price > 0);
    if (hasBest && best->price <= 0) ui->m_NodeBestOriginPrice->setVisible(false);
    ui->m_timeLeftText->setVisible(hasBest);
    if (isInit_ && !hasBest) ui->m_btnRefresh->setTitle("");
}

void MerchantView::onTouchEnded(float x, float y) {
    constexpr int kOnTop = 1000;
    if (!ui->m_itemNode1->isVisible() || !isTouchInside(ui->m_itemNode1, x, y)) return;
    const MerchantOffer best(MerchantTools::merchantBestTool());
    const NodePtr panel = CommonItemDescNode::create();
    if (!panel) return;
    const std::string name = best.name();
    const std::string text = best.isResource() ? name + " x" + CC_ITOA(best.itemNum)
                             : best.type == MerchantOffer::Equipment
                                 ? getLang(host::EquipmentController::getEquipInfoById(best.itemId).getDes())
                                 : LibaoCommonFunc::descriptionOf(best.goods());
    CommonItemDescNode::setItemNameAndContent(panel.get(), name, text);
    panel->setPosition(getContentSize().width / 2, convertToNodeSpace({x, y}).y + panel->getContentSize().height / 2);
    // It stays until the next touch.
    const auto description = TouchLayer::create(getContentSize());
    description->began = [description = description.get()](Vec2) {
        description->removeFromParent();
        return false;
    };
    description->addChild(panel);
    addChild(description, kOnTop);
}

void MerchantView::refreshList(Turning turning) {
    constexpr float kPause = 0.3f;
    showHead();
    const std::vector<MerchantOffer> before =
        std::exchange(offers_, isInit_ ? offersOfHost() : std::vector<MerchantOffer>());
    std::vector<MerchantCell::Row> rows;
    for (std::size_t i = 0; i < offers_.size(); ++i) {
        const bool isOther = i < before.size() && !before[i].isSoldAs(offers_[i]);
        rows.push_back({.offer = offers_[i],
                        .isBest = isBest(offers_[i]),
                        .turnsAfter = std::make_shared<std::optional<float>>(),
                        .ask = [this](const MerchantOffer& offer, Vec2 from, const std::function<void()>& closed) {
                            ask(offer, from, closed);
                        }});
        // One after the other.
        if (turning == Turning::All) *rows.back().turnsAfter = kPause * static_cast<float>(i);
        else if (turning == Turning::Changed && isOther) *rows.back().turnsAfter = 0;
    }
    ui->updateTableViewDataSource<MerchantCell>(ui->m_infoList, rows);
    // What comes into view later lies there already.
    for (const MerchantCell::Row& row : rows) row.turnsAfter->reset();
}

// --- A purchase

void MerchantView::ask(const MerchantOffer& offer, Vec2 from, const std::function<void()>& closed) {
    const auto agreed = tied(this, [offer] { buy(offer); });
    const auto show = [&](const std::string& icon, const std::string& text, int color) {
        question_ = StoreBuyConfirmDialog::showForLua(icon, offer.nameAndCount(), text, offer.price, color, agreed,
                                                      from, offer.priceType);
        if (question_) question_.setCloseCallback(closed);
    };
    if (offer.isResource()) return show(CCCommonUtilsForLua::getResourceIconByType(offer.itemId), "", -1);
    if (offer.type == MerchantOffer::Item) {
        const ToolInfo item = ToolController::getToolInfoByIdForLua(offer.itemId);
        return show(CCCommonUtilsForLua::getIcon(offer.itemId), getLang(item.des()), item.color());
    }
    if (const EquipInfo piece = host::EquipmentController::getEquipInfoById(offer.itemId))
        show(CCCommonUtilsForLua::getIcon(piece.getEquipId()), getLang(piece.getDes()), piece.getColor());
}

/// What the question showed, if it still lies there.
void MerchantView::buy(const MerchantOffer& offer) {
    const auto records = MerchantTools::toolMerchantInfos();
    const auto record = std::find_if(records.begin(), records.end(), [&](const MerchantToolInfo& other) {
        return MerchantOffer(other).isSoldAs(offer);
    });
    if (!stock().isKnown() || record == records.end()) return CCCommonUtilsForLua::flyHint(getLang("merchant_gone"));
    if (!OnItsWay::begin(purchaseOf(offer), {DEL_CUR_WAITE})) return;
    MerchantTools::setMerchantCurrIndex(static_cast<int>(record - records.begin()) + 1);
    MerchantTools::buyMerchantTool(*record, [] {
        MerchantTools::setMerchantCurrIndex(0);
        CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK);
    });
}

}  // namespace
