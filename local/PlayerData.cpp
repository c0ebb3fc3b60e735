// `GlobalData`: the player, resources, clocks and reward definitions.
#include <algorithm>
#include <cmath>

#include "host/GameClock.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/ResourceInfo.h"
#include "host/ResourceType.h"
#include "host/SacrificeInfo.h"
#include "host/ServerType.h"
#include "host/VipUtil.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Resources.h"
#include "local/game/AllianceRecord.h"

namespace {

// The second column is the key of the free amount in the player's purse; with "_bind" behind it,
// it is the key of the bound amount. `resourcePurse` decides which record holds a type, so a new
// row whose amount stands in "playerInfo" has to be named there, too.
constexpr ResourceKind kResources[] = {
    {WorldResourceType::Wood, "lWood", "resource_wood", "item_wood.png"},
    {WorldResourceType::Stone, "lStone", "resource_stone", "item_stone.png"},
    {WorldResourceType::Iron, "lIron", "resource_iron", "item_iron.png"},
    {WorldResourceType::Food, "lFood", "resource_food", "item_food.png"},
    {WorldResourceType::Silver, "lMoney", "resource_silver", "item_silver.png"},
    {WorldResourceType::Gold, "gold", "resource_gold", "item_gold.png"},
    {WorldResourceType::Chip, "lChip", "resource_chip", "item_chip.png"},
    {WorldResourceType::Diamond, "lDiamond", "resource_diamond", "item_diamond.png"},
    {WorldResourceType::LongJing, "longJing", "resource_longjing", "item_longjing.png"},
    {WorldResourceType::YinBi, "yinBi", "resource_yinbi", "item_yinbi.png"},
    {WorldResourceType::DragonFood, "dragonFood", "resource_dragon_food", "item_dragon_food.png"},
    {WorldResourceType::Sandstone, "sandstone", "resource_sandstone", "item_sandstone.png"},
    {WorldResourceType::Carbite, "carbite", "resource_carbite", "item_carbite.png"},
    {WorldResourceType::Marble, "marble", "resource_marble", "item_marble.png"},
    {WorldResourceType::Granite, "granite", "resource_granite", "item_granite.png"},
    {WorldResourceType::Limestone, "limestone", "resource_limestone", "item_limestone.png"},
    {WorldResourceType::DragonGold, "dragonGold", "resource_dragon_gold", "item_dragon_gold.png"},
    {WorldResourceType::svipPoint, "SVIPPoint", "resource_svip_points", "item_svip_points.png"},
    {WorldResourceType::newNeutralScore, "newNeutralScore", "resource_neutral_score", "neutral_score_icon.png"},
};

// Compares with the record keys, such as "lWood", not with the names that replies use.
bool isAmount(std::string_view name) {
    return std::ranges::any_of(kResources, [&](const ResourceKind& kind) { return kind.amount == name; });
}

/// A record of the host with questions of its own. It shares its data with the entry that a session sets.
class PlayerInfo : public LocalObject {
public:
    explicit PlayerInfo(LocalHost& host) : LocalObject("PlayerInfo"), host_(host) {
        offer("isInAlliance", [this] {
            // A flag that has been set decides, even against the id; without one, an alliance id
            // that isn't empty is enough.
            return data.has("isInAlliance") ? data.boolean("isInAlliance") : !data.text("allianceId").empty();
        });
        offer("getAllianceId", [this] { return data.text("allianceId"); });
        order("setAllianceId", [this](const std::string& id) { data.set("allianceId", id); });
        for (const char* name : {"CivilizationType", "CivilizationPrestige", "CivilizationScore"}) {
            // Getter and setter share the getter's name as their key: `setCivilizationType` writes
            // "getCivilizationType", which is where the getter looks.
            const std::string get = std::string("get") + name;
            offer(get, [this, get] { return data.number(get); });
            order(std::string("set") + name, [this, get](double value) { data.set(get, value); });
        }
    }
    Value getProperty(std::string_view name) override {
        // Answered from the source server only while nothing is stored under the name itself: a
        // missing id counts as -1, which means the player's own server.
        if (name == "isInSelfServer" && !data.has(name)) return data["crossFightSrcServerId"].integer(-1) == -1;
        if (name != "allianceInfo" || !data[name].isDictionary()) return LocalObject::getProperty(name);
        // The same object is handed out each time and pointed at the current record, so whoever
        // kept it from an earlier call also sees an alliance that has been replaced since.
        alliance_->data = data.dictionary(name);
        return alliance_;
    }
    // Only the amounts are guarded: where the server has already counted, a write to "gold" is
    // dropped without a word, while a name or a level is still stored.
    void setProperty(std::string_view name, Value value) override {
        if (!isAmount(name) || host_.player().takesCounts()) LocalObject::setProperty(name, std::move(value));
    }

private:
    LocalHost& host_;
    std::shared_ptr<AllianceRecord> alliance_ = std::make_shared<AllianceRecord>();
};

// The resource amounts as the feature layer reads and writes them. What it writes has an effect
// only where `takesCounts` agrees; reading is open at any time.
class ResourceInfo : public LocalObject {
public:
    explicit ResourceInfo(LocalHost& host) : LocalObject("ResourceInfo"), host_(host) {
        order("setResourceData", [&host](const Dictionary& totals) {
            if (host.player().takesCounts()) host.player().take(totals);
        });
        constexpr std::pair<const char*, int> kReduced[] = {{"reduceWood", WorldResourceType::Wood},
                                                            {"reduceStone", WorldResourceType::Stone},
                                                            {"reduceIron", WorldResourceType::Iron},
                                                            {"reduceFood", WorldResourceType::Food}};
        for (const auto& [operation, type] : kReduced) {
            // The operation outlives the loop, so it keeps its own copy of the type.
            order(operation, [&host, type = type](double amount) {
                // `spend` takes all or nothing, and its refusal is not passed on: with 100 held,
                // reducing by 150 leaves 100.
                if (host.player().takesCounts()) host.player().spend({.resources = {{type, amount}}});
            });
        }
        constexpr std::pair<const char*, const char*> kTotals[] = {
            {"totalWood", "lWood"}, {"totalStone", "lStone"}, {"totalIron", "lIron"}, {"totalFood", "lFood"}};
        for (const auto& [total, part] : kTotals) {
            // A total that was set by its own name goes first. Otherwise free and bound are added
            // up on each call: "lWood" 100 and "lWood_bind" 50 make 150.
            offer(total, [this, total = std::string(total), part = std::string(part)] {
                return data.has(total) ? data.number(total) : data.number(part) + data.number(part + "_bind");
            });
        }
    }
    // Here the guard covers every name, not just the amounts as in `PlayerInfo`.
    void setProperty(std::string_view name, Value value) override {
        if (host_.player().takesCounts()) LocalObject::setProperty(name, std::move(value));
    }

private:
    LocalHost& host_;
};

/// What the server says of the wishing pool stands under the record's own names.
class SacrificeInfo : public LocalObject {
public:
    SacrificeInfo() : LocalObject("SacrificeInfo") {
        order("parse", [this](const Dictionary& reply) {
            // Merged into the record: names that the reply leaves out keep their earlier values.
            for (const auto& [name, value] : reply) data.set(name, value);
            // Set after the loop, so that a field of the same name in the reply can't undo it.
            data.set("isDataReturn", true);
        });
    }
};

// The records lie in `data` as plain dictionaries, and `Player` works on those directly. The
// feature layer asks through `getProperty` and gets objects over the same dictionaries, so both
// sides see each change of the other.
class PlayerData : public LocalObject {
public:
    explicit PlayerData(LocalHost& host) : LocalObject("GlobalData"), host_(host) {
        // Both records have to exist from the start: `getProperty` puts its objects only over a
        // dictionary, and the purses are written in place.
        for (const char* record : {"playerInfo", "resourceInfo"}) data.set(record, Dictionary());
        data.set("serverType", SERVER_NORMAL);
        // Goes through `getProperty` to answer the object with its operations instead of the bare
        // dictionary.
        offer("getPlayerInfo", [this] { return getProperty("playerInfo"); });
        offer("getArmyInfoById", [this](const Value& id) {
            const Value army = data.dictionary("armyList")[id.text()];
            // Forts are looked up only when no army has the id.
            return army ? army : data.dictionary("fortList")[id.text()];
        });
        // Both clocks count whole seconds. The server's time runs behind by the hours of `getTimeZone`; a session may set
        // each clock by its name.
        offer("getWorldTime", [this] { return std::floor(host_.worldTime()); });
        offer("getTimeStamp", [this] { return std::floor(host_.worldTime() - zone()); });
        // One store answers for the effects, whoever is asked.
        offer("getEffectValueByNum", [this](const std::string& number) {
            return HostRef::named("CCCommonUtilsForLua").call<double>("getEffectValueByNum", number);
        });
        // The value told is the whole effect, so the features' share is taken off before it is
        // stored. With 30 told and 10 from features, 20 is stored, and reading gives 30.
        order("setEffectValueByNum", [this](const std::string& number, double value) {
            Dictionary services = host_.object("CCCommonUtilsForLua")->data;
            // Single effects can be set only in a dictionary, so anything else under this name, or
            // nothing, gives way to an empty one.
            if (!services["getEffectValueByNum"].isDictionary()) services.set("getEffectValueByNum", Dictionary());
            // What features add comes on top again.
            services.dictionary("getEffectValueByNum")
                .set(number, value - host_.effectOfFeatures(Value(number).integer()));
        });
        // From the server's time to the world's: with a "getTimeZone" of 2, 1000 becomes 8200.
        // `renewTime` goes the other way, and in milliseconds.
        offer("changeTime", [this](double seconds) { return seconds + zone(); });
        offer("renewTime", [this](double milliseconds) { return milliseconds - zone() * kMilliseconds; });

        offer("getCachedRewardData", [this](const Value& id) { return cached()[id.text()].array(); });
        order("requestRewardData", [this](const Value& id) { request(id.text()); });
        // Asks only for what isn't cached. For a known id no notification follows, so the caller
        // has to read the cache itself.
        order("checkAndRequestRewardData", [this](const Value& id) {
            if (!cached().has(id.text())) request(id.text());
        });
    }

