// `ToolController`: the item catalogue, the bag and the shop. The configuration group "goods" lists the items in the
// host's order; uses and purchases are asked of the game server and change counts when it answers.
#include <algorithm>
#include <map>

#include "local/Dialogs.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Objects.h"
#include "local/Resources.h"
#include "local/Tables.h"
#include "local/server/GameServer.h"

namespace {

/// Kinds of item that the game server knows what to do with.
enum ItemType : int { kGeneralItem = 3, kStatusItem = 4 };
/// What a general item gives: below these, the number of a resource.
enum GeneralKind : int { kVipPoints = 11, kVipTime = 12, kStamina = 13 };

class Items;

/// One item of the catalogue. Its fields are its configuration row's unless a session says otherwise.
class Tool : public LocalObject {
public:
    Tool(Items& items, LocalHost& host, std::string id);
    Value getProperty(std::string_view name) override;

private:
    Items& items_;
    LocalHost& host_;
    std::string id_;
};

class Items : public LocalObject {
public:
    explicit Items(LocalHost& host) : LocalObject("ToolController"), host_(host) {
        data.set("counts", Dictionary());
        for (const char* map : {"m_typeItems", "m_statusItems", "m_durationItems", "m_SellItemInfoMap"}) data.set(map, Dictionary());
        offer("getToolInfoByIdForLua", [this](const Value& id) { return isKnown(id.text()) ? Value(tool(id.text())) : Value(); });
        offer("getToolInfoForLua", [this](const Value& id) { return isHeld(id.text()) ? Value(tool(id.text())) : Value(); });
        offer("getToolIdsByType", [this](int type) { return idsOfType(type); });
        offer("isBuyUseOn", [this] { return data.boolean("isBuyUseOn"); });

        order("useTool", [this](const Value& id, const Value& count, const Value&, bool, const std::string& rewards) {
            return use(id.text(), count.integer(1), rewards);
        });
        order("buyTool", [this](const Value& id, int count, const Value& done) { buy(id.text(), count, done); });
        order("buyUseTool", [this](const Value& id, int count, const Value& done) {
            buy(id.text(), count, Function([this, id = id.text(), count, done](const Values&) -> Value {
                done();
                use(id, count, {});
                return {};
            }));
        });
        order("shopBuyTool", &Items::buyInShop);
        order("checkUseStateTool", [](const Value&, const Value&) { return false; });
        order("useItemChnageName", [this](const Value& id, const std::string& name) { rename(id.text(), "name", name); });
        order("useItemChnagePic", [this](const Value& id, const std::string& picture) { rename(id.text(), "pic", picture); });
        order("pushAddTool", [this](const Dictionary& item) {
            const std::string id = item.has("itemId") ? item.text("itemId") : item.text("id");
            if (!id.empty()) counts().set(id, item.integer("count", count(id) + 1));
        });
        order("addTool", [this](const Value& id, int more) { change(id.text(), more); });
        order("setBagFocusItemId", [this](const Value& id) { data.set("bagFocusItemId", id); });
        order("startGetSellItems", [this] { askForSellItems(); });
    }

    Value getProperty(std::string_view name) override {
        if (data.has(name)) return data[name];
        if (name == "m_allTools") return idsOfType({});
        if (name == "m_typeTools") {
            Dictionary types;
            for (const Value& id : idsOfType({})) {
                const std::string type = tool(id.text())->getProperty("type").text("0");
                if (!types.has(type)) types.set(type, Array());
                types.array(type).add(id);
            }
            return types;
        }
        if (name == "m_toolInfos") {
            Dictionary records;
            for (const Value& id : idsOfType({})) records.set(id.text(), tool(id.text()));
            return records;
        }
        return LocalObject::getProperty(name);
    }

    /// A session may describe items as any of the look-ups gives them; the counts that it sets stay valid.
    void tell(std::string_view path, const Value& value) override {
        if (path.starts_with("counts")) ++settings_;
        if (path != "getToolInfoByIdForLua" && path != "getToolInfoForLua" && path != "m_toolInfos") {
            LocalObject::tell(path, value);
            return;
        }
        for (const auto& [id, record] : value.dictionary()) {
            if (record.isDictionary()) {
                for (const auto& [name, field] : record.dictionary()) tool(id)->tell(name, field);
                if (path == "getToolInfoForLua" && count(id) == 0) held_.insert(id);
            } else {
                held_.erase(id);
                counts().set(id, 0);
            }
        }
    }

    int count(const std::string& id) const { return data.dictionary("counts").integer(id); }

private:
    Dictionary counts() const { return data.dictionary("counts"); }

    std::shared_ptr<Tool> tool(const std::string& id) {
        auto& known = tools_[id];
        if (!known) known = std::make_shared<Tool>(*this, host_, id);
        return known;
    }

    bool isKnown(const std::string& id) {
        return tools_.contains(id) || counts().has(id) || host_.configuration().group("goods").dictionary().has(id);
    }
    bool isHeld(const std::string& id) { return held_.contains(id) || count(id) > 0; }

