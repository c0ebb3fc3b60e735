// What the screens of the cup ask before and after the battles: signing up, times, members, records, rankings.
#include "host/GameClock.h"
#include "local/game/DragonTournament.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Tables.h"
#include "local/GameServer.h"

namespace {

// Ranks are compared as a minimum, so a leader may do whatever an officer may. A player without an
// alliance has rank 0 and passes neither test.
constexpr int kOfficer = 4, kLeader = 5;
constexpr int kMostSelected = 15, kMostStarting = 10;
// In seconds before the battle begins. From then on the roster is fixed; info() tells the client
// both the length, as 1 minute, and the moment itself.
constexpr double kRosterStands = 60;

}  // namespace

Value DragonTournament::info(const Dictionary&) {
    forgetRound();
    draw();
    const WorldCupStage stage = season_.stage(now());
    // Before the first round this is already the first one, so the times below are filled during
    // the signing up too. The stage above follows the clock and may differ from the stage of this
    // round.
    const DragonSeason::Round at = round();
    const bool inGroups = at.stage == DRAGON_WORLDCUP_GROUP_STAGE;
    // While the cup sleeps, the start of signing up is that of the next season. The rounds left
    // count only those of the groups: in the first of three there are 2 to come.
    Dictionary reply{
        {"mainState", stage},
        {"subState", season_.subStage(now())},
        {"applyState", flag(applied_)},
        {"zone", data["zone"]},
        {"chooseTimeState", flag(hasChosen())},
        {"applyStartTime", stage == DRAGON_WORLDCUP_SLEEP_STAGE ? season_.nextBegins() : season_.signUpBegins()},
        {"applyEndTime", season_.signUpEnds()},
        {"matchStartTime", at.matched},
        {"managerTime", kRosterStands / 60},
        {"battleManagerEndTime", at.battleBegins - kRosterStands},
        {"canEnterBattle", flag(fightOf(player().text("uid")) >= 0)},
        {"battleBeginTime", at.battleBegins},
        {"battleEndTime", at.battleEnds},
        {"turnEndTime", at.ends},
        {"leftRounds", inGroups ? DragonSeason::kGroupRounds - at.number : 0},
        {"extra_knock_out", flag(at.index == DragonSeason::kExtraRound)},
        {"season", season_.number()}};
    // Also before they play: the index shows their pages at any time.
    reply.set("groups", groups());
    reply.set("playoff", final());
    merge(reply, data.dictionary("info"));
    return reply;
}

bool DragonTournament::hasChosen() const {
    if (round().stage == DRAGON_WORLDCUP_GROUP_STAGE) return hasRoom_;
    // The knockout needs all three times: with 4 and 9 chosen and the third open, the answer is
    // still no.
    return std::ranges::find(times_, WorldCupTimes::kNotChosen) == times_.end();
}

// Only a leader can sign up, and only during that stage. Asking again changes nothing.
Value DragonTournament::apply(const Dictionary&) {
    if (rank() < kLeader) return refusal("E100119");
    if (season_.stage(now()) != DRAGON_WORLDCUP_SIGNUP_STAGE) return refusal("worldcup_signup_closed");
    applied_ = true;
    return Dictionary();
}

Value DragonTournament::rooms(const Dictionary&) {
    forgetRound();
    constexpr int kHours = 12;
    constexpr double kSlot = SEC_OF_DAY / kHours;
    const DragonSeason::Round at = round();
    const bool inGroups = at.stage == DRAGON_WORLDCUP_GROUP_STAGE;
    Array list;
    // The groups offer the season's six rooms, the knockout twelve slots of two hours that divide
    // the day.
    for (int i = 0; i < (inGroups ? DragonSeason::kRooms : kHours); ++i) {
        // Knockout slots are counted from the start of the current day. At 10:30, slot 5, from
        // 10:00 to 12:00, is still today's because it hasn't ended, while slot 4 moves to
        // tomorrow.
        double begins = inGroups ? season_.roomBegins(at, i) : std::floor(now() / SEC_OF_DAY) * SEC_OF_DAY + i * kSlot;
        // What has passed today comes again tomorrow.
        if (!inGroups && begins + kSlot <= now()) begins += SEC_OF_DAY;
        const bool isTaken = inGroups ? hasRoom_ && room_ == i : std::ranges::find(times_, i) != times_.end();
        // The number falls by 97 with each index and grows by one where the player's alliance is
        // in: a taken index 2 shows 1234 - 194 + 1 = 1041.
        list.add(Dictionary{{"index", i},
                            {"state", flag(isTaken)},
                            {"beginTime", begins},
                            {"endTime", begins + (inGroups ? at.battleEnds - at.battleBegins : kSlot)},
                            {"num", std::to_string(1234 - 97 * i + (isTaken ? 1 : 0))}});
    }
    return Dictionary{{"rooms", list}};
}

