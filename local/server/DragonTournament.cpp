// The dragon world cup as the game server knows it: what the player's alliance has done in this season, and all answers
// that its screens ask for. `{"set": "DragonTournament", "values": {"moment": "knockout1"}}` sets the clock, as the index
// does; what stands under "info" is added to the record of where the tournament stands.
#include <algorithm>
#include <array>
#include <cctype>
#include <cmath>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Tables.h"
#include "engine/Director.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "host/KeyValueStore.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Mails.h"
#include "local/Tables.h"
#include "local/server/DragonField.h"
#include "local/server/DragonSeason.h"
#include "local/server/GameServer.h"
#include "local/server/Player.h"

namespace {

// Answers the commands of an alliance tournament from sample data, a season that supplies rounds
// and pairings, and a small state of the player's own choices. Each command in the table of open()
// first draws the bracket, then lets the season advance, and only then reaches its method. Choices
// for one round are dropped by forgetRound(), those for a season by begin(). Beside the commands,
// a timer ticks each second to end battles and pay prizes. Fighting and watching share one
// battlefield object, so isFighting_ and watchedUntil_ tell which of them is going on.
constexpr int kTeams = DragonSeason::kGroups * DragonSeason::kGroupTeams;
/// Where the player's alliance stands in the bracket: the third of group B.
constexpr int kOwnTeam = 10;
// Lowest values of rank() that may change times and roster, and that may sign up or speak for the
// alliance.
constexpr int kOfficer = 4, kLeader = 5;
constexpr int kMostSelected = 15, kMostStarting = 10;
// Seconds before a battle from which the roster can't be changed. info() reports the same span in
// minutes, 60 / 60 = 1.
constexpr double kRosterStands = 60;
// Seconds that a fighter waits after leaving before enter() lets him in again.
constexpr double kEnterAgain = 60;
constexpr const char* kFieldTicket = "211428";

/// The final, counted from the knockout's first round.
constexpr int kLastRound = DragonSeason::kFinal - DragonSeason::kGroupRounds + 1;

std::string flag(bool is) { return is ? "1" : "0"; }

// Works byte by byte. The letter is taken as unsigned char because std::tolower is undefined for
// negative values, which a plain char can hold for bytes above 127.
std::string lowercase(std::string text) {
    std::ranges::transform(text, text.begin(),
                           [](unsigned char letter) { return static_cast<char>(std::tolower(letter)); });
    return text;
}

// Teams are numbered 0 to kTeams - 1, group after group, and the methods pass these numbers
// around; alliance() and teamOf() translate between them and alliance records. Times are in
// seconds of the host's world time unless a reply multiplies them.
class DragonTournament : public LocalObject {
public:
    explicit DragonTournament(LocalHost& host)
        : LocalObject("DragonTournament"), host_(host), season_(host.worldTime()) {
        offer("moments", [] {
            Array names;
            for (const std::string& name : DragonSeason::moments()) names.add(name);
            return names;
        });
        offer("goTo", [this](const std::string& moment) { return goTo(moment); });
    }
    // The timer's callback holds a bare this, so it has to be gone before the object is. 0 means
    // that open() never started one.
    ~DragonTournament() override {
        if (timer_ != 0) Director::getInstance().scheduler().unschedule(timer_);
    }

    void tell(std::string_view path, const Value& value) override {
        if (path != "moment") return LocalObject::tell(path, value);
        // The result is dropped: a moment that the season doesn't know changes nothing here.
        goTo(value.text());
    }

    void open() {
        field_.open();
        // Both run on every tick, and both compare the clock with the end of the round's battle,
        // so they react up to a second after it.
        timer_ = Director::getInstance().scheduler().schedule([this](float) { endBattle(), payRound(); }, 1);
        using Answer = Value (DragonTournament::*)(const Dictionary&);
        constexpr std::pair<const char*, Answer> kAnswers[] = {
            {"worldcup.info", &DragonTournament::info},
            {"worldcup.apply", &DragonTournament::apply},
            {"worldcup.battleTimeInfo", &DragonTournament::rooms},
            {"worldcup.battleTimeConfirm", &DragonTournament::chooseTime},
            {"worldcup.memberlist", &DragonTournament::members},
            {"worldcup.memberconfirm", &DragonTournament::setRoster},
            {"worldcup.joinBattle", &DragonTournament::moveMember},
            {"worldcup.matchInfo", &DragonTournament::opponent},
            {"worldcup.kpMatchInfo", &DragonTournament::matchTimes},
            {"worldcup.championDetail", &DragonTournament::allianceRecord},
            {"worldcup.rank", &DragonTournament::rankings},
            {"worldcup.support", &DragonTournament::support},
            {"worldcup.share", &DragonTournament::share},
            {"worldcup.falloffame", &DragonTournament::hallOfFame},
            {"worldcup.announce", &DragonTournament::announce},
            {"worldcup.enter", &DragonTournament::enter},
            {"dragon.battle.leave", &DragonTournament::leave},
            {"worldcup.obList", &DragonTournament::battles},
            {"dragon.battle.top100", &DragonTournament::fieldBattles},
            {"obreport.list", &DragonTournament::reports},
            {"obreport.detail", &DragonTournament::report},
        };
        constexpr std::pair<const char*, const char*> kRewards[] = {{"worldcup.getSupportReward", "supportReward"},
                                                                    {"worldcup.getShareReward", "shareReward"},
                                                                    {"worldcup.finalReward", "finalReward"}};
        // These lists are read from data when the command comes, not copied now, so values told to
        // the object later are seen. They go past the wrapper below: asking for them neither draws
        // nor advances the season.
        for (const auto& [command, list] : kRewards) {
            const char* const key = command == std::string_view("worldcup.finalReward") ? "award" : "reward";
            host_.server().handle(command, [this, list = list, key](const Dictionary&) {
                return Dictionary{{key, data[list]}};
            });
        }
        host_.object("ActivityController")->order("enterDragonOb", [this](bool, const std::string& allianceId) {
            watchField(allianceId);
        });
        for (const auto& [command, answer] : kAnswers) {
            host_.server().handle(command, [this, answer = answer](const Dictionary& params) {
                draw();
                // Both finalists are taken before advance(), because afterwards the season no
                // longer answers for the finished one. It must also come before begin(), which
                // clears applied_ and with it the player's alliance from the bracket.
                const std::vector<Dictionary> last{alliance(season_.winner(0, kTeams)),
                                                   alliance(season_.opponent(season_.winner(0, kTeams), kLastRound))};
                if (season_.advance(now())) {
                    finalists_ = last;
                    // A new season starts without the player's alliance, whose leader has to apply
                    // again. Methods that read the bracket call draw() once more, since the team
                    // at kOwnTeam may have changed here.
                    begin(false);
                }
                return (this->*answer)(params);
            });
        }
    }

private:
    double now() const { return host_.worldTime(); }
    DragonSeason::Round round() const { return season_.round(now()); }
    Dictionary player() const { return host_.object("GlobalData")->data.dictionary("playerInfo"); }
    std::string ownId() const { return player().text("allianceId"); }
    // 0 without an alliance, which fails every check against kOfficer and kLeader.
    int rank() const { return ownId().empty() ? 0 : player().dictionary("allianceInfo").integer("rank"); }

