// Settles a group purchase: how many, and with which coupon.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/Node.h"
#include "game/activity/GoldGroupBuy/GoldGroupBuyController.h"
#include "game/controller/ShopItemController.h"

struct GroupPurchase {
    /// The good as it is offered now: asked again at the "yes".
    std::function<ShopItemInfo()> shopData;
    std::vector<GoldGroupBuyController::Coupon> couponData;
    /// Gets what the player has agreed to; the coupon is empty when he takes none.
    std::function<void(std::string shopId, int count, std::string coupon)> buyConfirm;
};

NodePtr createGoldGroupBuyConfirmDialog(const GroupPurchase& purchase);
