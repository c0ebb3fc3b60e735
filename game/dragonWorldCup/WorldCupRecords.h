// What the server tells of the dragon world cup. Times are seconds on the clock of `getTimeStamp`, 0 for none.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "game/utility/RewardEntry.h"
#include "host/Value.h"

enum WorldCupStage : int {
    DRAGON_WORLDCUP_UNOPEN_STAGE = 0,
    DRAGON_WORLDCUP_SIGNUP_STAGE = 1,
    DRAGON_WORLDCUP_GROUP_STAGE = 2,
    DRAGON_WORLDCUP_KNOCK_STAGE = 3,
    DRAGON_WORLDCUP_PLAYOFF_STAGE = 4,
    /// Between two seasons.
    DRAGON_WORLDCUP_SLEEP_STAGE = 5,
};
enum WorldCupSubStage : int {
    DRAGON_WORLDCUP_READY_SUBSTAGE = 1,
    DRAGON_WORLDCUP_MATCH_SUBSTAGE = 2,
    DRAGON_WORLDCUP_BATTLE_SUBSTAGE = 3,
    DRAGON_WORLDCUP_REWARD_SUBSTAGE = 4,
};

/// Nothing when the reply doesn't say: that is neither yes nor no.
std::optional<bool> worldCupFlag(const Value& value);
/// Whoever has paid watches again for nothing. What the server doesn't mention is not paid.
bool isWorldCupTicketPaid(const Value& ticketPayed);

struct WorldCupAlliance {
    WorldCupAlliance() = default;
    explicit WorldCupAlliance(const Dictionary& record);

    std::string allianceId;
    std::string name;
    std::string abbr;
    /// The flag's frame without ".png"; empty for the usual one.
    std::string icon;
    std::string country;
    std::string kingdomName;
    /// The kingdom's number; 0 for none.
    int kingdom = 0;
    std::string zone;
};

/// An alliance of the knockout or of the final.
struct WorldCupTeam : WorldCupAlliance {
    WorldCupTeam() = default;
    explicit WorldCupTeam(const Dictionary& record);

    /// 1 for group A; 0 for none.
    int groupIndex = 0;
    /// By round: 1 won, -1 lost, 0 not yet played.
    std::array<int, 3> march{};
    /// Rounds that it has behind it. One that the server doesn't tell of counts.
    std::ptrdiff_t played = 0;
    std::int64_t thumbUps = 0;
    /// The player supports it.
    std::optional<bool> thumbUpState;
    double battleStartTime = 0;
    double battleEndTime = 0;
    /// "true" or "0". What else counts, each page knows.
    std::string ticketPayed;
};

struct WorldCupGroup {
    int groupIndex = 0;
    /// In the order of the bracket: neighbours meet.
    std::vector<WorldCupTeam> teamArr;
};

struct WorldCupPlayoff {
    WorldCupTeam blue;
    WorldCupTeam red;
    double startTime = 0;
    double endTime = 0;
    bool ticketPayed = false;
    std::vector<RewardEntry> reward;
};

/// Where the tournament and the player's alliance stand.
struct WorldCupInfo {
    WorldCupInfo() = default;
    explicit WorldCupInfo(const Dictionary& reply);

    /// False until the server has told anything.
    bool isKnown = false;
    int mainStage = -1;
    int subStage = -1;
    /// The alliance has signed up.
    std::optional<bool> applyState;
    /// The groups play without the player's alliance.
    bool showNoJoinTag = false;
    bool seasonOver = false;
    std::string zone = "-1";
    bool missZone = true;
    /// The alliance fulfils what signing up asks for.
    std::optional<bool> canApply;
    /// The power that this takes; more than any alliance has where the server doesn't say.
    static constexpr double kUnreachedPower = 8'888'888'888;
    double applyPower = kUnreachedPower;
    /// The alliance has chosen when it fights.
    std::optional<bool> chooseTimeState;
    double applyStartTime = 0;
    double applyEndTime = 0;
    /// Opponents are found, and times can't be chosen any longer.
    double matchStartTime = 0;
    /// Minutes before a battle in which the roster stands.
    int managerTime = 0;
    /// -1 for no deadline.
    double battleManagerEndTime = -1;
    /// The player is on the roster.
    bool canEnterBattle = true;
    double battleBeginTime = 0;
    double battleEndTime = 0;
    double turnEndTime = 0;
    int leftRounds = 0;
    std::vector<WorldCupGroup> groups;
    /// Four alliances play one more round before the final.
    std::optional<bool> extra_knock_out;
    /// The alliance has no opponent in this round.
    std::optional<bool> miss;
    std::optional<WorldCupPlayoff> playoff;