    /// Everybody starts anew. A season that is entered later knows the alliance already.
    void begin(bool hasApplied) {
        host_.object("ActivityController")->data.set("dragonWorldCupSeason", season_.number());
        applied_ = hasApplied && !ownId().empty();
        // No index from zero up equals -1, so forgetRound() below sees a new round and clears the
        // choices even if the new season stands at the same index as the old one.
        round_ = -1;
        paid_.clear();
        votes_.clear();
        shared_ = false;
        forgetRound();
    }

    void forgetRound() {
        // The exchange stores the new index and compares the old one in a single step, so the
        // choices are cleared once when the round changes and stay untouched on later calls.
        // Methods that read or write those choices call this first.
        if (const int index = round().index; std::exchange(round_, index) != index) {
            times_ = {WorldCupTimes::kNotChosen, WorldCupTimes::kNotChosen, WorldCupTimes::kNotChosen};
            hasRoom_ = false;
            // Until an officer chooses, the season reckons with the first room.
            season_.chooseRoom(0);
            supported_.clear();
        }
    }

    bool goTo(const std::string& moment) {
        if (!season_.goTo(moment, now())) return false;
        // Every moment but the sign-up itself lies behind it, so the alliance counts as signed up
        // if the player has one.
        begin(moment != "signup");
        // Has to follow begin(), which clears hasRoom_ by way of forgetRound(). A moment with an
        // underscore in its name starts with the room already chosen.
        hasRoom_ = moment.find('_') != std::string::npos;
        // A watched battle or a wait from before the jump must not reach into the new moment.
        watchedUntil_ = 0;
        mayEnter_ = 0;
        return true;
    }

    // --- Alliances.

    /// The player's among the others, at its place in the bracket when it has signed up.
    Dictionary alliance(int team) const {
        // The array needs kTeams + 1 records: the extra one at index kTeams fills the player's
        // place while his alliance hasn't applied. The record at index kOwnTeam is therefore not
        // used for the bracket.
        const Array others = data.array("alliances");
        if (team == kOwnTeam && applied_) return ownAlliance();
        // Whoever stands after the last team takes a free place.
        const int index = team == kOwnTeam ? kTeams : team;
        // A copy, because callers such as teamRecord() and withFigures() write their own fields
        // into what they get, and the sample data must not change with them.
        return others[static_cast<std::size_t>(index)].dictionary().copy();
    }

    // Put together anew on each call from the player's current alliance and this object's data, so
    // a new name or strength shows at once.
    Dictionary ownAlliance() const {
        const Dictionary own = player().dictionary("allianceInfo");
        return {{"allianceId", ownId()},
                {"name", own["name"]},
                {"abbr", own["shortName"]},
                {"icon", own["icon"]},
                {"leader", player()["name"]},
                {"country", data["country"]},
                {"kingdomName", data["kingdomName"]},
                {"kingdom", player()["currentServerId"]},
                {"zone", data["zone"]},
                {"strength", data["strength"]}};
    }

    // Searches through alliance(), so the player's alliance is found at kOwnTeam only while it has
    // applied. Callers have to expect -1.
    int teamOf(const std::string& allianceId) const {
        for (int team = 0; team < kTeams; ++team) {
            if (alliance(team).text("allianceId") == allianceId) return team;
        }
        return -1;
    }

    // The position in the list is the team number. The strengths are gathered again each time
    // because kOwnTeam changes hands when the alliance applies, and data may be changed from
    // outside.
    void draw() {
        std::vector<int> strengths;
        for (int team = 0; team < kTeams; ++team) strengths.push_back(alliance(team).integer("strength"));
        season_.draw(std::move(strengths));
    }

    /// Of the knockout, counted on through the extra round and the final.
    int knockoutRound() const { return std::max(1, round().index - DragonSeason::kGroupRounds + 1); }

    // The lower team number stands for the pair, so both sides give the same key: teams 10 and 11
    // in the round of index 2 end in ":2:10" whichever is asked first. The round keeps a ticket
    // from counting for a later battle.
    std::string battleKey(int team, int other) const {
        return player().text("uid") + ":" + std::to_string(round().index) + ":" + std::to_string(std::min(team, other));
    }

    Dictionary teamRecord(int team) const {
        Dictionary record = alliance(team);
        const std::string id = record.text("allianceId");
        const auto votes = votes_.find(id);
        record.set("groupIndex", team / DragonSeason::kGroupTeams + 1);
        // Fields march1, march2 and so on hold the result of each knockout round as of now.
        for (int each = 1; each <= DragonSeason::kKnockoutRounds; ++each)
            record.set("march" + std::to_string(each), season_.result(team, each, now()));
        // The base comes from the strength alone, so it stays the same between requests; the
        // player's votes are added on top. Strength 80 and one vote give 80 * 37 + 1 = 2961.
        record.set("thumbUps", record.integer("strength") * 37 + (votes == votes_.end() ? 0 : votes->second));
        record.set("thumbUpState", flag(supported_ == id));
        const DragonSeason::Round at = round();
        const int other = season_.opponent(team, knockoutRound());
        // Times stay 0 while the pairs aren't matched yet and for a team without an opponent.
        const bool isSet = other >= 0 && now() >= at.matched;
        record.set("battleStartTime", isSet ? at.battleBegins : 0);
        record.set("battleEndTime", isSet ? at.battleEnds : 0);
        record.set("ticketPayed", flag(other >= 0 && paid_.contains(battleKey(team, other))));
        return record;
    }

