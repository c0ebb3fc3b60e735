/*
 * Draws a row for a monthly card and turns presses into collecting, buying or opening a view with
 * more. refresh stores the group and fills what depends on the offer, then update fills what
 * depends on the card's state and the clock, and repeats while the row is in the scene. Rows and
 * handlers read the last entry of the group, so refresh must have given a group that isn't empty
 * before the row enters the scene or is pressed.
 */
#include "game/LiBao/MonthCard/MonthCardCell.h"

#include <cmath>

#include "CommonLib/Analytics.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/LiBao/MonthCard/MonthCardController.h"
#include "game/LiBao/MonthCard/MonthCardLook.h"
#include "game/controller/LiBaoController.h"
#include "host/CCLoadSprite.h"
#include "host/GameClock.h"
#include "host/LuaController.h"

std::shared_ptr<MonthCardCell> MonthCardCell::create(Form form) {
    auto cell = std::make_shared<MonthCardCell>();
    if (form == Form::Center) {
        for (const int sheets : {305, 6}) CCLoadSprite::doResourceByCommonIndex(sheets, true);
    }
    if (!MonthCardBuyCell_new_ui::create(*cell)) return nullptr;
    cell->form_ = form;
    Node* card = cell->ui->m_cardNode;
    // Centres the card in the taller row: (330 - 252) / 2 moves it up by 39.
    if (form != Form::Center) card->setPositionY(card->getPositionY() + (kOwnRow.height - kSize.height) / 2);
    // A second press on a button that waits is none on the row.
    const auto guard = TouchLayer::create(cell->ui->m_btnReward->getContentSize());
    // Plain pointers do here, as the guard is a child of the card. Holding itself by a shared
    // pointer would keep it alive forever.
    guard->began = [area = guard.get(), row = cell.get()](Vec2 at) {
        return MonthCardController::isClaiming(row->shown().monthData->mItemId) && area->isPointInside(at);
    };
    guard->setPosition(cell->ui->m_btnReward->getBoundingBox().origin());
    // Order -1 puts it behind the card's children of order 0 and above.
    card->addChild(guard, -1);
    return cell;
}

void MonthCardCell::onEnter() {
    scheduleInScene([this](float) { update(); }, 1);
    // Fills the row at once, as the first timed call comes only after the interval.
    update();
}

void MonthCardCell::refresh(MonthCardGroup group) {
    group_ = std::move(group);
    const GiftPack& pack = *shown().goldItem;
    ui->m_lblTitle1->setString(getLang(pack.name));
    ui->m_desTxt->setString(pack.m_slogan.empty() ? std::string() : getLang(pack.m_slogan));
    if (form_ != Form::Grouped) ui->m_pTLabel->setString(getLang("Total"));
    monthCardLook::showDailyGift(shown(), *ui->m_ItemIcon, *ui->m_goldLabel);
    monthCardLook::showBackground(*ui->m_monthCardBg, pack, "newMonthCardBg2_",
                                  isGrouped() ? pack.popup_image : pack.id);
    update();
}

void MonthCardCell::update() {
    const MonthCardInfo& card = *shown().monthData;
    const bool pays = card.canReward();
    ui->m_sprRemainNode->setVisible(pays);
    ui->m_btnReward->setVisible(pays);
    ui->m_btnBuy->setVisible(!pays);
    // Nothing to collect, so the row sells: a price for one card, or a general text when one row
    // stands for several tiers and no single price fits.
    if (!pays) {
        const GiftPack& pack = *shown().goldItem;
        ui->m_lblTime->setString(hasTiers() && isGrouped()
                                     ? getLang("108591")
                                     : getLang("101245", LuaController::getDollarString(pack.dollar, pack.product_id)));
        ui->timeSign->setVisible(false);
        return;
    }
    ui->m_lblTitleRemain->setString(getLang("101024") + ":" + std::to_string(card.daysLeft()));
    // The reset passed while the row was in view. card is a reference to the record, not a copy,
    // so the lines below read mAccepted as the reset leaves it.
    if (card.mAccepted && getTimeStamp() >= monthCards().getTomorrowTime()) monthCards().resetAllMonthCardLIst();
    const double left = card.mAccepted ? monthCards().getTomorrowTime() - getTimeStamp() : 0;
    ui->timeSign->setVisible(card.mAccepted);
    // Rounded up, so that the last 0.4 seconds still show as 1 and not as 0.
    ui->m_lblTime->setString(card.mAccepted ? format_time(std::ceil(left)) : getLang("107516"));
    ui->m_btnReward->setEnabled(!card.mAccepted);
}

void MonthCardCell::onClickReward() {
    const MonthCardInfo& card = *shown().monthData;
    if (!card.canReward() || card.mAccepted) return;
    ui->m_btnReward->setEnabled(false);
    monthCards().getMonthcardReward(card.mItemId);
    log("monthly_pack");
}

void MonthCardCell::onClickBuy() {
    const MonthCardInfo& card = *shown().monthData;
    // With several tiers or options the player has to choose first, so the press opens a view
    // instead of paying.
    if (hasTiers() || card.options) {
        openDetails();
        return;
    }
    // The offer is no longer the one drawn: show the present price and wait for another press.
    if (!packs().isAsShown(group_.data.back().goldItem, *this)) return update();
    packs().callPayment(card.mItemId, LiBaoController::kMonthlyCard);
    log("monthly_pack_buy");
}

void MonthCardCell::log(std::string_view key) const {
    // Only grouped rows are logged, as 0 for the welfare center and 1 for the plain list.
    if (isGrouped()) postEventLog(key, {{"type", form_ == Form::Center ? 0 : 1}}, false);
}

void MonthCardCell::openDetails() {
    const std::string& id = shown().monthData->mItemId;
    // A grouped row opens the view of its tiers. A single card opens its options, with true to
    // have them for sale.
    if (isGrouped()) openDialog("MonthCardShowView", {id});
    else openDialog("MonthCardGroupListView", {id, true});
}

void MonthCardCell::touchFunc() {
    const MonthCardInfo& card = *shown().monthData;
    // A single card with options opens them only until it runs. After that, as for a card without
    // options, a tap shows its rewards.
    if (isGrouped() || (card.options && !card.canReward())) {
        openDetails();
        return;
    }
    constexpr int kFromList = 1;
    monthCardLook::showRewards(shown());
    postEventLog(LOG_MONTH_CARD_DETAIL, {{"itemId", card.mItemId}, {"pos", kFromList}});
}