Value DragonTournament::chooseTime(const Dictionary& params) {
    forgetRound();
    const int index = params.integer("index", -1);
    if (rank() < kOfficer) return refusal("E100119");
    // Choosing closes when the round is matched, well before its battle may begin.
    if (!applied_ || index < 0 || now() >= round().matched) return refusal("worldcup_times_closed");
    // Without a "timeIndex" the request is for a room of the groups. The exchange marks the room
    // as chosen and tells whether it was before, so a second request is refused and the first
    // choice stands.
    if (!params.has("timeIndex")) {
        if (std::exchange(hasRoom_, true)) return refusal("worldcup_times_chosen");
        season_.chooseRoom(room_ = index);
        return Dictionary();
    }
    // Places count from 1 in the request. A missing or zero one becomes -1, which turns into a
    // huge unsigned value, so the size test rejects it before the array is read.
    const auto place = static_cast<std::size_t>(params.integer("timeIndex") - 1);
    // A place that is filled can't be changed, and one slot can't fill two places.
    if (place >= times_.size() || times_[place] != WorldCupTimes::kNotChosen ||
        std::ranges::find(times_, index) != times_.end()) {
        return refusal("worldcup_times_chosen");
    }
    times_[place] = index;
    return Dictionary();
}

int DragonTournament::fightOf(const std::string& uid) const {
    // What an officer has set wins over the member's own data. Without either, the player starts
    // and anybody else isn't chosen.
    if (const auto* found = findIn(roster_, uid)) return *found;
    for (const Dictionary& member : data.array("members").records()) {
        if (member.text("uid") == uid) return member.integer("fight", WorldCupMember::kNotChosen);
    }
    return uid == player().text("uid") ? WorldCupMember::kStarting : WorldCupMember::kNotChosen;
}

Array DragonTournament::memberList() const {
    Array list;
    list.add(Dictionary{{"uid", player()["uid"]},
                        {"name", player()["name"]},
                        {"pic", player()["pic"]},
                        {"picVer", player()["picVer"]},
                        {"rank", rank()},
                        {"power", 3420000},
                        {"announcement", data.dictionary("announcements")[player().text("uid")]}});
    // Copies, because the status set below would otherwise end up in the stored members.
    for (const Dictionary& member : data.array("members").records()) list.add(member.copy());
    const bool isFighting = applied_ && now() >= round().battleBegins && now() < round().battleEnds;
    int onField = 3;
    for (Dictionary member : list.records()) {
        int fight = fightOf(member.text("uid"));
        // During a battle the first three starters after the player are shown as fighting. The
        // counter stands last in the condition, so only starters use it up: of five, three fight
        // and two keep waiting.
        if (isFighting && fight == WorldCupMember::kStarting && !member.is(list[0].dictionary()) && onField-- > 0)
            fight = WorldCupMember::kInBattle;
        member.set("fight", fight);
    }
    return list;
}

Value DragonTournament::members(const Dictionary&) {
    return Dictionary{{"maxSelectNum", kMostSelected}, {"maxFirstOnNum", kMostStarting}, {"list", memberList()}};
}

