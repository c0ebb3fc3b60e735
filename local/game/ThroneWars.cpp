// The throne wars between servers: their clock, the battle for the player's own throne, and what its holder gives.
#include <algorithm>
#include <cmath>
#include <map>
#include <string>
#include <vector>

#include "host/GameClock.h"
#include "host/ServerType.h"
#include "host/WorldCityType.h"
#include "local/Effects.h"
#include "local/Events.h"
#include "local/LocalObject.h"
#include "local/Pages.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Marches.h"
#include "local/game/NeutralLand.h"
#include "local/game/WorldTiles.h"

namespace {

// In seconds; one cycle is 600 + 900 + 1800 = 3300.
constexpr double kGathering = 600, kBattle = 900, kPeace = 1800, kCycle = kGathering + kBattle + kPeace;
// A battle server's number is kServer plus its area, so the player's own is 8101. Requests that
// carry a server number are turned back into an area by subtracting kServer.
constexpr int kOwnArea = 1, kServer = 8100;
constexpr char kPass[] = "201460";
constexpr char kLand[] = "despot";

struct War {
    double start, readyEnd, end;
    // The gathering doesn't count, and neither do the exact moments at which it and the war end.
    bool isBattle(double now) const { return now > readyEnd && now < end; }
};

Dictionary person(const char* uid, const char* name, const char* kingdom, const char* abbr, const char* pic) {
    return {{"uid", uid}, {"name", name}, {"kingdom", kingdom}, {"abbr", abbr}, {"pic", pic}, {"picVer", 0}};
}

// The clock isn't stored: warOf() works out a war from begins_ and the world time whenever it is
// asked. A timer runs tick(), which notices where a battle begins and ends and adds up who holds
// the castle; end() turns these seconds into a new holder, a line of history and an empty list of
// gifts. The player travels by enter() and goHome(), whose answers name the new server, and
// beginLogin() settles the pass and the effects afterwards.
class ThroneWars {
public:
    // Starting 60 seconds back puts the first gathering under way, with 540 seconds left.
    explicit ThroneWars(LocalHost& host) : host_(host), begins_(host.worldTime() - 60) {
        constexpr float kSecond = 1;
        rivals_ = {person("700100031", "Hrolf", "31", "WLF", "g012"), person("700100027", "Tamsin", "27", "", "g021"),
                   person("700100008", "Wilmot", "8", "OAK", "")};
        const std::map<int, std::vector<Dictionary>> holders{
            {kOwnArea, rivals_},
            {2, {person("700100044", "Isolde", "44", "SEA", "g021"), person("700100036", "Osbert", "36", "", "g012")}}};
        for (const auto& [area, players] : holders) {
            holders_[area] = players[0].copy();
            for (int i = 0; i < 6; ++i) {
                // The players take turns over the six past reigns: three of them have two each,
                // two have three. The copy keeps the times set below out of the player's own
                // record.
                Dictionary past = players[static_cast<std::size_t>(i) % players.size()].copy();
                // Area 1 begins with 840 - 0 - 13 = 827 seconds and ends with 840 - 485 - 13 =
                // 342.
                past.set("occupyTime", 840 - 97 * i - 13 * area);
                // One reign a week, in milliseconds, the latest first; end() keeps this order.
                past.set("accedeTime", std::floor((begins_ - (i + 1) * 7 * SEC_OF_DAY) * 1000));
                history_[area].push_back(past);
            }
        }
        // These two count towards the limit of the gift and can't be given it again until the end
        // of a battle clears the list.
        received_["57193003"] = {rivals_[1].copy(), rivals_[2].copy()};
        host.timers().schedule([this] { tick(); }, kSecond);
        host.server().addToLogin([this](const Dictionary&) { beginLogin(); });
        host.neutralLand().setGarrison(WorldCityType::Throne,
                                       {.arrive = [this](const Dictionary& march) { return arrive(march); }});
    }

    Value info() const {
        Array wars;
        for (const auto& [id, row] : host_.configuration().group("overlord").dictionary()) {
            const int area = Value(id).integer();
            const War war = warOf(area);
            Dictionary record{{"despotId", area},
                              {"serverId", kServer + area},
                              {"despotStartTime", war.start},
                              {"despotReadyTime", war.readyEnd},
                              {"despotEndTime", war.end}};
            const Dictionary holder = holderOf(area);
            record.set("lastDespotId", holder["uid"]);
            record.set("lastDespotName", holder["name"]);
            for (const char* field : {"pic", "picVer", "kingdom", "abbr"}) record.set(field, holder[field]);
            wars.add(record);
        }
        return Dictionary{{"myDespotId", kOwnArea}, {"myDespotItemId", Value(kPass).integer()}, {"despot", wars}};
    }

