#include "game/CommonPopup/Merchant/MerchantHead.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/UnderFinger.h"
#include "game/CommonPopup/Merchant/MerchantStock.h"
#include "game/CommonPopup/Merchant/MerchantTips.h"
#include "game/controller/GlobalDataControoller.h"

void MerchantGoods::show(const MerchantOffer& offer, const std::string& title, float size, float resourceSize) const {
    offer.showGoods(*icon_, size, resourceSize);
    name_->setString(title);
    price_.show(offer);
}

void MerchantHead::show(Number count, Number cost) const {
    const MerchantStock& stock = MerchantStock::getInstance();
    const bool hasBest = stock.best().has_value(), hasTips = !hasBest && stock.isKnown();
    best_->setVisible(hasBest);
    if (hasBest) goods_.show(*stock.best(), stock.best()->name() + " x" + count(stock.best()->itemNum), 90, 75);
    caption_->setVisible(hasBest || hasTips);
    caption_->setString(getLang("104950"));
    if (!hasTips) tips_->removeAllChildren();
    else if (tips_->getChildren().empty()) tips_->addChild(MerchantTips::create(tips_->getContentSize()));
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
    restock_->setString(getLang("102164") + ": " + format_time(GlobalDataCtr::getTomorrowTime() - getTimeStamp()));
}
