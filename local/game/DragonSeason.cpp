/*
 * Works out the timetable of a repeating tournament season from one stored moment, its beginning,
 * and decides the knockout results from the teams' strengths. Stages, rounds and battle times are
 * computed from the time passed in, so no timer is needed. advance has to be called to move the
 * beginning on once a season is over, and goTo shifts it so that a named moment is now.
 */
#include "local/game/DragonSeason.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

// In seconds.
constexpr double kSignUp = 1200, kChoosing = 300, kWaiting = 60, kRoomStep = 60, kGroupBattle = 300, kBattle = 600,
                 kRest = 60;
// A round takes 1020 seconds. Group battles are shorter but start 60 seconds apart by room: room 5
// ends after 300 + 60 + 300 + 300 = 960, just leaving the rest.
constexpr double kRound = kChoosing + kWaiting + kBattle + kRest;
constexpr double kRewards = 600, kClosed = 600;
constexpr double kRoundsEnd = kSignUp + DragonSeason::kRounds * kRound;
// With eight rounds the season takes 1200 + 8160 + 1200 = 10560 seconds.
constexpr double kSeason = kRoundsEnd + kRewards + kClosed;

constexpr std::array<std::string_view, DragonSeason::kRounds> kRoundNames = {
    "group1", "group2", "group3", "knockout1", "knockout2", "knockout3", "extra", "final"};

}  // namespace

bool DragonSeason::advance(double now) {
    // Several seasons may have passed at once: 25000 seconds after the beginning gives 2, so the
    // beginning moves by 21120. A time before the beginning gives a negative count and moves it
    // back.
    const double passed = std::floor((now - begins_) / kSeason);
    if (passed == 0) return false;
    begins_ += passed * kSeason;
    number_ = std::max(1, number_ + static_cast<int>(passed));
    room_ = 0;
    return true;
}

double DragonSeason::nextBegins() const { return begins_ + kSeason; }
double DragonSeason::signUpEnds() const { return begins_ + kSignUp; }
double DragonSeason::roundBegins(int index) const { return begins_ + kSignUp + index * kRound; }
int DragonSeason::roundIndex(double now) const {
    // The result is below zero during sign-up and can pass the last round afterwards, so round
    // clamps it.
    return static_cast<int>(std::floor((now - begins_ - kSignUp) / kRound));
}

WorldCupStage DragonSeason::stage(double now) const {
    if (now < signUpEnds()) return DRAGON_WORLDCUP_SIGNUP_STAGE;
    if (now >= begins_ + kRoundsEnd + kRewards) return DRAGON_WORLDCUP_SLEEP_STAGE;
    // While rewards are given, the clamped index keeps the stage of the last round.
    return round(now).stage;
}

WorldCupSubStage DragonSeason::subStage(double now) const {
    if (now < signUpEnds()) return DRAGON_WORLDCUP_READY_SUBSTAGE;
    if (now >= begins_ + kRoundsEnd) return DRAGON_WORLDCUP_REWARD_SUBSTAGE;
    const Round at = round(now);
    if (now < at.matched) return DRAGON_WORLDCUP_READY_SUBSTAGE;
    return now < at.battleBegins ? DRAGON_WORLDCUP_MATCH_SUBSTAGE : DRAGON_WORLDCUP_BATTLE_SUBSTAGE;
}

DragonSeason::Round DragonSeason::round(double now) const {
    Round at;
    at.index = std::clamp(roundIndex(now), 0, kRounds - 1);
    at.stage = at.index == kFinal         ? DRAGON_WORLDCUP_PLAYOFF_STAGE
               : at.index >= kGroupRounds ? DRAGON_WORLDCUP_KNOCK_STAGE
                                          : DRAGON_WORLDCUP_GROUP_STAGE;
    // Numbers start again in the knockout. With three group rounds, index 4 becomes 4 % 3 + 1 = 2;
    // an extra round at index 6 adds three knockout rounds and becomes 4.
    at.number = at.index == kFinal ? 1 : at.index % kGroupRounds + (at.index == kExtraRound ? kKnockoutRounds : 0) + 1;
    at.begins = roundBegins(at.index);
    at.matched = at.begins + kChoosing;
    const bool inGroups = at.stage == DRAGON_WORLDCUP_GROUP_STAGE;
    at.battleBegins = inGroups ? roomBegins(at, room_) : at.matched + kWaiting;
    at.battleEnds = at.battleBegins + (inGroups ? kGroupBattle : kBattle);
    at.ends = at.begins + kRound;
    return at;
}

double DragonSeason::roomBegins(const Round& round, int room) const {
    return round.matched + kWaiting + room * kRoomStep;
}

std::vector<std::string> DragonSeason::moments() {
    std::vector<std::string> names{"signup"};
    for (const std::string_view round : kRoundNames) {
        for (const char* step : {"", "_matched", "_battle", "_rest"}) names.push_back(std::string(round) + step);
    }
    names.insert(names.end(), {"rewards", "closed"});
    return names;
}

bool DragonSeason::goTo(std::string_view moment, double now) {
    room_ = 0;
    const auto set = [&](double passed) {
        begins_ = std::floor(now) - passed;
        return true;
    };
    if (moment == "signup") return set(0);
    if (moment == "rewards") return set(kRoundsEnd);
    if (moment == "closed") return set(kRoundsEnd + kRewards);
    // Without an underscore find gives npos, which min turns into the length, so the step is empty
    // and substr stays in range.
    const std::size_t end = std::min(moment.find('_'), moment.size());
    const auto found = std::ranges::find(kRoundNames, moment.substr(0, end));
    if (found == kRoundNames.end()) return false;
    const int index = static_cast<int>(found - kRoundNames.begin());
    const std::string_view step = moment.substr(end);
    const double battle = index < kGroupRounds ? kGroupBattle : kBattle;
    const double into = step == "_matched"  ? kChoosing
                        : step == "_battle" ? kChoosing + kWaiting
                        : step == "_rest"   ? kChoosing + kWaiting + battle
                                            : 0;
    // "knockout1_battle" at index 3 lies 1200 + 3060 + 360 = 4620 seconds into the season.
    return set(kSignUp + index * kRound + into);
}

// The block is halved down to single teams, so size must be a power of two. Equal strengths favour
// the lower half.
int DragonSeason::winner(int from, int size) const {
    if (size == 1) return from;
    const int first = winner(from, size / 2), second = winner(from + size / 2, size / 2);
    return strengths_[first] >= strengths_[second] ? first : second;
}

int DragonSeason::opponent(int team, int knockoutRound) const {
    // Before round 2 each block has two teams: team 5 is in the block at 4 and, if it won there,
    // meets the winner of the block at 6.
    const int half = 1 << (knockoutRound - 1), own = team / half * half;
    if (winner(own, half) != team) return -1;
    return winner((team / half) % 2 == 0 ? own + half : own - half, half);
}

int DragonSeason::result(int team, int knockoutRound, double now) const {
    const int other = opponent(team, knockoutRound);
    const Round at = round(now);
    const int index = kGroupRounds + knockoutRound - 1;
    // Zero covers a team already out and a round whose battle hasn't ended.
    if (other < 0 || index > at.index || (index == at.index && now < at.battleEnds)) return 0;
    const int size = 1 << knockoutRound;
    return winner(team / size * size, size) == team ? 1 : -1;
}
