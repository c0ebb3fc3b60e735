/*
 * Runs a purchase from the question to the arrival of the goods. ask shows the dialog, pay checks
 * that the good is still as shown, records an order and sends the request. Orders is shared by all
 * screens and compares purchase counts whenever the bag changes, then posts the screen's
 * notification. The dialog moves from question_ to agreed_ on confirmation, and onEnter sets up
 * what closes it.
 */
#include "game/utility/ShopPurchase.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "CommonLib/Controller.h"
#include "CommonLib/Lang.h"
#include "game/utility/LibaoCommonFunc.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/Notifications.h"
#include "host/ToolController.h"

namespace {

/// What the host has been asked to sell. Anything may have changed in the bag: a purchase has come when its good counts it.
class Orders : public Controller<Orders> {
public:
    struct Order {
        SellItemInfo good;
        Notification changed;
        ShopPurchase::Bought bought;
    };
    void add(Order order) {
        // The lower count stays the baseline: if 3 was recorded and the good now counts 4 without
        // take having run, 3 is kept and the fourth is still reported.
        const auto* former = findIn(orders_, order.good.m_id);
        // An earlier purchase of the same good may still be awaited.
        if (former) order.good.m_totalBuy = std::min(order.good.m_totalBuy, former->good.m_totalBuy);
        orders_.insert_or_assign(order.good.m_id, order);
        // One observer serves all orders, so it is registered with the first and kept.
        if (observer_) return;
        observer_ = std::make_shared<Object>();
        CCSafeNotificationCenter::registerScriptObserver(
            observer_.get(), [](const Value&) { getInstance().take(); }, MSG_TOOL_CHANGE);
    }

private:
    void take() {
        std::vector<std::pair<Order, double>> come;
        for (auto& [id, order] : orders_) {
            const auto good = ToolController::getShopItemData(id);
            // With 3 recorded and 5 counted now, 2 have come. The baseline then moves to 5, so the
            // next bag change doesn't report them again.
            const double count = good ? good->m_totalBuy - order.good.m_totalBuy : 0;
            if (count <= 0) continue;
            come.emplace_back(order, count);
            order.good.m_totalBuy += count;
        }
        // Posted after the loop, from copies, so a listener that orders again meets updated
        // baselines and doesn't change the map under the iteration. The copies still carry the
        // count from before this purchase.
        for (const auto& [order, count] : come)
            CCSafeNotificationCenter::postNotification(order.changed,
                                                       order.bought ? order.bought(order.good, count) : Value());
    }

    std::map<std::string, Order> orders_;
    std::shared_ptr<Object> observer_;
};

}  // namespace

int ShopPurchase::Terms::most() const {
    // A purse of 250 at a price of 100 pays for 2, even if 5 are left. A free good is limited by
    // what is left alone, and a negative result becomes 0.
    const double paid = price > 0 ? std::floor(purse / price) : left;
    return static_cast<int>(std::max(0.0, std::min(left, paid)));
}

void ShopPurchase::onEnter() {
    CCSafeNotificationCenter::observe(this, {changed_, MSG_REFREASH_DRAGONTOOL_DATA, MSG_TOOL_HOT_GET_RETURN},
                                      [this] { agreed_.closeSelf(); });
    atExit([this] { agreed_.closeSelf(); });
}

void ShopPurchase::ask(const std::string& sellId, Vec2 from) {
    const auto good = ToolController::getShopItemData(sellId);
    if (!good) return;
    const Terms terms = termsOf_(*good);
    const std::string& item = good->m_item_id;
    const std::string description = getLang(fieldOf(item, "description"));
    question_ = StoreBuyConfirmDialog::showForLua2(
        CCCommonUtilsForLua::getIcon(item), terms.name.empty() ? LibaoCommonFunc::itemName(item) : terms.name,
        terms.note.empty() ? description : description + "\n" + terms.note, static_cast<int>(terms.price), -1,
        tied(this,
             [this, shown = Shown{sellId, item, terms.price, terms.currency, from}](int count) { pay(shown, count); }),
        from, terms.currency);
    if (question_) question_.showSliderBar(terms.most());
}

void ShopPurchase::pay(const Shown& shown, int count) {
    CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK_WITHOUT_TWEEN);
    // Frees question_ before ask may fill it again below, while agreed_ keeps hold of the
    // confirmed dialog so that it can be closed later.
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
        // Recorded before the request goes out, so that the baseline is the count without this
        // purchase.
        Orders::getInstance().add({*good, changed_, bought_});
    }
    ToolController::shopBuyTool(shown.sellId, count, static_cast<int>(shown.price * count));
}
