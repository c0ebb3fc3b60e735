// The alliances of the cup: where they stand, whom they meet, and when.
#include "local/game/DragonTournament.h"

#include <algorithm>
#include <cmath>

// Turns the alliances' data and the season's draw into the records, pairings and times that the
// cup's pages and battles use. A team is an index; alliance() gives a fresh record for it, the
// player's own at kOwnTeam once he has applied, and teamRecord() and withFigures() add fields to
// such a record. draw() hands the strengths to season_, from which opponents, results and winners
// are then read. opponentOf() and battleBegins() choose between the group stage and the knockout.
Dictionary DragonTournament::alliance(int team) const {
    const Array others = data.array("alliances");
    if (team == kOwnTeam && applied_) return ownAlliance();
    // Whoever stands after the last team takes a free place.
    const int index = team == kOwnTeam ? kTeams : team;
    // The index can be kTeams itself, so the list needs one entry more than there are teams.
    return others[index].dictionary().copy();
}

Dictionary DragonTournament::ownAlliance() const {
    const Dictionary own = player().dictionary("allianceInfo");
    return {{"allianceId", ownId()},
            {"name", own["name"]},
            {"abbr", own["shortName"]},
            {"icon", own["icon"]},
            {"leader", player()["name"]},
            {"country", data["country"]},
            {"kingdomName", data["kingdomName"]},
            {"zone", data["zone"]},
            {"strength", data["strength"]}};
}

// Searches through alliance(), so the player's alliance is found at kOwnTeam once he has applied.
// An unknown id gives -1, which callers have to test before they use the index.
int DragonTournament::teamOf(const std::string& allianceId) const {
    for (int team = 0; team < kTeams; ++team) {
        if (alliance(team).text("allianceId") == allianceId) return team;
    }
    return -1;
}

void DragonTournament::draw() {
    std::vector<int> strengths;
    for (int team = 0; team < kTeams; ++team) strengths.push_back(alliance(team).integer("strength"));
    season_.draw(std::move(strengths));
}

// The lower team stands for the pair, so both sides yield one key: teams 5 and 4 in the round with
// index 2 end in ":2:4".
std::string DragonTournament::battleKey(int team, int other) const {
    return player().text("uid") + ":" + std::to_string(round().index) + ":" + std::to_string(std::min(team, other));
}

Dictionary DragonTournament::teamRecord(int team) const {
    Dictionary record = alliance(team);
    const std::string id = record.text("allianceId");
    // Groups count from 1: with four teams in a group, team 5 gets 5 / 4 + 1 = 2.
    record.set("groupIndex", team / DragonSeason::kGroupTeams + 1);
    for (int each = 1; each <= DragonSeason::kKnockoutRounds; ++each)
        record.set("march" + std::to_string(each), season_.result(team, each, now()));
    record.set("thumbUps", record.integer("strength") * 37 + valueIn(votes_, id));
    record.set("thumbUpState", flag(supported_ == id));
    const DragonSeason::Round at = round();
    const int other = season_.opponent(team, knockoutRound());
    // Without its time nobody could support it.
    record.set("battleStartTime", other >= 0 ? at.battleBegins : 0);
    record.set("battleEndTime", other >= 0 ? at.battleEnds : 0);
    // The opponent is tested first, so no key is made with a negative team.
    record.set("ticketPayed", other >= 0 && paid_.contains(battleKey(team, other)) ? "true" : "0");
    return record;
}

Array DragonTournament::groups() const {
    Array result;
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

Dictionary DragonTournament::final() const {
    const auto side = [&](int from) {
        Dictionary team = teamRecord(season_.winner(from, kTeams / 2));
        team.set("allianceName", team["name"]);
        return team;
    };
    const Dictionary blue = side(0), red = side(kTeams / 2);
    const DragonSeason::Round at = round();
    return {{"blue", blue},
            {"red", red},
            {"startTime", at.battleBegins},
            {"endTime", at.battleEnds},
            {"ticketPayed", blue["ticketPayed"]},
            {"reward", data.array("finalReward")[0].dictionary()["reward"]}};
}

// In the groups the round's number is xored into the team: number 1 pairs 0 with 1 and 2 with 3,
// number 2 pairs 0 with 2 and 1 with 3. Doing it twice gives the team back, so the pairing holds
// from both sides. In the knockout a negative result means no opponent.
int DragonTournament::opponentOf(int team) const {
    const DragonSeason::Round at = round();
    return at.stage == DRAGON_WORLDCUP_GROUP_STAGE ? team ^ at.number : season_.opponent(team, knockoutRound());
}

double DragonTournament::battleBegins(int team, int other) const {
    const DragonSeason::Round at = round();
    const bool isOwn = applied_ && (team == kOwnTeam || other == kOwnTeam);
    if (isOwn || at.stage != DRAGON_WORLDCUP_GROUP_STAGE) return at.battleBegins;
    // The lower team picks the room, so both sides get the same start.
    return season_.roomBegins(at, std::min(team, other) % DragonSeason::kRooms);
}

// Sets the figures on the record it is given, so callers pass a fresh one. The rank is 1 plus the
// number of stronger alliances in the same zone: strengths 90, 80, 80 and 70 rank 1, 2, 2 and 4. A
// record does not count itself, as equal strength is not greater.
Dictionary DragonTournament::withFigures(Dictionary record) const {
    constexpr int kPoints = 21;
    const int strength = record.integer("strength");
    int place = 1;
    const auto meet = [&](const Dictionary& other) {
        if (other.text("zone") == record.text("zone") && other.integer("strength") > strength) ++place;
    };
    for (const Dictionary& value : data.array("alliances").records()) meet(value);
    if (applied_) meet(ownAlliance());
    record.set("rank", place);
    record.set("rate", std::min(100, strength));
    record.set("score", strength * kPoints);
    return record;
}