    Value enter() {
        const War war = warOf(kOwnArea);
        const double now = host_.worldTime();
        constexpr double kJourney = 10;
        // entered_ covers the time in which the answer is out but serverType hasn't changed yet; a
        // repeated request would cost a second pass.
        if (isThere() || now - entered_ < kJourney) return refusal("host_throne_there");
        if (host_.object("GlobalData")->data.integer("serverType") != SERVER_NORMAL) return refusal("115869");
        // The gathering is open to him as well as the battle.
        if (now < war.start || now >= war.end) return refusal("host_throne_not_now");
        if (const Value no = host_.player().spend({.items = {{kPass, 1}}})) return no;
        // Until the next login the pass counts as unused; beginLogin() gives it back if that login
        // isn't on the battlefield.
        isUnderWay_ = true;
        entered_ = now;
        // selfServerId is about to become the battle server's, so home is kept in
        // crossFightSrcServerId, where goHome() and self() find it.
        const int home = player().integer("selfServerId"), there = kServer + kOwnArea;
        return Dictionary{
            {"serverType", SERVER_DESPOT},
            {"land", kLand},
            {"login", Dictionary()},
            {"player",
             Dictionary{{"crossFightSrcServerId", home}, {"selfServerId", there}, {"currentServerId", there}}}};
    }

    /// Nobody has set the city on fire there.
    Value walls() const {
        return Dictionary{{"cityDefenseVal", host_.object("GlobalData")->data["cityDefenseVal"]},
                          {"fireRate", 0},
                          {"cityFireStamp", 0}};
    }

    Value goHome() const {
        if (!isThere()) return refusal("host_throne_home");
        const Value home = player()["crossFightSrcServerId"];
        return Dictionary{
            {"serverType", SERVER_NORMAL},
            {"login", Dictionary()},
            {"player", Dictionary{{"crossFightSrcServerId", -1}, {"selfServerId", home}, {"currentServerId", home}}}};
    }

    /// Who has held the throne in this battle, or in the last one.
    Value ranking() const {
        Array ranks;
        for (const auto& [uid, seconds] : held_) {
            // A copy, as the seconds and the rank belong to this answer and not to the rival's
            // record.
            Dictionary rank = personOf(uid).copy();
            rank.set("occupyTime", seconds);
            ranks.add(rank);
        }
        ranks = rankedBy("occupyTime", ranks);
        int place = 0;
        for (Dictionary rank : ranks.records()) rank.set("rank", ++place);
        return Dictionary{{"rank", ranks}};
    }

    Value holder(int server) const { return holderOf(server - kServer); }

    // received_ belongs to the player's own area; for another server the answer is an empty list.
    Value gifts(int server) const {
        Array rewards;
        for (const auto& [id, players] :
             server == kServer + kOwnArea ? received_ : std::map<std::string, std::vector<Dictionary>>()) {
            Array list;
            for (const Dictionary& each : players) list.add(each);
            rewards.add(Dictionary{{"rewardId", id}, {"player", list}});
        }
        return Dictionary{{"reward", rewards}};
    }

    // The checks go from the giver to the gift to the receiver, and nothing is written down or
    // paid before the last of them has passed.
    Value give(const Dictionary& params) {
        const std::string id = params.text("rewardId"), name = typedName(params.text("name"));
        const std::string server = params.text("serverId");
        if (holderOf(params.integer("battleServerId") - kServer).text("uid") != player().text("uid"))
            return refusal("host_throne_not_king");
        auto& players = received_[id];
        // A gift that the configuration doesn't list has a limit of 0 and is refused here too.
        if (static_cast<int>(players.size()) >= limitOf(id)) return refusal("host_throne_gift_gone");
        // Name and kingdom must both agree, so namesakes from two servers count as two people;
        // upper and lower case don't matter.
        const auto isHe = [&](const Dictionary& each) {
            return lowered(each.text("name")) == lowered(name) && each.text("kingdom") == server;
        };
        if (std::any_of(players.begin(), players.end(), isHe)) return refusal("host_throne_has_gift");
        std::vector<Dictionary> known = rivals_;
        known.push_back(self());
        for (const Dictionary& lord :
             host_.server().ask("search.player", {{"key", name}}).dictionary().array("list").records()) {
            Dictionary other = lord.copy();
            // isHe() compares kingdoms, and the players found by the search carry theirs as
            // serverId.
            other.set("kingdom", other.text("serverId"));
            known.push_back(other);
        }
        const auto receiver = std::ranges::find_if(known, isHe);
        if (receiver == known.end()) return refusal("host_throne_nobody");
        // A gift to somebody else is just written down; the player's own is paid out.
        if (isHe(self())) host_.player().give(id);
        players.push_back(receiver->copy());
        return receiver->copy();
    }

