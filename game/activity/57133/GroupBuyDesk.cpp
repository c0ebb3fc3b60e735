/*
 * Keeps the part of the group-buy that both screens share in step with the server. ask() sends a
 * request on entry, after a payment has succeeded or failed, and when the round has run out. The
 * answer arrives as a notification, and getDataBack() copies it, passes it to the screen through
 * told, and then redraws purchases, packs and clock. Between answers update() moves the clock on
 * and looks for the end of the round. hasInit_ and isPaying_ tie this together: the first stops
 * update() while an answer is awaited, the second keeps the buy buttons asleep during a payment.
 */
#include "game/activity/57133/GroupBuyDesk.h"

#include <utility>

#include "ActivityView_57133_cell_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "engine/UnderFinger.h"
#include "game/controller/ActivityController.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/EventTime.h"
#include "game/utility/TableViewExt.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"

namespace {

std::string textOf(const GroupBuyRecord& purchase) {
    return getLang("151945", purchase.name, numberText(purchase.point));
}

class noteListCell : public TableViewCell {
public:
    // Null when the cell's layout can't be loaded.
    static std::shared_ptr<noteListCell> create(Size size) {
        auto cell = std::make_shared<noteListCell>();
        return ActivityView_57133_cell_ui::create(*cell, ViewType::Titled, size) ? cell : nullptr;
    }
    void refresh(const GroupBuyRecord& purchase) { ui->m_infoTxt->setString(textOf(purchase)); }

    std::shared_ptr<ActivityView_57133_cell_ui> ui;
};

// Climbs from the desk to the nearest PopupBaseView and closes that one alone. Without such a
// parent nothing happens.
void closeScreenOf(const Node& part) {
    for (Node* node = part.getParent(); node; node = node->getParent()) {
        if (auto* screen = dynamic_cast<PopupBaseView*>(node)) return screen->closeSelf();
    }
}

/// As the store sells it, which may differ from what the event tells.
std::string priceOf(const SharePack& pack) {
    // showSlots() writes this price on the button and onClickBuyBtn() computes it again to
    // compare, so both must go through here.
    const GiftPackPtr item = packs().getGoldExchangeItemById(pack.exchangeId);
    return item ? LuaController::getDollarString(item->dollar, item->product_id)
                : LuaController::getDollarString(pack.dollar, pack.product_id);
}

/// Side by side, as one text in the middle.
void joinTexts(Label& first, Label& second) {
    // Each text is shifted by half of the other's width and half the gap, which takes both to be
    // anchored at their centres. In a parent 200 wide, texts of 60 and 40 go to 74 and 136: they
    // cover 44 to 104 and 116 to 156, with 100 in the middle. Both strings must be set before, as
    // their widths are read here.
    constexpr float kGap = 12;
    const float width = first.getContentSize().width, other = second.getContentSize().width;
    const float middle = first.getParent()->getContentSize().width / 2;
    first.setPositionX(middle - (other + kGap) / 2);
    second.setPositionX(middle + (width + kGap) / 2);
}

}  // namespace

std::shared_ptr<GroupBuyDesk> GroupBuyDesk::create(Members members) {
    auto desk = std::make_shared<GroupBuyDesk>();
    desk->members_ = std::move(members);
    // Captions until the server answers: std::exchange gives 1 to the first slot and leaves 5 for
    // the next.
    int shares = 1;
    for (const Slot& slot : desk->members_.slots) {
        slot.caption->setString(getLang("151943", std::exchange(shares, 5)));
        slot.button->setEnabled(false);
    }
    return desk;
}

void GroupBuyDesk::onEnter() {
    // The observers are in place before ask() sends its request, so the answer can't be missed.
    CCSafeNotificationCenter::observe(this, kGroupBuyInfo, [this] { getDataBack(); });
    CCSafeNotificationCenter::observe(this, {PAYMENT_COMMAND_RETURN, MSG_PAY_FAILED}, [this] { ask(); });
    scheduleInScene([this](float) { update(); }, 1);
    ask();
    atExit([] { activityController_57113::getInstance().purge(); });
}

void GroupBuyDesk::ask() {
    // Clearing hasInit_ keeps update() from sending another request at its next tick. Clearing
    // isPaying_ lets the coming answer wake the buttons; until then they stay as they are.
    hasInit_ = isPaying_ = false;
    activityController_57113::initBaseInfo();
}

void GroupBuyDesk::getDataBack() {
    // A copy, so the desk's data changes only here and the list below can read it at any time
    // between answers.
    activityInfo = activityController_57113::getInstance().getActivityInfo();
    if (!activityInfo) return;
    hasInit_ = true;
    if (told) told(*activityInfo);
    showPurchases();
    showSlots();
    showTime();
}

void GroupBuyDesk::setContentShow(bool isDetail) {
    members_.detail->setVisible(isDetail);
    members_.purchases->setVisible(!isDetail);
}