    Array groups() const {
        Array result;
        // In the extra round the winners of the groups meet, so the page gets them as one single
        // group instead of all teams.
        if (round().index == DragonSeason::kExtraRound) {
            Array winners;
            for (int group = 0; group < DragonSeason::kGroups; ++group) {
                winners.add(teamRecord(season_.winner(group * DragonSeason::kGroupTeams, DragonSeason::kGroupTeams)));
            }
            result.add(Dictionary{{"groupIndex", 1}, {"teamArr", winners}});
            return result;
        }
        for (int group = 0; group < DragonSeason::kGroups; ++group) {
            Array teams;
            for (int place = 0; place < DragonSeason::kGroupTeams; ++place)
                teams.add(teamRecord(group * DragonSeason::kGroupTeams + place));
            result.add(Dictionary{{"groupIndex", group + 1}, {"teamArr", teams}});
        }
        return result;
    }

    // Each side is the winner of one half of the bracket: blue from the teams below kTeams / 2,
    // red from the rest.
    Dictionary final() const {
        const auto side = [&](int from) {
            Dictionary team = teamRecord(season_.winner(from, kTeams / 2));
            team.set("allianceName", team["name"]);
            return team;
        };
        const Dictionary blue = side(0), red = side(kTeams / 2);
        const DragonSeason::Round at = round();
        // The ticket can be read from blue alone, since both sides of a battle share one key. The
        // reward shown is that of the first row of finalReward, while payRound() finds its row by
        // number.
        return {{"blue", blue},
                {"red", red},
                {"startTime", at.battleBegins},
                {"endTime", at.battleEnds},
                {"ticketPayed", blue["ticketPayed"]},
                {"reward", data.array("finalReward")[0].dictionary()["reward"]}};
    }

    /// The player's alliance still has somebody to fight in this round; -1 when it hasn't.
    int ownOpponent() const { return applied_ ? opponentOf(kOwnTeam) : -1; }

    /// Whom a team meets in this round: in the groups another neighbour each time. -1 when it is out.
    int opponentOf(int team) const {
        const DragonSeason::Round at = round();
        // Exclusive or pairs the teams both ways: with number 1 team 10 meets 11 and 11 meets 10,
        // with number 2 it meets 8, with number 3 it meets 9. A number of 0 would pair a team with
        // itself.
        return at.stage == DRAGON_WORLDCUP_GROUP_STAGE ? team ^ at.number : season_.opponent(team, knockoutRound());
    }

    /// When two of them fight. The player's alliance has chosen its time.
    double battleBegins(int team, int other) const {
        const DragonSeason::Round at = round();
        const bool isOwn = applied_ && (team == kOwnTeam || other == kOwnTeam);
        // The season already knows the player's room from chooseRoom(), so its round carries the
        // right time for his battle. Outside the groups all battles begin together.
        if (isOwn || at.stage != DRAGON_WORLDCUP_GROUP_STAGE) return at.battleBegins;
        // The lower number picks the room, so both teams of a pair get the same time.
        return season_.roomBegins(at, std::min(team, other) % DragonSeason::kRooms);
    }

    /// What every list shows of an alliance: its place in its zone, its victories and its points.
    Dictionary withFigures(Dictionary record) const {
        constexpr int kPoints = 21;
        const int strength = record.integer("strength");
        // One more than the number of stronger alliances in the zone, so equals share a place:
        // strengths 90, 80 and 80 stand at 1, 2 and 2. rankings() numbers its rows one by one
        // instead.
        int place = 1;
        for (const Value& value : data.array("alliances")) {
            const Dictionary other = value.dictionary();
            if (other.text("zone") == record.text("zone") && other.integer("strength") > strength) ++place;
        }
        record.set("rank", place);
        record.set("rate", std::min(100, strength));
        record.set("score", strength * kPoints);
        return record;
    }

    // --- Answers.

