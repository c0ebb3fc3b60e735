// One of the goods in a shop's list: icon, name, price, how many were bought of how many, and whether the player can buy.
#pragma once

#include "CommonLib/Format.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/ShopPurchase.h"
#include "host/CCLoadSprite.h"
#include "host/CommonItems.h"

/// `limit` is 0 for a good that is never sold out.
template <class Ui>
void showShopGood(const Ui& ui, const SellItemInfo& good, const ShopPurchase::Terms& terms, double bought,
                  double limit) {
    constexpr float kGround = 80, kIcon = 76;
    constexpr int kColor = 5;
    ui.m_iconNode->removeAllChildren();
    addOnGround(*ui.m_iconNode, kColor, kGround,
                CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(good.m_item_id), CCLoadSpriteType_RESOURCE),
                kIcon);
    ui.m_itemName->setString(LibaoCommonFunc::itemName(good.m_item_id));
    ui.m_itemPrice->setString(CC_ITOA_K(terms.price));
    ui.m_buyCountTxt->setVisible(limit > 0);
    ui.m_buyCountBg->setVisible(limit > 0);
    ui.m_buyCountTxt->setString(CC_ITOA(bought) + "/" + CC_ITOA(limit));
    const bool isSoldOut = limit > 0 && bought == limit;
    ui.m_btnGet->setEnabled(!isSoldOut && terms.purse >= terms.price);
}