    Array idsOfType(std::optional<int> type) {
        std::vector<std::string> ids;
        for (const auto& [id, row] : host_.configuration().group("goods").dictionary()) ids.push_back(id);
        for (const auto& [id, held] : counts()) ids.push_back(id);
        for (const auto& [id, record] : tools_) ids.push_back(id);
        Array result;
        std::set<std::string> seen;
        for (const std::string& id : ids) {
            if (!seen.insert(id).second) continue;
            if (type && tool(id)->getProperty("type").integer() != *type) continue;
            const Value number = Value(id).integer64(-1);
            result.add(number.integer64() < 0 ? Value(id) : number);
        }
        return result;
    }

    double gold() const { return player().number("gold"); }
    Dictionary player() const { return host_.object("GlobalData")->data.dictionary("playerInfo"); }

    void change(const std::string& id, int by) { counts().set(id, std::max(0, count(id) + by)); }

    void announce(const std::string& id, bool resources) {
        host_.postNotification("msg_refreash_tool_data", Value(id).integer());
        host_.postNotification("msg.tool.change");
        if (resources) host_.postNotification("city_resources_update");
    }

    /// Asks the server, and applies `change` to the counts unless a session has set them in the meantime.
    void ask(const char* command, const Dictionary& params, std::function<void(const Dictionary&, bool fresh)> answered) {
        const int settings = settings_;
        host_.server().handle(command, [](const Dictionary&) { return Dictionary(); });
        host_.server().send(command, params, [this, settings, answered = std::move(answered)](const Dictionary& reply) {
            if (reply.has("errorCode")) host_.hint(host_.text(reply.text("errorCode")));
            answered(reply, settings == settings_);
        });
    }

    bool use(const std::string& id, int uses, const std::string& rewards) {
        if (!isHeld(id) || uses < 1) return false;
        ask("item.use", {{"itemId", id}, {"count", uses}, {"rewards", rewards}},
            [this, id, uses, rewards](const Dictionary& reply, bool fresh) {
                if (reply.has("errorCode")) return announce(id, false);
                if (fresh) change(id, -uses);
                announce(id, apply(id, uses, rewards));
            });
        return true;
    }

    /// True when resources changed.
    bool apply(const std::string& id, int uses, const std::string& rewards) {
        const auto item = tool(id);
        const int type = item->getProperty("type").integer();
        const int kind = item->getProperty("type2").integer();
        const double gain = item->getProperty("para").number() * uses;
        for (std::size_t at = 0; at < rewards.size();) {
            const std::size_t end = std::min(rewards.find(';', at), rewards.size());
            giveReward(rewards.substr(at, end - at), uses);
            at = end + 1;
        }
        if (type == kStatusItem) {
            startStatus(kind, gain);
            return false;
        }
        if (type != kGeneralItem || gain <= 0) return false;
        if (kind == kVipPoints) {
            player().set("vipPoints", player().number("vipPoints") + gain);
        } else if (kind == kVipTime) {
            player().set("vipEndTime", std::max(player().number("vipEndTime"), host_.worldTime()) + gain);
        } else if (kind == kStamina) {
            Dictionary world = host_.object("WorldController")->data;
            world.set("currentStamine", world.number("currentStamine") + gain);
        } else {
            addResource(host_, kind, gain);
        }
        return true;
    }

    void giveReward(const std::string& id, int times) {
        const Dictionary player = host_.object("GlobalData")->data;
        const Dictionary known = player.dictionary("cachedRewardData");
        constexpr int kGoods = 7;
        for (const Value& entry : (known.has(id) ? known : player.dictionary("serverRewardData")).array(id)) {
            const Dictionary goods = entry.dictionary().dictionary("value");
            if (entry.dictionary().integer("type") == kGoods) change(goods.text("id"), goods.integer("num", 1) * times);
        }
    }

    void startStatus(int type, double seconds) {
        const auto now = static_cast<std::int64_t>(host_.worldTime() * 1000);
        const Dictionary running = data.dictionary("m_statusItems");
        const std::string key = std::to_string(type);
        const std::int64_t start = std::max(now, running.dictionary(key).integer64("endTime"));
        Dictionary(running).set(key, Dictionary{{"type2", type}, {"startTime", now}, {"endTime", start + static_cast<std::int64_t>(seconds * 1000)}});
        host_.postNotification("msg.item.status.time.change", type);
    }

    void buy(const std::string& id, int units, const Value& done) {
        const double total = tool(id)->getProperty("price").number() * units;
        if (units < 1) return;
        if (total > gold()) {
            host_.dialogs().showNotEnoughGold();
            return;
        }
        ask("item.buy", {{"itemId", id}, {"count", units}}, [this, id, units, total, done](const Dictionary& reply, bool fresh) {
            if (!reply.has("errorCode")) {
                if (fresh) change(id, units);
                player().set("gold", std::max(0.0, gold() - total));
                // The buyer's own step comes first: the notifications rebuild the list that it stands in.
                done();
            }
            announce(id, true);
        });
    }

