// The battle for the treasures: its states, who holds the tiles, and what they yield.
#include <array>
#include <map>
#include <string>

#include "host/EnumNumber.h"
#include "host/MarchInfo.h"
#include "host/Notifications.h"
#include "host/WorldCityType.h"
#include "local/Events.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Garrisons.h"
#include "local/game/Marches.h"
#include "local/game/NeutralLand.h"
#include "local/game/WorldTiles.h"

namespace {

// Runs a battle that goes round three timed states and lets marches hold treasure tiles in the
// collecting one. A timer drives it: watch moves the state on when its end time has passed and
// takes away foreign marches whose hold is over, while arrive settles what happens to a march that
// reaches a tile. The state lives in the event's dictionary, the holders in the march list and
// what is left in the tiles' own records, so the class keeps nothing but the host. details and
// troopsAt read that same data for the two server commands.
constexpr std::string_view kEvent = "57158";
enum State : int { kNotStarted, kPreparing, kCollecting };
// Indexed by State, so both must stay in the same order. watch adds one to the state and wraps at
// the size of this array: 2 becomes 3 % 3 = 0.
constexpr std::array kSeconds{600.0, 300.0, 3600.0};
constexpr int kFull = 100;

class ResourceBattle {
public:
    explicit ResourceBattle(LocalHost& host) : host_(host) {
        host.timers().schedule([this] { watch(); }, 1);
        host.neutralLand().setGarrison(WorldCityType::NewResourceBattleTile,
                                       {.arrive = [this](const Dictionary& march) { return arrive(march); },
                                        .leave = [this](const Dictionary& march) { leave(march); }});
    }

    // A march is turned back when the tile is closed or used up, when a foe there has at least as
    // many troops, or when anyone but a foe holds it. A tie goes to the holder: 500 against 500 is
    // lost, 501 wins.
    bool arrive(const Dictionary& march) {
        constexpr double kHeld = 60;
        const int index = march.integer("endPointIndex");
        const Dictionary holder = holderOf(index);
        const bool isFoe = !holder.empty() && enumNumber(holder["ownerType"]) == PlayerOther;
        const bool isOpen = event().integer("state") == kCollecting && treasure(index).integer("resInitValue") > 0;
        const bool isLost = isFoe && holder.integer("totalTroops") >= march.integer("totalTroops");
        if (!isOpen || isLost || (!holder.empty() && !isFoe)) {
            host_.hint(host_.text(isLost ? "host_treasure_lost" : "host_treasure_closed"));
            callMarchBack(host_, march.text("uuid"));
            return true;
        }
        // The beaten march has to go before the new one holds the tile, or holderOf could still
        // find it there.
        if (isFoe) marches().remove(holder.text("uuid"));
        host_.hint(host_.text("host_treasure_taken"));
        // What the tile yields is read when the hold ends, not on arrival, and the tile is then
        // marked as used up.
        holdTile(host_, march, kHeld, [this, index] {
            const Array found = yieldOf(treasure(index).text("t1"));
            empty(index);
            return found;
        });
        host_.postNotification(MSG_MAP_UPDATE_SINGLE, index);
        return true;
    }

    /// The tile is free once the march is under way.
    void leave(const Dictionary& march) const {
        // Host and index are captured by value, so the later call needs neither this object nor
        // the march.
        host_.answerLater([host = &host_, index = march.integer("endPointIndex")] {
            host->postNotification(MSG_MAP_UPDATE_SINGLE, index);
        });
    }

    Value details() const {
        const Dictionary now = event();
        // A sorted map gives the kinds a fixed order. Two tiles of kind a and one of kind b are
        // told as "a;2|b;1", and with none left the text is empty.
        std::map<std::string, int> left;
        for (const auto& [index, record] : tilesAtHome().records()) {
            const Dictionary data = record.dictionary("getLuaData");
            if (isTreasure(record) && data.integer("resInitValue") > 0) ++left[data.text("t1")];
        }
        std::string remaining;
        for (const auto& [kind, count] : left)
            remaining += (remaining.empty() ? "" : "|") + kind + ";" + std::to_string(count);
        // The event counts in seconds, as worldTime does, and the reply in milliseconds.
        return Dictionary{{"startTime", now.number("startTime") * 1000},
                          {"endTime", now.number("endTime") * 1000},
                          {"centerPoint", now["centerPoint"]},
                          {"remainResInfo", remaining}};
    }

