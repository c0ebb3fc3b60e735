/*
 * Writes an offer, the price of other goods and the time until the next day into the nodes of a
 * layout. The classes hold plain pointers into that layout, so they are made for a call and must
 * not outlive it.
 */
#include "game/CommonPopup/Merchant/MerchantHead.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/UnderFinger.h"
#include "game/controller/GlobalDataControoller.h"

void MerchantGoods::show(const MerchantOffer& offer, const std::string& title, float size, float resourceSize) const {
    offer.showGoods(*icon_, size, resourceSize);
    name_->setString(title);
    price_.show(offer);
}

void MerchantHead::showBest(const std::optional<MerchantOffer>& best, const std::string& count, float size) const {
    constexpr float kResource = 75;
    best_->setVisible(best.has_value());
    if (!best) return;
    goods_.show(*best, best->name(), size, kResource);
    count_->setString(count);
}

void MerchantHead::showRefresh(const std::string& price) const {
    const bool isPaid = !price.empty();
    // A price that changes under the finger makes the press void: nobody pays what he didn't see.
    if (refreshPrice_->getString() != price) underFinger::changedByItself(*refresh_);
    // When free, the button carries its own words; when paid, its title is emptied and a separate
    // label, price and icon take over.
    refresh_->setTitle(isPaid ? "" : getLang("115062"));
    refreshTitle_->setVisible(isPaid);
    // Set only after the comparison above, which needs the label's former text.
    refreshPrice_->setString(price);
    refreshPrice_->setVisible(isPaid);
    refreshIcon_->setVisible(isPaid);
}

void MerchantHead::showTime() const {
    const std::string title = hasTimeTitle_ ? "" : getLang("102164") + ": ";
    // Worked out anew at each call, so the clock moves only as often as this is called.
    restock_->setString(title + format_time(GlobalDataCtr::getTomorrowTime() - getTimeStamp()));
}