Value DragonTournament::setRoster(const Dictionary& params) {
    const auto uidsOf = [&](std::string_view key) {
        std::vector<std::string> uids = splitString(params.text(key), ";");
        // Empty pieces would count against the limits and become members without an id: "a;b;"
        // must give two.
        std::erase(uids, "");
        return uids;
    };
    const std::vector<std::string> selected = uidsOf("selected"), starting = uidsOf("firstOn");
    if (rank() < kOfficer) return refusal("E100119");
    // While alliances sign up the roster stays open, whatever the times of the first round say.
    if (now() >= round().battleBegins - kRosterStands && season_.stage(now()) != DRAGON_WORLDCUP_SIGNUP_STAGE)
        return refusal("worldcup_roster_stands");
    if (selected.size() > kMostSelected || starting.size() > kMostStarting) return refusal("140141");
    // The order decides: everybody is taken out, then the reserves are set, then the starters, so
    // a member named in both lists starts. The player too is out unless named. All refusals come
    // before this, so a refused request leaves the old roster whole.
    for (const Dictionary& member : memberList().records()) roster_[member.text("uid")] = WorldCupMember::kNotChosen;
    for (const std::string& uid : selected) roster_[uid] = WorldCupMember::kReserve;
    for (const std::string& uid : starting) roster_[uid] = WorldCupMember::kStarting;
    return Dictionary();
}

Value DragonTournament::moveMember(const Dictionary& params) {
    const std::string uid = params.text("uid");
    if (rank() < kOfficer) return refusal("E100119");
    // Only members who are already selected can move between the reserve and the start; selecting
    // is left to setRoster().
    if (fightOf(uid) == WorldCupMember::kNotChosen) return refusal("5200224");
    const bool joins = params.boolean("join");
    const Array all = memberList();
    // Asks fightOf() for each member instead of reading the list's "fight", which memberList() may
    // have changed to show who is on the field. Going back to the reserve needs no free place.
    if (joins && std::ranges::count_if(all, [&](const Value& each) {
                     return fightOf(each.dictionary().text("uid")) > 0;
                 }) >= kMostStarting)
        return refusal("140141");
    roster_[uid] = joins ? WorldCupMember::kStarting : WorldCupMember::kReserve;
    return Dictionary();
}

Value DragonTournament::opponent(const Dictionary&) {
    draw();
    const int other = ownOpponent();
    if (other < 0) return refusal("140137");
    Dictionary reply = withFigures(alliance(other));
    reply.set("battleBeginTime", round().battleBegins);
    // The same figures under the names that this answer uses. withFigures() has to run first, as
    // it fills them in.
    reply.set("points", reply["score"]);
    reply.set("leaderName", reply["leader"]);
    reply.set("kingdomWinPercentage", reply["rate"]);
    return reply;
}

Value DragonTournament::matchTimes(const Dictionary&) {
    forgetRound();
    draw();
    // This is -1 unless the alliance has signed up, so without that the reply stays empty. An
    // alliance that is out still gets its own side.
    const int other = ownOpponent();
    Dictionary reply;
    const auto side = [&](Dictionary record, const std::array<int, 3>& times) {
        for (std::size_t i = 0; i < times.size(); ++i) record.set("time" + std::to_string(i + 1), times[i]);
        return record;
    };
    if (applied_) reply.set("self", side(ownAlliance(), times_));
    // The opponent's times are fixed: slots 4 and 9, with the third left open.
    if (other >= 0) reply.set("other", side(alliance(other), {4, 9, WorldCupTimes::kNotChosen}));
    return reply;
}

Value DragonTournament::allianceRecord(const Dictionary& params) {
    draw();
    const int team = teamOf(params.text("allianceId"));
    if (team < 0) return refusal("worldcup_not_playing");
    Dictionary reply = alliance(team);
    Array enemies;
    // Counts from the first knockout round to the present one, at most 5 with the extra round and
    // the final. During the groups it is 1, so the first opponent already shows, with a result of
    // 0. The first round without an opponent ends the list.
    for (int each = 1; each <= knockoutRound(); ++each) {
        const int other = season_.opponent(team, each);
        if (other < 0) break;
        Dictionary enemy = alliance(other);
        enemy.set("round", each);
        enemy.set("result", season_.result(team, each, now()));
        enemies.add(enemy);
    }
    reply.set("enemy", enemies);
    return reply;
}

Value DragonTournament::rankings(const Dictionary&) {
    std::map<std::string, std::vector<Dictionary>> zones;
    for (const Dictionary& other : data.array("alliances").records()) zones[other.text("zone")].push_back(other.copy());
    // The player's alliance is ranked only once it has signed up; in no list, its own rank stays
    // 0.
    if (applied_) zones[data.text("zone")].push_back(ownAlliance());
    Dictionary ranks;
    int own = 0;
    for (auto& [zone, rows] : zones) {
        // The strongest come first, and equals keep the order they had in the data.
        std::ranges::stable_sort(rows, std::greater(), [](const Dictionary& row) { return row.integer("strength"); });
        Array list;
        for (const Dictionary& each : rows) {
            Dictionary row = withFigures(each);
            row.set("winRate", row["rate"]);
            row.set("pointsd", row["score"]);
            if (row.text("allianceId") == ownId()) own = row.integer("rank");
            list.add(row);
        }
        ranks.set(zone, list);
    }
    return Dictionary{{"selfRank", own}, {"rank", ranks}};
}