    Value troopsAt(int index) const {
        Dictionary army = holderOf(index);
        // For the player's own march the garrison's record with the same uuid replaces the one
        // from the map; if none matches, the map's record stays.
        if (isOwn(army)) {
            for (const Dictionary& each : garrisonAt(host_, index).records()) {
                if (each.text("uuid") == army.text("uuid")) army = each;
            }
        }
        return Dictionary{{"uuid", army["uuid"]}, {"petDragon", army["petDragon"]}, {"soldiers", army["soldiers"]}};
    }

private:
    // The battle goes on at home while the player is in another land.
    static Dictionary marches() { return HostRef::named("WorldController").call<Dictionary>("atHome", "m_marchInfo"); }
    static Dictionary treasure(int index) {
        return tilesAtHome().dictionary(std::to_string(index)).dictionary("getLuaData");
    }
    static bool isTreasure(const Dictionary& tile) {
        return enumNumber(tile["cityType"]) == static_cast<int>(WorldCityType::NewResourceBattleTile);
    }
    // A march without an owner type counts as the player's own, and so does the empty dictionary
    // that holderOf returns for a free tile.
    static bool isOwn(const Dictionary& march) {
        return !march.has("ownerType") || enumNumber(march["ownerType"]) == PlayerSelf;
    }

    Dictionary event() const { return eventOf(host_, kEvent); }

    void watch() {
        const Dictionary now = event();
        if (now.empty()) return;
        if (now.number("endTime") <= host_.worldTime())
            begin((now.integer("state") + 1) % static_cast<int>(kSeconds.size()));
        // Others go home with what they have dug out.
        for (const auto& [uuid, march] : marches().copy().records()) {
            if (isOwn(march) || !march.has("occupyEndTime") || march.number("occupyEndTime") > host_.worldTime() * 1000)
                continue;
            marches().remove(uuid);
            empty(march.integer("endPointIndex"));
        }
    }

    /// The host learns of a new state from an event that is told anew.
    void begin(int state) {
        Dictionary next = event();
        next.set("state", state);
        // The old end becomes the start, so this must come before endTime is overwritten. The new
        // end counts from now: collecting that begins at 5000 ends at 8600, even if the state
        // before it was long overdue.
        next.set("startTime", next["endTime"]);
        next.set("endTime", host_.worldTime() + kSeconds[state]);
        HostRef::named("ActivityController").call("renewActivity", std::string(kEvent));
        for (const auto& [index, record] : tilesAtHome().records()) {
            if (!isTreasure(record)) continue;
            // Tiles are filled only when collecting begins. What is left from the last time stays
            // in the records until then, but arrive refuses it because of the state.
            if (state == kCollecting) record.dictionary("getLuaData").set("resInitValue", kFull);
            if (state == kNotStarted) clear(Value(index).integer());
            host_.postNotification(MSG_MAP_UPDATE_SINGLE, Value(index).integer());
        }
    }

    // Takes marches in whatever state, so those still on their way to the tile are called back or
    // removed too.
    void clear(int index) {
        for (const auto& [uuid, record] : marches().copy().records()) {
            if (record.integer("endPointIndex") != index) continue;
            if (isOwn(record)) callMarchBack(host_, uuid);
            else marches().remove(uuid);
        }
    }

    void empty(int index) {
        if (Dictionary data = treasure(index); !data.empty()) data.set("resInitValue", 0);
        host_.postNotification(MSG_MAP_UPDATE_SINGLE, index);
    }

    // Only a march that occupies the tile is its holder; one that is merely heading there is not.
    Dictionary holderOf(int index) const {
        for (const auto& [uuid, march] : marches().records()) {
            if (march.integer("endPointIndex") == index && enumNumber(march["stateType"]) == StateOccupy) return march;
        }
        return {};
    }

    Array yieldOf(const std::string& kind) const {
        const auto field = [&](const char* name) { return host_.configuration().field(kind, name); };
        Array found;
        // The factor applies to resources alone: an amount of 500 with a multi of 2 gives 1000,
        // while the rewards below are added as they are.
        for (const auto& [type, amount] : pairsIn(field("resource")))
            found.add(resourceReward(Value(type).integer(), amount * Value(field("multi")).number()));
        for (const Value& reward : host_.player().rewardsOf(field("reward"))) found.add(reward);
        return found;
    }

    LocalHost& host_;
};

}  // namespace

static const ServerPart<ResourceBattle> part{{"newResourcebattle.activity.show", &ResourceBattle::details},
                                             {"newResourcebattle.get.march", &ResourceBattle::troopsAt, "pointId"}};
