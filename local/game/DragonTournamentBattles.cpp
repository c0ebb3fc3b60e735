// The battles of the cup and of its field: who may enter or watch, how they end, and what they pay.
#include "local/game/DragonTournament.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Format.h"
#include "local/Events.h"
#include "local/GameServer.h"
#include "local/Pages.h"
#include "local/Tables.h"
#include "local/game/Mails.h"

namespace {

// Answers the client about the battles of the cup and of the field, lets the player fight or
// watch, and pays him when a round is over. The pairings come from season_, which draw() feeds
// with strengths. Then enter() or watchField() charges one ticket for each key in paid_ and sets
// isFighting_ or watchedUntil_. Later endBattle(), bringWatcherHome() and payRound() compare these
// fields and watched_ with the clock, while leave() clears them. Who wins follows from the
// alliances' strengths, not from the score on the field.
constexpr double kEnterAgain = 60;
constexpr const char* kFieldTicket = "211428";

}  // namespace

// Two teams name each other as opponents, so a pair is taken from its lower team alone and appears
// once. A negative opponent, which means none, fails the same test.
std::vector<std::pair<int, int>> DragonTournament::pairs() const {
    std::vector<std::pair<int, int>> result;
    for (int team = 0; team < kTeams; ++team) {
        if (const int other = opponentOf(team); other > team) result.emplace_back(team, other);
    }
    return result;
}

