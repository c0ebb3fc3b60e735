#include "game/utility/ShopItemPurchase.h"

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/PopupBaseView.h"

void ShopItemPurchase::onEnter() {
    CCSafeNotificationCenter::observe(this, chosen_, [this](const Value& choice) {
        buy(choice.dictionary().text("shopId"), choice.dictionary().integer("count"));
    });
}

void ShopItemPurchase::ask(const std::string& shopId) {
    const ShopItemInfo* good = shop_->find(shopId);
    const Terms terms = good ? termsOf_(*good) : Terms();
    if (terms.most < 1) return CCCommonUtilsForLua::flyHint(getLang("host_not_sold"));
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

void ShopItemPurchase::withdraw() {
    const auto question = std::dynamic_pointer_cast<PopupBaseView>(question_.lock());
    if (question && question->getParent()) question->closeSelf();
}

/// Once for each question. The goods may have changed while the player was asked.
void ShopItemPurchase::buy(const std::string& shopId, int count) {
    // A shop that was covered hears later what another one was told.
    const std::string asked = question_.expired() ? std::string() : std::exchange(askedItem_, {});
    const ShopItemInfo* good = shop_->find(shopId);
    if (!good || count < 1 || asked.empty()) return;
    const Terms terms = termsOf_(*good);
    if (good->m_item_id != asked || terms.price != askedPrice_) ask(shopId);
    else shop_->buyShopItem(shopId, count);
}
