#include "game/CommonPopup/Merchant/MerchantHead.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/UnderFinger.h"
#include "game/CommonPopup/Merchant/MerchantStock.h"
#include "game/CommonPopup/Merchant/MerchantTips.h"
#include "game/controller/GlobalDataControoller.h"

void MerchantGoods::show(const MerchantOffer& offer, const std::string& title, float size, float resourceSize,
                         bool hasTip) const {
    offer.showGoods(*icon_, size, resourceSize, hasTip);
    name_->setString(title);
    price_.show(offer);
}

void MerchantHead::show(const std::optional<MerchantOffer>& best, Number count, Number cost) const {
    const MerchantStock& stock = MerchantStock::getInstance();
    best_->setVisible(best.has_value());
    // The older stall tells what the goods are when the panel is tapped.
    if (best) goods_.show(*best, best->name() + " x" + count(best->itemNum), tips_ ? 95 : 90, 75, !tips_);
    const bool hasTips = tips_ && !best && stock.isKnown();
    if (tips_ && !hasTips) tips_->removeAllChildren();
    if (hasTips && tips_->getChildren().empty()) tips_->addChild(MerchantTips::create(tips_->getContentSize()));
    showRefresh(stock, cost);
    showTime();
}

/// Nothing is paid before its price is known.
void MerchantHead::showRefresh(const MerchantStock& stock, Number cost) const {
    const bool isPaid = stock.refreshCost() > 0;
    const std::string price = cost(stock.refreshCost());
    if (stock.isKnown() && refreshPrice_->getString() != price) underFinger::changedByItself(*refresh_);
    refresh_->setEnabled(stock.isKnown());
    const bool isFree = stock.isKnown() && !isPaid;
    refresh_->setTitle(isFree ? getLang("115062") : "");
    refreshTitle_->setString(isFree ? "" : getLang("104932"));
    refreshPrice_->setString(price);
    refreshPrice_->setVisible(isPaid);
    refreshIcon_->setVisible(isPaid);
}

void MerchantHead::showTime() const {
    const std::string title = hasTimeTitle_ ? "" : getLang("102164") + ": ";
    restock_->setString(title + format_time(GlobalDataCtr::getTomorrowTime() - getTimeStamp()));
}
