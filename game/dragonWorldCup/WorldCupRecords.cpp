/*
 * Turns the server's dictionaries into typed records. The constructors read their keys with a
 * fallback where a missing value needs a meaning of its own, and records of alliances leave the
 * common keys to WorldCupAlliance. listOf builds the nested lists, and worldCupFlag keeps "not
 * told" apart from no. WorldCupInfo does more than read: it first corrects the stage, then derives
 * flags from it, then takes in the groups and the final.
 */
#include "game/dragonWorldCup/WorldCupRecords.h"

#include <algorithm>

#include "CommonLib/Format.h"

namespace {

// T needs a constructor from a Dictionary; emplace_back may call it even though it is explicit.
// The server's order is kept, on which the bracket in teamArr relies.
template <class T>
std::vector<T> listOf(const Array& records) {
    std::vector<T> result;
    result.reserve(records.size());
    for (const Dictionary& record : records.records()) result.emplace_back(record);
    return result;
}

}  // namespace

std::optional<bool> worldCupFlag(const Value& value) {
    // Only a missing value gives nothing. Of the texts, "0" and "false" mean no and others such as
    // "1" or "true" mean yes.
    if (!value) return std::nullopt;
    const std::string text = value.text();
    return text != "0" && text != "false";
}

bool isWorldCupTicketPaid(const Value& ticketPayed) { return worldCupFlag(ticketPayed).value_or(false); }

WorldCupAlliance::WorldCupAlliance(const Dictionary& record)
    : allianceId(record.text("allianceId")),
      // The finalists' names come under another key.
      name(record.text("allianceName", record.text("name"))),
      abbr(record.text("abbr")),
      icon(record.text("icon")),
      country(record.text("country")),
      kingdomName(record.text("kingdomName")),
      kingdom(record.integer("kingdom")),
      zone(record.text("zone")) {}

// played asks the record and not march, because a missing key must count as a round behind the
// team. With march1 = 1, march2 = -1 and march3 = 0 it is 2; without the key march3 it is 3.
WorldCupTeam::WorldCupTeam(const Dictionary& record)
    : WorldCupAlliance(record),
      groupIndex(record.integer("groupIndex")),
      march{record.integer("march1"), record.integer("march2"), record.integer("march3")},
      played(std::ranges::count_if(std::array{"march1", "march2", "march3"},
                                   [&](const char* key) { return !record.has(key) || record.integer(key) != 0; })),
      thumbUps(record.integer64("thumbUps")),
      thumbUpState(worldCupFlag(record["thumbUpState"])),
      battleStartTime(record.number("battleStartTime")),
      battleEndTime(record.number("battleEndTime")),
      ticketPayed(record.text("ticketPayed")) {}

// missZone is computed from zone, so zone must stay declared before it. A reply without a zone
// gives "-1" and thus missZone. Only the text "0" takes canEnterBattle away.
WorldCupInfo::WorldCupInfo(const Dictionary& reply)
    : isKnown(true),
      mainStage(reply.integer("mainState", -1)),
      subStage(reply.integer("subState", -1)),
      applyState(worldCupFlag(reply["applyState"])),
      zone(reply.text("zone", "-1")),
      missZone(zone == "-1"),
      canApply(worldCupFlag(reply["canApply"])),
      applyPower(reply.number("applyPower", kUnreachedPower)),
      chooseTimeState(worldCupFlag(reply["chooseTimeState"])),
      applyStartTime(reply.number("applyStartTime")),
      applyEndTime(reply.number("applyEndTime")),
      matchStartTime(reply.number("matchStartTime")),
      managerTime(reply.integer("managerTime")),
      battleManagerEndTime(reply.number("battleManagerEndTime", -1)),
      canEnterBattle(reply.text("canEnterBattle") != "0"),
      battleBeginTime(reply.number("battleBeginTime")),
      battleEndTime(reply.number("battleEndTime")),
      turnEndTime(reply.number("turnEndTime")),
      leftRounds(reply.integer("leftRounds")),
      extra_knock_out(worldCupFlag(reply["extra_knock_out"])),
      miss(worldCupFlag(reply["miss"])) {
    // Whoever has signed up waits for the groups already.
    if (mainStage == DRAGON_WORLDCUP_SIGNUP_STAGE && applyState == true) {
        mainStage = DRAGON_WORLDCUP_GROUP_STAGE;
        subStage = DRAGON_WORLDCUP_READY_SUBSTAGE;
    }
    // Both flags depend on the stage as corrected above and must stay after it. With mainState 1
    // and applyState "1", the stage becomes group and ready, and both flags are false. An
    // applyState that the server didn't tell doesn't equal false, so it doesn't set showNoJoinTag.
    showNoJoinTag = mainStage == DRAGON_WORLDCUP_GROUP_STAGE && applyState == false;
    seasonOver = mainStage == DRAGON_WORLDCUP_UNOPEN_STAGE || mainStage == DRAGON_WORLDCUP_SLEEP_STAGE ||
                 subStage == DRAGON_WORLDCUP_REWARD_SUBSTAGE;
    for (const Dictionary& group : reply.array("groups").records()) {
        groups.push_back({group.integer("groupIndex"), listOf<WorldCupTeam>(group.array("teamArr"))});
    }
    // playoff stays unset when the server sends none or an empty one, so its presence tells that
    // there is a final.
    if (const Dictionary final = reply.dictionary("playoff"); !final.empty()) {
        playoff = {WorldCupTeam(final.dictionary("blue")),
                   WorldCupTeam(final.dictionary("red")),
                   final.number("startTime"),
                   final.number("endTime"),
                   worldCupFlag(final["ticketPayed"]).value_or(true),
                   readRewards(final.array("reward"))};
    }
}