    Value getProperty(std::string_view name) override {
        // One store holds the queues, unless a session tells others here.
        if (name == "allQueuesInfo" && data.dictionary(name).empty())
            return host_.object("QueueController")->data["queues"];
        // A record may be replaced as a whole, so its object is pointed at the current dictionary
        // on each read. The objects themselves stay the same, and their operations look into
        // `data` only when they are called. A record that isn't a dictionary is answered as it is
        // stored.
        for (const auto& [record, object] :
             {std::pair<std::string_view, std::shared_ptr<LocalObject>>{"playerInfo", player_},
              {"resourceInfo", resources_},
              {"sacrificeInfo", prayers_}}) {
            if (name != record || !data[name].isDictionary()) continue;
            object->data = data.dictionary(name);
            return object;
        }
        return LocalObject::getProperty(name);
    }

private:
    double zone() const { return data.number("getTimeZone") * SEC_OF_HOUR; }

    // The dictionary is stored before it is handed out, as a definition set in it would otherwise
    // not reach `data`.
    Dictionary cached() {
        if (!data["cachedRewardData"].isDictionary()) data.set("cachedRewardData", Dictionary());
        return data.dictionary("cachedRewardData");
    }

    /// A definition that the server knows, in `serverRewardData`, arrives a moment later.
    void request(const std::string& id) {
        // The id is copied, because the caller's text may be gone by the time of the answer.
        host_.answerLater([this, id] {
            // The server's definition replaces a cached one of the same id.
            if (const Value* definition = data.dictionary("serverRewardData").find(id)) cached().set(id, *definition);
            // An id that is in neither store gets no notification; one that is only cached still
            // does.
            if (cached().has(id)) host_.postNotification(MSG_GET_REWARD_DETAIL_BACK, id);
        });
    }