void GroupBuyDesk::showPurchases() {
    const auto& purchases = activityInfo->buyArr;
    members_.latest->setString(purchases.empty() ? getLang("105514") : textOf(purchases.front()));
    // The table is built at the first answer only. Its callbacks read activityInfo when they are
    // called, so later answers need just a reload.
    if (list_) return list_->reloadData();
    constexpr float kRow = 70;
    const float width = members_.list->getContentSize().width;
    TableViewExt::Param param;
    param.direction = Direction::Vertical;
    param.cellSize = Size{width, kRow};
    param.numFunc = [this] { return activityInfo->buyArr.size(); };
    param.cells<noteListCell>([this](noteListCell& cell, int idx) { cell.refresh(activityInfo->buyArr[idx]); },
                              [size = *param.cellSize] { return noteListCell::create(size); });
    list_ = TableViewExt::addTo(*members_.list, std::move(param));
}

// Reaching the limit exactly is allowed: with 18 bought of 25, a pack of 5 gives 23 and passes,
// while with 21 it would give 26 and fail.
bool GroupBuyDesk::isWithinLimit(const SharePack& pack) const {
    return activityInfo->userPoint + pack.exchangePoint <= activityInfo->buyMax;
}

void GroupBuyDesk::showSlots() {
    const auto& packs = activityInfo->exchangeArr;
    for (std::size_t i = 0; i < members_.slots.size(); ++i) {
        const Slot& slot = members_.slots[i];
        slot.node->setVisible(activityInfo->canBuy);
        // Fewer packs than slots: the button sleeps, and the emptied price marks the slot as
        // having shown nothing.
        if (i >= packs.size()) {
            slot.price->setString("");
            slot.button->setEnabled(false);
            continue;
        }
        const SharePack& pack = packs[i];
        const std::string caption = getLang("151943", numberText(pack.exchangePoint));
        const std::string price = priceOf(pack);
        const bool isOther = caption != slot.caption->getString() || price != slot.price->getString();
        // Reports a button whose caption or price changes through an answer, not through the
        // player. A slot with an empty price is left out, as its first filling replaces nothing.
        if (isOther && !slot.price->getString().empty()) underFinger::changedByItself(*slot.button);
        slot.caption->setString(caption);
        slot.price->setString(price);
        joinTexts(*slot.caption, *slot.price);
        slot.button->setEnabled(!isPaying_ && isWithinLimit(pack));
    }
}

void GroupBuyDesk::update() {
    if (!hasInit_) return;
    showTime();
    // A round that is over either ends the event, which closes the screen, or is followed by
    // another, which has to be asked for. If the answer still tells of a finished round, the next
    // tick asks again.
    if (activityInfo->state() != GroupBuyInfo::State::Over) return;
    if (const ActivityObj event = ActivityController::getActObj(kGroupBuy); event && hasEnded(event))
        closeScreenOf(*this);
    else ask();
}

// In the states Over and Waiting the label keeps its last text. While buying is open it counts
// down to cTime, not to the end of the round: with cTime at 5000 and the clock at 4400, 600
// seconds are left.
void GroupBuyDesk::showTime() const {
    switch (activityInfo->state()) {
        case GroupBuyInfo::State::Over:
        case GroupBuyInfo::State::Waiting: return;
        case GroupBuyInfo::State::Settling: return members_.time->setString(getLang("151985"));
        case GroupBuyInfo::State::Buying:
            return members_.time->setString(format_time(activityInfo->cTime - getTimeStamp()) + getLang("151984"));
    }
}

// The checks run from data to price, and payment starts only when they have all passed. A pack
// unknown to the store ends the click silently, although priceOf() can still show the event's own
// price for it.
void GroupBuyDesk::onClickBuyBtn(std::size_t slot) {
    if (!activityInfo || slot >= activityInfo->exchangeArr.size()) return;
    // By value: the next answer brings new packs.
    const SharePack pack = activityInfo->exchangeArr[slot];
    if (activityInfo->state() == GroupBuyInfo::State::Settling) return CCCommonUtilsForLua::flyHint(getLang("151985"));
    if (!isWithinLimit(pack)) return CCCommonUtilsForLua::flyHint(getLang("151971"));
    if (!packs().getGoldExchangeItemById(pack.exchangeId)) return;
    // Nobody pays a price that his button doesn't show.
    if (priceOf(pack) != members_.slots[slot].price->getString()) {
        CCCommonUtilsForLua::flyHint(getLang("changed_meanwhile"));
        // Puts the current price on the button, so that a second click can pass the comparison.
        return showSlots();
    }
    // The answer after the payment wakes them, none that was asked for before.
    isPaying_ = true;
    for (const Slot& each : members_.slots) each.button->setEnabled(false);
    // The outcome comes back through the payment notifications observed in onEnter(), and either
    // one leads to ask().
    LuaController::callPayment(pack.exchangeId);
}