bool WorldCupInfo::hasSupported() const {
    // A thumbUpState that wasn't told doesn't equal true and counts as no support.
    return std::ranges::any_of(groups, [](const WorldCupGroup& group) {
        return std::ranges::any_of(group.teamArr, [](const WorldCupTeam& team) { return team.thumbUpState == true; });
    });
}

const WorldCupTeam* WorldCupInfo::team(const std::string& allianceId) const {
    // Players without an alliance have an empty id, which would otherwise match a team whose
    // record came without one.
    if (allianceId.empty()) return nullptr;
    for (const WorldCupGroup& group : groups) {
        const auto found = std::ranges::find(group.teamArr, allianceId, &WorldCupTeam::allianceId);
        // Points into groups, so it is valid only as long as this WorldCupInfo lives and its
        // groups aren't changed.
        if (found != group.teamArr.end()) return &*found;
    }
    return nullptr;
}

// isSelected and isFirst are computed from fight, which must stay declared before them. A missing
// fight is -1 and sets neither; 0, in reserve, sets only isSelected; 1 and 2 set both.
WorldCupMember::WorldCupMember(const Dictionary& record)
    : uid(record.text("uid")),
      name(record.text("name")),
      pic(record.text("pic")),
      picVer(record.integer("picVer")),
      power(tonumber(record["power"])),
      rank(record.integer("rank")),
      fight(record.integer("fight", kNotChosen)),
      isSelected(fight != kNotChosen),
      isFirst(fight == kStarting || fight == kInBattle) {}

// The fallbacks 15 and 10 repeat the defaults in the header. Change them together, or a default
// roster and a reply without limits will differ.
WorldCupRoster::WorldCupRoster(const Dictionary& reply)
    : maxSelectNum(reply.integer("maxSelectNum", 15)),
      maxFirstOnNum(reply.integer("maxFirstOnNum", 10)),
      members(listOf<WorldCupMember>(reply.array("list"))) {}

// The index is held between -1 and 1000, so 5000 becomes 1000 and -7 becomes -1. Code that uses it
// as a position must still expect -1. Any state other than "0" counts as not free.
WorldCupRoom::WorldCupRoom(const Dictionary& record)
    : index(std::clamp(record.integer("index"), -1, 1000)),
      isFree(record.text("state") == "0"),
      beginTime(record.number("beginTime")),
      endTime(record.number("endTime")),
      num(record.integer64("num")) {}

WorldCupMatch::WorldCupMatch(const Dictionary& reply)
    : WorldCupAlliance(reply),
      battleBeginTime(reply.number("battleBeginTime")),
      rank(reply.integer("rank")),
      points(reply.number("points")),
      leader(reply.text("leaderName")),
      winRate(reply.number("kingdomWinPercentage")) {}

WorldCupRankRow::WorldCupRankRow(const Dictionary& record)
    : WorldCupAlliance(record),
      rank(record.integer("rank", 1)),
      winRate(record.text("winRate")),
      pointsd(record.number("pointsd")) {}

WorldCupRank::WorldCupRank(const Dictionary& reply) : selfRank(reply.integer("selfRank")) {
    // Each key of the dictionary becomes a zone's id and its array the rows. Nothing is sorted
    // here.
    for (const auto& [id, rows] : reply.dictionary("rank")) rank.push_back({id, listOf<WorldCupRankRow>(rows.array())});
}

WorldCupEnemy::WorldCupEnemy(const Dictionary& record)
    : WorldCupAlliance(record), round(record.integer("round")), result(record.integer("result")) {}

WorldCupChampionDetail::WorldCupChampionDetail(const Dictionary& reply)
    : WorldCupAlliance(reply), isKnown(true), enemy(listOf<WorldCupEnemy>(reply.array("enemy"))) {
    // Rounds 3, 1, 2 become 1, 2, 3. Being stable, the sort leaves enemies of the same round in
    // the order in which they came.
    std::ranges::stable_sort(enemy, {}, &WorldCupEnemy::round);
}

// A missing time must become kNotChosen and not 0, because 0 is a real slot, from 0:00 to 2:00.
WorldCupTimes::WorldCupTimes(const Dictionary& record)
    : WorldCupAlliance(record),
      times{record.integer("time1", kNotChosen), record.integer("time2", kNotChosen),
            record.integer("time3", kNotChosen)} {
    // Gives the screens something to show when only the short name was sent.
    if (name.empty()) name = abbr;
}

// isKnown needs just one of the two keys, and each side is set only if its dictionary holds
// something. A known match can therefore lack a side, so test self and other before use.
WorldCupKpMatch::WorldCupKpMatch(const Dictionary& reply) : isKnown(reply["self"] || reply["other"]) {
    if (const Dictionary side = reply.dictionary("self"); !side.empty()) self.emplace(side);
    if (const Dictionary side = reply.dictionary("other"); !side.empty()) other.emplace(side);
}

// A bound stays unset when its key is missing, which keeps "not told" apart from 0 and, for max,
// from the -1 of an open band.
WorldCupRewardBand::WorldCupRewardBand(const Dictionary& record) : reward(readRewards(record.array("reward"))) {
    if (record["min"]) min = record.integer("min");
    if (record["max"]) max = record.integer("max");
}

// An empty reply leaves isKnown false and both lists empty, just like a default-constructed
// reward.
WorldCupGroupReward::WorldCupGroupReward(const Dictionary& reply)
    : isKnown(!reply.empty()),
      win(listOf<WorldCupRewardBand>(reply.array("win"))),
      lose(listOf<WorldCupRewardBand>(reply.array("lose"))) {}