Value DragonTournament::battles(const Dictionary& params) {
    draw();
    const DragonSeason::Round at = round();
    const double lasts = at.battleEnds - at.battleBegins;
    const std::string wanted = searchKey(params.text("keyword"));
    Array list;
    // Before the draw nobody knows who meets whom.
    if (now() < at.matched) return Dictionary{{"list", list}};
    for (const auto& [team, other] : pairs()) {
        const Dictionary sides[] = {withFigures(alliance(team)), withFigures(alliance(other))};
        const bool isWanted = std::ranges::any_of(sides, [&](const Dictionary& side) {
            return lowered("(" + side.text("abbr") + ")" + side.text("name")).find(wanted) != std::string::npos;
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

Value DragonTournament::fieldBattles(const Dictionary&) {
    draw();
    const auto side = [&](int team) {
        Dictionary record = withFigures(alliance(team));
        record.set("rankNum", record["rank"]);
        record.set("wins2", record["rate"]);
        record.set("kingName", record["kingdomName"]);
        return record;
    };
    std::vector<std::pair<double, int>> battles;
    for (int team = 0; team < kTeams; team += 2) battles.emplace_back(fieldBegins(team), team);
    std::ranges::sort(battles);
    Array list;
    for (const auto& [begins, team] : battles) {
        // The starts are in seconds and become milliseconds here, unlike the times that battles()
        // sends.
        list.add(Dictionary{{"team", side(team)},
                            {"enemy", side(team + 1)},
                            {"fightBeginTime", begins * 1000},
                            {"fightEndTime", (begins + kFieldBattle) * 1000},
                            {"ticketPayed", flag(paid_.contains(fieldKey(team)))}});
    }
    return Dictionary{{"top100", list}};
}

// Finds the first start whose battle ends after now. The battles repeat in a cycle, with 240
// seconds between one even team and the next: team 0 starts at 0, team 2 at 240, team 4 at 480. At
// 240 + kFieldBattle the battle of team 2 is just over: the floor gives 0 and the result is 240 +
// kCycle.
double DragonTournament::fieldBegins(int team) const {
    constexpr double kApart = 240, kCycle = kApart * kTeams / 2;
    const double first = kApart * team / 2;
    // The one that runs, or the next one.
    return (std::floor((now() - kFieldBattle - first) / kCycle) + 1) * kCycle + first;
}

// The start is part of the key, so a ticket serves for one battle: when that ends, fieldBegins()
// moves a cycle on and the key changes.
std::string DragonTournament::fieldKey(int team) const {
    return player().text("uid") + ":field" + std::to_string(team) + ":" +
           std::to_string(static_cast<std::int64_t>(fieldBegins(team)));
}

Value DragonTournament::enter(const Dictionary& params) {
    draw();
    const bool watches = params.boolean("isOb");
    if (!watches) {
        if (ownOpponent() < 0 || fightOf(player().text("uid")) < 0) return refusal("5200224");
        if (now() < round().battleBegins || now() >= round().battleEnds) return refusal("worldcup_no_battle");
        if (now() < mayEnter_)
            return Dictionary{{"errorCode", "140173"}, {"enterCdTime", std::ceil(mayEnter_ - now())}};
    } else if (isFighting_ && now() < round().battleEnds) {
        // Nobody leaves his own battle without knowing it.
        return refusal("worldcup_fighting");
    } else if (const int team = teamOf(params.text("allianceId")); team >= 0) {
        if (now() >= battleBegins(team, opponentOf(team)) + round().battleEnds - round().battleBegins)
            return refusal("140367");
        const bool inGroups = round().stage == DRAGON_WORLDCUP_GROUP_STAGE;
        const std::string key = battleKey(team, opponentOf(team));
        const char* ticket =
            inGroups ? DragonWorldCupManager::getNormalObItemId() : DragonWorldCupManager::getPlayOffObItemId();
        // The key is stored after the payment has gone through, so a refusal marks nothing as
        // paid, and coming back to the same battle costs nothing.
        if (!paid_.contains(key)) {
            if (const Value no = host_.player().spend({.items = {{ticket, 1}}})) return no;
            paid_.insert(key);
        }
    }
    // The refusals above return before these fields change, so a fight or a watch that goes on is
    // not disturbed. watchedUntil_ is cleared first because beginWatching() sets it anew.
    isFighting_ = !watches;
    watchedUntil_ = 0;
    if (!watches) field_.begin(sideOf(kOwnTeam), sideOf(ownOpponent()), true);
    if (const int team = teamOf(params.text("allianceId")); watches && team >= 0)
        beginWatching(team, opponentOf(team),
                      battleBegins(team, opponentOf(team)) + round().battleEnds - round().battleBegins);
    return addressOf("dragon-field");
}

void DragonTournament::watchField(const std::string& allianceId) {
    draw();
    if (isFighting_ && now() < round().battleEnds) return host_.hint(host_.text("worldcup_fighting"));
    // Clearing the lowest bit gives the even team that stands for a field pair: 5 becomes 4, whose
    // enemy is 5. An unknown alliance counts as team 0.
    const std::string key = fieldKey(std::max(0, teamOf(allianceId)) & ~1);
    if (!paid_.contains(key)) {
        if (host_.tellRefusal(host_.player().spend({.items = {{kFieldTicket, 1}}}))) return;
        paid_.insert(key);
    }
    isFighting_ = false;
    const int team = std::max(0, teamOf(allianceId)) & ~1;
    beginWatching(team, team + 1, fieldBegins(team) + kFieldBattle);
    DragonWorldCupManager::enterDragonBattleWorld(addressOf("dragon-field"));
}

// Each team takes two names from the member list, at places 2 * team and 2 * team + 1. The places
// wrap, so with ten members team 5 gets 0 and 1. The list must not be empty, as its size is the
// divisor.
DragonField::Side DragonTournament::sideOf(int team) const {
    const Array members = data.array("members");
    const auto lord = [&](std::size_t place) {
        return "(" + alliance(team).text("abbr") + ")" + members[place % members.size()].dictionary().text("name");
    };
    return {lord(static_cast<std::size_t>(2 * team)), lord(static_cast<std::size_t>(2 * team + 1))};
}

void DragonTournament::beginWatching(int team, int other, double until) {
    watchedUntil_ = until;
    if (other < 0) return;
    field_.begin(sideOf(team), sideOf(other), false);
    const auto name = [this](int each) {
        return "(" + alliance(each).text("abbr") + ")" + alliance(each).text("name");
    };
    // The winner is settled by strength before the watching starts, and equal strengths favour the
    // first team. bringWatcherHome() tells the name at the end.
    const bool isFirst = alliance(team).integer("strength") >= alliance(other).integer("strength");
    watchedWinner_ = name(isFirst ? team : other);
    tellThere("worldcup_watching", {name(team), name(other)});
}

void DragonTournament::tellThere(const char* text, const Values& names) const {
    constexpr float kUntilThere = 2;
    // The text is put together now and carried by value, so the names need not outlive the call.
    // The host is held by reference and has to live until the timer fires.
    host_.timers().scheduleOnce([&host = host_, words = host_.texts().get(text, names)] { host.hint(words); },
                                kUntilThere);
}

Value DragonTournament::reports(const Dictionary&) {
    Array list;
    for (const Dictionary& value : data.array("reports").records()) list.add(value.copy());
    return Dictionary{{"list", list}};
}

Value DragonTournament::report(const Dictionary& params) {
    constexpr int kLetter = 0;
    for (const Dictionary& row : data.array("reports").records()) {
        if (row.integer("id") != params.integer("id")) continue;
        return Dictionary{{"uid", "field_report_" + row.text("id")},
                          {"type", kLetter},
                          {"createTime", row["createTime"]},
                          {"title", host_.text(row.text("win") == "1" ? "worldcup_report_won" : "worldcup_report_lost",
                                               row["atkAbbr"])},
                          {"contents", row.text("contents") + "\n\n" +
                                           host_.text("worldcup_report_figures", CC_CMDITOA(row.number("sumKill")),
                                                      CC_CMDITOA(row.number("sumDead")))}};
    }
    return refusal("worldcup_no_report");
}

Value DragonTournament::leave(const Dictionary&) {
    watchedUntil_ = 0;
    // Leaving one's own battle starts a wait of 60 seconds, which enter() checks. A watcher, or a
    // fighter whose battle endBattle() has closed, has isFighting_ false and gets no wait.
    if (std::exchange(isFighting_, false)) mayEnter_ = now() + kEnterAgain;
    const Dictionary accounts = host_.object("GameController")->data.dictionary("accounts");
    const std::string home = accounts.dictionary(player().text("uid")).text("zone");
    return addressOf(home.empty() ? "hearthvale" : home);
}

Dictionary DragonTournament::addressOf(const std::string& zone) const {
    return {{"serverInfo", Dictionary{{"ip", zone + ".local"}, {"port", "8088"}, {"zone", zone}}},
            {"uid", player()["uid"]}};
}

void DragonTournament::bringWatcherHome() {
    if (watchedUntil_ == 0 || now() < watchedUntil_) return;
    // Cleared before the test for the server, so a watch ends once, and a player who is elsewhere
    // by then hears nothing.
    watchedUntil_ = 0;
    if (!DragonWorldCupManager::isDragonGlobalServer()) return;
    tellThere("worldcup_watched", {watchedWinner_});
    DragonWorldCupManager::leaveBattle();
}

void DragonTournament::endBattle() {
    bringWatcherHome();
    if (!isFighting_ || !DragonWorldCupManager::isDragonGlobalServer() || now() < round().battleEnds) return;
    // Cleared at once, so the next call returns above and the victory view opens once for a
    // battle.
    isFighting_ = false;
    // The team's score is the player's plus this fixed share: 690 of his own shows 25000.
    constexpr int kOthers = 24310;
    const int other = ownOpponent(), score = field_.score();
    // Having no opponent counts as a win, and so does equal strength.
    const bool isWon = other < 0 || alliance(kOwnTeam).integer("strength") >= alliance(other).integer("strength");
    host_.fireEvent("openNewDragonVictoryView", Dictionary{{"isWin", flag(isWon)},
                                                           {"score", std::to_string(score)},
                                                           {"teamScore", std::to_string(kOthers + score)}});
}

void DragonTournament::payGroups(const DragonSeason::Round& last) {
    // The whole group stage is reckoned at its last round; the earlier ones pay nothing.
    if (last.number < DragonSeason::kGroupRounds) return;
    const auto strengthOf = [this](int team) { return alliance(team).integer("strength"); };
    // Wins count 1 and losses -1, so two wins and one loss give 1 and lead to the "win" bands,
    // while 0 falls to "lose". The own team xor the round's number is the opponent, just as in
    // opponentOf().
    int won = 0;
    for (int number = 1; number <= DragonSeason::kGroupRounds; ++number)
        won += strengthOf(kOwnTeam) >= strengthOf(kOwnTeam ^ number) ? 1 : -1;
    const int place = withFigures(ownAlliance()).integer("rank");
    for (const Dictionary& band :
         host_.server().canned("worldcup.scoreReward").array(won > 0 ? "win" : "lose").records()) {
        // A negative max leaves the band open: min 11 with max -1 holds place 11 and whatever
        // comes after it.
        const int most = band.integer("max");
        if (place >= band.integer("min") && (most < 0 || place <= most))
            return payPlace(host_, "host_cup_groups", place, band.array("reward"));
    }
}

void DragonTournament::payRound() {
    const DragonSeason::Round at = round();
    // watched_ moves on at each call, and pay is due when the end of the battles lies between the
    // last look and this one. With begins 100 and battleEnds 200, looks at 190 and 205 pay; the
    // next look finds before = 205 and returns.
    const double before = std::exchange(watched_, now());
    if (!applied_ || before < at.begins || before >= at.battleEnds || now() < at.battleEnds) return;
    draw();
    if (at.stage == DRAGON_WORLDCUP_GROUP_STAGE) return payGroups(at);
    if (season_.opponent(kOwnTeam, knockoutRound()) < 0) return;
    const bool isWon = season_.result(kOwnTeam, knockoutRound(), now()) > 0;
    const bool isFinal = at.index == DragonSeason::kFinal;
    // In the final the row tells the outcome, 1 for the winner and 2 for the loser. Before it, the
    // row is the number of the knockout round.
    const int row = isFinal ? (isWon ? 1 : 2) : knockoutRound();
    const Array shown =
        isFinal ? data.array("finalReward") : host_.server().canned("worldcup.turnsReward").array("award");
    // The loser is paid in the final alone.
    if (!isFinal && !isWon) return;
    for (const Dictionary& value : shown.records()) {
        if (value.integer("round") != row) continue;
        giveByLetter(host_, host_.text(isFinal ? "host_cup_final" : "host_cup_prize", row), value.array("reward"));
    }
}
