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
    askedItem_ = good->m_item_id;
    askedPrice_ = terms.price;
    question_ = openDialog("StoreBuyConfirmDialogForLua", {Dictionary{{"itemId", good->m_item_id},
                                                                      {"maxNum", terms.most},
                                                                      {"messagePosted", std::string(chosen_.text())},
                                                                      {"singlePoint", terms.price},
                                                                      {"moneyIcon", terms.moneyIcon},
                                                                      {"purse", terms.purse},
                                                                      {"id", good->m_id}}});
}

void ShopItemPurchase::buy(const std::string& shopId, int count) {
    // Another shop may ask with the same words.
    const std::string asked = question_.expired() ? std::string() : std::exchange(askedItem_, {});
    if (asked.empty()) return;
    // Nobody pays for other goods, or another price, than he was shown.
    const ShopItemInfo* good = shop_->find(shopId);
    if (good && (good->m_item_id != asked || termsOf_(*good).price != askedPrice_)) ask(shopId);
    else shop_->buyShopItem(shopId, count);
}
