// `ToolController`: the item catalogue, the bag and the shop. The configuration group "goods" lists the items in the
// host's order; uses and purchases are asked of the game server and change counts when it answers.
#include <algorithm>
#include <cmath>
#include <limits>
#include <map>
#include <random>

#include "CommonLib/Format.h"
#include "host/FusedItems.h"
#include "host/Notifications.h"
#include "host/PlayerName.h"
#include "host/ResourceType.h"
#include "host/ServerInfo.h"
#include "host/ToolController.h"
#include "local/Deeds.h"
#include "local/Dialogs.h"
#include "local/Effects.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Resources.h"
#include "local/Tables.h"
#include "local/game/PlayerSearch.h"

namespace {

/// Kinds of item that the game server knows what to do with.
enum ItemType : int { kGeneralItem = 3, kStatusItem = 4, kLastingItem = 42, kWarShield = 49 };
/// What a general item gives: below these, the number of a resource.
enum GeneralKind : int { kVipPoints = 11, kVipTime = 12, kStamina = 13, kCopper = 15, kDragonOre = 16 };

/// Items whose use counts somewhere.
constexpr char kWishCoin[] = "200031";
constexpr char kRandomMove[] = "200002";
/// The shops that take the score of the neutral land and SVIP points.
constexpr char kNeutralShop[] = "17", kSvipStore[] = "13";
constexpr char kTreasureNote[] = "200052";

/// The status that a peace shield gives.
constexpr char kPeaceStatus[] = "1";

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
        // Dictionaries are used as shared handles throughout: counts() returns one by value, and a
        // set on it still reaches `data`. Where a separate state is wanted, the code calls copy().
        data.set("counts", Dictionary());
        for (const char* map : {"m_statusItems", "m_durationItems", "m_SellItemInfoMap"}) data.set(map, Dictionary());
        // Unknown ids are turned away before tool() is called, because tool() creates a record for
        // whatever it is given, and isKnown() would accept that id from then on.
        offer("getToolInfoByIdForLua",
              [this](const Value& id) { return isKnown(id.text()) ? Value(tool(id.text())) : Value(); });
        offer("getToolInfoForLua",
              [this](const Value& id) { return isHeld(id.text()) ? Value(tool(id.text())) : Value(); });
        offer("getToolIdsByType", [this](int type) { return idsOfType(type); });
        offer("getProtectWarning", [this] { return isAtPeace() ? host_.text("host_ends_peace") : std::string(); });
        // World time is in seconds and the times of a status are in milliseconds, hence the factor
        // of 1000. isAtPeace() asks for an end later than now, so setting the end to this moment
        // is enough to stop the shield.
        order("endPeace", [this] {
            if (!isAtPeace()) return;
            data.dictionary("m_statusItems").dictionary(kPeaceStatus).set("endTime", host_.worldTime() * 1000);
            host_.postNotification(MSG_ITME_STATUS_TIME_CHANGE, Value(kPeaceStatus).integer());
            host_.hint(host_.text("host_peace_over"));
        });
        offer("isBuyUseOn", [this] { return data.boolean("isBuyUseOn"); });