    void buyInShop(const std::string& sellId, int units, int total, const Value& done) {
        ask("shop.buy", {{"id", sellId}, {"count", units}}, [this, sellId, units, total, done](const Dictionary& reply, bool fresh) {
            if (reply.has("errorCode")) {
                host_.postNotification("msg_refreash_dragontool_data");
                return;
            }
            Dictionary offer = data.dictionary("m_SellItemInfoMap").dictionary(sellId);
            if (fresh) {
                change(offer.text("m_item_id"), units);
                if (offer.has("m_value_item")) change(offer.text("m_value_item"), -units * offer.integer("m_value_item_num"));
                else player().set("gold", std::max(0.0, gold() - total));
            }
            for (const char* counter : {"m_todayBuy", "m_totalBuy", "m_serverTotalBuy"}) {
                offer.set(counter, offer.integer(counter) + units);
            }
            host_.fireEvent("fireToolEvent", Dictionary{{"m_id", sellId},
                                                        {"todayBuy", offer["m_todayBuy"]},
                                                        {"totalBuy", offer["m_totalBuy"]},
                                                        {"serverTotalBuy", offer["m_serverTotalBuy"]}},
                            "retShopBuyTool");
            done();
            announce(offer.text("m_item_id"), true);
        });
    }

    void rename(const std::string& id, const char* field, const std::string& value) {
        ask("item.use", {{"itemId", id}, {field, value}}, [this, id, field, value](const Dictionary& reply, bool fresh) {
            if (!reply.has("errorCode")) {
                if (fresh) change(id, -1);
                player().set(field, value);
            }
            announce(id, false);
        });
    }

    /// The catalogue as the server sends it: `m_SellItemInfoMap` without the marks of the host's members.
    void askForSellItems() {
        ask("shop.items", {}, [this](const Dictionary&, bool) {
            Array list;
            for (const auto& [id, offer] : data.dictionary("m_SellItemInfoMap")) {
                Dictionary entry;
                for (const auto& [name, value] : offer.dictionary()) entry.set(name.starts_with("m_") ? name.substr(2) : name, value);
                entry.set("id", id);
                list.add(entry);
            }
            host_.fireEvent("fireToolEvent", list, "retGetSellItems");
        });
    }

    LocalHost& host_;
    std::map<std::string, std::shared_ptr<Tool>> tools_;
    std::set<std::string> held_;
    int settings_ = 0;
};

Tool::Tool(Items& items, LocalHost& host, std::string id)
    : LocalObject("ToolInfo"), items_(items), host_(host), id_(std::move(id)) {
    offer("getCNT", [this] { return items_.count(id_); });
    offer("setCNT", [this](int count) { items_.data.dictionary("counts").set(id_, count); });
    offer("getName", [this] { return HostRef::named("CCCommonUtilsForLua").call<std::string>("getNameById", id_); });
    offer("getPara", [this] { return getProperty("para"); });
    offer("getCDTime", [this] { return getProperty("cd").integer(); });
    offer("getLastUseTime", [this] { return data.number("lastUseTime"); });
}

Value Tool::getProperty(std::string_view name) {
    if (data.has(name)) return data[name];
    if (name == "itemId") return Value(id_).integer();
    if (name == "uuid") return "tool_" + id_;
    if (name == "des") {
        const std::string text = host_.configuration().field(id_, "des");
        return text.empty() ? host_.configuration().field(id_, "description") : text;
    }
    return host_.configuration().field(id_, name);
}

/// The classes of VIP items, and the levels that points are worth: `levels` and `svipLevels` list the points needed.
class Vip : public LocalObject {
public:
    explicit Vip(LocalHost& host) : LocalObject("VipUtil"), host_(host) {
        offer("getVipLevel", [this](double points) {
            int level = 0;
            for (const Value& needed : data.array("levels")) level += points >= needed.number();
            return level;
        });
        offer("getMaxPoint", [this] { return last("levels"); });
        offer("getMaxSpoint", [this] { return last("svipLevels"); });
        offer("isVipPointId", [this](const std::string& id) { return is(id, kVipPoints, false); });
        offer("isSvipPointId", [this](const std::string& id) { return is(id, kVipPoints, true); });
        offer("isVipTimeId", [this](const std::string& id) { return is(id, kVipTime, false); });
        offer("isSvipTimeId", [this](const std::string& id) { return is(id, kVipTime, true); });
    }

private:
    Value last(std::string_view list) const {
        const Array levels = data.array(list);
        return levels.empty() ? Value(0) : levels[levels.size() - 1];
    }
    bool is(const std::string& id, int kind, bool svip) const {
        const Dictionary row = host_.configuration().row(id);
        return row.integer("type") == kGeneralItem && row.integer("type2") == kind && row.boolean("svip") == svip;
    }

    LocalHost& host_;
};

}  // namespace

void addItems(LocalHost& host) {
    host.add(std::make_shared<Items>(host));
    host.add(std::make_shared<Vip>(host));
}