    Value history(int server) const {
        Array list;
        for (const Dictionary& past : valueIn(history_, server - kServer)) list.add(past);
        return Dictionary{{"kingList", list}};
    }

    /// A new login ends the watching.
    void beginLogin() {
        // The login may have changed serverType, by which bless() decides.
        bless();
        // Another login came before the answer: he never left, and has his pass again.
        if (std::exchange(isUnderWay_, false) && !isThere()) {
            host_.player().refund({.items = {{kPass, 1}}});
            // Otherwise he would have to wait out the rest of the ten seconds before he could
            // enter again.
            entered_ = 0;
        }
        Dictionary known = host_.object("GlobalData")->data;
        if (!known.boolean("crossThroneObTag")) return;
        known.set("crossThroneObTag", false);
        // isLooking() goes by currentServerId, so this also ends the hints about the battle.
        player().set("currentServerId", player()["selfServerId"]);
        HostRef::named("WorldController").call("changeLand", "", true);
    }

    /// The player's troops have come to the castle. They stay until he calls them back.
    bool arrive(Dictionary march) {
        if (!isThere()) return false;
        march.set("stateType", "StateOccupy");
        // Troops may come during the gathering, but their time in the castle counts from the
        // battle on.
        host_.hint(host_.text(isBattle() ? "host_throne_yours" : "host_throne_gathering"));
        return true;
    }

private:
    Dictionary player() const { return host_.player().record(); }
    bool isBattle() const { return warOf(kOwnArea).isBattle(host_.worldTime()); }
    bool isThere() const { return host_.object("GlobalData")->data.integer("serverType") == SERVER_DESPOT; }

    /// The one that runs, or the next one.
    War warOf(int area) const {
        // Each further area runs 900 seconds ahead of the one before. With begins_ at 10000 and
        // the time at 12500, area 2 has passed 2500 + 900 = 3400 seconds, one whole cycle, and its
        // war started at 10000 - 900 + 3300 = 12400.
        const double shift = (area - kOwnArea) * 900, passed = host_.worldTime() - begins_ + shift;
        const double start = std::floor(begins_ - shift + std::floor(passed / kCycle) * kCycle);
        // Once the battle is over, the peace is already reported as the wait for the next war. In
        // the same example, area 1 started at 10000 and ended at 11500, so its next start is
        // 13300.
        const double next = start + (host_.worldTime() >= start + kGathering + kBattle ? kCycle : 0);
        return {next, next + kGathering, next + kGathering + kBattle};
    }

    Dictionary holderOf(int area) const { return valueIn(holders_, area).copy(); }

    /// Of the own throne's configuration.
    std::string field(const char* name) const {
        return host_.configuration().row("overlord", std::to_string(kOwnArea)).text(name);
    }
    std::vector<std::string> listed(const char* name) const { return split(field(name), '|'); }

    /// Whoever is on the battlefield has what the throne gives, and leaves it there.
    void bless() {
        // isBlessed_ remembers what was given last, so a login that changes nothing ends here.
        if (isThere() == isBlessed_) return;
        isBlessed_ = !isBlessed_;
        const auto effects = listed("buff_effect"), values = listed("buff_num");
        // When he has left the battlefield the loop below doesn't run, and the empty set is handed
        // over under the same name.
        Effects::Values given;
        // The lists match by position, and the shorter one ends the loop. An effect listed twice
        // adds up: "5|5" with "10|20" gives 30 for effect 5.
        for (std::size_t i = 0; isBlessed_ && i < effects.size() && i < values.size(); ++i)
            given[Value(effects[i]).integer()] += Value(values[i]).number();
        host_.effects().give("throne", std::move(given));
    }

    /// What the hall promises to the despot.
    void honour() { giveAndTell(host_, "host_throne_despot", prizesIn(field("reward_show"))); }

    // The lists match by position: "a|b" with "1|3" gives b a limit of 3. A gift without an entry
    // has 0.
    int limitOf(const std::string& gift) const {
        const auto ids = listed("award_reward"), limits = listed("award_num");
        for (std::size_t i = 0; i < ids.size() && i < limits.size(); ++i) {
            if (ids[i] == gift) return Value(limits[i]).integer();
        }
        return 0;
    }