        order("useTool", [this](const Value& id, const Value& count, const Value&, bool, const std::string& rewards) {
            return use(id.text(), count.integer(1), rewards);
        });
        order("useToolForFuse", [this](const std::string& piece, int times, bool, const std::string& target) {
            fuse(piece, times, target);
        });
        order("buyTool", [this](const Value& id, int count, const Value& done, bool isAsked) {
            // What has no price of its own costs what the player was shown.
            buy(id.text(), count, false, done, isAsked ? host_.dialogs().offeredPrice() : 0);
        });
        // No offered price is passed on here, so buy() turns down an item that has no price of its
        // own.
        order("buyUseTool",
              [this](const Value& id, int count, const Value& done) { buy(id.text(), count, true, done); });
        order("shopBuyTool", &Items::buyInShop);
        order("checkUseStateTool", &Items::asksToReplace);
        // Finds the first offer that sells this item and has an "m_value1"; offers without that
        // field are passed over. The answer is 0 when there is none.
        offer("getAvatarSellMapIdByItemId", [this](const std::string& item) -> Value {
            for (const auto& [id, entry] : data.dictionary("m_SellItemInfoMap").records()) {
                if (entry.text("m_item_id") == item && entry.has("m_value1")) return id;
            }
            return 0;
        });
        offer("getSellItemInfoBySellId",
              [this](const std::string& id) { return data.dictionary("m_SellItemInfoMap")[id]; });
        offer("chooseCount", &Items::chooseCount);
        order("useItemChnageName",
              [this](const Value& id, const std::string& name) { rename(id.text(), "name", name); });
        order("useItemChnagePic",
              [this](const Value& id, const std::string& picture) { rename(id.text(), "pic", picture); });
        // A "count" is the new total and replaces the old one, while "add" is a difference that
        // defaults to 1. With 4 held, {"count": 9} gives 9, {"add": 3} gives 7 and neither gives
        // 5.
        order("pushAddTool", [this](const Dictionary& item) {
            const std::string id = item.has("itemId") ? item.text("itemId") : item.text("id");
            if (!id.empty()) takeCount(id, item.integer("count", count(id) + item.integer("add", 1)));
        });
        order("addTool", [this](const Value& id, int held) { takeCount(id.text(), std::max(0, held)); });
        order("setBagFocusItemId", [this](const Value& id) { data.set("bagFocusItemId", id); });
        offer("sellItems", &Items::sellItems);
        order("startGetSellItems", [this] { tellOffers(); });
        // With sample data the host plays the server for these commands. Periods and statuses run
        // out by the clock and no call marks that moment, so a timer looks at both.
        if (host_.hasSampleData()) {
            constexpr double kOften = 1;
            host_.timers().schedule(
                [this] {
                    beginPeriods();
                    strengthen();
                },
                kOften);
            host_.server().handle("item.compose2", [this](const Dictionary& params) { return compose(params); });
            host_.server().handle("user.check.nickName",
                                  [this](const Dictionary& params) { return checkName(params.text("nickName")); });
            host_.server().handle("show.status.item", [this](const Dictionary&) { return runningStatuses(); });
        }
    }

    // What a session has told under a name wins over the lists worked out below. Those are built
    // anew at each request, so they follow changes of counts and records.
    Value getProperty(std::string_view name) override {
        if (data.has(name)) return data[name];
        if (name == "m_allTools") return idsOfType({});
        // Groups the ids under their type as text; an item without a type goes under "0".
        if (name == "m_typeTools") {
            Dictionary types;
            for (const Value& id : idsOfType({})) {
                const std::string type = tool(id.text())->getProperty("type").text("0");
                if (!types.has(type)) types.set(type, Array());
                types.array(type).add(id);
            }
            return types;
        }
        // Offered anew whenever the statuses of the city are asked for.
        if (name == "m_typeItems") return data.dictionary("cityOffers").copy();
        if (name == "m_toolInfos") {
            // The values are the shared records themselves, so whoever reads a count from one gets
            // the current number.
            Dictionary records;
            for (const Value& id : idsOfType({})) records.set(id.text(), tool(id.text()));
            return records;
        }
        return LocalObject::getProperty(name);
    }

    /// A session may describe items as any of the look-ups gives them; the counts that it sets stay valid.
    void tell(std::string_view path, const Value& value) override {
        // These three paths describe items one by one and are spread over their records. Any other
        // path is plain state of this object.
        if (path != "getToolInfoByIdForLua" && path != "getToolInfoForLua" && path != "m_toolInfos") {
            LocalObject::tell(path, value);
            return;
        }
        for (const auto& [id, record] : value.dictionary()) {
            if (record.isDictionary()) {
                for (const auto& [name, field] : record.dictionary()) {
                    // Counts stay in one place: uses and purchases change them.
                    if (name == "getCNT") counts().set(id, field.integer());
                    else tool(id)->tell(name, field);
                }
                // Runs after all fields are read, so a "getCNT" in the same description already
                // counts. An item described with none in the bag is still handed out as held, and
                // use() asks less for it.
                if (path == "getToolInfoForLua" && count(id) == 0) held_.insert(id);
            } else {
                // A value that is no dictionary takes the item out of the bag. The zero stays as
                // an entry in the counts, so the item remains known to isKnown() while isHeld() no
                // longer accepts it on these grounds.
                held_.erase(id);
                counts().set(id, 0);
            }
        }
    }

    int count(const std::string& id) const { return data.dictionary("counts").integer(id); }
    /// What the feature layer counts.
    void takeCount(const std::string& id, int count) {
        // Counts sent by the feature layer are dropped unless the player takes them. tell() writes
        // to counts() directly and so isn't held back by this.
        if (host_.player().takesCounts()) counts().set(id, count);
    }