    // Has to stay above the objects below: members are initialized in the order of their
    // declaration, and two of them are made with `host_`.
    LocalHost& host_;
    std::shared_ptr<LocalObject> player_ = std::make_shared<PlayerInfo>(host_);
    std::shared_ptr<LocalObject> resources_ = std::make_shared<ResourceInfo>(host_);
    std::shared_ptr<LocalObject> prayers_ = std::make_shared<SacrificeInfo>();
};

}  // namespace

// Null for a type without a row. The row belongs to a constant table, so the pointer stays valid
// and nobody has to free it.
const ResourceKind* resourceKind(int type) {
    const auto found = std::find_if(std::begin(kResources), std::end(kResources),
                                    [&](const ResourceKind& r) { return r.type == type; });
    return found == std::end(kResources) ? nullptr : found;
}

// The result shares its data with the host's record, and `Player::addResource` writes through it.
Dictionary resourcePurse(LocalHost& host, int type) {
    const bool isPlayers = type == WorldResourceType::Gold || type == WorldResourceType::svipPoint ||
                           type == WorldResourceType::newNeutralScore;
    return host.object("GlobalData")->data.dictionary(isPlayers ? "playerInfo" : "resourceInfo");
}

double resourceAmount(LocalHost& host, int type) {
    const ResourceKind* kind = resourceKind(type);
    // An unknown type counts as none held, so a price that asks for some of it is refused.
    if (!kind) return 0;
    const Dictionary held = resourcePurse(host, type);
    // The points that the SVIP levels need are not for spending.
    if (type == WorldResourceType::svipPoint) return std::max(0.0, held.number(kind->amount) - VipUtil::getMaxSpoint());
    // Free and bound together, which is what `Player::lacks` compares with a price.
    return held.number(kind->amount) + held.number(std::string(kind->amount) + "_bind");
}

static void addPlayerData(LocalHost& host) {
    host.add(std::make_shared<PlayerData>(host));
    // Passes on a single total; `take` leaves the resources that it doesn't name alone.
    host.object("UIComponent")->order("updateGold", [&host](const Value& total) {
        if (host.player().takesCounts()) host.player().take({{"gold", total}});
    });
}

// Nothing here calls `addPlayerData`; this object, made as the program starts, is what hands it
// over.
static const LocalPart part(addPlayerData);