    Dictionary self() const {
        // On the battlefield selfServerId is the battle server's, and home stands in
        // crossFightSrcServerId.
        const int home = isThere() ? player().integer("crossFightSrcServerId") : player().integer("selfServerId");
        Dictionary record = person("", "", std::to_string(home).c_str(), "", "");
        for (const char* field : {"uid", "name", "pic", "picVer"}) record.set(field, player()[field]);
        return record;
    }
    // A uid that is no rival's is taken for the player's; held_ is filled with these uids and no
    // others.
    Dictionary personOf(const std::string& uid) const {
        for (const Dictionary& rival : rivals_) {
            if (rival.text("uid") == uid) return rival;
        }
        return self();
    }

    void tick() {
        constexpr double kTurn = 90;
        // The exchange stores the new state and returns the old one, so a change shows for one
        // run: from false to true the battle begins, from true to false it ends, and with both
        // false there is nothing to do.
        const bool wasBattle = std::exchange(wasBattle_, isBattle());
        if (!wasBattle_) return wasBattle ? end() : void();
        if (!wasBattle) begin();
        // The rivals drive each other out, but not the player's troops.
        const auto turn = static_cast<std::size_t>((host_.worldTime() - begins_) / kTurn);
        // One run is one second for whoever holds the castle. Turns are counted from begins_: 610
        // seconds in, the turn is 6 and the rival at index 0 gets it; from 630 on it is 7 and
        // index 1. They go on while the player holds, so the next rival depends on the time alone.
        ++held_[holdsCastle() ? player().text("uid") : rivals_[turn % rivals_.size()].text("uid")];
    }

    /// The player's troops stand in the castle.
    bool holdsCastle() const {
        const int castle = WorldTiles::indexOf(200, 200);
        // A march on this tile counts on the battlefield alone.
        return isThere() &&
               !HostRef::named("WorldController").call<std::string>("getMyMarchUuidAtIndex", castle).empty();
    }

    /// He is on the battlefield, or watches it.
    bool isLooking() const { return player().integer("currentServerId") == kServer + kOwnArea; }

    void begin() {
        // Cleared here and not in end(), so that the ranking outlasts the battle through the
        // peace.
        held_.clear();
        // Troops that came during the gathering may already stand in the castle, which decides the
        // hint.
        if (isLooking()) host_.hint(host_.text(holdsCastle() ? "host_throne_yours" : "host_throne_begins"));
    }

    void end() {
        // With no seconds counted, the ranking has no first place to read.
        if (held_.empty()) return;
        // The ranking is sorted by seconds held, so its first entry is the winner.
        const Dictionary first = ranking().dictionary().array("rank")[0].dictionary();
        // Taken from personOf(), since the ranked entry also carries occupyTime and rank; those go
        // into the history.
        holders_[kOwnArea] = personOf(first.text("uid")).copy();
        Dictionary past = first.copy();
        past.set("accedeTime", std::floor(host_.worldTime() * 1000));
        // At the front, as the list runs from the latest reign to the oldest.
        history_[kOwnArea].insert(history_[kOwnArea].begin(), past);
        // The new reign begins with the full number of gifts, whoever has won.
        received_.clear();
        if (first.text("uid") == player().text("uid")) honour();
        if (isLooking()) host_.fireEvent("reqCrossThroneBattleRank");
    }

    LocalHost& host_;
    double begins_;
    std::vector<Dictionary> rivals_;
    /// By area.
    std::map<int, Dictionary> holders_;
    std::map<int, std::vector<Dictionary>> history_;
    std::map<std::string, std::vector<Dictionary>> received_;
    /// For how many seconds each has held the castle, by uid.
    std::map<std::string, double> held_;
    // When he last entered, in world time; 0 lifts the wait.
    double entered_ = 0;
    // Set by enter() once the pass is paid, and cleared by the login that follows.
    bool isUnderWay_ = false;
    bool wasBattle_ = false;
    // Whether the throne's effects are given at present; bless() alone changes it.
    bool isBlessed_ = false;
};

}  // namespace

static const ServerPart<ThroneWars> part{{"crossthrone.info", &ThroneWars::info},
                                         {"crossthrone.enter", &ThroneWars::enter},
                                         {"crossthrone.exit", &ThroneWars::goHome},
                                         {"crossthrone.rank", &ThroneWars::ranking},
                                         {"crossthrone.throneInfo", &ThroneWars::holder, "serverId"},
                                         {"crossthrone.rewardInfo", &ThroneWars::gifts, "serverId"},
                                         {"crossthrone.giveReward", &ThroneWars::give},
                                         {"crossthrone.defense", &ThroneWars::walls},
                                         {"crossthrone.kingList", &ThroneWars::history, "serverId"}};