    /// The player supports one team a round.
    bool hasSupported() const;
    /// The alliance among the groups' teams; nothing when it doesn't play there.
    const WorldCupTeam* team(const std::string& allianceId) const;
};

struct WorldCupMember {
    explicit WorldCupMember(const Dictionary& record);

    /// What the server says of him: not chosen, in reserve, starting, on the battlefield.
    enum Fight : int { kNotChosen = -1, kReserve = 0, kStarting = 1, kInBattle = 2 };

    std::string uid;
    std::string name;
    std::string pic;
    int picVer = 0;
    double power = 0;
    int rank = 0;
    int fight = kNotChosen;
    bool isSelected = false;
    /// On the battlefield from the start. Always selected, too.
    bool isFirst = false;
};

struct WorldCupRoster {
    WorldCupRoster() = default;
    explicit WorldCupRoster(const Dictionary& reply);

    int maxSelectNum = 15;
    int maxFirstOnNum = 10;
    std::vector<WorldCupMember> members;
};

/// A time at which alliances can fight.
struct WorldCupRoom {
    explicit WorldCupRoom(const Dictionary& record);

    /// Counted from 0.
    int index = 0;
    bool isFree = false;
    double beginTime = 0;
    double endTime = 0;
    /// Alliances that have chosen it.
    std::int64_t num = 0;
};

/// The opponent of the player's alliance in its group.
struct WorldCupMatch : WorldCupAlliance {
    WorldCupMatch() = default;
    explicit WorldCupMatch(const Dictionary& reply);

    double battleBeginTime = 0;
    /// 0 for none.
    int rank = 0;
    double points = 0;
    std::string leader;
    /// In percent.
    double winRate = 0;
};

struct WorldCupRankRow : WorldCupAlliance {
    explicit WorldCupRankRow(const Dictionary& record);

    int rank = 1;
    std::string winRate;
    double pointsd = 0;
};
struct WorldCupZoneRank {
    std::string id;
    std::vector<WorldCupRankRow> rows;
};
struct WorldCupRank {
    WorldCupRank() = default;
    explicit WorldCupRank(const Dictionary& reply);

    /// 0 for none.
    int selfRank = 0;
    /// As the server sends them.
    std::vector<WorldCupZoneRank> rank;
};

/// An alliance's way through the knockout.
struct WorldCupEnemy : WorldCupAlliance {
    explicit WorldCupEnemy(const Dictionary& record);

    int round = 0;
    /// Of the alliance that was asked about: 1 won, -1 lost, 0 not decided.
    int result = 0;
};
struct WorldCupChampionDetail : WorldCupAlliance {
    WorldCupChampionDetail() = default;
    explicit WorldCupChampionDetail(const Dictionary& reply);

    bool isKnown = false;
    /// By their rounds.
    std::vector<WorldCupEnemy> enemy;
};

/// The hours that an alliance proposes for a battle of the knockout or for the final.
struct WorldCupTimes : WorldCupAlliance {
    explicit WorldCupTimes(const Dictionary& record);

    static constexpr int kNotChosen = -1;
    /// Slot i lasts from 2i:00 to 2(i + 1):00.
    std::array<int, 3> times{};
};
struct WorldCupKpMatch {
    WorldCupKpMatch() = default;
    explicit WorldCupKpMatch(const Dictionary& reply);

    bool isKnown = false;
    std::optional<WorldCupTimes> self;
    std::optional<WorldCupTimes> other;
};

/// What places in the group stage bring.
struct WorldCupRewardBand {
    explicit WorldCupRewardBand(const Dictionary& record);

    std::optional<int> min;
    /// -1 for no upper bound.
    std::optional<int> max;
    std::vector<RewardEntry> reward;
};
struct WorldCupGroupReward {
    WorldCupGroupReward() = default;
    explicit WorldCupGroupReward(const Dictionary& reply);

    bool isKnown = false;
    std::vector<WorldCupRewardBand> win;
    std::vector<WorldCupRewardBand> lose;
};
struct WorldCupRoundReward {
    explicit WorldCupRoundReward(const Dictionary& record)
        : round(record.integer("round")), reward(readRewards(record.array("reward"))) {}

    int round = 0;
    std::vector<RewardEntry> reward;
};
