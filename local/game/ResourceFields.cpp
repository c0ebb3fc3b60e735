// The special fields of the older resource battle: what is left of them, and their rounds.
#include <algorithm>
#include <memory>

#include "host/GameClock.h"
#include "host/Notifications.h"
#include "host/ResourceFields.h"
#include "host/WorldCityType.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/game/Marches.h"
#include "local/game/NeutralLand.h"
#include "local/game/WorldTiles.h"

namespace {

// Offers fields that marches empty and that come back with each round. The first watch that finds
// fields at home names them and keeps them in all_; arrive later removes emptied ones from the
// home tiles, and a new round puts the whole of all_ back. The copy therefore has to be taken
// before a field is emptied, or that field would never return. The counts and searches offered to
// the host look only at the tiles that are still there.
class Fields {
public:
    explicit Fields(LocalHost& host) : host_(host) {
        // The timer holds a bare pointer to this object, which must live as long as the timer
        // runs. The functions registered in addResourceFields share its ownership.
        host.timers().schedule([this] { watch(); }, 1);
    }

    /// The best that is left of what `isMeant`, by its tile; 0 for none.
    template <class Meant>
    int best(Meant isMeant) const {
        // Only a higher level replaces the find, so among levels 3, 5 and 5 the first 5 met wins,
        // and a field of level 0 is never found.
        int found = 0, highest = 0;
        each([&](int index, const Dictionary& field) {
            if (!isMeant(field) || field.integer("level") <= highest) return;
            found = index;
            highest = field.integer("level");
        });
        return found;
    }
    int count(const char* key, int value) const {
        int left = 0;
        each([&](int, const Dictionary& field) { left += field.integer(key) == value ? 1 : 0; });
        return left;
    }

    /// Troops empty a field, which is then gone until the next round.
    bool arrive(const Dictionary& march) {
        constexpr double kSeconds = 20;
        const int index = march.integer("endPointIndex");
        const Dictionary field = HostRef::named("WorldController").call<Dictionary>("getCityInfoByIndex", index);
        // The garrison is set for a whole city type, so tiles without a battle type also come
        // here; they are declined with false.
        if (!field.has("battleType")) return false;
        // The yield is worked out on arrival and carried along, so it no longer depends on the
        // tile's record when the hold ends.
        holdTile(host_, march, kSeconds, [this, index, found = yieldOf(field)] {
            tilesAtHome().remove(std::to_string(index));
            host_.postNotification(MSG_MAP_UPDATE_SINGLE, index);
            return found;
        });
        return true;
    }

private:
    /// The fields are in the kingdom, also while the player is in another land.
    template <class Look>
    void each(Look look) const {
        for (const auto& [index, record] : tilesAtHome().records()) {
            if (record.has("battleType")) look(Value(index).integer(), record);
        }
    }

    static Array yieldOf(const Dictionary& field) {
        constexpr double kResources = 10000;
        constexpr int kSpeedUps = 100;
        const int type = field.integer("battleType"), level = field.integer("level");
        // A resource field of level 3 gives 30000 of its resource. Other types give as many items
        // as their level, 3 in this case.
        if (type <= ResourceFields::kLastResource) return {resourceReward(type, kResources * level)};
        return {itemReward(type == kSpeedUps ? "200201" : "200600", level)};
    }

    /// Each round opens all fields again.
    void watch() {
        const Dictionary events = host_.object("ActivityController")->data;
        if (all_.empty()) {
            each([&](int index, Dictionary field) {
                constexpr const char* kNames[] = {"153009", "153010", "153011", "153012"};
                // A negative type would reach before the start of kNames, so it takes the first
                // name. kNames has four entries, so kLastResource must not be above 3.
                const int type = std::max(0, field.integer("battleType"));
                field.set("name", host_.text(type <= ResourceFields::kLastResource ? kNames[type]
                                             : type == 100                         ? "153007"
                                                                                   : "153008"));
                all_.set(std::to_string(index), field);
            });
        }
        const int round = events.integer("getCurRound");
        // After the last round nothing reopens, and what has been emptied stays gone.
        if (events.number("getCurRdEndTime") > host_.worldTime() || round >= events.integer("getMaxRound")) return;
        // The constant handle cannot be written through, so a second one is made for the same
        // data.
        Dictionary(events).set("getCurRound", round + 1);
        // The next end counts from the old one, not from now, which keeps the rhythm: an end at
        // 1000 with an interval of 2 hours gives 8200. After a long pause each tick moves one
        // round on until the end lies ahead again.
        Dictionary(events).set("getCurRdEndTime",
                               events.number("getCurRdEndTime") + events.number("getFreshInterval") * SEC_OF_HOUR);
        for (const auto& [index, field] : all_) tilesAtHome().set(index, field);
        host_.postNotification(MSG_MAP_UPDATE);
    }

    LocalHost& host_;
    Dictionary all_;
};

}  // namespace

static void addResourceFields(LocalHost& host) {
    // Without sample data no object is made, so neither the timer nor the garrison exists.
    if (!host.hasSampleData()) return;
    const auto fields = std::make_shared<Fields>(host);
    const auto events = host.object("ActivityController");
    events->offer("getLeftCntByResLv", [fields](int level) { return fields->count("level", level); });
    events->offer("getLeftResCntByType", [fields](int type) { return fields->count("battleType", type); });
    events->offer("getOneResPosByType", [fields](int type) {
        return fields->best([type](const Dictionary& field) { return field.integer("battleType") == type; });
    });
    events->offer("getBsetOneResPos", [fields] { return fields->best([](const Dictionary&) { return true; }); });
    host.neutralLand().setGarrison(WorldCityType::Resource,
                                   {.arrive = [fields](const Dictionary& march) { return fields->arrive(march); }});
}

static const LocalPart part(addResourceFields);