private:
    Dictionary counts() const { return data.dictionary("counts"); }

    // Makes the record at the first request and returns the same one afterwards, so fields told by
    // a session and "lastUseTime" survive between look-ups.
    std::shared_ptr<Tool> tool(const std::string& id) {
        auto& known = tools_[id];
        if (!known) known = std::make_shared<Tool>(*this, host_, id);
        return known;
    }

    bool isKnown(const std::string& id) {
        return tools_.contains(id) || counts().has(id) || host_.configuration().group("goods").dictionary().has(id);
    }
    /// Of some the record stays when the last one is used.
    bool isHeld(const std::string& id) {
        return held_.contains(id) || count(id) > 0 || data.dictionary("kept").has(id);
    }

    // Merges the ids of the catalogue, the counts and the records, in this order, and keeps the
    // first of each duplicate. An empty `type` means no filter, which is not the same as type 0.
    Array idsOfType(std::optional<int> type) {
        std::vector<std::string> ids;
        for (const auto& [id, row] : host_.configuration().group("goods").dictionary()) ids.push_back(id);
        for (const auto& [id, held] : counts()) ids.push_back(id);
        for (const auto& [id, record] : tools_) ids.push_back(id);
        Array result;
        std::set<std::string> seen;
        // The ids were gathered beforehand because tool() adds to tools_ while this loop runs.
        for (const std::string& id : ids) {
            if (!seen.insert(id).second) continue;
            if (type && tool(id)->getProperty("type").integer() != *type) continue;
            // An id that reads as a number is returned as a number; -1 marks one that doesn't, and
            // that one stays text.
            const Value number = Value(id).integer64(-1);
            result.add(number.integer64() < 0 ? Value(id) : number);
        }
        return result;
    }

    Dictionary player() const { return host_.player().record(); }

    // The note about the single item goes out before the general one. `resources` is true only
    // when something besides the bag may have changed, and then the player's display is renewed
    // too.
    void announce(const std::string& id, bool resources) {
        host_.postNotification(MSG_REFREASH_TOOL_DATA, Value(id).integer());
        host_.postNotification(MSG_TOOL_CHANGE);
        if (resources) host_.player().showChanges();
    }

    // spend() returns a refusal when the price can't be paid. An empty dictionary stands for
    // success, which is what ask() later reads as granted.
    Value pay(const Price& price) {
        const Value no = host_.player().spend(price);
        return no ? no : Dictionary();
    }

    /// Asks the server for something about items: it does its `work` when the request arrives, and tells a refusal.
    void ask(const char* command, const Dictionary& params, const GameServer::Handler& work,
             std::function<void(bool granted)> answered) {
        // tellRefusal() answers true when the reply was a refusal, so its opposite is what the
        // callers get as `granted`. The player has been told of the refusal before `answered`
        // runs.
        const auto answer = [this, answered = std::move(answered)](const Dictionary& reply) {
            answered(!host_.tellRefusal(reply));
        };
        host_.server().send(command, params, answer, work);
    }

    // True means that the request is on its way, not that the item worked. The price is checked
    // here, paid when the request arrives, and the effects follow in apply() once the answer
    // grants them.
    bool use(const std::string& id, int uses, const std::string& rewards) {
        if (uses < 1) return false;
        // Of what a session has described alone there are always enough.
        const Price price{.items = {{id, held_.contains(id) ? std::min(uses, count(id)) : uses}}};
        // For an item in held_ the price is capped at the count: with 2 counted and 5 uses, 2 are
        // paid and apply() still gets 5. For other items the full number must be there.
        if (host_.player().lacks(price)) return false;
        ask(
            "item.use", {{"itemId", id}, {"count", uses}, {"rewards", rewards}},
            [this, price](const Dictionary&) { return pay(price); },
            [this, id, uses, rewards](bool granted) {
                // Lists show their items as they are again; what closes once its item is used stays open.
                if (!granted) return host_.postNotification(MSG_TOOL_CHANGE);
                // Set before the notifications go out, so that a list rebuilt by them reads the
                // new time.
                tool(id)->data.set("lastUseTime", host_.worldTime());
                // apply() is an argument and therefore finishes first: listeners find the effects
                // in place, and its result decides whether the resources are shown anew.
                announce(id, apply(id, uses, rewards));
            });
        return true;
    }

    /// Makes pieces into a whole item: the piece's "para2" tells how many it takes.
    void fuse(const std::string& piece, int times, const std::string& target) {
        // With a "para2" of 10 and 3 times, 30 pieces are needed for 3 whole items.
        const int needed = tool(piece)->getProperty("para2").integer() * times;
        const Price price{.items = {{piece, needed}}};
        // A piece without "para2", or zero times, gives a need below 1 and is turned away, as it
        // would otherwise make items for nothing. The piece is announced even so, for those who
        // wait for an answer.
        if (needed < 1 || host_.player().lacks(price)) return announce(piece, false);
        ask(
            "item.fuse", {{"itemId", piece}, {"count", times}, {"target", target}},
            [this, price, target, times](const Dictionary&) {
                host_.player().addItem(target, times);
                return pay(price);
            },
            [this, piece, target](bool granted) {
                // The piece is announced whether the request was granted or not; the target and
                // the end of the fusion only on success.
                announce(piece, false);
                if (!granted) return;
                announce(target, false);
                host_.postNotification(MSG_FUSE_ITEM_END, Value(piece).integer());
            });
    }

    /// Each coin is one more prayer for nothing, beyond those of the day.
    void grantWishes(int count) {
        // Lowers the number of prayers already counted. tally() stops at zero, so with 2 counted
        // and 3 coins it becomes 0, while the free count below still grows by 3.
        tally("GlobalData", "cntforsacrifice", -count);
        Dictionary pool = host_.object("GlobalData")->data.dictionary("sacrificeInfo");
        for (const char* number : {"getLeftFreeCount", "getMaxAllCount"})
            pool.set(number, pool.integer(number) + count);
        pool.set("canFreePray", true);
    }

    /// True when resources changed.
    bool apply(const std::string& id, int uses, const std::string& rewards) {
        // Runs once an item has been paid for, from use() or straight from a purchase in buy(). It
        // doesn't touch the count of the item except to return one whose effect failed.
        host_.deeds().tell({Did::UsedItem, id, static_cast<double>(uses)});
        const auto item = tool(id);
        const int type = item->getProperty("type").integer();
        const int kind = item->getProperty("type2").integer();
        // The uses are taken together as one effect: a "para" of 3600 used twice is a single gain
        // of 7200.
        const double gain = item->getProperty("para").number() * uses;
        // A box holds what was chosen from it, or what it always holds.
        const std::string held = rewards.empty() ? item->getProperty("reward").text() : rewards;
        // Splits the ids at ';'. The last one has no separator, so find() gives npos and min()
        // turns that into the end of the text. An empty text skips the loop.
        for (std::size_t at = 0; at < held.size();) {
            const std::size_t end = std::min(held.find(';', at), held.size());
            // Chance decides only when no choice was passed in; what the player picked is given as
            // it is.
            if (rewards.empty() && isByChance(id)) giveOneOf(held.substr(at, end - at), uses);
            else giveReward(held.substr(at, end - at), uses);
            at = end + 1;
        }
        if (id == kWishCoin) grantWishes(uses);
        if (id == kTreasureNote) tally("AllianceDailyController", "itemPublishUseCount", uses);
        if (type == kStatusItem || type == kWarShield) startStatus(kind, gain);
        // The peace shield has its own message, sent by startStatus() through tellPeace(), so the
        // general hint below is left out for it.
        const bool isPeace = type == kStatusItem && std::to_string(kind) == kPeaceStatus;
        if (!isPeace && (type == kStatusItem || type == kWarShield || type == kLastingItem)) {
            host_.hint(host_.text("host_item_works", HostRef::named("CCCommonUtilsForLua").call("getNameById", id)));
        }
        // Who watches a battle elsewhere sees no land of his own kingdom.
        const bool isWatching = GlobalData::crossThroneObTag();
        // The test for watching comes first and keeps moveCity from being called at all in that
        // case. The item was paid before this point, so on either failure one is put back into the
        // bag.
        if (id == kRandomMove && (isWatching || !HostRef::named("WorldController").call<bool>("moveCity"))) {
            host_.player().addItem(id, 1);
            host_.hint(host_.text(isWatching ? "host_only_at_home" : "host_land_taken"));
        }
        HostRef::named("AvatarController").call("takeItem", id, uses);
        if (type == kLastingItem) prolong(type, gain);
        // From here on only general items with a gain are left. The others report no change of
        // resources, even if a status or a box did its work above.
        if (type != kGeneralItem || gain <= 0) return false;
        if (kind == kVipPoints) {
            HostRef::named("VipUtil").call("takePoints", gain, item->getProperty("svip").boolean());
        } else if (kind == kVipTime) {
            // Time is added to the later of now and the present end. At 1000, an end of 1600 and a
            // gain of 600 give 2200; an end of 400 has passed, and the result is 1600.
            player().set("vipEndTime", std::max(player().number("vipEndTime"), host_.worldTime()) + gain);
        } else if (kind == kStamina) {
            host_.player().addEnergy(gain);
        } else {
            // Copper and dragon ore have item kinds that differ from their resource numbers and
            // are translated here. Any other kind is used as the resource number itself.
            const int resource = kind == kCopper      ? WorldResourceType::Chip
                                 : kind == kDragonOre ? WorldResourceType::Diamond
                                                      : kind;
            host_.player().addResource(resource, gain);
            // Large stores are shown rounded, and would look as before.
            if (const ResourceKind* added = resourceKind(resource))
                host_.hint(host_.text(added->name) + " x" + CC_CMDITOA(static_cast<std::int64_t>(gain)));
        }
        return true;
    }

    void tally(const char* object, const char* counter, int by) {
        Dictionary data = host_.object(object)->data;
        // `data` shares its content with the object's own, so the change is seen there. The
        // counter doesn't go below zero, whatever is subtracted.
        data.set(counter, std::max(0, data.integer(counter) + by));
    }

    void giveReward(const std::string& id, int times) {
        // Each use is given and shown by itself, unlike giveOneOf(), which collects its draws and
        // shows them together.
        for (int i = 0; i < times; ++i)
            HostRef::named("GCMRewardController").call("retReward2", host_.player().give(id), true);
    }

    /// The box shows the chances of what it may hold.
    bool isByChance(const std::string& box) const {
        return host_.configuration().field(box, "reward_info").ends_with("|1");
    }
    void giveOneOf(const std::string& id, int times) {
        const Array all = host_.player().rewardsOf(id);
        std::vector<double> rates;
        // The rates are collected in the order of the rewards, so that the number drawn below is
        // also the index into `all`. They are weights and needn't add up to 100: rates of 3 and 1
        // give the first in three of four draws on average.
        for (const Dictionary& each : all.records()) rates.push_back(each.dictionary("value").number("rate"));
        // A distribution made from no weights yields 0, which would then index an empty array.
        if (rates.empty()) return;
        std::discrete_distribution<std::size_t> chances(rates.begin(), rates.end());
        Array won;
        // The draws are independent, so the same reward may come several times.
        for (int i = 0; i < times; ++i) won.add(all[chances(random_)]);
        HostRef::named("GCMRewardController").call("retReward2", host_.player().give(won), true);
    }

    /// The effect of an item that lasts, in seconds.
    void prolong(int type, double seconds) {
        const double now = host_.worldTime();
        // The entry is a pair of start and end in seconds, unlike m_statusItems, which keeps
        // milliseconds. Anything but a pair is read as an effect that has already ended.
        const Array times = data.dictionary("m_durationItems").array(std::to_string(type));
        const double end = times.size() == 2 ? times[1].number() : 0;
        // An effect still running is lengthened: at 100 with an end of 150, 60 more seconds end at
        // 210. The start is set to now each time.
        data.dictionary("m_durationItems").set(std::to_string(type), Array{now, std::max(now, end) + seconds});
        host_.postNotification(MSG_ITME_STATUS_TIME_CHANGE, type);
    }

    /// Nobody attacks a city under a peace shield.
    bool isAtPeace() const {
        return data.dictionary("m_statusItems").dictionary(kPeaceStatus).number("endTime") > host_.worldTime() * 1000;
    }

    void startStatus(int type, double seconds) {
        const auto now = static_cast<std::int64_t>(host_.worldTime() * 1000);
        const Dictionary running = data.dictionary("m_statusItems");
        const std::string key = std::to_string(type);
        // A status of the same type that still runs is added to, not cut short: with 10 seconds
        // left, 3600 more make 3610. If it has ended or was not there, the time counts from now.
        const std::int64_t start = std::max(now, running.dictionary(key).integer64("endTime"));
        // `running` is const; the temporary is a second handle to the same dictionary, through
        // which the entry can be written.
        Dictionary(running).set(key, Dictionary{{"type2", type},
                                                {"startTime", now},
                                                {"endTime", start + static_cast<std::int64_t>(seconds * 1000)}});
        host_.postNotification(MSG_ITME_STATUS_TIME_CHANGE, type);
        // Comes after the entry is written, because tellPeace() reads the new end from it.
        if (key == kPeaceStatus) tellPeace();
    }

    /// Each status of the city gives its effects as long as it runs.
    void strengthen() {
        // Runs from the timer and not from startStatus(), so effects follow at the next tick. A
        // status that has ended stays in the dictionary and gives empty values under the same
        // name, in place of what it gave before.
        for (const auto& [type, status] : data.dictionary("m_statusItems").records()) {
            const bool runs = status.number("endTime") > host_.worldTime() * 1000;
            host_.effects().give("status " + std::string(type),
                                 runs ? effectsIn(data.dictionary("statusEffects").text(type)) : Effects::Values());
        }
    }

    /// Not every place that offers a shield shows how long it lasts.
    void tellPeace() const {
        // The stored end is in milliseconds and is brought to seconds before the world time is
        // taken off; rounding gives the countdown whole seconds.
        const double left =
            data.dictionary("m_statusItems").dictionary(kPeaceStatus).number("endTime") / 1000 - host_.worldTime();
        host_.hint(host_.text(
            "host_at_peace",
            HostRef::named("CCCommonUtilsForLua").call<std::string>("timeLeftToCountDown", std::round(left))));
    }

    /// What the shop has no price for is sold for what a feature's screen asked.
    void buy(const std::string& id, int units, bool uses, const Value& done, double offered = 0) {
        // The item's own price goes before the offered one, and the offered one is also per unit:
        // 20 asked for one and 3 units make 60.
        const double price = tool(id)->getProperty("price").number();
        const double total = (price > 0 ? price : offered) * units;
        const bool isSold = units > 0 && total > 0;
        // Two cases end here. Something without a price or without units is turned down without a
        // word, and only a real purchase that the gold doesn't cover brings up the dialog.
        if (!isSold || host_.player().lacks({.gold = total})) {
            if (isSold) host_.dialogs().showNotEnoughGold();
            // Whoever waits for the purchase hears that nothing comes of it.
            announce(id, false);
            return;
        }
        ask(
            uses ? "item.buyuse" : "item.buy", {{"itemId", id}, {"count", units}},
            [this, id, units, uses, total](const Dictionary&) {
                // What is bought to be used at once doesn't pass through the bag; apply() is
                // called for it when the answer comes.
                if (!uses) host_.player().addItem(id, units);
                host_.deeds().tell({Did::BoughtItem, id, static_cast<double>(units)});
                return pay({.gold = total});
            },
            [this, id, units, uses, done](bool granted) {
                if (granted) {
                    // The result of apply() isn't needed: a granted purchase has cost gold, so
                    // announce() below shows the resources in any case.
                    if (uses) apply(id, units, {});
                    else tellBought(id, units, done);
                    // The buyer's own step comes first: the notifications rebuild the list that it stands in.
                    done();
                }
                announce(id, granted);
            });
    }

    /// Units that may still be bought, under the limits of the day and of all time.
    static double unitsLeft(const Dictionary& offer) {
        // Stands for no limit, as a limit of zero or less is skipped below. With 3 of 5 bought
        // today and 9 of 10 in all, the loop goes from 2 to 1, and 1 is returned.
        double left = std::numeric_limits<int>::max();
        const std::pair<const char*, const char*> limits[] = {{"m_buy_times_daily", "m_todayBuy"},
                                                              {"m_buy_times", "m_totalBuy"},
                                                              {"m_buy_times_refresh_count", "m_totalBuy"}};
        for (const auto& [limit, bought] : limits) {
            if (offer.integer(limit) > 0) left = std::min(left, offer.number(limit) - offer.number(bought));
        }
        return left;
    }

    /// An offer of the shop, or one that only its buyers were told of: a session may have fired that event itself.
    Dictionary offerOf(const std::string& sellId) const {
        Dictionary offers = data.dictionary("m_SellItemInfoMap");
        // An offer already in the dictionary is left alone, since it carries the counters that
        // sell() has raised. One found elsewhere is stored at its first use, so that its counters
        // last from then on.
        if (const auto told = ToolController::getShopItemData(sellId); told && !offers.has(sellId)) {
            offers.set(sellId, Dictionary{{"m_item_id", told->m_item_id},
                                          {"m_sale_type", told->m_sale_type},
                                          {"m_type2", told->m_type2},
                                          {"m_price", told->m_price},
                                          {"m_value1", told->m_value1},
                                          {"m_value_item", told->m_value_item},
                                          {"m_value_item_num", told->m_value_item_num},
                                          {"m_buy_times", told->m_buy_times},
                                          {"m_totalBuy", told->m_totalBuy},
                                          {"m_buy_times_refresh_count", told->m_buy_times_refresh_count},
                                          {"m_buy_times_daily", told->m_buy_times_daily},
                                          {"m_todayBuy", told->m_todayBuy}});
        }
        return offers.dictionary(sellId);
    }

    void buyInShop(const std::string& sellId, int units, double total, const Value& done) {
        // A handle to the stored offer. sell() raises the counters through its own handle to the
        // same content, and the event below therefore reports the numbers after the purchase.
        Dictionary offer = offerOf(sellId);
        ask(
            "shop.buy", {{"id", sellId}, {"count", units}, {"price", total}},
            [this, offer, units, total](const Dictionary&) { return sell(offer, units, total); },
            [=, this](bool granted) {
                // On a refusal the screens are told to refresh, and neither the event nor the
                // buyer's next step follows.
                if (!granted) return host_.postNotification(MSG_REFREASH_DRAGONTOOL_DATA);
                host_.fireEvent("fireToolEvent",
                                Dictionary{{"m_id", sellId},
                                           {"todayBuy", offer["m_todayBuy"]},
                                           {"totalBuy", offer["m_totalBuy"]},
                                           {"serverTotalBuy", offer["m_serverTotalBuy"]}},
                                "retShopBuyTool");
                // As in buy(), the buyer's next step runs before the notifications.
                tellBought(offer.text("m_item_id"), units, done);
                done();
                announce(offer.text("m_item_id"), true);
            });
    }

    Value sell(Dictionary offer, int units, double total) {
        // Works on the offer when the request arrives. The checks come first, then the payment,
        // then the counters and the goods, so a refusal leaves the offer and the bag as they were.
        const std::string shop = offer.text("m_sale_type"), item = offer.text("m_item_id");
        // A price in items goes before one in score, and gold is what remains. The same order
        // decides below which number is the price and how it is paid, and the two must stay alike.
        const bool isForItems = offer.integer("m_value_item") > 0,
                   isForScore = shop == kSvipStore || shop == kNeutralShop;
        const int score = shop == kSvipStore ? WorldResourceType::svipPoint : WorldResourceType::newNeutralScore;
        // This total is compared with the one the player saw: at 50 each, 3 units must have been
        // shown as 150.
        const double price = offer.number(isForItems   ? "m_value_item_num"
                                          : isForScore ? "m_value1"
                                                       : "m_price") *
                             units;
        // The player agreed to a total: a price that changed since then is refused like a limit that is used up.
        if (units < 1 || price != total || units > unitsLeft(offer)) return refusal("host_not_sold");
        const Price paid = isForItems   ? Price{.items = {{offer.text("m_value_item"), price}}}
                           : isForScore ? Price{.resources = {{score, price}}}
                                        : Price{.gold = price};
        // A value from spend() means that the price couldn't be paid. The counters are raised only
        // after this line, so a failed purchase uses up none of the limit.
        if (host_.player().spend(paid)) return refusal();
        for (const char* counter : {"m_todayBuy", "m_totalBuy", "m_serverTotalBuy"})
            offer.set(counter, offer.integer(counter) + units);
        // The SVIP store also sells lasting bonuses, which nobody carries in a bag.
        if (offer.integer("m_type2") == 0) host_.player().addItem(item, units);
        host_.deeds().tell({Did::BoughtItem, item, static_cast<double>(units)});
        return Dictionary();
    }

    /// Who has a next step for what he bought tells of that himself.
    void tellBought(const std::string& id, int units, const Value& next) {
        // `next` is tested as a condition, not called: a purchase that has a step to follow gives
        // no hint here.
        if (next || !host_.hasSampleData()) return;
        const Value goods = ToolController::getToolInfoByIdForLua(id).getName() + " x " + std::to_string(units);
        host_.hint(host_.text("104918", goods));
    }

    /// A letter that isn't plain counts twice.
    Dictionary checkName(const std::string& name) const {
        constexpr std::string_view kTaken[] = {"Emberlord", "Frostwarden", "Ashqueen", "Stonehand"};
        int length = 0;
        // Goes through the UTF-8 bytes. Below 0x80 is a plain letter and counts 1; 0xC0 and above
        // starts a longer letter and counts 2; the bytes between only continue one and add
        // nothing. "Zoë" has four bytes and a length of 4: 1, 1 and 2.
        for (const char letter : name) {
            const auto byte = static_cast<unsigned char>(letter);
            if (byte < 0x80) length += 1;
            else if (byte >= 0xC0) length += 2;
        }
        // The player's present name counts as taken too, as does one with a space at either end.
        // An empty name isn't looked up among the players; rename() turns it down itself.
        const bool isTaken = name == player().text("name") || name.starts_with(' ') || name.ends_with(' ') ||
                             std::find(std::begin(kTaken), std::end(kTaken), name) != std::end(kTaken) ||
                             (!name.empty() && isPlayerNamed(host_, name));
        return Dictionary{{"exist", isTaken ? -1 : 0}, {"length", length}};
    }

    /// Who has no item pays its price for a new name.
    void rename(const std::string& id, const char* field, const std::string& value) {
        // With one of the item in the bag the change costs that item, and otherwise gold. Gold is
        // set for a name alone, so a picture without its item has a price of 0 and is turned down
        // below.
        const bool isName = std::string_view(field) == "name", paysGold = count(id) < 1;
        const double gold = paysGold && isName ? tool(id)->getProperty("price").number() : 0;
        const Price price = paysGold ? Price{.gold = gold} : Price{.items = {{id, 1}}};
        // Every way out of this method goes through here, so whoever waits for a name hears of it
        // after a refusal as well.
        const auto answered = [this, id, isName](bool resources) {
            announce(id, resources);
            if (isName) host_.postNotification(kNameAnswered);
        };
        // The same check that answers "user.check.nickName" runs again here, so a name can't get
        // past by not being asked about first.
        const bool isTaken = isName && !value.empty() && checkName(value).integer("exist") < 0;
        const bool isRefused = value.empty() || isTaken;
        if (isTaken) host_.hint(host_.text("105251"));
        if (isRefused || (paysGold && gold <= 0) || host_.player().lacks(price)) return answered(false);
        const auto work = [=, this](const Dictionary&) {
            takeOn(field, value);
            return pay(price);
        };
        // The resources have changed only if the request was granted and gold was the price; an
        // item used up is covered by the announcement itself.
        ask("item.use", {{"itemId", id}, {field, value}}, work, [=](bool granted) { answered(granted && paysGold); });
    }

    /// His alliance knows its leader by his name.
    void takeOn(const char* field, const std::string& value) {
        // The leader is compared with the old name, so this must come before the record takes the
        // new one; afterwards the two would no longer match and the alliance would keep the old
        // name.
        Dictionary alliance = player().dictionary("allianceInfo");
        if (std::string_view(field) == "name" && alliance.text("leader") == player().text("name"))
            alliance.set("leader", value);
        player().set(field, value);
    }

    /// A status that runs is only replaced when the player agrees.
    bool asksToReplace(const Value& id, const Value& action) {
        // Statuses are kept under their type, which for an item is its "type2".
        const Dictionary running =
            data.dictionary("m_statusItems").dictionary(tool(id.text())->getProperty("type2").text());
        // False means that nothing is asked and `action` was not used, so the caller goes on by
        // itself. True means that the question is open and `action` hangs on its yes.
        if (!data.boolean("asksToReplace") || running.number("endTime") <= host_.worldTime() * 1000) return false;
        DialogContent question;
        // Without one in the bag the item would have to be bought, so that question names the
        // price.
        question.text = count(id.text()) > 0
                            ? host_.text("host_replace_status")
                            : host_.text("host_replace_status_buy", tool(id.text())->getProperty("price"));
        question.cancel = true;
        question.yes = action;
        host_.dialogs().show(question);
        return true;
    }

    /// The host's own way of using several at once.
    void chooseCount(const std::string& id) {
        // The present count is handed to the dialog. The uses chosen there go through use() with
        // its usual checks, and with no chosen rewards, so a box gives its own.
        host_.dialogs().askCount(id, host_.text("host_use_count"), count(id),
                                 [this, id](int uses) { use(id, uses, {}); });
    }

    /// Items made by a recipe: the server tells the new count of each that changed.
    Value compose(const Dictionary& params) {
        const std::string recipe = params.text("id");
        const int times = params.integer("count");
        const auto materials = pairsIn(host_.configuration().field(recipe, "material")),
                   targets = pairsIn(host_.configuration().field(recipe, "target"));
        Price price;
        // A material listed as 5 with a count of 3 costs 15.
        for (const auto& [id, needed] : materials) price.items.emplace_back(id, needed * times);
        // spend() stands last, so nothing is taken for a count below 1 or for a recipe without
        // targets. The second test also keeps the remainder below from dividing by zero.
        if (times < 1 || targets.empty() || host_.player().spend(price)) return refusal();
        // Of several, each comes out in its turn.
        const auto& [made, each] = targets[static_cast<std::size_t>(composed_++) % targets.size()];
        host_.player().addItem(made, each * times);
        // The counts are read after the payment and the addition, so they are the new totals. The
        // made item stands first and the materials follow.
        Array changed{Dictionary{{"itemId", made}, {"count", count(made)}}};
        for (const auto& [id, needed] : materials) changed.add(Dictionary{{"itemId", id}, {"count", count(id)}});
        return Dictionary{{"itemlist", changed}};
    }

    Value runningStatuses() {
        Array running;
        // Statuses that have ended stay in the dictionary and are left out here. The reply carries
        // copies, so later changes to a status don't reach it.
        for (const auto& [type, status] : data.dictionary("m_statusItems").records()) {
            if (status.number("endTime") > host_.worldTime() * 1000) running.add(status.copy());
        }
        return Dictionary{{"statusItems", running}};
    }

    void tellOffers() {
        // The list is built when the answer is given and not when it is asked for, so changes made
        // in between are in it.
        host_.answerLater([this] { host_.fireEvent("fireToolEvent", sellItems(), "retGetSellItems"); });
    }

    /// Offers with a period of some days are counted anew in each, and told anew.
    void beginPeriods() {
        bool hasBegun = false;
        // `offer` is a copy of the handle, not of the content, so setting fields on it changes the
        // stored offer.
        for (auto [id, offer] : data.dictionary("m_SellItemInfoMap").records()) {
            const double length = offer.number("m_times_refresh") * SEC_OF_DAY;
            // An offer without a period is passed over; its length of 0 would otherwise be a
            // divisor.
            if (length <= 0) continue;
            // Numbers the periods from the start of the offer: with 7 days each, the 15th day
            // after the start gives floor(15 / 7) = 2. "m_beginTime" is in milliseconds and the
            // rest in seconds.
            const double period = std::floor((host_.worldTime() - offer.number("m_beginTime") / 1000) / length);
            // An offer seen for the first time only gets its period noted. Purchases already
            // counted for it stay, and are cleared when the number changes later.
            if (offer.has("m_period") && offer.number("m_period") != period) {
                // Clears the total alone; "m_todayBuy" is cleared by the daily step that
                // addItems() sets up.
                offer.set("m_totalBuy", 0);
                hasBegun = true;
            }
            offer.set("m_period", period);
        }
        // After the loop, so that one list goes out however many offers began anew.
        if (hasBegun) tellOffers();
    }

    /// The offers as the server sends them: `m_SellItemInfoMap` without the marks of the host's members.
    Array sellItems() {
        Array list;
        for (const auto& [id, offer] : data.dictionary("m_SellItemInfoMap").records()) {
            Dictionary entry;
            // "m_price" becomes "price"; a name without the prefix is passed on unchanged.
            for (const auto& [name, value] : offer) entry.set(name.starts_with("m_") ? name.substr(2) : name, value);
            // Set after the fields, so the key of the dictionary wins over an "m_id" or "id" among
            // them.
            entry.set("id", id);
            list.add(entry);
        }
        return list;
    }

    // The seed is fixed, so a run that makes the same draws in the same order gets the same
    // rewards.
    std::mt19937 random_{54};
    LocalHost& host_;
    std::map<std::string, std::shared_ptr<Tool>> tools_;
    // Ids that a session described while their count was zero. They pass as held without a count
    // until tell() gets a value for them that is no dictionary.
    std::set<std::string> held_;
    // Counts the granted recipes and so picks the next target.
    int composed_ = 0;
};

