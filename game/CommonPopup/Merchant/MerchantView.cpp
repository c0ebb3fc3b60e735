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
#include "game/CommonPopup/Merchant/MerchantTips.h"
#include "game/CommonPopup/Merchant/ToolMerchantCommands.h"
#include "game/controller/GlobalDataControoller.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonItemDescNode.h"
#include "host/CommonItems.h"
#include "host/DayEnd.h"
#include "host/EquipmentController.h"
#include "host/GameController.h"
#include "host/GuideController.h"
#include "host/KeyValueStore.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/StoreBuyConfirmDialog.h"
#include "host/UIComponent.h"

namespace {

// Read from the host at every call and not kept, so callers see the goods as they are now. The
// copies have no row yet; refreshList() sets their `place`.
std::vector<MerchantOffer> offersOfHost() {
    std::vector<MerchantOffer> offers;
    for (const MerchantToolInfo& record : MerchantTools::toolMerchantInfos()) offers.emplace_back(record);
    return offers;
}

/// The day's best offer; nothing on a day without one.
std::optional<MerchantOffer> bestOfHost() {
    const MerchantToolInfo best = MerchantTools::merchantBestTool();
    // The host reports an item id of 0 when there is no best offer. Turning it into an empty
    // optional lets callers test for that without knowing the id.
    return best.itemId() == 0 ? std::nullopt : std::optional(MerchantOffer(best));
}

// Decides whether a row is marked as the best offer. The colour has to agree as well as the goods,
// and without a best offer no row is marked.
bool isBest(const MerchantOffer& offer) {
    const auto best = bestOfHost();
    return best && best->holdsWhat(offer) && best->color == offer.color;
}

/// The host counts the best offer by its `num`.
bool isBestIn(const std::vector<MerchantOffer>& offers) {
    // An empty list or a day without a best offer gives false, so no question about losing it is
    // asked.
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

/// Each look moves the warnings about the price of other goods on.
Warning nextWarning(int cost) {
    // The best offer outranks the other warnings, and this return leaves the stored counter where
    // it was.
    const std::vector<MerchantOffer> offers = offersOfHost();
    if (isBestIn(offers)) return Warning::BestIsHere;
    const std::string agreedOn = KeyValueStore::text(kAgreedOn);
    const double today = GlobalDataCtr::getTomorrowTime();
    // The agreement is stored as the text of the time at which the day ends. The margin of 0.1
    // absorbs rounding in that text: the same day's value isn't greater than itself plus 0.1, a
    // later day's is.
    if (!agreedOn.empty() && today > tonumber(agreedOn) + 0.1) return Warning::FirstToday;
    const int warned = KeyValueStore::integer(kWarned);
    // At stage 0 any price other than the last paid is news; at stage 1 only one above the host's
    // threshold; after that none is. With nothing paid today a price of 50 differs from 0, so it
    // warns and moves on to stage 1.
    const bool isNews = warned == 0   ? KeyValueStore::integer(kPaid) != cost
                        : warned == 1 ? cost > MerchantTools::getMerchanteCostTip()
                                      : false;
    // Stage 0 is left even without news, stage 1 only with it. The function thus changes stored
    // state, and two calls in a row may answer differently.
    if (warned == 0 || isNews) KeyValueStore::set(kWarned, warned + 1);
    if (isNews) return Warning::PriceChanged;
    return agreedOn.empty() ? Warning::FirstToday : Warning::None;
}

class MerchantView : public PopupBaseView {
public:
    static std::shared_ptr<MerchantView> create();

    void onEnter() override;
    void onExit() override { waiting_.remove(); }
    // Claims every touch, so that its end reaches onTouchEnded().
    bool onTouchBegan(float, float) override { return true; }
    void onTouchEnded(float x, float y) override;
    void onTipClick() { PopupViewController::addPopupTipsView(getLang("104952")); }
    void onRefreshClick();

    std::shared_ptr<MerchantView_Lua_ui> ui;

private:
    /// So many rows come to rest before the host hears that they did.
    static constexpr int kTurned = 4;

    // The command's lifetime is the whole state: once it is destroyed the pointer expires, and no
    // flag needs resetting, whether it was answered or dropped.
    bool isAwaited() const { return !request_.expired(); }
    void getHotItems(bool isPaid = false);
    void refreshTime(const Dictionary& reply, bool isPaid);
    void showBest();
    /// `turnsAfter` tells which rows turn over to show what lies there now, and after how many seconds.
    void refreshList(const std::function<std::optional<float>(int row)>& turnsAfter);
    void ask(const MerchantOffer& offer, Vec2 from, const std::function<void()>& closed);
    void buy(const MerchantOffer& offer);

    /// The first answer has come.
    bool isInit_ = false;
    /// Gold for other goods.
    int refreshCost_ = 0;
    // Rows that have come to rest since the last paid refresh. It starts at kTurned, which means
    // that none are being waited for.
    int rested_ = kTurned;
    /// Lives until its answer: a page that is opened anew asks for itself.
    std::weak_ptr<LuaCommandBase> request_;
    StoreBuyConfirmDialog question_;
    WaitInterface waiting_;
};

// Ties the name to create(), which nothing else here calls.
const ScreenRows screens{{"MerchantView", creates<&MerchantView::create>, {}, Shown::Full}};

std::shared_ptr<MerchantView> MerchantView::create() {
    auto view = std::make_shared<MerchantView>();
    // Without its layout the view is of no use, so the caller gets null.
    if (!MerchantView_Lua_ui::create(*view, ViewType::Trade)) return nullptr;
    view->setTitleName("");
    view->ui->m_sprRefresh->setVisible(false);
    GuideController::triggerWhenDue("3140100");
    // The first row gives way only a little.
    view->ui->m_infoList->scrolled = [list = view->ui->m_infoList] {
        // With a lowest offset of -300 the list may be pulled to -320 and is set back there beyond
        // that. The strict comparison below matters: an offset exactly at the limit doesn't move
        // the list again, should setting it call this function once more.
        constexpr float kMost = 20;
        const Vec2 offset = list->getContentOffset();
        const float lowest = list->minContainerOffset().y - kMost;
        if (offset.y < lowest) list->setContentOffset({offset.x, lowest});
    };
    return view;
}

void MerchantView::onEnter() {
    UIComponent::showPopupView(HudMode::Trade);
    // The purchase question is a dialog of its own, so it is closed explicitly before the view.
    CCSafeNotificationCenter::observe(this, MSG_TOOL_MERCHANTE_LEAVE, [this] {
        question_.closeSelf();
        closeSelf();
    });
    CCSafeNotificationCenter::observe(this, kMerchantRowRests, [this] {
        // The fourth row to rest after a paid refresh switches the host's animation flag off.
        // Later rests, such as that of the single row turned after a purchase, find rested_ at
        // kTurned and change nothing.
        if (rested_ < kTurned && ++rested_ == kTurned) MerchantTools::setMerchante_animation(false);
    });
    CCSafeNotificationCenter::observe(this, SHOW_CUR_WAITE, [this] { waiting_.show(ui->m_waiteNode); });
    CCSafeNotificationCenter::observe(this, DEL_CUR_WAITE, [this] { waiting_.remove(); });
    // The answer is dropped on purpose: the call is made for its effect of moving the stored
    // warning stage on.
    CCSafeNotificationCenter::observe(this, MSG_BUY_CONFIRM_OK, [this] { nextWarning(refreshCost_); });
    // Nobody may have heard how the last purchase ended.
    MerchantTools::setMerchantCurrIndex(0);
    GlobalData::moveResetOn();
    followDay(this, [this] {
        GlobalData::moveResetOn();
        // With the paid price and the stage back at 0, any price but 0 is news again. The stored
        // agreement can stay, since nextWarning() sees by its time that it belongs to an earlier
        // day.
        KeyValueStore::set(kPaid, 0);
        KeyValueStore::set(kWarned, 0);
        // The question may still show one of yesterday's goods.
        question_.closeSelf();
        MerchantTools::setMerchantCurrIndex(0);
        getHotItems();
    });
    // The time is redrawn once a second, but not before the first answer has filled the head.
    scheduleInScene(
        [this](float) {
            if (isInit_) MerchantHead(*ui).showTime();
        },
        1);
    // A view that enters the scene again keeps the goods it already has.
    if (!isInit_) getHotItems();
}

void MerchantView::getHotItems(bool isPaid) {
    // One request at a time. This check stands before the paid branch, so a second press neither
    // restarts the row count nor records a payment.
    if (isAwaited()) return;
    const auto taken = tied(this, [this, isPaid](const Dictionary& reply) { refreshTime(reply, isPaid); });
    std::shared_ptr<LuaCommandBase> request;
    if (isPaid) {
        // The count and the host's flag are set before the request goes out, so that the rows
        // turned by its answer are counted from zero.
        rested_ = 0;
        MerchantTools::setMerchante_animation(true);
        // nextWarning() later compares the new price with this one, so it has to be stored before
        // the reply overwrites refreshCost_.
        KeyValueStore::set(kPaid, refreshCost_);
        request = std::make_shared<ToolMerchantRefreshCommand>(taken);
    } else {
        request = std::make_shared<ToolMerchantGetCommand>(taken);
    }
    // The member must not own the command: isAwaited() would then stay true after the answer and
    // block every later request.
    request_ = request;
    request->send({.sign = ui->m_waiteNode});
}

void MerchantView::refreshTime(const Dictionary& reply, bool isPaid) {
    // Seconds between one row and the next after a paid refresh: rows 0, 1 and 2 turn after 0, 0.3
    // and 0.6. After an unpaid one no row gets a delay, and none turns.
    constexpr float kPause = 0.3f;
    isInit_ = true;
    // A reply without a price leaves the old one and its label as they are. A negative price
    // counts as 0, and at 0 the label is empty.
    if (reply.has("goldCost")) {
        refreshCost_ = std::max(0, reply.integer("goldCost"));
        MerchantHead(*ui).showRefresh(refreshCost_ > 0 ? CC_ITOA(refreshCost_) : "");
    }
    MerchantHead(*ui).showTime();
    showBest();
    // After a paid refresh the rows turn up one after the other.
    refreshList([isPaid](int row) { return isPaid ? std::optional(kPause * static_cast<float>(row)) : std::nullopt; });
}

void MerchantView::onRefreshClick() {
    // Asked once and kept for the whole press, since another call could move the stage on and give
    // a different answer.
    const Warning warning = nextWarning(refreshCost_);
    if (isAwaited()) return;
    // Nothing is paid before its price is known.
    if (!isInit_) return getHotItems();
    const auto refresh = [this, warning](int price) {
        if (canPay(price)) getHotItems(true);
        // Only the day's first question leaves a record: the day's time, which nextWarning()
        // compares with later. The stage goes back to 0, so that the next look compares the price
        // with the one last paid.
        if (warning != Warning::FirstToday) return;
        KeyValueStore::set(kAgreedOn, Value(GlobalDataCtr::getTomorrowTime()).text());
        KeyValueStore::set(kWarned, 0);
    };
    const bool isBestHere = warning == Warning::BestIsHere;
    // Free goods need no question, even when the price has changed. The best offer is the
    // exception: it would be lost at a price of 0 too, so the player is asked.
    if (warning == Warning::None || (!isBestHere && refreshCost_ == 0)) return refresh(refreshCost_);
    // The price is passed as a function, so that it yields the cost at the time it is called and
    // not that of this press.
    askToPay(this, {.text = getLang(isBestHere ? "104951" : "104939"),
                    .button = getLang("104932"),
                    .price = [this] { return refreshCost_; },
                    .pay = refresh});
}

void MerchantView::showBest() {
    constexpr float kSize = 95;
    const auto best = bestOfHost();
    MerchantHead(*ui).showBest(best, best ? " x" + CC_CMDITOA(best->itemNum) : "", kSize);
    ui->m_timeLeftText->setVisible(best.has_value());
    // This runs after every answer, so the previous tips, with their timer, are taken out before
    // new ones are added.
    ui->m_tipsNode->removeAllChildren();
    if (!best) {
        ui->m_btnRefresh->setTitle("");
        ui->m_tipsNode->addChild(MerchantTips::create(ui->m_tipsNode->getContentSize()));
        return;
    }
    frameCurrency(*ui->m_bestItemIconNode, best->priceType);
    // At a price of 0 both the current and the original price are hidden. Otherwise the original
    // one stays as MerchantHead left it.
    ui->m_bestNowPrice->setVisible(best->price > 0);
    if (best->price <= 0) ui->m_NodeBestOriginPrice->setVisible(false);
}

void MerchantView::onTouchEnded(float x, float y) {
    constexpr int kOnTop = 1000;
    if (!ui->m_itemNode1->isVisible() || !isTouchInside(ui->m_itemNode1, x, y)) return;
    const MerchantOffer best(MerchantTools::merchantBestTool());
    const NodePtr panel = CommonItemDescNode::create();
    if (!panel) return;
    const std::string name = best.name();
    // A resource has its name and amount as text, other goods their own description.
    const std::string text = best.isResource() ? name + " x" + CC_ITOA(best.itemNum) : best.description();
    CommonItemDescNode::setItemNameAndContent(panel.get(), name, text);
    panel->setPosition(getContentSize().width / 2, convertToNodeSpace({x, y}).y + panel->getContentSize().height / 2);
    // The description stays until the next touch.
    const auto description = TouchLayer::create(getContentSize());
    // The layer is as large as the view and removes itself at the first touch. It may be destroyed
    // by that, so nothing may use it afterwards. The captured pointer is plain because a shared
    // one, held by the layer's own callback, would keep the layer alive forever.
    description->began = [description = description.get()](Vec2) {
        description->removeFromParent();
        return false;
    };
    description->addChild(panel);
    addChild(description, kOnTop);
}

void MerchantView::refreshList(const std::function<std::optional<float>(int row)>& turnsAfter) {
    std::vector<MerchantCell::Row> rows;
    for (MerchantOffer& offer : offersOfHost()) {
        const int row = static_cast<int>(rows.size());
        // The row number travels with the offer through question and purchase; buy() needs it to
        // turn the right row.
        offer.place = rows.size();
        // The delay sits behind a shared pointer, so that the copies of a row handed to the table
        // see it being cleared.
        rows.push_back({.offer = offer,
                        .isBest = isBest(offer),
                        .turnsAfter = std::make_shared<std::optional<float>>(turnsAfter(row)),
                        .ask = [this](const MerchantOffer& asked, Vec2 from, const std::function<void()>& closed) {
                            ask(asked, from, closed);
                        }});
    }
    // The rows have to reach the table before the loop below clears their delays; in the other
    // order none would turn.
    ui->updateTableViewDataSource<MerchantCell>(ui->m_infoList, rows);
    // What comes into view later lies there already.
    for (const MerchantCell::Row& row : rows) row.turnsAfter->reset();
}

void MerchantView::ask(const MerchantOffer& offer, Vec2 from, const std::function<void()>& closed) {
    // The host may leave the question open until the answer.
    const auto agreed = tied(this, [this, offer, isAgreed = false]() mutable {
        // std::exchange returns the former value, so the first call buys and any further one does
        // nothing. The offer is captured by value because the caller's may be gone by then.
        if (!std::exchange(isAgreed, true)) buy(offer);
    });
    const auto show = [&](const std::string& icon, const std::string& text, int color) {
        // Kept in the member so that the merchant's leaving or a new day can close it.
        question_ = StoreBuyConfirmDialog::showForLua(icon, offer.nameAndCount(), text, offer.price, color, agreed,
                                                      from, offer.priceType);
        if (question_) question_.setCloseCallback(closed);
    };
    // A resource is shown without a description, and -1 is passed in place of a colour.
    if (offer.isResource()) return show(CCCommonUtilsForLua::getResourceIconByType(offer.itemId), "", -1);
    if (offer.type == MerchantOffer::Item) {
        const ToolInfo item = ToolController::getToolInfoByIdForLua(offer.itemId);
        return show(CCCommonUtilsForLua::getIcon(offer.itemId), getLang(item.des()), item.color());
    }
    // What is neither a resource nor an item is looked up as equipment. An id unknown there opens
    // no question.
    if (const EquipInfo piece = host::EquipmentController::getEquipInfoById(offer.itemId))
        show(CCCommonUtilsForLua::getIcon(piece.getEquipId()), getLang(piece.getDes()), piece.getColor());
}

/// What the question showed: the server decides whether it still lies there.
void MerchantView::buy(const MerchantOffer& offer) {
    const int row = static_cast<int>(offer.place);
    const std::function<void()> turn = tied(this, [this, row] {
        // The list is read anew from the host, but just the bought row turns, without delay.
        refreshList([row](int other) { return other == row ? std::optional(0.0f) : std::nullopt; });
    });
    // The host counts rows from 1 here, as 0 stands for no purchase under way: row 0 is sent as 1.
    MerchantTools::setMerchantCurrIndex(row + 1);
    // The callback captures `turn` but not the view, so the index is cleared and the notification
    // posted whether or not the view is still there. The notification also moves this view's price
    // warnings on, through the observer set in onEnter().
    MerchantTools::buyMerchantTool(offer.itemId, offer.itemNum, offer.price, offer.priceType, [turn] {
        MerchantTools::setMerchantCurrIndex(0);
        CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK);
        turn();
    });
}

}  // namespace
