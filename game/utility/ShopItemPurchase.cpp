/*
 * Asks how many of a good to buy and waits for the answer as a notification, not a callback. ask
 * stores in asked_ what the dialog shows; when the chosen id and count arrive, buy compares the
 * good with it and either orders or asks again. asked_ holds the latest question only.
 */
#include "game/utility/ShopItemPurchase.h"

#include "CommonLib/Openers.h"
#include "host/CCSafeNotificationCenter.h"

void ShopItemPurchase::onEnter() {
    CCSafeNotificationCenter::observe(this, chosen_, [this](const Value& choice) {
        buy(choice.dictionary().text("shopId"), choice.dictionary().integer("count"));
    });
}

void ShopItemPurchase::ask(const std::string& shopId) {
    const ShopItemInfo* good = shop_->find(shopId);
    if (!good) return;
    const Terms terms = termsOf_(*good);
    // Has to be set before the dialog opens, as buy measures the answer against it.
    asked_ = {good->m_id, good->m_item_id, terms.price};
    openDialog("StoreBuyConfirmDialogForLua", {Dictionary{{"itemId", good->m_item_id},
                                                          {"maxNum", terms.most},
                                                          {"messagePosted", std::string(chosen_.text())},
                                                          {"singlePoint", terms.price},
                                                          {"moneyIcon", terms.moneyIcon},
                                                          {"purse", terms.purse},
                                                          {"id", good->m_id}}});
}

void ShopItemPurchase::buy(const std::string& shopId, int count) {
    // A shop that another one covers hears what was chosen there.
    if (!isRunning() || shopId.empty() || count <= 0) return;
    // Nobody pays for other goods, or another price, than he was shown.
    const ShopItemInfo* good = shop_->find(shopId);
    // Terms are worked out anew here. If 50 was shown and the price is now 60, the question
    // returns with 60 and nothing is ordered.
    const bool hasChanged =
        good && shopId == asked_.id && (good->m_item_id != asked_.item || termsOf_(*good).price != asked_.price);
    if (hasChanged) ask(shopId);
    else shop_->buyShopItem(shopId, count);
}