Tool::Tool(Items& items, LocalHost& host, std::string id)
    : LocalObject("ToolInfo"), items_(items), host_(host), id_(std::move(id)) {
    // The record keeps no number of its own; reading and writing both go to the owner, so all
    // look-ups of an item agree.
    offer("getCNT", [this] { return items_.count(id_); });
    offer("setCNT", [this](int count) { items_.takeCount(id_, count); });
    // Of what the server sends, "count" alone is read, and a message without it changes nothing.
    order("SetInfoFromServer", [this](const Dictionary& goods) {
        if (goods.has("count")) items_.takeCount(id_, goods.integer("count"));
    });
    offer("getName", [this] { return HostRef::named("CCCommonUtilsForLua").call<std::string>("getNameById", id_); });
    offer("getPara", [this] { return getProperty("para"); });
    offer("getCDTime", [this] { return getProperty("cd").integer(); });
    offer("getLastUseTime", [this] { return data.number("lastUseTime"); });
}

Value Tool::getProperty(std::string_view name) {
    // Told fields go first, so a session can replace any of the answers below, even "itemId". What
    // no line here handles is read from the item's configuration row under the same name.
    if (data.has(name)) return data[name];
    if (name == "itemId") return Value(id_).integer();
    if (name == "uuid") return "tool_" + id_;
    if (name == "des") {
        // The row may keep its text under either name; "description" is read when "des" is empty.
        const std::string text = host_.configuration().field(id_, "des");
        return text.empty() ? host_.configuration().field(id_, "description") : text;
    }
    return host_.configuration().field(id_, name);
}

}  // namespace

static void addItems(LocalHost& host) {
    const auto items = std::make_shared<Items>(host);
    host.add(items);
    // The step holds a plain reference, so the object given to the host above must live as long as
    // the player may call this.
    host.player().eachDay([&items = *items] {
        for (auto [id, offer] : items.data.dictionary("m_SellItemInfoMap").records()) offer.set("m_todayBuy", 0);
    });
}

static const LocalPart part(addItems);