    Value info(const Dictionary&) {
        // Old choices go first, because chooseRoom(0) inside can move the battle times that are
        // read below.
        forgetRound();
        draw();
        const WorldCupStage stage = season_.stage(now());
        const DragonSeason::Round at = round();
        const bool inGroups = at.stage == DRAGON_WORLDCUP_GROUP_STAGE;
        Dictionary reply{
            {"mainState", stage},
            {"subState", season_.subStage(now())},
            {"applyState", flag(applied_)},
            {"zone", data["zone"]},
            {"canApply", "1"},
            {"applyPower", 20000000},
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
        // Comes after all computed fields, so nothing set above can replace what the data says.
        merge(reply, data.dictionary("info"));
        return reply;
    }

    // The groups need one room, the knockout all three times; a single open place means that the
    // choice isn't finished.
    bool hasChosen() const {
        if (round().stage == DRAGON_WORLDCUP_GROUP_STAGE) return hasRoom_;
        return std::ranges::find(times_, WorldCupTimes::kNotChosen) == times_.end();
    }

    Value apply(const Dictionary&) {
        // Rank is checked before the stage, so a member without the right hears about that even
        // when sign-up is closed. Applying twice does no harm, as it sets the same flag.
        if (rank() < kLeader) return refusal("E100119");
        if (season_.stage(now()) != DRAGON_WORLDCUP_SIGNUP_STAGE) return refusal("worldcup_signup_closed");
        applied_ = true;
        return Dictionary();
    }

    Value rooms(const Dictionary&) {
        forgetRound();
        constexpr int kHours = 12;
        // 86400 / 12 gives slots of 7200 seconds, two hours each.
        constexpr double kDay = 86400, kSlot = kDay / kHours;
        const DragonSeason::Round at = round();
        const bool inGroups = at.stage == DRAGON_WORLDCUP_GROUP_STAGE;
        Array list;
        for (int i = 0; i < (inGroups ? DragonSeason::kRooms : kHours); ++i) {
            // Rounding down to whole days gives the midnight of world time on which the slots of
            // the knockout are laid. In the groups the season supplies the beginning of each room.
            double begins = inGroups ? season_.roomBegins(at, i) : std::floor(now() / kDay) * kDay + i * kSlot;
            // What has passed today comes again tomorrow.
            if (!inGroups && begins + kSlot <= now()) begins += kDay;
            // In the groups i is compared with the one room, and only once a room was chosen,
            // since room_ keeps its old number when a round is forgotten. In the knockout any of
            // the three times may match.
            const bool isTaken = inGroups ? hasRoom_ && room_ == i : std::ranges::find(times_, i) != times_.end();
            // The count falls with the index and includes the player's alliance where it has
            // chosen: room 2 shows 1234 - 194 = 1040, or 1041 when taken.
            list.add(Dictionary{{"index", i},
                                {"state", flag(isTaken)},
                                {"beginTime", begins},
                                {"endTime", begins + (inGroups ? at.battleEnds - at.battleBegins : kSlot)},
                                {"num", std::to_string(1234 - 97 * i + (isTaken ? 1 : 0))}});
        }
        return Dictionary{{"rooms", list}};
    }

    // Serves two kinds of choice: without timeIndex a room for the group battle, with it one of
    // three preferred times for the knockout. Neither can be changed until the round does.
    Value chooseTime(const Dictionary& params) {
        forgetRound();
        // A missing index becomes -1, which is refused below together with other negative ones.
        const int index = params.integer("index", -1);
        if (rank() < kOfficer) return refusal("E100119");
        if (!applied_ || index < 0 || now() >= round().matched) return refusal("worldcup_times_closed");
        if (!params.has("timeIndex")) {
            // Marks the room as chosen and learns in the same step whether it was before. The
            // season is told only on the first choice, which moves the time of the player's
            // battle.
            if (std::exchange(hasRoom_, true)) return refusal("worldcup_times_chosen");
            season_.chooseRoom(room_ = index);
            return Dictionary();
        }
        // timeIndex counts from 1. A 0 becomes -1 and then, as an unsigned number, a huge one, so
        // the single test against the size refuses values on both sides of 1 to 3.
        const auto place = static_cast<std::size_t>(params.integer("timeIndex") - 1);
        // The size test must stay first, as it guards the access to times_. Also refused are a
        // place that is filled already and a time that stands in another place.
        if (place >= times_.size() || times_[place] != WorldCupTimes::kNotChosen ||
            std::ranges::find(times_, index) != times_.end()) {
            return refusal("worldcup_times_chosen");
        }
        times_[place] = index;
        return Dictionary();
    }

    // What an officer set in roster_ comes first, then the sample member's own "fight". Somebody
    // known to neither isn't chosen, except the player, who starts by default. Callers take a
    // negative value as having no right to enter.
    int fightOf(const std::string& uid) const {
        if (const auto found = roster_.find(uid); found != roster_.end()) return found->second;
        for (const Value& member : data.array("members")) {
            if (member.dictionary().text("uid") == uid)
                return member.dictionary().integer("fight", WorldCupMember::kNotChosen);
        }
        return uid == player().text("uid") ? WorldCupMember::kStarting : WorldCupMember::kNotChosen;
    }

    /// The player first.
    Array memberList() const {
        Array list;
        list.add(Dictionary{{"uid", player()["uid"]},
                            {"name", player()["name"]},
                            {"pic", player()["pic"]},
                            {"picVer", player()["picVer"]},
                            {"rank", rank()},
                            {"power", 3420000},
                            {"announcement", data.dictionary("announcements")[player().text("uid")]}});
        // Copied because "fight" is written into each record below.
        for (const Value& member : data.array("members")) list.add(member.dictionary().copy());
        const bool isFighting = applied_ && now() >= round().battleBegins && now() < round().battleEnds;
        // While the alliance's battle runs, the first three starting members after the player are
        // shown as fighting. The count is the last part of the condition, so it falls only for
        // members who pass the other tests; the player himself keeps his plain state.
        int onField = 3;
        for (const Value& value : list) {
            // This handle refers to the record in the list, so setting "fight" changes what is
            // returned.
            Dictionary member = value.dictionary();
            int fight = fightOf(member.text("uid"));
            if (isFighting && fight == WorldCupMember::kStarting && !value.dictionary().is(list[0].dictionary()) &&
                onField-- > 0)
                fight = WorldCupMember::kInBattle;
            member.set("fight", fight);
        }
        return list;
    }

    Value members(const Dictionary&) {
        return Dictionary{{"maxSelectNum", kMostSelected}, {"maxFirstOnNum", kMostStarting}, {"list", memberList()}};
    }

    // Replaces the whole roster with two lists of ids joined by semicolons. All checks come before
    // the first change, so a refused request leaves the old roster standing.
    Value setRoster(const Dictionary& params) {
        const auto uidsOf = [&](std::string_view key) {
            std::vector<std::string> uids = splitString(params.text(key), ";");
            // A trailing semicolon or an empty list yields empty ids, which would count towards
            // the limits and enter the roster.
            std::erase(uids, "");
            return uids;
        };
        const std::vector<std::string> selected = uidsOf("selected"), starting = uidsOf("firstOn");
        if (rank() < kOfficer) return refusal("E100119");
        // With a battle at 1000 the roster is closed from 940 on, and stays so for the rest of
        // that round. Sign-up is exempt.
        if (now() >= round().battleBegins - kRosterStands && season_.stage(now()) != DRAGON_WORLDCUP_SIGNUP_STAGE)
            return refusal("worldcup_roster_stands");
        if (selected.size() > kMostSelected || starting.size() > kMostStarting) return refusal("140141");
        // Everybody is written down as not chosen, not just removed, because fightOf() would
        // otherwise fall back to the sample data or the player's default.
        for (const Value& member : memberList()) roster_[member.dictionary().text("uid")] = WorldCupMember::kNotChosen;
        for (const std::string& uid : selected) roster_[uid] = WorldCupMember::kReserve;
        // Follows the selected ones on purpose: an id in both lists has to end as starting.
        for (const std::string& uid : starting) roster_[uid] = WorldCupMember::kStarting;
        return Dictionary();
    }

    Value moveMember(const Dictionary& params) {
        const std::string uid = params.text("uid");
        if (rank() < kOfficer) return refusal("E100119");
        // Only members already on the roster move between starting and reserve; setRoster() puts
        // them there.
        if (fightOf(uid) == WorldCupMember::kNotChosen) return refusal("5200224");
        const bool joins = params.boolean("join");
        const Array all = memberList();
        // Asks fightOf() again because the list may show a starting member as fighting. With nine
        // starting a tenth may join, with ten the request is refused. Moving to the reserve needs
        // no count.
        if (joins && std::ranges::count_if(all, [&](const Value& each) {
                         return fightOf(each.dictionary().text("uid")) > 0;
                     }) >= kMostStarting)
            return refusal("140141");
        roster_[uid] = joins ? WorldCupMember::kStarting : WorldCupMember::kReserve;
        return Dictionary();
    }

    Value opponent(const Dictionary&) {
        draw();
        const int other = ownOpponent();
        if (other < 0) return refusal("140137");
        // The page reads some figures under names of its own, so the score, leader and rate are
        // repeated below under those names.
        Dictionary reply = withFigures(alliance(other));
        reply.set("battleBeginTime", round().battleBegins);
        reply.set("points", reply["score"]);
        reply.set("leaderName", reply["leader"]);
        reply.set("kingdomWinPercentage", reply["rate"]);
        return reply;
    }

    Value matchTimes(const Dictionary&) {
        forgetRound();
        draw();
        const int other = ownOpponent();
        Dictionary reply;
        const auto side = [&](Dictionary record, const std::array<int, 3>& times) {
            for (std::size_t i = 0; i < times.size(); ++i) record.set("time" + std::to_string(i + 1), times[i]);
            return record;
        };
        if (applied_) reply.set("self", side(ownAlliance(), times_));
        // The opponent's choice is fixed, with its third time left open. Without an opponent the
        // field is absent, as "self" is without an application.
        if (other >= 0) reply.set("other", side(alliance(other), {4, 9, WorldCupTimes::kNotChosen}));
        return reply;
    }

    Value allianceRecord(const Dictionary& params) {
        draw();
        const int team = teamOf(params.text("allianceId"));
        if (team < 0) return refusal("worldcup_not_playing");
        Dictionary reply = alliance(team);
        Array enemies;
        // Runs from the first knockout round to the present one and stops at the first round
        // without an opponent, after which the team has no further battles to list.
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

    Value rankings(const Dictionary&) {
        std::map<std::string, std::vector<Dictionary>> zones;
        for (const Value& other : data.array("alliances"))
            zones[other.dictionary().text("zone")].push_back(other.dictionary().copy());
        // The sample array doesn't hold the player's alliance, so it joins the zone named in data
        // once it has applied.
        if (applied_) zones[data.text("zone")].push_back(ownAlliance());
        Dictionary ranks;
        int own = 0;
        for (auto& [zone, rows] : zones) {
            // Strongest first. Being stable, the sort leaves equals in their former order, so the
            // player's alliance, appended last, stands behind others of its strength.
            std::ranges::stable_sort(rows, std::greater(),
                                     [](const Dictionary& row) { return row.integer("strength"); });
            Array list;
            for (Dictionary& row : rows) {
                // The list grows by one row each turn, so its size plus one is the place. Strength
                // 80 gives a rate of 80 and 80 * 21.125 = 1690 points.
                const int strength = row.integer("strength"), place = static_cast<int>(list.size()) + 1;
                row.set("rank", place);
                row.set("winRate", std::min(100, strength));
                row.set("pointsd", strength * 21.125);
                if (row.text("allianceId") == ownId()) own = place;
                list.add(row);
            }
            ranks.set(zone, list);
        }
        return Dictionary{{"selfRank", own}, {"rank", ranks}};
    }

    // One vote for each round, as forgetRound() empties supported_, and only before the battle
    // begins. Every refusal comes before the vote and the reward, so nothing is given for a
    // refused request.
    Value support(const Dictionary& params) {
        forgetRound();
        draw();
        const std::string id = params.text("allianceId");
        const int team = teamOf(id);
        if (team < 0 || season_.opponent(team, knockoutRound()) < 0) return refusal("worldcup_not_playing");
        if (!supported_.empty()) return refusal("worldcup_supported");
        if (now() >= round().battleBegins) return refusal("worldcup_support_late");
        supported_ = id;
        ++votes_[id];
        host_.player().give(data.array("supportReward"));
        return Dictionary();
    }

    Value share(const Dictionary&) {
        // The reward comes once a season, since begin() resets the mark; sharing again gets the
        // same empty answer.
        if (!std::exchange(shared_, true)) host_.player().give(data.array("shareReward"));
        return Dictionary();
    }

    /// Both finalists of the season that was finished last, the winner first; before that, those of the year before.
    std::vector<Dictionary> finalists() const {
        // Places in the sample array that stand for last year's finalists while no season has
        // ended yet, the winner first.
        const std::size_t before[] = {4, 7};
        // Until the battle of the final is over the present season has no winner to show, so the
        // pair that open() kept at the last change of season is used.
        if (now() < season_.round(now()).battleEnds || round().index != DragonSeason::kFinal) {
            if (!finalists_.empty()) return finalists_;
            return {data.array("alliances")[before[0]].dictionary().copy(),
                    data.array("alliances")[before[1]].dictionary().copy()};
        }
        // In the final knockoutRound() equals kLastRound, so the winner's opponent in that round
        // is the other finalist.
        const int first = season_.winner(0, kTeams), second = season_.opponent(first, knockoutRound());
        return {alliance(first), alliance(second)};
    }

    Value hallOfFame(const Dictionary&) {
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
        for (const Value& value : data.array("members")) {
            Dictionary member = value.dictionary().copy();
            // The other finalist has no members of its own in the data. It borrows the player's
            // comrades with changed ids and names, so that they don't appear as the same people
            // twice: "1042" becomes "8042".
            if (const std::string uid = member.text("uid"); !uid.empty()) member.set("uid", "8" + uid.substr(1));
            member.set("name", "Sir " + member.text("name"));
            if (second.size() < 8) second.add(member);
        }
        constexpr const char* kWords[] = {"The cup is ours. Thank you to all who fought!",
                                          "Next year the cup is ours."};
        Array alliances;
        for (const Dictionary& team : finalists()) {
            const bool isOwn = team.text("allianceId") == ownId();
            // The size is read before the entry is added, so it is 0 for the winner and 1 for the
            // second, and finalists() must not return more teams than there are words. The
            // player's alliance shows its own announcement and its chosen members.
            alliances.add(
                entry(team, isOwn ? data["announcement"] : Value(kWords[alliances.size()]), isOwn ? first : second));
        }
        return Dictionary{{"alliance", alliances}};
    }

    // With the flag the text is the alliance's, which only the leader may change. Without it the
    // text is the player's own, whatever his rank.
    Value announce(const Dictionary& params) {
        const bool forAlliance = params.boolean("flag");
        if (forAlliance && rank() < kLeader) return refusal("E100119");
        if (forAlliance) {
            data.set("announcement", params["announcement"]);
            return Dictionary();
        }
        // Each player's is his own.
        if (!data["announcements"].isDictionary()) data.set("announcements", Dictionary());
        // Writes into the dictionary kept in data, where memberList() finds the text again by the
        // player's id.
        data.dictionary("announcements").set(player().text("uid"), params["announcement"]);
        return Dictionary();
    }

    // --- Battles.

    std::vector<std::pair<int, int>> pairs() const {
        std::vector<std::pair<int, int>> result;
        for (int team = 0; team < kTeams; ++team) {
            // A pair is met twice, once from each side, and kept only from the lower number. The
            // same test drops teams without an opponent, whose -1 is never greater.
            if (const int other = opponentOf(team); other > team) result.emplace_back(team, other);
        }
        return result;
    }

    Value battles(const Dictionary& params) {
        draw();
        const DragonSeason::Round at = round();
        const double lasts = at.battleEnds - at.battleBegins;
        // An empty keyword is found in every text, so it lists all battles.
        const std::string wanted = lowercase(params.text("keyword"));
        Array list;
        // Before the draw nobody knows who meets whom.
        if (now() < at.matched) return Dictionary{{"list", list}};
        for (const auto& [team, other] : pairs()) {
            const Dictionary sides[] = {withFigures(alliance(team)), withFigures(alliance(other))};
            // One side is enough. Short name and name are searched as one text, the way they are
            // shown, so "(abc)na" matches too.
            const bool isWanted = std::ranges::any_of(sides, [&](const Dictionary& side) {
                return lowercase("(" + side.text("abbr") + ")" + side.text("name")).find(wanted) != std::string::npos;
            });
            if (!isWanted) continue;
            const double begins = battleBegins(team, other);
            list.add(Dictionary{{"team1", sides[0]},
                                {"team2", sides[1]},
                                {"battleStartTime", begins},
                                {"battleEndTime", begins + lasts},
                                {"ticketPayed", flag(paid_.contains(battleKey(team, other)))}});
        }
        return Dictionary{{"list", list}};
    }

    Value fieldBattles(const Dictionary&) {
        draw();
        const auto side = [&](int team) {
            Dictionary record = alliance(team);
            // Figures derived from strength, to stay the same between requests: 80 gives 20
            // victories and a score of 16800.
            record.set("rankNum", team + 1);
            record.set("wins2", record.integer("strength") / 4);
            record.set("score", record.integer("strength") * 210);
            record.set("kingName", record["kingdomName"]);
            return record;
        };
        std::vector<std::pair<double, int>> battles;
        // Neighbours fight here, 0 with 1 and 2 with 3, whatever the bracket says. Putting the
        // time first in the pair makes the sort go by time, then by team.
        for (int team = 0; team < kTeams; team += 2) battles.emplace_back(fieldBegins(team), team);
        std::ranges::sort(battles);
        Array list;
        for (const auto& [begins, team] : battles) {
            // This list gives its times in milliseconds, unlike battles(), which gives seconds.
            list.add(Dictionary{{"team", side(team)},
                                {"enemy", side(team + 1)},
                                {"fightBeginTime", begins * 1000},
                                {"fightEndTime", (begins + kFieldBattle) * 1000},
                                {"ticketPayed", flag(paid_.contains(fieldKey(team)))}});
        }
        return Dictionary{{"top100", list}};
    }

    // The field has battles of its own, one after the other, whatever the cup does.
    static constexpr double kFieldBattle = 900;
    // Pairs start 240 seconds apart and come round again after all have started. Team 4 starts 480
    // seconds into a cycle: at 1000 its battle, which lasts until 1380, still runs, so the
    // quotient rounds down to -1 and the result is 480. From 1380 on it rounds to 0 and the next
    // cycle's battle is returned.
    double fieldBegins(int team) const {
        constexpr double kApart = 240, kCycle = kApart * kTeams / 2;
        const double first = kApart * team / 2;
        // The one that runs, or the next one.
        return (std::floor((now() - kFieldBattle - first) / kCycle) + 1) * kCycle + first;
    }
    // The starting time belongs to the key, so a ticket is good for one battle and not for the
    // same pair in the next cycle. Expects the even team of the pair, as the list and watchField()
    // pass it.
    std::string fieldKey(int team) const {
        return player().text("uid") + ":field" + std::to_string(team) + ":" +
               std::to_string(static_cast<std::int64_t>(fieldBegins(team)));
    }

    /// Members fight for nothing; watching takes a ticket for each battle.
    Value enter(const Dictionary& params) {
        draw();
        const bool watches = params.boolean("isOb");
        if (!watches) {
            if (ownOpponent() < 0 || fightOf(player().text("uid")) < 0) return refusal("5200224");
            if (now() < round().battleBegins || now() >= round().battleEnds) return refusal("worldcup_no_battle");
            // The remaining wait is rounded up, so that 12.3 seconds are told as 13 and the player
            // doesn't come back too early.
            if (now() < mayEnter_)
                return Dictionary{{"errorCode", "140173"}, {"enterCdTime", std::ceil(mayEnter_ - now())}};
        } else if (isFighting_ && now() < round().battleEnds) {
            // Nobody leaves his own battle without knowing it.
            return refusal("worldcup_fighting");
        } else if (const int team = teamOf(params.text("allianceId")); team >= 0) {
            const bool inGroups = round().stage == DRAGON_WORLDCUP_GROUP_STAGE;
            const std::string key = battleKey(team, opponentOf(team));
            const char* ticket =
                inGroups ? DragonWorldCupManager::getNormalObItemId() : DragonWorldCupManager::getPlayOffObItemId();
            if (!paid_.contains(key)) {
                // A filled value is the refusal and goes back as it is. The battle is noted as
                // paid only after the ticket was spent; entering it again then costs nothing.
                if (const Value no = host_.player().spend({.items = {{ticket, 1}}})) return no;
                paid_.insert(key);
            }
        }
        // Reached only after all refusals, so a failed attempt leaves the present fight or watch
        // as it was.
        isFighting_ = !watches;
        watchedUntil_ = 0;
        if (!watches) field_.begin(sideOf(kOwnTeam), sideOf(ownOpponent()), true);
        // The watched battle ends at its own beginning plus the length common to the round,
        // because group battles of other teams start at other times. An unknown alliance is not
        // refused; the field then gets no new fighters and no end is set.
        if (const int team = teamOf(params.text("allianceId")); watches && team >= 0)
            beginWatching(team, opponentOf(team),
                          battleBegins(team, opponentOf(team)) + round().battleEnds - round().battleBegins);
        return addressOf("dragon-field");
    }

    /// The host's own way to a battle of the field's list.
    void watchField(const std::string& allianceId) {
        draw();
        if (isFighting_ && now() < round().battleEnds) return host_.hint(host_.text("worldcup_fighting"));
        // An unknown alliance falls back to team 0, and clearing the lowest bit turns 11 into 10,
        // so both sides of a pair lead to one battle and one ticket.
        const std::string key = fieldKey(std::max(0, teamOf(allianceId)) & ~1);
        if (!paid_.contains(key)) {
            // No command waits for an answer here, so a refusal is shown as a hint, in the words
            // for its code.
            if (const Value no = host_.player().spend({.items = {{kFieldTicket, 1}}}))
                return host_.hint(host_.text(no.dictionary().text("errorCode")));
            paid_.insert(key);
        }
        // From here on the player only watches, so endBattle() must not show him a result.
        isFighting_ = false;
        const int team = std::max(0, teamOf(allianceId)) & ~1;
        beginWatching(team, team + 1, fieldBegins(team) + kFieldBattle);
        // Nobody receives the address as a reply on this way, so the method sets off with it
        // itself.
        DragonWorldCupManager::enterDragonBattleWorld(addressOf("dragon-field"));
    }

    /// Two of its fighters; the player's own city stands among them anyway.
    DragonField::Side sideOf(int team) const {
        const Array members = data.array("members");
        const auto lord = [&](std::size_t place) {
            // Each team takes two successive members, and the remainder wraps round when there are
            // fewer: of 15 members team 10 gets those at 20 % 15 = 5 and 6. The array must not be
            // empty.
            return "(" + alliance(team).text("abbr") + ")" + members[place % members.size()].dictionary().text("name");
        };
        return {lord(static_cast<std::size_t>(2 * team)), lord(static_cast<std::size_t>(2 * team + 1))};
    }

    /// Who fights, for whoever came to see it.
    void beginWatching(int team, int other, double until) {
        // Set before the test for an opponent, so that the watcher is led home in time even if
        // nobody fights.
        watchedUntil_ = until;
        if (other < 0) return;
        field_.begin(sideOf(team), sideOf(other), false);
        const auto name = [this](int each) {
            return "(" + alliance(each).text("abbr") + ")" + alliance(each).text("name");
        };
        // The stronger side wins and the first one on equal strength. The name is settled now,
        // because the hint about it comes only after the battle.
        const bool isFirst = alliance(team).integer("strength") >= alliance(other).integer("strength");
        watchedWinner_ = name(isFirst ? team : other);
        tellThere("worldcup_watching", {name(team), name(other)});
    }

    /// The restart takes every hint away.
    void tellThere(const char* text, const Values& names) const {
        constexpr float kUntilThere = 2;
        // The words are looked up now and carried by the callback, which refers to the host and
        // not to this object. It hangs on the parent of the scene layer and fires after two
        // seconds.
        host_.sceneLayer()->getParent()->scheduleOnce(
            [&host = host_, words = host_.texts().get(text, names)] { host.hint(words); }, kUntilThere);
    }

    Value reports(const Dictionary&) {
        Array list;
        for (const Value& value : data.array("reports")) list.add(value.dictionary().copy());
        return Dictionary{{"list", list}};
    }

    /// As the mailbox keeps it.
    Value report(const Dictionary& params) {
        constexpr int kLetter = 0;
        // The first row with the id is turned into a letter: the title depends on whether "win" is
        // "1", and the losses follow the text after an empty line.
        for (const Value& value : data.array("reports")) {
            const Dictionary row = value.dictionary();
            if (row.integer("id") != params.integer("id")) continue;
            return Dictionary{
                {"uid", "field_report_" + row.text("id")},
                {"type", kLetter},
                {"createTime", row["createTime"]},
                {"title", host_.texts().get(row.text("win") == "1" ? "worldcup_report_won" : "worldcup_report_lost",
                                            Values{row["atkAbbr"]})},
                {"contents",
                 row.text("contents") + "\n\n" +
                     host_.texts().get("worldcup_report_figures",
                                       Values{CC_CMDITOA(row.number("sumKill")), CC_CMDITOA(row.number("sumDead"))})}};
        }
        return refusal("worldcup_no_report");
    }

    Value leave(const Dictionary&) {
        watchedUntil_ = 0;
        // Only somebody who fought has to wait; a watcher who leaves can enter at once.
        if (std::exchange(isFighting_, false)) mayEnter_ = now() + kEnterAgain;
        // The zone that the player came from is remembered in the store; an empty entry leads to
        // the default zone.
        const std::string home = KeyValueStore::text("original_account_zone");
        return addressOf(home.empty() ? "hearthvale" : home);
    }

    Dictionary addressOf(const std::string& zone) const {
        return {{"serverInfo", Dictionary{{"ip", zone + ".local"}, {"port", "8088"}, {"zone", zone}}},
                {"uid", player()["uid"]}};
    }

    /// Whoever only watched, too, and is led home.
    void bringWatcherHome() {
        // 0 has to be tested apart from the time, since any clock is past it.
        if (watchedUntil_ == 0 || now() < watchedUntil_) return;
        // Cleared before anything else, so the next tick doesn't lead him home again. If he has
        // already left the battlefield, it ends here without a hint.
        watchedUntil_ = 0;
        if (!DragonWorldCupManager::isDragonGlobalServer()) return;
        // Arranged before leaving, as the words have to appear after the change of scene.
        tellThere("worldcup_watched", {watchedWinner_});
        DragonWorldCupManager::leaveBattle();
    }

    /// Whoever fought to the end hears how it went.
    void endBattle() {
        bringWatcherHome();
        // While the player isn't on the battlefield's server isFighting_ is kept, so the result
        // waits until he is.
        if (!isFighting_ || !DragonWorldCupManager::isDragonGlobalServer() || now() < round().battleEnds) return;
        isFighting_ = false;
        constexpr int kOthers = 24310;
        const int other = ownOpponent(), score = field_.score();
        // Uses the rule by which beginWatching() names a winner: equal strength goes to the
        // player's alliance, and so does a battle without an opponent.
        const bool isWon = other < 0 || alliance(kOwnTeam).integer("strength") >= alliance(other).integer("strength");
        // The team's score is a fixed share of the others plus the player's: a score of 500 gives
        // 24810.
        host_.fireEvent("openNewDragonVictoryView", Dictionary{{"isWin", flag(isWon)},
                                                               {"score", std::to_string(score)},
                                                               {"teamScore", std::to_string(kOthers + score)}});
    }

    /// What the cup's page shows for a round of the knockout and for the final, once its battles are over.
    void payRound() {
        const DragonSeason::Round at = round();
        // Pays on the one tick that passes the end of the battle: with the end at 1000, the last
        // look at 999.5 and now 1000.5. The time is stored before any return, so later ticks find
        // it past the end. A first tick, with watched_ at 0, lies before the round and pays
        // nothing.
        const double before = std::exchange(watched_, now());
        if (!applied_ || before < at.begins || before >= at.battleEnds || now() < at.battleEnds) return;
        draw();
        if (at.stage == DRAGON_WORLDCUP_GROUP_STAGE || season_.opponent(kOwnTeam, knockoutRound()) < 0) return;
        const bool isWon = season_.result(kOwnTeam, knockoutRound(), now()) > 0;
        const bool isFinal = at.index == DragonSeason::kFinal;
        // In the final row 1 is for the winner and row 2 for the loser; in the other rounds the
        // row is the number of the knockout round.
        const int row = isFinal ? (isWon ? 1 : 2) : knockoutRound();
        const Array shown =
            isFinal ? data.array("finalReward") : host_.server().canned("worldcup.turnsReward").array("award");
        // Losing an earlier round brings nothing, while both finalists are paid.
        if (!isFinal && !isWon) return;
        for (const Value& value : shown) {
            if (value.dictionary().integer("round") != row) continue;
            const Value place = row;
            giveByLetter(host_, host_.texts().get(isFinal ? "host_cup_final" : "host_cup_prize", {&place, 1}),
                         value.dictionary().array("reward"));
        }
    }

    // Has to stand before field_, which is initialised with it: members are built in the order of
    // their declaration.
    LocalHost& host_;
    // Holds the calendar, the pairings and the results; this class keeps only what the player and
    // his alliance did.
    DragonSeason season_;
    DragonField field_{host_};
    /// When the clock was last looked at.
    double watched_ = 0;
    // 0 until open() has started the timer.
    int timer_ = 0;

    bool applied_ = false;
    /// Of the round whose index this is.
    int round_ = -1;
    // Whether room_ counts in this round; without it the number may be an old one.
    bool hasRoom_ = false;
    int room_ = 0;
    // Indexes of the two-hour slots chosen for the knockout, without duplicates.
    std::array<int, 3> times_{WorldCupTimes::kNotChosen, WorldCupTimes::kNotChosen, WorldCupTimes::kNotChosen};
    // Id of the alliance supported in this round, empty while there is none.
    std::string supported_;

    // By player id, and stronger than the "fight" of the sample members. It stays when a season
    // ends.
    std::map<std::string, int> roster_;
    // The player's own votes of this season by alliance id.
    std::map<std::string, int> votes_;
    /// Battles that the player may watch.
    std::set<std::string> paid_;
    // Winner first. Empty until a season has ended while the host was running.
    std::vector<Dictionary> finalists_;
    bool shared_ = false;
    /// The player is on the battlefield for his alliance.
    bool isFighting_ = false;
    /// When the battle ends that he watches; 0 while he watches none.
    double watchedUntil_ = 0;
    std::string watchedWinner_;
    // World time from which the player may fight again.
    double mayEnter_ = 0;
};

}  // namespace

// Sample data is required, as the bracket is read from its alliances. The commands that open()
// registers hold a bare pointer, so the object has to live as long as they can be called.
static void addDragonTournament(LocalHost& host) {
    if (!host.hasSampleData()) return;
    const auto tournament = std::make_shared<DragonTournament>(host);
    host.add(tournament);
    tournament->open();
}

// Built when the program starts and the only user of the function above, which has no other caller
// in this file.
static const LocalPart part(addDragonTournament);
