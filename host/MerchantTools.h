// The travelling merchant's goods, as the host keeps them for the older of his two screens.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "host/HostObject.h"
#include "host/Notification.h"
#include "host/ToolController.h"

/// The merchant moves on: his screen closes.
constexpr Notification MSG_TOOL_MERCHANTE_LEAVE{"msg.tool.merchante.leave"};
/// The host waits for an answer about a purchase or a trade, and has got it.
constexpr Notification SHOW_CUR_WAITE{"show.cur.waite"};
constexpr Notification DEL_CUR_WAITE{"del.cur.waite"};

/// One of the offers, or the day's best one.
class MerchantToolInfo : public HostRef {
public:
    using HostRef::HostRef;

    int type() const { return get<int>("type"); }
    /// An item, a piece of equipment, or a `WorldResourceType`.
    int itemId() const { return get<int>("itemId"); }
    int itemNum() const { return get<int>("itemNum"); }
    /// How often it can still be bought.
    int num() const { return get<int>("num"); }
    int color() const { return get<int>("color"); }
    int price() const { return get<int>("price"); }
    int priceType() const { return get<int>("priceType"); }
    /// Before the discount; 0 for none.
    int priceHot() const { return get<int>("priceHot"); }
};

class MerchantTools {
public:
    /// Takes the offers in from a reply.
    static void retMerchantItems(const Dictionary& reply) { host().call("retMerchantItems", reply); }
    /// In the order in which they are shown.
    static std::vector<MerchantToolInfo> toolMerchantInfos() {
        std::vector<MerchantToolInfo> offers;
        for (const Value& offer : host().get<Array>("m_toolMerchantInfos")) offers.emplace_back(offer);
        return offers;
    }
    /// Its item is 0 on a day without one.
    static MerchantToolInfo merchantBestTool() { return host().get<MerchantToolInfo>("merchantBestTool"); }
    /// The place of the offer that is being bought, from 1; 0 for none.
    static void setMerchantCurrIndex(int place) { host().set("m_merchantCurrIndex", place); }
    /// Buys an offer once. The host posts "del.cur.waite" with any answer, and calls `done` when it was bought: then what
    /// takes the offer's place is in the list already.
    static void buyMerchantTool(int itemId, int itemNum, int price, int priceType, std::function<void()> done) {
        host().call("buyMerchantTool", std::to_string(itemId), itemNum, price, priceType, callback(std::move(done)));
    }
    /// The rows turn over one after the other.
    static void setMerchante_animation(bool isRunning) { host().call("setMerchante_animation", isRunning); }
    /// Other goods that cost more than this are worth a warning.
    static int getMerchanteCostTip() { return host().call<int>("getMerchanteCostTip"); }

    // Of any item.
    static int orderNum(const ItemId& item) { return ToolController::getToolInfoByIdForLua(item).get<int>("orderNum"); }
    /// What one costs in gold without a discount; 0 when that isn't told.
    static int price_hot(const ItemId& item) {
        return ToolController::getToolInfoByIdForLua(item).get<int>("price_hot");
    }

private:
    static HostRef host() { return HostRef::named("ToolController"); }
};
