// The Frost Giant: every hunt wakes him a little more. Once he is awake he stands near the city for an hour, and whoever
// beats him has what his event shows.
#include <algorithm>
#include <cstdlib>

#include "host/Notifications.h"
#include "host/WorldCityType.h"
#include "local/Events.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"
#include "local/game/Mails.h"
#include "local/game/WorldTiles.h"

namespace {

constexpr char kEvent[] = "57170";

// Two states, told apart by `tile_`. While it is 0, hunts raise the count in the `hunt` record of
// `ActivityController` until it reaches `max_value` and `wake` looks for land. While it holds a
// tile, a hunt matters only if it names that tile: then `beaten` sends the prizes and calls
// `leave`, which is also the callback for the end of his stay.
class FrostGiant {
public:
    explicit FrostGiant(LocalHost& host) : host_(host) {
        // Both callbacks keep `this`, so the giant must neither move nor go away while the host
        // can still call them.
        whenOver(
            host, [this] { return leavesAt(); }, [this] { leave(); });
    }

    double leavesAt() const { return leavesAt_; }

    void hunted(const std::string& tile) {
        if (tile_ != 0 && tile == std::to_string(tile_)) return beaten();
        if (tile_ != 0 || hunt().empty() || refusalAfter(host_, kEvent)) return;
        setHunt(hunt().integer("value") + 1);
        if (hunt().integer("value") >= hunt().integer("max_value")) wake();
    }

    /// He sleeps again, and the next hunt begins.
    void leave() {
        // Without this check, a call while he sleeps would wipe the hunts counted so far. Below,
        // the map entry goes before `tile_` is cleared, as it is found by that number, and
        // `tellBoss` comes after, as it reports what `tile_` then says.
        if (tile_ == 0) return;
        tilesAtHome().remove(std::to_string(tile_));
        tile_ = 0;
        leavesAt_ = 0;
        tellBoss();
        setHunt(0);
        host_.postNotification(MSG_MAP_UPDATE);
    }

private:
    static constexpr double kStays = 3600, kEach = 5;

    Dictionary hunt() const { return host_.object("ActivityController")->data.dictionary("hunt"); }
    /// He stands in the kingdom, also while the player is in another land.

    /// How far all players are is pushed to each.
    void setHunt(int value) {
        static constexpr int kProgress = 10;
        // The count stops at the maximum: with `max_value` 10, an eleventh hunt leaves it at 10.
        hunt().set("value", std::min(value, hunt().integer("max_value")));
        // The copy holds the numbers of this moment, so a later change to the record does not
        // alter a push that is still waiting.
        host_.answerLater([&host = host_, now = hunt().copy()] {
            host.push("push.server.action", Dictionary{{"type", kProgress}, {"params", now}});
        });
    }

    void wake() {
        constexpr int kLevel = 30;
        tile_ = freeTile();
        // Without land he sleeps on and the count stays full, so the next hunt that counts tries
        // again.
        if (tile_ == 0) return;
        leavesAt_ = host_.worldTime() + kStays;
        tilesAtHome().set(std::to_string(tile_), Dictionary{{"cityType", static_cast<int>(WorldCityType::Barbarian)},
                                                            {"level", kLevel},
                                                            {"name", host_.text("event_frost_giant")},
                                                            {"picture", "icon_boss_frost.png"}});
        tellBoss();
        host_.postNotification(MSG_MAP_UPDATE);
        host_.hint(host_.text("host_giant_awake"));
    }

    void tellBoss() const {
        const Dictionary boss{{"m_BossState", tile_ != 0 ? 1 : 0}, {"m_BossIndex", tile_}};
        host_.object("WorldBossController")
            ->data.set("getBossInfoByType", Dictionary{{"*", Dictionary{{"m_bossInfo", boss}}}});
    }

    /// Nobody is there, nor on the tiles around it.
    static bool isOpenLand(int column, int row) {
        for (int x = column - 1; x <= column + 1; ++x) {
            for (int y = row - 1; y <= row + 1; ++y) {
                if (!WorldTiles::isOnMap(x, y)) return false;
                const int index = WorldTiles::indexOf(x, y);
                if (HostRef::named("WorldController").call<Value>("getCityInfoByIndex", index)) return false;
            }
        }
        return true;
    }

    /// The nearest open land around the city; 0 without any.
    static int freeTile() {
        constexpr int kNearest = 2, kFarthest = 20;
        const Vec2 home = WorldTiles::pointOf(HostRef::named("WorldController").call<int>("getSelfCityIndex"));
        // Goes outwards ring by ring, so the first fit is on the nearest ring. It starts at 2
        // because the neighbours of a tile at distance 1 include the city itself.
        for (int off = kNearest; off <= kFarthest; ++off) {
            for (int x = -off; x <= off; ++x) {
                for (int y = -off; y <= off; ++y) {
                    const int column = static_cast<int>(home.x) + x, row = static_cast<int>(home.y) + y;
                    // The larger of the two offsets is the ring: for `off` 2, (2, -1) is on it,
                    // while (1, 1) was part of a smaller one.
                    const bool isOnRing = std::max(std::abs(x), std::abs(y)) == off;
                    if (isOnRing && isOpenLand(column, row)) return WorldTiles::indexOf(column, row);
                }
            }
        }
        return 0;
    }

    void beaten() {
        Array prizes;
        for (const Value& item : eventOf(host_, kEvent).array("rewardIds")) prizes.add(itemReward(item.text(), kEach));
        giveByLetter(host_, host_.text("event_frost_giant"), prizes);
        leave();
    }

    LocalHost& host_;
    int tile_ = 0;
    double leavesAt_ = 0;
};

const ServerPart<FrostGiant> part{{Did::Hunted, &FrostGiant::hunted, &Deed::id}};

}  // namespace
