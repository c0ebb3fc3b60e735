// The player's bag and the item catalogue.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "host/HostObject.h"
#include "host/ItemId.h"
#include "host/Notification.h"
#include "host/SellItemInfo.h"

/// One item of the catalogue, with the count that the player holds.
class ToolInfo : public HostRef {
public:
    using HostRef::HostRef;

    int getCNT() const { return call<int>("getCNT"); }
    void setCNT(int count) const { call("setCNT", count); }
    /// Takes the item's record from a reply.
    void SetInfoFromServer(const Dictionary& goods) const { call("SetInfoFromServer", goods); }
    std::string getName() const { return call<std::string>("getName"); }
    std::string getPara() const { return call<std::string>("getPara"); }
    /// Cooldown in seconds; 0 for none.
    int getCDTime() const { return call<int>("getCDTime"); }
    double getLastUseTime() const { return call<double>("getLastUseTime"); }

    int itemId() const { return get<int>("itemId"); }
    /// The player's stack of it.
    std::string uuid() const { return get<std::string>("uuid"); }
    int type() const { return get<int>("type"); }
    int type2() const { return get<int>("type2"); }
    /// Gold for one; 0 or less: not sold.
    int price() const { return get<int>("price"); }
    /// The main city's level from which a sold item is offered.
    int limitLv() const { return get<int>("limitLv"); }
    /// Text id of the description.
    std::string des() const { return get<std::string>("des"); }
    int color() const { return get<int>("color"); }
    std::string para1() const { return get<std::string>("para1"); }
    std::string para2() const { return get<std::string>("para2"); }
    std::string para3() const { return get<std::string>("para3"); }
    std::string para4() const { return get<std::string>("para4"); }
    /// When it expires, in seconds; 0 for never.
    double limitTime() const { return get<double>("limitTime"); }
};

/// An entry of the item shop that sells a skin.
class AvatarSellItem : public HostRef {
public:
    using HostRef::HostRef;

    int price() const { return get<int>("m_value1"); }
    /// On sale now.
    bool isValidToSell() const { return call<bool>("isValidToSell"); }
};

/// After a use or a purchase the host posts "msg_refreash_tool_data" and "msg.tool.change"; read counts again then.
class ToolController {
public:
    /// The record of an item that the player holds; empty for one of which there is none.
    static ToolInfo getToolInfoForLua(const ItemId& id) {
        return host().call<ToolInfo>("getToolInfoForLua", id.number());
    }
    /// The record of any configured item; empty for an unknown id.
    static ToolInfo getToolInfoByIdForLua(const ItemId& id) {
        return host().call<ToolInfo>("getToolInfoByIdForLua", id.number());
    }

    static void useTool(const ItemId& id) { host().call("useTool", id.number()); }
    /// False when nothing is sent. `isByBuy` only after a purchase that `checkUseStateTool` confirmed; `rewardIds` are a
    /// choice box's choices.
    static bool useTool(const ItemId& id, int count, std::optional<bool> isByBuy = {},
                        std::optional<std::string_view> rewardIds = {});
    /// Buys with gold and runs `done` after the purchase.
    static void buyTool(const ItemId& id, int count, std::function<void()> done, std::string_view viewName = {});
    /// The same for a material of the workshop, which costs what the purchase dialog has shown.
    static void buyMaterial(const ItemId& id, int count, std::function<void()> done);
    /// One to protect the city, which the locked account offers.
    static void buyProtection(const ItemId& id);
    /// A piece of crystal gear, for crystals. The host posts "msg.buy.longjing" or "msg.alliance.buy.fail".
    static void buyLongJingEquip(const ItemId& id);
    /// Buys and uses in one step.
    static void buyUseTool(const ItemId& id, int count, std::string_view viewName = {});
    static bool isBuyUseOn() { return host().call<bool>("isBuyUseOn"); }
    /// Buys units of an entry of the item shop.
    static void shopBuyTool(const ItemId& sellId, int count, int totalPrice, std::function<void()> done = {});
    /// The shop's entry for a skin's item; 0 for none.
    static int getAvatarSellMapIdByItemId(const ItemId& id) {
        return host().call<int>("getAvatarSellMapIdByItemId", id);
    }
    static AvatarSellItem getSellItemInfoBySellId(const ItemId& sellId) {
        return host().call<AvatarSellItem>("getSellItemInfoBySellId", sellId.text());
    }
    /// True when the host asks the player itself and runs `action` on consent; false: the caller asks.
    static bool checkUseStateTool(const ItemId& id, std::function<void()> action);
    /// "changeNameBack" answers it. False while the same name is on its way: it would be paid once more.
    static bool useItemChnageName(const ItemId& id, const std::string& name);
    static void useItemChnagePic(const ItemId& id, std::string_view picture) {
        host().call("useItemChnagePic", id, picture);
    }
    /// Adds an item in the form of a server reply.
    static void pushAddTool(const Dictionary& item) { host().call("pushAddTool", item); }
    static void addTool(const ItemId& id, int count) { host().call("addTool", id, count); }
    /// What a march would cost the player: his peace. Empty when he has none.
    static std::string getProtectWarning() { return host().call<std::string>("getProtectWarning"); }
    /// The bag opens with this item in view.
    static void setBagFocusItemId(const ItemId& id) { host().call("setBagFocusItemId", id); }

