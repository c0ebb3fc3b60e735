/*
 * Keeps the goods of one sale type and buys from them. `getSellItem` sets the type and asks for
 * the list, which `retGetSellItems` filters by that type, so it has to come first. A purchase goes
 * out as a command whose answer `retGetShopItemInfo` takes in: the goods, the counts and the
 * costs. Both paths end in a notification, after which screens read the goods again.
 */
#include "game/controller/ShopItemController.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <utility>

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Request.h"
#include "CommonLib/Tables.h"
#include "engine/Node.h"
#include "game/utility/TakeIn.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PortActController.h"
#include "host/ToolController.h"

namespace {

constexpr std::string_view kGroupPurchase = "19";
constexpr std::string_view kCivilizationShop = "20";

void receive(const Dictionary& goods, int bought) {
    const std::string id = goods.text("itemId");
    // The reward flies only if both the id and the count came. The tool below is updated without
    // the count too, but an id that the tools don't know ends the work there.
    if (!id.empty() && goods.has("count")) {
        const Dictionary reward{{"type", "7"}, {"value", Dictionary{{"itemId", id}, {"count", goods.text("count")}}}};
        PortActController::flyReward(Array{reward}, false);
    }
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(id);
    if (!tool) return;
    tool.SetInfoFromServer(luaToDict(goods).dictionary());
    CCSafeNotificationCenter::postNotification(MSG_TOOL_CHANGE);
    CCCommonUtilsForLua::flyHint(CCCommonUtilsForLua::getIcon(id), "",
                                 getLang("104918", tool.getName() + " x " + std::to_string(bought)));
}

/// What it brings is taken in by the controller, whether or not its screen is still there.
class ShopBuyItemCmd : public LuaCommandBase {
public:
    ShopBuyItemCmd(const Dictionary& params, std::function<void(const Dictionary&)> bought)
        : LuaCommandBase("shoppingMall.buy"), bought_(std::move(bought)) {
        for (const auto& [key, value] : params) putParam(key, value);
    }

private:
    void onReply(const Dictionary& reply) override { bought_(reply); }

    std::function<void(const Dictionary&)> bought_;
};

}  // namespace

ShopItemInfo::ShopItemInfo(const Dictionary& data) : SellItemInfo(data) {
    // The base constructor has already filled `m_sale_type`. For other shops these fields stay
    // empty, and an empty "prestige_level" means no value rather than level 0.
    if (m_sale_type == kGroupPurchase) {
        m_discount = data.text("discount");
        m_now_upperlimit = data.number("now_upperlimit");
    } else if (m_sale_type == kCivilizationShop && !data.text("prestige_level").empty()) {
        m_prestige_level = data.integer("prestige_level");
    }
}

void ShopItemController::getSellItem(const std::string& saleType) {
    if (saleType != saleType_) items_.clear();
    // Set before the request, since the answer is filtered by it: a late answer for the type asked
    // before adds none of its goods.
    saleType_ = saleType;
    request(this, "mall.info.type", {{"type", saleType}},
            [self = ref(this)](const Dictionary& reply) { self->retGetSellItems(reply.array("shoppingMall")); });
}

void ShopItemController::retGetSellItems(const Array& list) {
    items_.clear();
    for (const Dictionary& row : list.records()) {
        if (row.text("sale_type") == saleType_) items_.emplace_back(row);
    }
    CCSafeNotificationCenter::postNotification(m_getShopItemnotifyKey);
}

// The pointer leads into `items_`, so it must not be kept past the next list or a change of the
// sale type.
const ShopItemInfo* ShopItemController::find(std::string_view id) const {
    const auto item = std::ranges::find(items_, id, &ShopItemInfo::m_id);
    return item == items_.end() ? nullptr : &*item;
}

void ShopItemController::buyShopItem(const std::string& id, int count, const Dictionary& more) {
    Dictionary params{{"id", id}, {"num", count}};
    // Texts go along as they are and numbers as integers; values of other kinds are left out. An
    // "id" or "num" in `more` replaces the one set above.
    for (const auto& [key, value] : more) {
        if (value.isText()) params.set(key, value);
        if (value.isNumber()) params.set(key, value.integer());
    }
    // The command holds on to the controller through this reference, so the answer is taken in
    // after the screen has gone.
    const auto bought = [self = ref(this)](const Dictionary& reply) { self->retGetShopItemInfo(reply); };
    std::make_shared<ShopBuyItemCmd>(params, bought)->send();
}

void ShopItemController::retGetShopItemInfo(const Dictionary& reply) {
    // "infoDic" tells what was asked for; without a "num" one piece is assumed.
    const Dictionary asked = reply.dictionary("infoDic");
    const int bought = asked.integer("num", 1);
    if (reply.has("goods")) receive(reply.dictionary("goods"), bought);
    // A new list in the answer replaces all goods. Otherwise only the bought one is updated, and
    // counts that the answer leaves out keep their value.
    if (reply.has("shoppingMall")) {
        retGetSellItems(reply.array("shoppingMall"));
    } else if (const auto item = std::ranges::find(items_, asked.text("id"), &ShopItemInfo::m_id);
               item != items_.end()) {
        item->m_todayBuy = reply.number("todayBuy", item->m_todayBuy);
        item->m_serverTotalBuy = reply.number("serverTotalBuy", item->m_serverTotalBuy);
        item->m_totalBuy = reply.number("totalBuy", item->m_totalBuy);
        // Only a group purchase has this count, and it is raised here by hand: 40 with 3 bought
        // becomes 43.
        if (item->m_now_upperlimit) *item->m_now_upperlimit += bought;
    }
    takeGold(reply);
    if (reply.has("civilization_score"))
        GlobalData::playerInfo().setCivilizationScore(reply.number("civilization_score"));
    // Posted last, so that observers find the goods, the gold and the score already updated.
    CCSafeNotificationCenter::postNotification(m_buyShopItemNotifyKey);
}
