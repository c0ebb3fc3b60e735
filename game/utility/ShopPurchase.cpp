#include "game/utility/ShopPurchase.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "CommonLib/Lang.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/Notifications.h"
#include "host/ToolController.h"

namespace {

/// Grows with every purchase of it.
double boughtOf(const std::string& sellId) {
    const auto good = ToolController::getShopItemData(sellId);
    return good ? good->m_totalBuy + good->m_todayBuy + good->m_serverTotalBuy : 0;
}

}  // namespace

int ShopPurchase::Terms::most() const {
    const double paid = price > 0 ? std::floor(purse / price) : left;
    return static_cast<int>(std::max(0.0, std::min(left, paid)));
}

void ShopPurchase::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_TOOL_CHANGE, [this] { takeChange(); });
    CCSafeNotificationCenter::observe(this, {MSG_REFREASH_DRAGONTOOL_DATA, MSG_TOOL_HOT_GET_RETURN},
                                      [this] { agreed_.closeSelf(); });
    atExit([this] {
        question_.closeSelf();
        agreed_.closeSelf();
    });
}

void ShopPurchase::ask(const std::string& sellId, Vec2 from) {
    const auto good = ToolController::getShopItemData(sellId);
    if (!good) return;
    const Terms terms = termsOf_(*good);
    const std::string& item = good->m_item_id;
    const std::string description = getLang(CCCommonUtilsForLua::getPropById(item, "description"));
    question_ = StoreBuyConfirmDialog::showForLua2(
        CCCommonUtilsForLua::getIcon(item), CCCommonUtilsForLua::getNameById(item),
        terms.note.empty() ? description : description + "\n" + terms.note, static_cast<int>(terms.price), -1,
        tied(this, [this, shown = Shown{sellId, item, terms.price, terms.currency, from}](
                       int count) { pay(shown, std::max(1, count)); }),
        from, terms.currency);
    if (question_) question_.showSliderBar(terms.most());
}

void ShopPurchase::pay(const Shown& shown, int count) {
    CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK_WITHOUT_TWEEN);
    agreed_ = std::exchange(question_, {});
    if (const auto good = ToolController::getShopItemData(shown.sellId)) {
        const Terms terms = termsOf_(*good);
        // Nobody pays for other goods, or another price, than he was shown.
        if (good->m_item_id != shown.item || terms.price != shown.price ||
            terms.currency.text() != shown.currency.text()) {
            agreed_.closeSelf();
            CCSafeNotificationCenter::postNotification(changed_);
            return ask(shown.sellId, shown.from);
        }
        if (sent_) sent_(*good);
    }
    orders_[shown.sellId] = boughtOf(shown.sellId);
    ToolController::shopBuyTool(shown.sellId, count, static_cast<int>(shown.price * count));
}

/// Anything may have changed in the bag: a purchase has come when its good counts it.
void ShopPurchase::takeChange() {
    const auto hasCome = [](const auto& order) { return boughtOf(order.first) != order.second; };
    if (std::erase_if(orders_, hasCome) == 0) return;
    agreed_.closeSelf();
    if (!sent_) CCSafeNotificationCenter::postNotification(changed_);
}