    /// Ids of the items of a type, in the host's order.
    static Array typeTools(int type) { return host().get<Dictionary>("m_typeTools").array(std::to_string(type)); }
    static Array allTools() { return host().get<Array>("m_allTools"); }
    /// Ids of the materials of equipment.
    static Array mateTools() { return host().get<Array>("m_mateTools"); }
    /// The records of all items by their ids.
    static Dictionary toolInfos() { return host().get<Dictionary>("m_toolInfos"); }
    /// What is offered for a status type. The host fills it again after `clearTypeItems` and a request for the statuses.
    static Array typeItems(int statusType) {
        return host().get<Dictionary>("m_typeItems").array(std::to_string(statusType));
    }
    static void clearTypeItems() { host().set("m_typeItems", Dictionary()); }
    /// Running statuses by type, each with "startTime" and "endTime" in milliseconds of the world clock.
    static Dictionary statusItems() { return host().get<Dictionary>("m_statusItems"); }
    static void setStatusItems(const Dictionary& items) { host().set("m_statusItems", items); }
    /// Start and end of a running duration in seconds, or an empty array.
    static Array durationItem(int itemType) {
        return host().get<Dictionary>("m_durationItems").array(std::to_string(itemType));
    }
    /// The sell records of the host's shop by their ids.
    static Dictionary sellItems() {
        return host().call<Dictionary>("toTable", "m_SellItemInfoMap").dictionary("m_SellItemInfoMap");
    }

    // Stones, which make forged equipment better (ToolCatalogue.cpp).
    /// Reads the stones anew.
    static void initInLua();
    static const std::vector<int>& getStoneData();
    /// The stone that this one can become; 0 for none.
    static int getStoneNext(int stoneId);
    static std::vector<int> getFitStoneDataByEquipLevel(int level);

    // Offers of the shops that the feature layer draws.
    /// Posted with true when the offers have arrived.
    static constexpr Notification RetGetSellItemMsg{"ret.get.sell.item.msg"};
    /// Has the host fetch the offers; they return through `fireToolEvent`.
    static void startGetSellItems() { host().call("startGetSellItems"); }
    static void fireToolEvent(std::string_view newKey, const Value& data);
    static void retGetSellItems(const Array& list);
    /// A purchase has changed the counts of an offer.
    static void retShopBuyTool(const Dictionary& reply);
    /// In the server's order; empty until the offers have arrived.
    static std::vector<std::shared_ptr<SellItemInfo>> getSellItemsByScaleType(const ItemId& saleType);
    static std::shared_ptr<SellItemInfo> getShopItemData(const ItemId& id);
    static void resetSellTimesByDayChange();
    static void purge();

private:
    static HostRef host() { return HostRef::named("ToolController"); }
};
