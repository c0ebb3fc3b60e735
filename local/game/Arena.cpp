// The arena: an opponent is found after a moment, and the fight is on a server of its own.
#include <array>
#include <optional>
#include <string>

#include "host/Notifications.h"
#include "host/WorldCityType.h"
#include "local/Dialogs.h"
#include "local/HostList.h"
#include "local/HostScreens.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/WorldTiles.h"

namespace {

// Plays a match through four states: apply starts a search, a timer allows entering, enter starts
// the fight, and leave ends it. While the fight is on, a clock adds to both scores and raids add
// to the player's. When time is over only the clock stops; the state stays Fighting until
// arena.leave is answered, and both ways home go through that request. The opponent's city is put
// among the tiles at home on entering and removed on leaving.
constexpr char kOpponent[] = "700100001";

enum State : int { CanApply = 0, Matching = 1, CanEnter = 2, Fighting = 3 };

class Arena {
public:
    explicit Arena(LocalHost& host) : host_(host) {
        host.object("TroopsController")->offer("asksHome", [this] { return asksHome(); });
        host.object("TroopsController")->order("showFormation", [this, &host](const Dictionary& screen) {
            constexpr int kArena = 11;
            // Only this index opens the list of troops here; other formations go to the usual
            // view.
            if (screen.integer("index") == kArena) chooseTroops();
            else showHostScreen(host, "MarchFormationView");
        });
    }

    Dictionary info() const { return {{"state", state_}, {"rankScore", 1200}, {"time", 0}}; }

    Value apply() {
        constexpr float kSearch = 3;
        if (state_ != CanApply) return refusal("host_arena_not_now");
        // Set before the timer starts, so a second application during the search is refused.
        state_ = Matching;
        host_.timers().scheduleOnce(
            [this] {
                state_ = CanEnter;
                // Sent after the state has changed, because info reads it.
                host_.push("push.arena.state", info());
            },
            kSearch);
        return info();
    }

    Value enter() {
        constexpr int kMinutes = 15, kArena = 6;
        constexpr float kSkirmish = 10;
        if (state_ != CanEnter) return refusal("host_arena_not_now");
        state_ = Fighting;
        // The player is ahead from the start. The first score is his and the second the
        // opponent's, as with the sides in the reply.
        scores_ = {120, 80};
        ends_ = host_.worldTime() + kMinutes * 60;
        fight_ = host_.timers().schedule([this] { fight(); }, kSkirmish);
        settleOpponent();
        const Value self = host_.player().record()["uid"];
        return Dictionary{{"serverType", kArena},
                          {"login", Dictionary{{"arenaPlayerArray", Array{Dictionary{{"uid", self}, {"side", 0}},
                                                                          Dictionary{{"uid", kOpponent}, {"side", 1}}}},
                                               {"arenaEndTime", ends_ * 1000},
                                               {"fightArenaScore0", scores_[0]},
                                               {"fightArenaScore1", scores_[1]}}}};
    }

    Value leave() {
        if (state_ != Fighting) return refusal("host_arena_not_now");
        state_ = CanApply;
        // Needed when he leaves early; after endFight the clock has already stopped and this does
        // nothing.
        stopClock();
        tilesAtHome().remove(std::to_string(opponentAt_));
        return Dictionary{{"serverType", 0}, {"login", Dictionary()}};
    }

    /// The way home before the time is over; false when he is there.
    bool asksHome() {
        if (state_ != Fighting) return false;
        DialogContent question;
        question.text = host_.text("host_arena_leave");
        // Nothing changes until he agrees: the state is left when the server answers the request
        // that goHome sends.
        question.yes = goHome();
        host_.dialogs().show(question);
        return true;
    }

    /// His troops have been at the opponent's city.
    void raid() {
        constexpr int kRaid = 60;
        // After time is over the state is still Fighting, but the clock is gone, so a late raid no
        // longer counts.
        if (state_ == Fighting && fight_) score(kRaid, 0);
    }

    Dictionary troops() const {
        Array armies;
        for (const auto& [id, count] : troops_) armies.add(Dictionary{{"armyId", id}, {"count", count}});
        return {{"armyArray", armies}};
    }

    /// Each kind of troops stays at home, or fights with all that are there.
    void chooseTroops() {
        HostList::open(host_, host_.text("host_arena_troops"), [this] {
            std::vector<HostListRow> rows;
            for (const auto& [id, army] : host_.object("GlobalData")->data.dictionary("armyList").records()) {
                // Kinds without free soldiers are not shown, so they cannot be sent.
                if (army.integer("free") <= 0) continue;
                const bool goes = troops_.has(id);
                rows.push_back({id, army.text("getHeadIcon"), army.text("getName"),
                                army.text("free") + (goes ? "  " + host_.text("host_arena_goes") : ""),
                                host_.text(goes ? "host_arena_stay" : "host_arena_send"),
                                [this, id = id, count = army["free"]] { toggle(id, count); }});
            }
            return rows;
        });
    }

private:
    /// Both sides win something now and then, until the time is over.
    void fight() {
        // The tick that finds the time over ends the fight and adds no more points.
        if (host_.worldTime() >= ends_) return endFight();
        // The lead of 40 grows by 3 a tick: after ten ticks it is 270 to 200.
        score(15, 12);
    }
    void score(int own, int opponents) {
        scores_[0] += own;
        scores_[1] += opponents;
        host_.push("push.arena.score", Dictionary{{"fightArenaScore0", scores_[0]}, {"fightArenaScore1", scores_[1]}});
    }