Value DragonTournament::support(const Dictionary& params) {
    forgetRound();
    draw();
    const std::string id = params.text("allianceId");
    const int team = teamOf(id);
    // During the groups this looks at the first knockout round, so teams can be supported before
    // it starts.
    if (team < 0 || season_.opponent(team, knockoutRound()) < 0) return refusal("worldcup_not_playing");
    // One alliance for each round: forgetRound() above empties this when a new round has come. The
    // votes are kept until the next season begins.
    if (!supported_.empty()) return refusal("5200034");
    if (now() >= round().battleBegins) return refusal("worldcup_support_late");
    supported_ = id;
    ++votes_[id];
    host_.player().give(data.array("supportReward"));
    return Dictionary();
}

Value DragonTournament::share(const Dictionary&) {
    // The reward comes once a season. Sharing again gets the same answer and nothing more.
    if (!std::exchange(shared_, true)) host_.player().give(data.array("shareReward"));
    return Dictionary();
}

std::vector<Dictionary> DragonTournament::finalists() const {
    const std::size_t before[] = {4, 7};
    // Until the present final has been fought, the hall shows the last season's pair, or two fixed
    // alliances of the data when no season has ended yet. After the battle the season still
    // reports the final as its round, so its winner shows at once.
    if (now() < season_.round(now()).battleEnds || round().index != DragonSeason::kFinal) {
        if (!finalists_.empty()) return finalists_;
        return {data.array("alliances")[before[0]].dictionary().copy(),
                data.array("alliances")[before[1]].dictionary().copy()};
    }
    const int first = season_.winner(0, kTeams), second = season_.opponent(first, knockoutRound());
    return {alliance(first), alliance(second)};
}

Value DragonTournament::hallOfFame(const Dictionary&) {
    draw();
    const auto entry = [&](Dictionary alliance, const Value& announcement, const Array& fighters) {
        alliance.set("alliAnnouncement", announcement);
        alliance.set("battleMembers", fighters);
        return alliance;
    };
    Array second, first;
    for (const Value& member : memberList()) {
        if (member.dictionary().integer("fight") != WorldCupMember::kNotChosen) first.add(member);
    }
    for (const Dictionary& value : data.array("members").records()) {
        Dictionary member = value.copy();
        // Fighters of the other alliance are made from the player's own members. A changed first
        // digit gives them ids of their own: "10023" becomes "80023".
        if (const std::string uid = member.text("uid"); !uid.empty()) member.set("uid", "8" + uid.substr(1));
        member.set("name", "Sir " + member.text("name"));
        if (second.size() < 8) second.add(member);
    }
    constexpr const char* kWords[] = {"The cup is ours. Thank you to all who fought!", "Next year the cup is ours."};
    Array alliances;
    for (const Dictionary& team : finalists()) {
        const bool isOwn = team.text("allianceId") == ownId();
        // The number of entries so far picks the words: 0 for the winner, 1 for the second. It is
        // read before the new entry is added, so finalists() must give the winner first and no
        // more than two.
        alliances.add(
            entry(team, isOwn ? data["announcement"] : Value(kWords[alliances.size()]), isOwn ? first : second));
    }
    return Dictionary{{"alliance", alliances}};
}

Value DragonTournament::announce(const Dictionary& params) {
    // With the flag the words are the alliance's, which only its leader may change and which the
    // hall of fame shows. Without it they are the player's own, kept by uid, where memberList()
    // finds them.
    const bool forAlliance = params.boolean("flag");
    if (forAlliance && rank() < kLeader) return refusal("E100119");
    if (forAlliance) {
        data.set("announcement", params["announcement"]);
        return Dictionary();
    }
    // Each player's is his own.
    if (!data["announcements"].isDictionary()) data.set("announcements", Dictionary());
    data.dictionary("announcements").set(player().text("uid"), params["announcement"]);
    return Dictionary();
}