    Function goHome() {
        return Function([this](const Values&) -> Value {
            host_.server().send("arena.leave", {}, [](const Dictionary& reply) {
                // The game is switched back only if leaving was accepted; a refusal leaves him
                // where he is.
                if (!reply.has("errorCode")) HostRef::named("GameController").call("crossServerHandler", reply, true);
            });
            return {};
        });
    }

    /// However the player closes the notice, it leads home.
    void endFight() {
        // Stopped first, or the next tick would end the fight again and show a second notice.
        stopClock();
        // An equal score counts as lost.
        const bool hasWon = scores_[0] > scores_[1];
        if (hasWon) host_.deeds().tell({Did::WonArena});
        DialogContent notice;
        notice.text = host_.text(hasWon ? "host_arena_won" : "host_arena_lost", scores_[0], scores_[1]);
        notice.yes = goHome();
        notice.no = goHome();
        host_.dialogs().show(notice);
    }
    void stopClock() {
        if (fight_) host_.timers().unschedule(*fight_);
        // Forgets the timer, so that a second call does not cancel it again, and raid can see that
        // the fight is over.
        fight_.reset();
    }

    /// The opponent's city stands close to the player's.
    void settleOpponent() {
        constexpr int kAway = 3, kFarthest = 20, kLevel = 20;
        const HostRef world = HostRef::named("WorldController");
        const Vec2 home = WorldTiles::pointOf(world.call<int>("getSelfCityIndex"));
        // Zero stands for no place found; the search and the check after it rely on that.
        opponentAt_ = 0;
        // Tries the four straight directions at 3 tiles, then 4, up to 19. From a home at 100, 50
        // the first places are 103, 50, then 100, 53, then 97, 50 and 100, 47.
        for (int away = kAway; away < kFarthest && opponentAt_ == 0; ++away) {
            for (const auto& [x, y] : {std::pair{away, 0}, {0, away}, {-away, 0}, {0, -away}}) {
                const int place = WorldTiles::indexOf(static_cast<int>(home.x) + x, static_cast<int>(home.y) + y);
                // The inner loop runs on after a hit, so this check keeps the first and nearest
                // place.
                if (opponentAt_ == 0 &&
                    world.call<bool>("isCanRelocationTile", world.call<Value>("getPointByIndex", place)))
                    opponentAt_ = place;
            }
        }
        // With no free tile the fight goes on without a city.
        if (opponentAt_ == 0) return;
        std::string name;
        for (const Dictionary& row :
             host_.server().ask("server.rank", {}).dictionary().array("serverRanking").records()) {
            // The name comes from the server's ranking, so that it is the same in both places; it
            // stays empty if the opponent is not listed.
            if (row.text("uid") == kOpponent) name = row.text("name");
        }
        tilesAtHome().set(std::to_string(opponentAt_),
                          Dictionary{{"cityType", static_cast<int>(WorldCityType::PlayerCity)},
                                     {"level", kLevel},
                                     {"name", name},
                                     {"getPlayerInfo", Dictionary{{"name", name}, {"uid", kOpponent}}}});
    }

    void toggle(const std::string& id, const Value& count) {
        Dictionary chosen;
        for (const auto& [each, soldiers] : troops_) {
            // Builds the choice anew without this kind, which takes it out if it was chosen; the
            // line after the loop adds it if it was not.
            if (each != id) chosen.set(each, soldiers);
        }
        if (!troops_.has(id)) chosen.set(id, count);
        troops_ = chosen;
        // The list is asked for again.
        host_.postNotification(MSG_TOOL_CHANGE);
    }

    LocalHost& host_;
    State state_ = CanApply;
    Dictionary troops_;
    std::array<int, 2> scores_{};
    int opponentAt_ = 0;
    /// In seconds of the world clock.
    double ends_ = 0;
    // Holds a value only while the fight's clock runs.
    std::optional<int> fight_;
};

}  // namespace

static void addArena(LocalHost& host) {
    host.object("TroopsController")->order("setArenaTroopData", [](const std::string&) {});
    // Whoever runs the game logs the player in there.
    host.object("GameController")->order("crossServerHandler", [](const Dictionary&, bool) {});
}

static const LocalPart objects(addArena);
// The last entry is bound to a deed and not a request: raid runs when the player has raided.
static const ServerPart<Arena> part{{"arena.info", &Arena::info},        {"arena.apply", &Arena::apply},
                                    {"arena.enter", &Arena::enter},      {"arena.leave", &Arena::leave},
                                    {"show.arena.army", &Arena::troops}, {Did::Raided, &Arena::raid}};
